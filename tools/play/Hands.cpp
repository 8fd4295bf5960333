/*
 * Plays the game by finding objects by name, tapping where they are on the screen, and letting
 * ticks pass until a condition holds. `Enter` and `PlayStage` rest on `TapOnUntil`, which taps the
 * first name in its list that is in reach, so the order of those lists decides what happens when
 * several buttons show. The waits are bounded, and those that end in `Stuck` tell what was on the
 * screen. Stage state is read afresh from the game's managers, since each tick may change it.
 */
#include "play/Hands.h"

#include "engine/scene/World.h"
#include "engine/text/ShownWords.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/UIRoot.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIManager.h"
#include "script/Player.h"
#include "simulator/Bots.h"

#include <fmt/ranges.h>

namespace play {
namespace {

using namespace game;
using Names = std::initializer_list<std::string_view>;

/// A button ignores a second tap for a moment, and a window takes that long to open.
constexpr float kSecondsBetweenTaps = 0.35f;
// Counted in ticks, not by the wall clock, so a play that runs faster than real time waits for
// just as much of the game.
constexpr int kPatience = 60 * kTicksPerSecond;

Vec2 ScreenPointOf(const SceneObject& object) {
    const Camera* camera = TouchRouter::FindCamera();
    return (camera ? *camera : UIRoot::Get().GetCamera()).WorldToScreen(object.WorldPosition());
}

/// A finger on its middle touches it, or the button of which it is a part.
bool IsInReach(const SceneObject& object) {
    // The topmost box decides, so an object whose middle lies under something else is out of
    // reach.
    const HitBox* hit = TouchRouter::TopmostAt(ScreenPointOf(object));
    // Either the touched box belongs to the object or something inside it, or the object is a
    // part, such as a label, of the button that is touched.
    return hit && (hit->Object().IsWithin(object) || (hit->Object().Find<Button>() && object.IsWithin(hit->Object())));
}

bool IsAnywhere(const SceneObject& /*object*/) {
    return true;
}

using Where = bool (*)(const SceneObject&);

// Searches depth first, a parent before its children. An inactive object hides all that is below
// it, and a match that fails `isThere` doesn't end the search.
SceneObject* FindShown(SceneObject& object, std::string_view name, Where isThere) {
    if (!object.IsActive()) return nullptr;
    if (object.Name() == name && isThere(object)) return &object;
    for (SceneObject& child : object.Children()) {
        if (SceneObject* found = FindShown(child, name, isThere)) return found;
    }
    return nullptr;
}

SceneObject* FindShown(std::string_view name, Where isThere) {
    const std::vector<Ref<UIBaseWindow>> windows = UIManager::Instance()->ShownWindows();
    // Goes from the last shown window back to the first, and to the rest of the UI after them. An
    // entry may be null and is passed over.
    for (const Ref<UIBaseWindow>& window : windows | std::views::reverse) {
        if (SceneObject* found = window ? FindShown(window->Object(), name, isThere) : nullptr) return found;
    }
    return FindShown(UIRoot::Get().Object(), name, isThere);
}

Failure Stuck(std::string_view waitingFor) {
    std::vector<std::string_view> windows;
    for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows())
        windows.push_back(window->Type().name);
    std::string words;
    // Cuts each text to 40 characters, to keep the message readable.
    for (const ShownWords& each : AllShownWords()) words += fmt::format(" \"{:.40}\"", each.text);
    return Fail("waited in vain for {}. It shows {}:{}", waitingFor, fmt::join(windows, ", "), words);
}

bool WaitUntil(const std::function<bool()>& holds, int ticks = kPatience) {
    // The condition is tested before each tick: if it holds already, no time passes, and with no
    // ticks left it still gets one last test.
    for (; !holds(); --ticks) {
        if (ticks == 0 || player::HasQuit()) return false;
        player::Wait(kTickSeconds);
    }
    return true;
}

/// Taps the first of these buttons that is in reach, again and again, until it is there.
Result<> TapOnUntil(Names buttons, const std::function<bool()>& isThere, std::string_view where) {
    constexpr int kMostTaps = 40;
    for (int taps = 0; taps < kMostTaps; ++taps) {
        // Looked up anew at each call, since the button found before the pause may be gone after
        // it.
        const auto inReach = [&] { return std::ranges::find_if(buttons, CanTap); };
        if (!WaitUntil([&] { return isThere() || inReach() != buttons.end(); })) break;
        // Whatever is about to open gets its time, and whatever is opening comes to its place.
        player::Wait(kSecondsBetweenTaps);
        // Tested again after the pause, so that no tap goes to a screen that has meanwhile
        // arrived.
        if (isThere()) return {};
        // A tap that fails is no error here: the next round looks again.
        if (const auto* button = inReach(); button != buttons.end()) std::ignore = TapObject(*button);
    }
    return Stuck(where);
}

PuzzleStageManager& Stage() {
    return *PuzzleStageManager::Instance();
}

bool IsInLesson() {
    return TutorialManager::Instance()->IsTutorialPlay();
}

bool IsStageOver() {
    // An offer to continue counts as the end too, so the move loop stops there and leaves the
    // window to the code after it.
    return Stage().GetOutcome() != game::Outcome::Playing || Stage().IsOfferingContinue() || Stage().IsEndGame();
}

void MakeMove(Aim aim, Random& whim) {
    constexpr int kReserve = 5;
    const bool isTimed = Stage().CurrentStage()->limitType == LimitType::Time;
    // To lose, at most one move or second is left. To win, the limit gets five more when it runs
    // low: a move limit of 1 becomes 6, and a time limit of 10 becomes 15.
    if (aim == Aim::Lose) Stage().SetLimit(std::min(Stage().CurrentLimit(), 1));
    else if (Stage().CurrentLimit() <= (isTimed ? kReserve * 2 : 1))
        Stage().SetLimit(Stage().CurrentLimit() + kReserve);

    // With a clock, losing needs no moves: time runs out by itself.
    if (isTimed && aim == Aim::Lose) return player::Wait(kTickSeconds);
    TapMove(aim == Aim::Win ? simulator::Bot::GoalSeeker : simulator::Bot::GoalAvoider, whim);
}

} // namespace

