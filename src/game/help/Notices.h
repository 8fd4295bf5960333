// The rules of the notice board. The server sends its banners with each login: content/server/notices.csv.
#pragma once

#include "game/protocol/PlayerRecords.h"

#include <span>

namespace game {

enum class SystemLanguage;

/// What a tap on a banner does with its link. The numbers travel in `BannerData::action`.
enum class BannerAction { WebView = 0, Browser = 1, Shortcut = 2, StorePage = 3 };

/// Those that run at this time, in the order in which they are shown.
std::vector<BannerData> RunningBanners(std::span<const BannerData> banners, int64_t now);
/// The same of the save's banners, now.
std::vector<BannerData> GetSortBannerData();

// Korean and Japanese have their own; all other languages take the English one.
const std::string& BannerPicture(const BannerData& banner, SystemLanguage language);
const std::string& BannerLink(const BannerData& banner, SystemLanguage language);
/// That of this language, if somebody has drawn one: "sale_es.png" beside "sale_en.png".
std::string TranslatedPicture(std::string_view english, SystemLanguage language);

/// The banner's link. That of the coupon page also tells who asks, and in which language.
std::string CouponURLCheck(const BannerData& banner, SystemLanguage language, std::string_view nickname);

} // namespace game
