/*
 * Runs the lobby's main window: it fills the start button, shows the features that progress has
 * opened, keeps the badges current and leads to the other screens. SetInfo does the whole refresh,
 * while the events wired in OnCreated redo parts of it. Ways to play a stage meet in
 * GameStartCallBack, which saves the choice and opens the ready window with the callback from
 * SetChangeSceneEvent, so that callback has to be set first. Stories and the town's edit mode hide
 * the window through two flags.
 */
#include "game/lobby/UIWindowLobby.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Panel.h"
#include "game/account/SendLoginScene.h"
#include "game/account/link/UIAccountConnectPopup.h"
#include "game/events/UILobbyEventGroup.h"
#include "game/frame/UIEvent.h"
#include "game/help/UIWebviewWindow.h"
#include "game/lobby/Shortcuts.h"
#include "game/lobby/StageChestButton.h"
#include "game/lobby/UIWindowLobbyUIOff.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestBadge.h"
#include "game/save/quests/QuestManager.h"
#include "game/shop/CreateShopUI.h"
#include "game/shop/ShopBadges.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendNews.h"
#include "game/social/mail/NewMails.h"
#include "game/stage/challenge/ChallengeWeek.h"
#include "game/stage/challenge/UIWindowStageChallenge.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/ready/UIDifficultySign.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/stage/ready/UIWindowStarCollection.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

int DifficultyOf(const StageChoice& choice) {
    // A stage without a map row counts as difficulty 0, which gives the plain start button.
    const RowRef<StageMapTable> map = FindStageMap(choice.mode, choice.index);
    return map ? map->difficulty : 0;
}

} // namespace

DESCRIBE(UIWindowLobby) {
    FIELD(mStart);
    FIELD(mNormalStartButtons);
    FIELD(mStartWords);
    FIELD(mHardStart);
    FIELD(mStageLabelGroup);
    FIELD(mChest);
    FIELD(mEventGroup);
    FIELD(mBottomBar);
    FIELD(mNoticeButton);
    FIELD(mAccountConnectBtn);
    FIELD(mChallengeButton);
    FIELD(mFriendButton);
    FIELD(mGuildButton);
    FIELD(mShopButton);
    FIELD(mQuestButton);
    FIELD(mMailButton);
    OPERATION(OnBestStage);
    OPERATION(OnStarCollectionClick);
    OPERATION(OnAccountConnectClick);
    OPERATION(OnClickHide);
    OPERATION(OnClickFaceBook);
    OPERATION(OnChallengeClick);
    OPERATION(OnShopClick);
    OPERATION(OnMissionClick);
    OPERATION(OnMailClick);
    OPERATION(OnFriendClick);
    OPERATION(OnGuildClick);
}

void UIWindowLobby::OnCreated() {
    LobbyInterface::OnCreated();
    UIEvent::AddEvent<EventLobbyRefresh, &Self::Refresh>(*this);
    UIEvent::AddEvent<EventStageReady, &Self::OnBestStage>(*this);
    UIEvent::AddEvent<EventStoryShow, &Self::OnStoryShow>(*this);
    UIEvent::AddEvent<EventBuildingEditModeStart, &Self::OnEditModeStart>(*this);
    UIEvent::AddEvent<EventBuildingEditModeEnd, &Self::OnEditModeEnd>(*this);
    // The five badge events share one handler, because AllBadgeCheck reads each badge again
    // whichever of them has changed.
    UIEvent::AddEvent<EventLobbyAllBadge, &Self::AllBadgeCheck>(*this);
    UIEvent::AddEvent<EventMailBadge, &Self::AllBadgeCheck>(*this);
    UIEvent::AddEvent<EventQuestBadge, &Self::AllBadgeCheck>(*this);
    UIEvent::AddEvent<EventFriendBadge, &Self::AllBadgeCheck>(*this);
    UIEvent::AddEvent<FreeItemGoldBadge, &Self::AllBadgeCheck>(*this);
    UIEvent::AddEvent<EventLocalMode, &Self::OnLocalMode>(*this);
}

