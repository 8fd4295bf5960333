/*
 * Shows one banner in a row of the board and passes taps on it to the callback it was given. A row
 * can be given another banner later, so `SetInfo` stores the new one first and then refreshes time
 * and picture from it. Pictures arrive through callbacks, which check that the row still exists
 * and still wants them.
 */
#include "game/help/UIScrollItemBoard.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/TimeManager.h"
#include "game/help/Notices.h"
#include "game/net/WebTextures.h"
#include "game/tables/LocailManager.h"
#include "game/ui/util/TimeTexts.h"

namespace game {
namespace {

/// A banner that runs for longer shows no time.
constexpr std::chrono::seconds kLongestTimeShown = std::chrono::days(30);

const std::string& PictureOf(const BannerData& banner) {
    return BannerPicture(banner, LocailManager::Instance()->GetLanguageCode());
}

} // namespace

DESCRIBE(UIScrollItemBoard) {
    FIELD(mTimeTag);
    FIELD(mTimeLabel);
    FIELD(mTexture);
    OPERATION(OnClick);
}

void UIScrollItemBoard::SetInfo(const BannerData& banner, ClickAction onClick) {
    mBannerData = banner;
    mClickAction = std::move(onClick);
    ShowTimeLeft();
    RequestPicture();
}

void UIScrollItemBoard::ShowTimeLeft() {
    const int64_t secondsLeft = mBannerData.end - TimeManager::Now();
    // Exactly 30 days, or 2592000 seconds, still shows the time; one second more hides it.
    const bool endsSoon = secondsLeft <= kLongestTimeShown.count();
    mTimeTag->SetActive(endsSoon);
    if (endsSoon) mTimeLabel->SetText(UIUtils::GetRemainTime(secondsLeft, true));
}

void UIScrollItemBoard::RequestPicture() {
    // Hides what the row showed before. If no picture arrives, it stays hidden.
    mTexture->Object().SetActive(false);
    const std::string fileName = PictureOf(mBannerData);
    const auto show = [row = Ref<UIScrollItemBoard>(this), fileName](std::shared_ptr<Texture> texture) {
        // Rows take turns: by now this one may stand for another banner.
        if (!row || !texture || PictureOf(row->mBannerData) != fileName) return;
        row->mTexture->SetTexture(std::move(texture));
        row->mTexture->Object().SetActive(true);
    };
    const std::string translated = TranslatedPicture(fileName, LocailManager::Instance()->GetLanguageCode());
    if (translated == fileName) return RequestTextureURL(fileName, show);
    // For "sale_en.png" in Spanish, "sale_es.png" is tried first and "sale_en.png" only if that
    // brings no texture. `show` compares the untranslated name in both cases, so it serves both
    // requests.
    RequestTextureURL(translated, [show, fileName](std::shared_ptr<Texture> texture) {
        if (texture) show(std::move(texture));
        else RequestTextureURL(fileName, show);
    });
}

void UIScrollItemBoard::OnClick() {
    // Calling an empty `std::function` would throw.
    if (mClickAction) mClickAction(mBannerData);
}

} // namespace game
