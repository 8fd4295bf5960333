/*
 * Keeps the choices about a guild in mChosen and mirrors them on screen. Each handler that alters
 * a choice writes mChosen and then calls ShowChoices, which redraws them all. The motto is the
 * exception: it lives in its text field and joins the rest only in Filled. A derived popup calls
 * Fill after the base SetInfo, and Filled when it is about to send.
 */
#include "game/social/guild/found/UIGuildForm.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Tweener.h"
#include "game/assets/SoundManager.h"
#include "game/save/CachingManager.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/social/guild/found/UIGuildLanguageButton.h"
#include "game/social/guild/found/UIWindowGuild_BadgeList.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kBadgeSound = 29051;

} // namespace

DESCRIBE(UIGuildForm) {
    FIELD(mGuildBadge);
    FIELD(mBadgeLands);
    FIELD(mLabelBadge);
    FIELD(mInputGuildMemo);
    FIELD(mLabelJoinType);
    FIELD(mLabelJoinLv);
    FIELD(mGuildLanguage);
    FIELD(mSelectLanguagePopup);
    FIELD(mLanguageArray);
    OPERATION(OnButtonChangeBadge);
    OPERATION(OnButtonJoinTypeChange);
    OPERATION(OnButtonJoinLv);
    OPERATION(OnOpenChangeLanguage);
    OPERATION(OnCloseChangeLanguage);
}

void UIGuildForm::OnCreated() {
    UIBasePopup::OnCreated();
    // A button's place in the array is its language number, so reordering the array in the scene
    // changes which language each button chooses.
    for (int language = 0; language < std::ssize(mLanguageArray); language++)
        mLanguageArray[language]->SetInfo(language, [this](int chosen) { ChangeLanguage(chosen); });
}

void UIGuildForm::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    OnCloseChangeLanguage();
}

// Escape works in two stages: while the language list is open it closes just that and reports the
// key as handled, and only otherwise does the base popup get it.
bool UIGuildForm::OnKeyEscapeExcute() {
    if (!mSelectLanguagePopup->IsActiveSelf()) return UIBasePopup::OnKeyEscapeExcute();
    OnCloseChangeLanguage();
    return true;
}

void UIGuildForm::Fill(const GuildData& guild) {
    // The whole record is copied, so Filled also returns fields that the form doesn't show, such
    // as the id.
    mChosen = guild;
    mInputGuildMemo->SetText(guild.memo);
    ShowChoices();
}

GuildData UIGuildForm::Filled() const {
    GuildData guild = mChosen;
    guild.memo = Trim(mInputGuildMemo->Text());
    return guild;
}

void UIGuildForm::ShowChoices() {
    UIGuildSummary::ShowBadge(*mGuildBadge, mChosen.badge);
    // Must follow ShowBadge, since the label depends on whether the picture ended up active.
    mLabelBadge->SetActive(!mGuildBadge->Object().IsActive());
    mLabelJoinType->SetText(TextTables::GetText(mChosen.joinType == 0 ? TextId::GuildOpen : TextId::GuildByApproval));
    mLabelJoinLv->SetText(std::to_string(mChosen.joinLv));
    mGuildLanguage->SetText(UIGuildSummary::LanguageName(mChosen.language));
    for (int language = 0; language < std::ssize(mLanguageArray); language++)
        mLanguageArray[language]->ShowChosen(language == mChosen.language);
}

void UIGuildForm::OnButtonChangeBadge() {
    // The form is held by a checked reference because the choice arrives later from another
    // window, when the form may be gone.
    const auto onSelect = [form = Ref(this)](int badge) {
        if (!form) return;
        form->mChosen.badge = badge;
        form->ShowChoices();
        form->mBadgeLands->Restart();
        SoundManager::PlaySound(kBadgeSound);
    };
    UIManager::Instance()->OpenModalWindow<UIWindowGuild_BadgeList>({mChosen.badge, onSelect});
}

void UIGuildForm::OnButtonJoinTypeChange() {
    // Type 0 turns into 1, and whatever else is stored turns into 0.
    mChosen.joinType = mChosen.joinType == 0 ? 1 : 0;
    ShowChoices();
}

void UIGuildForm::OnButtonJoinLv(int steps) {
    // A player without a cleared normal stage yields 0 here, which StepJoinLv takes as no upper
    // end.
    const int lastStage = CachingManager::Instance()->GetNormalMaxStage();
    const int most = lastStage > 0 ? CachingManager::ConvertStageNum(lastStage) : 0;
    mChosen.joinLv = StepJoinLv(mChosen.joinLv, steps, GuildManager::GetGuildJoinMinLv(), most);
    ShowChoices();
}

int StepJoinLv(int joinLv, int steps, int least, int most) {
    const int wanted = joinLv + steps;
    // The lower end is applied last and wins if the two conflict. From 10 with least 1 and most
    // 12, 5 steps want 15 and give 12, while -20 steps want -10 and give 1. With least 20 and most
    // 12 the result is 20.
    return std::max(most > 0 ? std::min(wanted, most) : wanted, least);
}

void UIGuildForm::OnOpenChangeLanguage() {
    mSelectLanguagePopup->SetActive(true);
}

void UIGuildForm::OnCloseChangeLanguage() {
    mSelectLanguagePopup->SetActive(false);
}

void UIGuildForm::ChangeLanguage(int language) {
    mChosen.language = static_cast<int16_t>(language);
    ShowChoices();
    OnCloseChangeLanguage();
}

} // namespace game
