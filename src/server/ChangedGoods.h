#pragma once

#include "server/Catalogue.h"

namespace server {

/// Running games and former versions go on selling what they have read. This names each row that is gone since, or
/// gives something else.
std::vector<std::string> ChangedGoods(const Catalogue& before, const Catalogue& after);
/// Names each coupon that has another code now: whoever has used the former can't use it.
std::vector<std::string> RenamedCoupons(const Catalogue& before, const Catalogue& after);

} // namespace server
