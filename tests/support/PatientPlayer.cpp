/*
 * Plays through the screen in rounds of looking, deciding and tapping. AnswerUntil waits a moment,
 * follows a lesson if one runs, returns once its goal holds, and otherwise lets AnswerTopWindow
 * find a button by a table of windows. TryStage gets to a stage this way, makes moves until it is
 * won or over, and may pay for one continuation. A loss is kept in mLostStage, so that helpers are
 * ticked before the next try. When waiting or tapping leads nowhere, GiveUp throws and tells what
 * the screen shows.
 */
#include "support/PatientPlayer.h"

#include "engine/text/ShownWords.h"
#include "engine/ui/UIRoot.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIManager.h"
#include "play/Hands.h"
#include "script/Player.h"

namespace game {
namespace {

constexpr float kSecondsToRead = 2;

/// Which button leads on, and which leads home; the first that can be tapped.
struct Answer {
    std::string_view window;
    std::vector<std::string_view> on;
    // An entry with one list uses it for both goals. The lobby gives an empty one instead, so that
    // its start button is left alone by a player who wants to be home.
    std::vector<std::string_view> home = on;
};

/// All others have a corner to close them.
const std::vector<Answer> kAnswers{
    {"UITermsOfServicePopup", {"accept"}},
    {"UIWindowLogin", {"play"}},
    {"UIWindowDialogCommon", {"confirm"}},
    {"UIWindowDialogStageEventCacel", {"confirm"}},
    {"UINetworkErrorPopup", {"confirm"}},
    {"UIWindowLobby", {"start"}, {}},
    {"UIAdStandIn", {"done"}},
    {"UIRewardSinglePopUp", {"take"}},
    {"UIRewardTallPopUp", {"take"}},
    {"UIBoxRewardPopup", {"take"}},
    {"UIWindowDialogAppraise", {"yes"}},
    {"UIWindowDialogReview", {"later"}},
    {"UICommonPopupTwoButton", {"no"}}, // Without a server: no second try, and then to play on alone.
    {"UIWindowStageReady", {"start"}, {"close"}},
    {"UIWindowStageChallenge", {"start"}, {"close"}},
    {"UIWindowGameResultChallenge", {"next", "home"}, {"home", "next"}},
    {"UIWindowGameResultNormal", {"next", "home"}, {"home", "next"}},
    {"UIMissionContinuePopup", {"retry"}, {"home"}},
    {"UIMissionFailedPopup", {"retry"}, {"home"}},
};
constexpr std::array<std::string_view, 2> kUsualAnswer{"close", "ok"};

PuzzleStageManager& Stage() {
    return *PuzzleStageManager::Instance();
}

bool IsInLesson() {
    return TutorialManager::Instance()->IsTutorialPlay();
}

[[noreturn]] void GiveUp(std::string_view why) {
    std::string seen;
    for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows())
        seen += fmt::format(" {}", window->Type().name);
    for (const ShownWords& each : AllShownWords()) seen += fmt::format(" \"{:.40}\"", each.text);
    throw std::runtime_error(fmt::format("{} The screen shows:{}", why, seen));
}

void WaitFor(std::string_view what, const std::function<bool()>& holds) {
    // Sixty seconds of the game's own time, counted in ticks. The condition is checked before each
    // wait, so one that already holds costs no time.
    constexpr int kPatience = 60 * kTicksPerSecond;
    for (int ticks = 0; !holds(); ++ticks) {
        if (ticks == kPatience) GiveUp(fmt::format("The player waits in vain for {}.", what));
        player::Wait(kTickSeconds);
    }
}

bool HasHeart() {
    CachingManager& save = *CachingManager::Instance();
    return save.GetTotalHeartCount() > 0 || save.IsUseHeartPeriod();
}

/// The one that shows; null without any.
const SceneObject* FindHand(const SceneObject& object) {
    // A hidden hand doesn't end the search: it goes on, depth first, through the children and then
    // the siblings.
    if (object.Name() == "hand" && object.IsActive()) return &object;
    for (const SceneObject& child : object.Children()) {
        if (const SceneObject* hand = FindHand(child)) return hand;
    }
    return nullptr;
}

} // namespace

void PatientPlayer::FollowTheHand() {
    player::Wait(kSecondsToRead);
    // The lesson may have ended while the player was reading, and then the tap would hit something
    // else.
    if (IsInLesson()) TapWhereTheHandPoints();
}

void PatientPlayer::TapWhereTheHandPoints() {
    const SceneObject& window = UIManager::Instance()->GetTopUI()->Object();
    const SceneObject* hand = FindHand(window);
    // A button to confirm goes before the hand. Where there is no hand either, the tap goes to the
    // window's own position.
    if (play::CanTap("confirm")) std::ignore = play::TapObject("confirm");
    else player::Tap(UIRoot::Get().GetCamera().WorldToScreen((hand ? *hand : window).WorldPosition()));
}

