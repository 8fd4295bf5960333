/*
 * Picks the banners that run at a given time, puts them in order, and works out a banner's picture
 * and link for a language. `GetSortBannerData` feeds the save's banners and the server's time into
 * `RunningBanners`. The other functions take a single banner or file name and leave it unchanged.
 */
#include "game/help/Notices.h"

#include "game/frame/Encodings.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/Language.h"

namespace game {
namespace {

constexpr std::string_view kCouponBanner = "bn_coupon";

// The result refers to one of the arguments, so that argument must outlive it.
template <class T> const T& ForLanguage(SystemLanguage language, const T& korean, const T& japanese, const T& english) {
    if (language == SystemLanguage::Korean) return korean;
    return language == SystemLanguage::Japanese ? japanese : english;
}

} // namespace

std::vector<BannerData> RunningBanners(std::span<const BannerData> banners, int64_t now) {
    std::vector<BannerData> running;
    for (const BannerData& banner : banners) {
        // Both ends are excluded: a banner from 100 to 200 runs from 101 to 199.
        if (banner.begin < now && now < banner.end) running.push_back(banner);
    }
    // Lower priority numbers come first. Start and name break ties, so the order does not hang on
    // that of the input.
    std::ranges::sort(running, {},
                      [](const BannerData& banner) { return std::tie(banner.priority, banner.begin, banner.name); });
    return running;
}

std::vector<BannerData> GetSortBannerData() {
    return RunningBanners(CachingManager::Instance()->GameCache().eventCache.bannerDatas,
                          TimeManager::ServerTimeWithoutLogin());
}

const std::string& BannerPicture(const BannerData& banner, SystemLanguage language) {
    return ForLanguage(language, banner.bannerKr, banner.bannerJp, banner.bannerEn);
}

const std::string& BannerLink(const BannerData& banner, SystemLanguage language) {
    return ForLanguage(language, banner.linkKr, banner.linkJp, banner.linkEn);
}

std::string TranslatedPicture(std::string_view english, SystemLanguage language) {
    constexpr std::string_view kEnding = "_en.png";
    if (!english.ends_with(kEnding)) return std::string(english);
    english.remove_suffix(kEnding.size());
    return fmt::format("{}_{}.png", english, LanguageOf(language).countryCode);
}

std::string CouponURLCheck(const BannerData& banner, SystemLanguage language, std::string_view nickname) {
    const std::string& link = BannerLink(banner, language);
    if (link.empty() || banner.name != kCouponBanner) return link;
    // `ForLanguage` needs one type for all three texts, and these literals share one only because
    // they are equally long.
    return fmt::format("{}?name={}&lang={}", link, GetURLEncoding(nickname), ForLanguage(language, "ko", "ja", "en"));
}

} // namespace game
