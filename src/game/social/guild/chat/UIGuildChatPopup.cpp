/*
 * Runs the guild's chat window: the answer to `Ask` opens it, and `SetInfo` fills in the notice
 * and the lines. `Refresh` draws what `GuildManager` holds; successful sends, the regular look for
 * news, the translation switch and the chat event all lead there. `Update` drives the heart
 * cooldown, the look for news and the end of typing a notice. An answer may come after the window
 * is gone, so callbacks that touch it hold a `Ref` and test that first.
 */
#include "game/social/guild/chat/UIGuildChatPopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/scenes/IfStillHere.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/chat/UIGuildChatLines.h"
#include "game/social/guild/translate/Program.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/QuestRows.h"
#include "game/ui/util/ForbiddenWords.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kMostLetters = 50;
constexpr int kLineSound = 29100;
constexpr float kSecondsBetweenLooks = 10;
constexpr float kNoticeWidth = 660;
constexpr float kNoticeWidthBesideTranslate = 440;

GuildManager& Guilds() {
    return *GuildManager::Instance();
}

bool OffersTranslation() {
    return Settings().translateOnOff > 0;
}

} // namespace

DESCRIBE(UIGuildChatPopup) {
    FIELD(mLines);
    FIELD(mInputChat);
    FIELD(mNotice);
    FIELD(mNoNotice);
    FIELD(mInputNotice);
    FIELD(mEditNoticeIcon);
    FIELD(mButtonHeartHelpOff);
    FIELD(mLabelHeartHelpCoolTime);
    FIELD(mTranslateUIGroup);
    FIELD(mTranslateCheck);
    FIELD(mSilence);
    OPERATION(OnButtonChatSend);
    OPERATION(OnButtonHeartHelp);
    OPERATION(OnButtonEditNotice);
    OPERATION(OnChangeNotice);
    OPERATION(OnTranslateChat);
}

void UIGuildChatPopup::Ask() {
    RequestGuildChatAll(IfStillHere([](const auto& answer) {
        if (answer.success) UIManager::Instance()->OpenModalWindow<UIGuildChatPopup>();
    }));
}

void UIGuildChatPopup::OnCreated() {
    UIBasePopup::OnCreated();
    UIEvent::AddEvent<EventGuildChatRefresh, &UIGuildChatPopup::Refresh>(*this);
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildChatPopup::OnGuildChange>(*this);
}

void UIGuildChatPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mInputChat->SetLimit(kMostLetters);
    mInputChat->SetText("");
    mUnsentNotice.clear();
    mTranslateUIGroup->SetActive(OffersTranslation());
    // The translation controls share the row with the notice, which gives up 220 of its width when
    // they are offered.
    mNotice->SetWidth(OffersTranslation() ? kNoticeWidthBesideTranslate : kNoticeWidth);
    if (OffersTranslation()) {
        Program::InitTranslate();
        Program::LoadTranslatedMessage();
    }
    SetUI_Notice();
    Refresh();
    // `Refresh` scrolls down only if the end was already in sight; a fresh opening goes there in
    // any case.
    mLines->ShowNewest();
    mNextLook = Clock::Get().After(kSecondsBetweenLooks, Time::Real);
}

void UIGuildChatPopup::Close() {
    // Counterpart of the load in `SetInfo`; translations gathered while the window was open are
    // stored here.
    if (OffersTranslation()) Program::SaveTranslatedMessage();
    UIBasePopup::Close();
}

void UIGuildChatPopup::Refresh() {
    if (IsClose()) return;
    // `OnTranslateChat` flips the setting and calls `Refresh`, so showing the current state must
    // not count as a change by the player.
    mTranslateCheck->SetOn(GuildManager::IsTranslateChat(), Notify::No);
    // Asked before the rows change, since new lines push the end out of sight. A player who has
    // scrolled up to read stays there.
    const bool follows = mLines->ShowsNewest();
    mLines->Show(Guilds().GetGuildChatDatas());
    if (follows) mLines->ShowNewest();
    mSilence->SetActive(Guilds().GetGuildChatDatas().empty());
    Guilds().SaveLastChatTime();
}

void UIGuildChatPopup::OnGuildChange() {
    if (IsClose()) return;
    if (!Guilds().IsGuildJoined()) return Close();
    SetUI_Notice();
}

void UIGuildChatPopup::Update() {
    // What is left of the wait: with the cooldown ending at 1000 and the session time at 940, 60
    // remain. At 0 or below the cover over the button goes away.
    const int64_t wait = Guilds().HeartHelpCoolTime() - GuildManager::SessionTime();
    mButtonHeartHelpOff->SetActive(wait > 0);
    if (wait > 0) mLabelHeartHelpCoolTime->SetText(UIUtils::GetTimeString(wait, TimeStringType::LongTimePattern2));
    if (Clock::Get().Reached(mNextLook)) LookForNews();
    // A touch elsewhere ends the typing without a word.
    if (mInputNotice->Object().IsActive() && TextField::Focused() != mInputNotice.Get()) EditNotice(false);
}