bool PatientPlayer::AnswerTopWindow(Where goal) {
    const auto tapOneOf = [this](std::span<const std::string_view> buttons) {
        // The order in the list is the order of preference: with "next" and "home", the second is
        // taken only while the first can't be tapped.
        const auto button = std::ranges::find_if(buttons, play::CanTap);
        if (button == buttons.end()) return false;
        onLook(*button);
        return static_cast<bool>(play::TapObject(*button));
    };
    const bool isAtRetry = mLostStage != 0 && goal == Where::Stage && play::CanTap("ad_booster");
    // This must come before the start button is tapped below, which would leave the window.
    // Clearing the stage makes it happen once for each loss.
    if (isAtRetry && std::exchange(mLostStage, 0) != 0) TickHelpers();
    const std::vector<Ref<UIBaseWindow>> windows = UIManager::Instance()->ShownWindows();
    for (const Ref<UIBaseWindow>& window : windows | std::views::reverse) {
        const auto answer = std::ranges::find(kAnswers, window->Type().name, &Answer::window);
        // A window whose buttons can't be tapped now doesn't block the search: the windows listed
        // before it get their turn, and at last the usual buttons.
        if (answer != kAnswers.end() && tapOneOf(goal == Where::Stage ? answer->on : answer->home)) return true;
    }
    return tapOneOf(kUsualAnswer);
}

void PatientPlayer::AnswerUntil(const std::function<bool()>& isThere, Where goal) {
    constexpr float kSecondsBetweenLooks = 0.4f;
    constexpr int kMostTaps = 60;
    constexpr int kMostIdleLooks = 100;
    // Two limits end the search: 60 taps, for windows that lead in a circle, and 100 looks without
    // a tap, about 40 seconds, for a screen that offers nothing. A tap sets only the second one
    // back.
    for (int taps = 0, idleLooks = 0; taps < kMostTaps && idleLooks < kMostIdleLooks; ++idleLooks) {
        player::Wait(kSecondsBetweenLooks); // Whatever is about to open gets its time.
        // The lesson is checked before the goal, so that nobody returns to the caller in the
        // middle of one.
        if (IsInLesson()) {
            onLook("lesson");
            FollowTheHand();
        } else if (isThere()) return;
        else if (!AnswerTopWindow(goal == Where::Stage && !HasHeart() ? Where::Lobby : goal)) continue;
        idleLooks = 0;
        ++taps;
    }
    GiveUp("The player knows no way on.");
}

void PatientPlayer::GoHome() {
    AnswerUntil(play::LobbyTakesTaps, Where::Lobby);
}

bool PatientPlayer::GoToStage() {
    // The lobby without a heart counts as an arrival too; otherwise the player would look for a
    // way on until giving up.
    AnswerUntil([] { return play::StageTakesTaps() || (play::LobbyTakesTaps() && !HasHeart()); }, Where::Stage);
    return play::StageTakesTaps();
}

PatientPlayer::Outcome PatientPlayer::TryStage() {
    if (!GoToStage()) return Outcome::NoHeart;
    onLook("stage");
    // The namespace is needed here, since a plain Outcome would be this class's own enum.
    const auto isOver = [] { return Stage().GetOutcome() == game::Outcome::Won || Stage().IsEndGame(); };
    do {
        bool mayHammer = true;
        while (!isOver()) {
            WaitFor("a move or the end", [&] { return isOver() || play::StageTakesTaps(); });
            if (isOver()) break;
            const bool isLastMove = Stage().CurrentLimit() == 1;
            // The hammer gets one chance in each pass, at the last move. Whether it was used or
            // not, the flag is then false, and the next round makes an ordinary move.
            if (isLastMove && std::exchange(mayHammer, false)) UseHammer();
            else play::TapMove(bot, mWhim);
        }
        // Only a loss gets as far as asking for another chance. If that is taken, a new pass
        // begins, with a new chance for the hammer.
        if (Stage().GetOutcome() == game::Outcome::Won) return Outcome::Won;
    } while (TakeLastChance());
    mLostStage = Stage().LastSelectedStage;
    return Outcome::Lost;
}

/// Those that the player has; the others would open a shop.
void PatientPlayer::TickHelpers() {
    constexpr std::pair<std::string_view, int> kHelpers[] = {
        {"helper_1", 1001}, {"helper_2", 1002}, {"helper_3", 1003}};
    for (const auto& [button, item] : kHelpers) {
        if (CachingManager::Instance()->GetItemCount(item) == 0 || !play::CanTap(button)) continue;
        std::ignore = play::TapObject(button);
        player::Wait(0.4f);
    }
}

/// On an obstacle or a block that the bot would like to go.
void PatientPlayer::UseHammer() {
    constexpr int kHammer = 1011;
    if (CachingManager::Instance()->GetItemCount(kHammer) == 0 || !play::CanTap("helper_1")) return;
    std::ignore = play::TapObject("helper_1");
    player::Wait(1);
    // The second tap below has to hit the same spot, so the place that the bot chose is kept.
    const Vec2 aim = play::TapMove(bot, mWhim);
    player::Wait(0.5f);
    player::Tap(aim);
}

bool PatientPlayer::TakeLastChance() {
    constexpr int kSpareDiamonds = 80; // For the carousel.
    WaitFor("another try", [] { return play::CanTap("retry"); });
    player::Wait(kSecondsToRead);
    if (!play::CanTap("continue") || CachingManager::Instance()->GetDiamondCount() < kSpareDiamonds) return false;
    // One continuation for a stage is the limit, which also keeps the loop in TryStage from going
    // on for as long as the diamonds last.
    if (Stage().ContinueCount() > 0) return false;
    std::ignore = play::TapObject("continue");
    WaitFor("more moves", play::StageTakesTaps);
    return true;
}

} // namespace game