void UIWindowLobby::FadeStartIn() {
    FadePart(*mStart, 1);
}

void UIWindowLobby::SetInfo(const IUIInfoData& data) {
    ShowStartButton();
    ShowOpenFeatures();
    mChest->Refresh();
    mEventGroup->ShowEventData();
    // The quest badge is brought up to date first, since AllBadgeCheck only reads it.
    QuestBadge::Set(QuestManager::Instance()->IsFindDoneQuest());
    AllBadgeCheck();
    LookForFriendNews();
    LobbyInterface::SetInfo(data);
}

void UIWindowLobby::ShowStartButton() {
    const StageChoice next = CachingManager::Instance()->GetBestStageInfo();
    const std::string number = UIUtils::GetCountComma(CachingManager::ConvertStageNum(next.index));
    for (const Link<Label>& label : mStageLabelGroup) label->SetText(number);
    // The stage on offer can be one that is already cleared, for instance when both indexes are
    // 40. The button then gets the second words and the plain look, whatever the map's difficulty.
    // With 41 on offer and a difficulty of 2, it gets the first words and the hard look.
    const bool wasCleared = next.index <= CachingManager::Instance()->GetBestClearStageNormal();
    ShowOnly(mStartWords, wasCleared ? 1 : 0);
    const int difficulty = wasCleared ? 0 : DifficultyOf(next);
    ShowOnly(mNormalStartButtons, difficulty > 0 ? 1 : 0);
    mHardStart->Show(difficulty);
}

void UIWindowLobby::ShowOpenFeatures() {
    // Events can call this too, and while the window isn't running the buttons stay as they are.
    if (!IsRunning()) return;
    const int cleared = CachingManager::Instance()->GetBestClearStageNormal();
    mBottomBar->SetActive(UIUtils::IsNoticeLobbyOpen());
    mNoticeButton->SetActive(UIUtils::IsNoticeLobbyOpen());
    mAccountConnectBtn->SetActive(UIUtils::IsNoticeLobbyOpen() && UIAccountConnectPopup::IsOffered());
    // The comparison includes the stage itself: with a start at 20, the button appears as soon as
    // stage index 20 is cleared.
    mChallengeButton->SetActive(cleared >= Settings().challengeStart);
    mFriendButton->Object().SetActive(cleared >= Settings().friendStart);
    mGuildButton->SetActive(cleared >= Settings().teamStart);
}

// Copies the present state of each badge to its button and passes the check on to the event group,
// so it can be called as often as needed.
void UIWindowLobby::AllBadgeCheck() {
    mQuestButton->SetAlarm(QuestBadge::IsShown());
    mMailButton->SetAlarm(MailBadge::IsShown());
    mFriendButton->SetAlarm(FriendManager::Instance()->IsExistNew());
    mShopButton->SetAlarm(ShopFreeGoldBadge::IsShown());
    mEventGroup->OnAllBadge();
}

void UIWindowLobby::OnLocalMode() {
    AllBadgeCheck();
    ShowOpenFeatures();
    LookForNewMails(); // A login may have brought some.
    LookForFriendNews();
}

void UIWindowLobby::OnStoryShow(const BoolEventData& isInterfaceShown) {
    // The event tells whether the interface is shown, which is the opposite of what the flag
    // keeps.
    mIsInStory = !isInterfaceShown.mValue;
    ShowUnlessTownIsBusy();
}

void UIWindowLobby::OnEditModeStart() {
    mIsEditing = true;
    ShowUnlessTownIsBusy();
}

void UIWindowLobby::OnEditModeEnd() {
    mIsEditing = false;
    ShowUnlessTownIsBusy();
}

// A story and the edit mode have a flag each, so the end of one doesn't bring the lobby back
// during the other. If editing ends while a story still runs, the window stays hidden.
void UIWindowLobby::ShowUnlessTownIsBusy() {
    if (mIsInStory || mIsEditing) HideAtOnce();
    else FadeInOrOut();
}