/// The server tells nothing by itself.
void UIGuildChatPopup::LookForNews() {
    // Set before the checks, so a look skipped for want of a connection waits another ten seconds
    // instead of being tried again on each update.
    mNextLook = Clock::Get().After(kSecondsBetweenLooks, Time::Real);
    if (IsClose() || !WebManager::IsConnectServer()) return;
    const auto onAnswer = [popup = Ref(this)](const auto& answer) {
        if (popup && answer.success) popup->Refresh();
    };
    // Nobody has asked for it, so nobody is told if it gets lost.
    RequestGuildChatAll(onAnswer, {.networkPopup = RequestOptions::NetworkPopup::Hide});
}

// ---- The notice

void UIGuildChatPopup::SetUI_Notice() {
    mNotice->SetText(Guilds().GetMyGuildData().notice);
    EditNotice(false);
}

// Shows one of three things in the same place: the notice, the hint that there is none, or the
// input field. The edit icon is for the leader, and hidden while typing.
void UIGuildChatPopup::EditNotice(bool isEdited) {
    const bool hasNotice = !Guilds().GetMyGuildData().notice.empty();
    mNotice->Object().SetActive(hasNotice && !isEdited);
    mNoNotice->SetActive(!hasNotice && !isEdited);
    mEditNoticeIcon->SetActive(!isEdited && Guilds().IsMyGuildLeader());
    mInputNotice->Object().SetActive(isEdited);
}

void UIGuildChatPopup::OnButtonEditNotice() {
    EditNotice(true);
    mInputNotice->SetLimit(kMostLetters);
    // A notice that was refused or got no successful answer comes back for correction; otherwise
    // typing starts from the current one.
    mInputNotice->SetText(mUnsentNotice.empty() ? Guilds().GetMyGuildData().notice : mUnsentNotice);
    // Focus has to be given in this same call, as `Update` closes an input field that is shown
    // without it.
    mInputNotice->Focus();
}

void UIGuildChatPopup::OnChangeNotice() {
    const std::string notice(Trim(mInputNotice->Text()));
    EditNotice(false);
    // Kept before the check for forbidden words, so a refused text isn't lost. It is cleared once
    // the server accepts it, or when the window is opened anew.
    mUnsentNotice = notice;
    if (const std::string complaint = UIUtils::ComplainAboutForbiddenWord(notice); !complaint.empty()) {
        UIWindowToast::Open(complaint);
        return;
    }
    RequestGuildNoticeChange(notice, [popup = Ref(this)](const auto& answer) {
        if (!popup || !answer.success) return;
        popup->mUnsentNotice.clear();
        popup->SetUI_Notice();
    });
}

// ---- Lines

void UIGuildChatPopup::OnTranslateChat() {
    GuildManager::SetTranslateChat(!GuildManager::IsTranslateChat());
    Refresh();
}

void UIGuildChatPopup::OnButtonChatSend() {
    const std::string_view words = Trim(mInputChat->Text());
    // Blank input sends nothing. Unlike a notice, which is refused for a forbidden word, a chat
    // line is sent with such words masked by '*'.
    if (!words.empty()) SendChatMsg(GuildChatType::MESSAGE, TextTables::ChangeFilter(words, '*'));
}

void UIGuildChatPopup::OnButtonHeartHelp() {
    // Repeats the cooldown check, as the button's look is brought up to date only in `Update`.
    if (GuildManager::SessionTime() < Guilds().HeartHelpCoolTime()) return;
    // The message is the number of a text, not the text itself, so each reader's client looks up
    // the words; `MessageOf` in the chat row turns it back.
    SendChatMsg(GuildChatType::HEART, std::to_string(static_cast<int>(TextId::GuildHeartRequest)));
}

void UIGuildChatPopup::SendChatMsg(GuildChatType type, std::string_view msg) {
    if (mIsSending) return;
    const auto onAnswer = [popup = Ref(this), type, typed = mInputChat->Text()](const auto& answer) {
        // Stands before the test of `popup`, so the quest advances even if the window was closed
        // before the answer.
        if (answer.success && type == GuildChatType::HEART)
            QuestManager::Instance()->UpdateQuest(QuestSubType::HeartRequest);
        if (!popup) return;
        // Released on failure too, or nothing more could be sent from this window. The typed words
        // then stay in the field for another try.
        popup->mIsSending = false;
        if (!answer.success) return;
        // The next line may have been begun meanwhile.
        if (type == GuildChatType::MESSAGE && popup->mInputChat->Text() == typed) popup->mInputChat->SetText("");
        SoundManager::PlaySound(kLineSound);
        popup->Refresh();
        popup->mLines->ShowNewest();
    };
    // Blocks further sends only if a request really went out; otherwise no answer would come to
    // release it.
    mIsSending = RequestGuildChatSend(msg, type, onAnswer) == Sent::Yes;
}

} // namespace game