bool CanTap(std::string_view name) {
    // While the router is locked nothing can be tapped, whatever is shown.
    return !TouchRouter::Get().IsLocked() && FindShown(name, IsInReach);
}

Result<> TapObject(std::string_view name) {
    const SceneObject* inReach = FindShown(name, IsInReach);
    const SceneObject* object = inReach ? inReach : FindShown(name, IsAnywhere);
    if (!object) {
        std::set<std::string> names;
        // The set names each box once, in alphabetical order, however many objects share a name.
        for (const HitBox* box : World::Get().FindAll<HitBox>(Inactive::Skip)) names.emplace(box->Object().Name());
        return Fail("nothing named \"{}\" is shown. One can tap: {}.", name, fmt::join(names, ", "));
    }
    player::Tap(ScreenPointOf(*object));
    return {};
}

Result<> TapWhenReady(std::string_view name) {
    if (!WaitUntil([name] { return CanTap(name); }, 10 * kTicksPerSecond)) return Stuck(name);
    // Gives a window that is just opening time to come to its place; `TapObject` then looks up the
    // position anew.
    player::Wait(kSecondsBetweenTaps);
    return TapObject(name);
}

bool LobbyTakesTaps() {
    const UIBaseWindow* top = UIManager::Instance()->GetTopUI();
    return top && top->Type().name == "UIWindowLobby" && !GameSceneManager::Instance()->IsChangingScene() &&
           CanTap("start");
}

bool StageTakesTaps() {
    if (!Stage().CurrentPhaseBoard() || !Stage().AwaitsMove()) return false;
    // A hit box in the middle of the UI counts as something lying over the board, even if the
    // stage awaits a move.
    return !TouchRouter::TopmostAt(UIRoot::Get().GetCamera().WorldToScreen({}));
}