void UIWindowLobby::SetChangeSceneEvent(Callback stageSceneCallback, Callback loginSceneCallback) {
    mChangeStageSceneCallback = std::move(stageSceneCallback);
    mChangeLoginSceneCallback = std::move(loginSceneCallback);
}

void UIWindowLobby::GameStartCallBack(StageModeType mode, int stageIndex) {
    // The ready window isn't told the stage, so the choice has to be saved before it opens.
    CachingManager::Instance()->SetLastSelectStage(mode, stageIndex);
    auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
    if (ready) ready->SetStageEnterEvent(Retry::No, mChangeStageSceneCallback);
}

// Serves the start event and the STAGE shortcut too, so it works out the stage afresh and takes
// nothing from what the button shows.
void UIWindowLobby::OnBestStage() {
    CachingManager::Instance()->SetNormalMaxStage(); // One may have opened while this window was shown.
    const StageChoice next = CachingManager::Instance()->GetBestStageInfo();
    GameStartCallBack(next.mode, next.index);
}

bool UIWindowLobby::OnKeyEscapeExcute() {
    UIManager::CallApplicationQuitDialog();
    return true;
}

void UIWindowLobby::OnStarCollectionClick() {
    // The collection keeps this callback for later, so it holds the lobby by a Ref and tests it
    // when a stage is chosen.
    const auto play = [lobby = Ref<UIWindowLobby>(this)](StageModeType mode, int16_t stageIndex) {
        if (lobby) lobby->GameStartCallBack(mode, stageIndex);
    };
    auto* collection = UIManager::Instance()->OpenModalWindow<UIWindowStarCollection>();
    if (collection) collection->SetChangeStageSceneEvent(play, StarCollectionTab::All);
}

void UIWindowLobby::OnAccountConnectClick() {
    // The popup opens only when the session check says yes. The check is also given this same tap,
    // to be repeated.
    if (CheckSession(TapAgain(*this, &Self::OnAccountConnectClick))) UIAccountConnectPopup::Open();
}

void UIWindowLobby::OnClickHide() {
    UIManager::Instance()->OpenModalWindow<UIWindowLobbyUIOff>();
}

void UIWindowLobby::OnClickFaceBook() {
    UIWebviewWindow::OpenWebView(Settings().noticeLink);
}

void UIWindowLobby::OnChallengeClick() {
    const auto beginNext = [] {
        CachingManager::Instance()->ChallengeInfoExpireRefrsh();
        LookForNewMails(); // The prize has come.
    };
    // On a no, nothing opens here. The call has been given both ways onward: beginNext, which
    // renews the challenge and looks for its mail, and a repeat of this tap.
    if (!GoesChallengeOn(beginNext, TapAgain(*this, &Self::OnChallengeClick))) return;
    auto* challenge = UIManager::Instance()->OpenModalWindow<UIWindowStageChallenge>();
    if (!challenge) return;
    // This window gets the scene callback directly, since its stages don't pass through
    // GameStartCallBack.
    challenge->SetChangeSceneEvent(mChangeStageSceneCallback);
    challenge->SetInActiveCallBack(LookForNewMails); // The week may end while it is open.
}

void UIWindowLobby::OnShopClick() {
    UIUtils::CreateShopUI(ShopTabTalbeType::None);
}

void UIWindowLobby::OnMissionClick() {
    // The shortcuts hold the gate for the quests, so a tap before it opens gets their toast.
    UIUtils::ShortcutsUI(Shortcuts::QUEST);
}

void UIWindowLobby::OnMailClick() {
    UIUtils::ShortcutsUI(Shortcuts::MAIL);
}

void UIWindowLobby::OnFriendClick() {
    UIUtils::ShortcutsUI(Shortcuts::FRIEND);
}

void UIWindowLobby::OnGuildClick() {
    UIWindowToast::Open(TextId::ComingSoon);
}

} // namespace game
