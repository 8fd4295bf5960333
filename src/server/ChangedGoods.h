#pragma once

#include "server/Catalogue.h"

namespace server {

/// Running games and former versions go on selling what they have read. This names each row that is gone since, or
/// gives something else.
std::vector<std::string> ChangedGoods(const Catalogue& before, const Catalogue& after);
/// Names each coupon that has another code now: whoever has used the former can't use it.
std::vector<std::string> RenamedCoupons(const Catalogue& before, const Catalogue& after);
/// A published table replaces the whole one. For each of these files that lacks rows which it had, this names them, but
/// not for goods, of which `ChangedGoods` tells.
std::vector<std::string> MissingRows(std::span<const std::string_view> files, const std::vector<Path>& before,
                                     const Path& after);

} // namespace server