Result<> Enter() {
    // Without a server, "no" declines another try, and then chooses to play offline. The corner goes before
    // "confirm", which would quit the game or try a failed write again.
    return TapOnUntil(
        {"no", "skip", "go_home", "dress", "close", "confirm", "accept", "play", "show", "home"},
        [] { return LobbyTakesTaps() || StageTakesTaps(); }, "the lobby or a stage");
}

Vec2 TapMove(simulator::Bot bot, Random& whim) {
    // Needs an open board: `StageTakesTaps` must have been true just before, since the pointer
    // isn't tested here.
    PuzzleBoard& board = *Stage().CurrentPhaseBoard();
    const std::vector<PuzzleMove> moves = board.ListMoves();
    if (moves.empty()) {
        player::Wait(kTickSeconds);
        return {};
    }
    const PuzzleMove& move = Choose(bot, board, Stage().CurrentScore(), moves, whim);
    // Tiles lie in the puzzle camera's world, so `ScreenPointOf`, which may use another camera,
    // won't do.
    const Vec2 point = PuzzleCamera::Instance()->WorldToScreen(move.tapped->GetPosition());
    player::Tap(point);
    return point;
}

Result<> PlayStage(Aim aim, EndLesson endLesson) {
    constexpr int kMostMoves = 5000;
    // "cancel" goes before "confirm", which would quit the game.
    const Names waysIn{"no",   "cancel", "confirm", "skip",  "go_home", "dress", "resume",
                       "next", "start",  "retry",   "close", "accept",  "play",  "show"};
    if (!StageTakesTaps()) {
        if (Result<> started = TapOnUntil(waysIn, StageTakesTaps, "a stage"); !started) return started;
    }

    // Seeded with the stage's number, so a replay of the same stage starts with the same random
    // sequence.
    Random whim(static_cast<uint64_t>(Stage().LastSelectedStage));
    for (int moves = 0; !IsStageOver(); ++moves) {
        if (moves == kMostMoves || !WaitUntil([] { return IsStageOver() || StageTakesTaps(); }))
            return Stuck("the stage's end");
        // The wait also ends when the stage does, and then there is no move to make.
        if (!IsStageOver()) MakeMove(aim, whim);
    }

    // Noted before any button is tapped, since a tap may lead out of this stage.
    const bool isWon = Stage().IsGoalsComplete();
    const Names buttons{"next", "home", "continue", "retry", "confirm", "start", "close"};
    const auto isInReach = [&] { return std::ranges::any_of(buttons, CanTap) || LobbyTakesTaps(); };
    // A lesson may cover the buttons, so its start ends the wait as well.
    if (!WaitUntil([&] { return isInReach() || IsInLesson(); })) return Stuck("a window after the stage");
    if (IsInLesson() && endLesson == EndLesson::Skip) {
        // Another may follow it in the lobby.
        const auto isFree = [&] { return !IsInLesson() && isInReach(); };
        if (Result<> ended = TapOnUntil({"skip", "go_home"}, isFree, "a window after the lesson"); !ended) return ended;
    }
    player::Wait(kSecondsBetweenTaps);
    // The play ran to its end, but a result against the aim is still a failure for the caller.
    if (isWon != (aim == Aim::Win)) return Fail("the bot has {} the stage.", isWon ? "won" : "lost");
    return {};
}

std::string Goods() {
    CachingManager& save = *CachingManager::Instance();
    // Read from the save, not from the labels on the screen, so it works in any scene.
    return fmt::format("hearts={} gold={} diamonds={} stars={} best={}", save.GetItemCount(GoodsType::Heart),
                       save.GetGoldCount(), save.GetDiamondCount(), save.GetGoodsPieceCount(),
                       save.GetBestClearStageNormal());
}

} // namespace play
