/*
 * Turns the words of a play script into acts on the running game. One table holds a row for each
 * form of a step, with its word, the kinds of its arguments, an example, a help text and the
 * function to run. Playing and help both use this table, so a new row serves both. A step reports
 * a mistake by returning it. Steps that deal with goods wait for the save first, while those for
 * sound, server and restarts work through the playthrough.
 */
#include "play/Steps.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "engine/text/ShownWords.h"
#include "game/frame/UIEvent.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "play/Hands.h"
#include "play/Playthrough.h"
#include "script/Player.h"
#include "script/Script.h"
#include "server/LocalServer.h"

namespace play {
namespace {

using namespace game;
using Line = ScriptLine;

/// The save is read a few ticks after the start. Hearts and items also need tables that the game loads only after the
/// login; they are loaded here in advance.
void WaitForSave() {
    // Ticks pass until the start scene is left. The look at HasQuit keeps a game that ended during
    // its start from being waited for without end.
    const auto isStarting = [] { return GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::StartScene; };
    while (isStarting() && !player::HasQuit()) player::Wait(kTickSeconds);
    GameTableManager& tables = *GameTableManager::Instance();
    const bool isAtLogin = GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::LoginScene;
    // Loads only at the login and only while the table is missing, so a later step doesn't load
    // everything again.
    if (isAtLogin && !tables.ContentsConf()) tables.LoadBundleTables().Finish();
}

Result<> Print(std::string_view line) {
    fmt::print("{}\n", line);
    // Without this, one who reads through a pipe would see the line only when the buffer is full,
    // and couldn't choose the next step by it.
    std::fflush(stdout);
    return {};
}

Result<> PrintWords(const Line& /*line*/) {
    for (ShownWords& label : AllShownWords()) {
        // A label with several lines becomes one line of output, so that lines and labels match
        // one to one.
        std::ranges::replace(label.text, '\n', ' ');
        std::ignore = Print(label.text);
    }
    return {};
}

Result<> PrintGoods(const Line& /*line*/) {
    WaitForSave();
    return Print(Goods());
}

std::optional<int> ItemNamed(std::string_view word) {
    // A number is returned as it is, whether or not there is such an item; the caller checks that.
    // A name is compared without regard to case and loses one final s, so `Hearts` and `heart`
    // mean the same.
    if (const std::optional<int> id = ParseNumber<int>(word)) return id;
    if (word.ends_with('s')) word.remove_suffix(1);
    for (const EnumInfo::Member& goods : EnumOf<GoodsType>().Members()) {
        if (EqualIgnoringCase(goods.name, word)) return goods.value;
    }
    return std::nullopt;
}

Result<> Give(const Line& line) {
    // Both words are read before the wait, so a badly written step fails without a tick. Whether
    // the item exists can be asked only after it, when the tables may have come. A negative count
    // takes away.
    const std::optional<int> item = ItemNamed(line.words[0]);
    const std::optional<int> count = ParseNumber<int>(line.words[1]);
    if (!item || !count) return Fail("write it like `give 1011 3` or `give gold -200`.");
    WaitForSave();
    if (!TableStore::ContainsKey<ItemTable>(*item))
        return Fail("there is no item {}, or the tables aren't loaded yet.", *item);

    CachingManager& save = *CachingManager::Instance();
    save.AddItem(*item, *count);
    // Written at once, so that a `crash` right after it finds the gift in the save. The event then
    // tells those who show the goods.
    save.WriteDirtyCaching();
    UIEvent::Invoke<EventGoodsChange>();
    return {};
}

/// Of "90m" or "-3d".
std::optional<int64_t> SecondsIn(std::string_view span) {
    // The last character is the unit and the rest a whole number: "90m" gives 90 * 60 = 5400, and
    // "-3d" gives -3 * 86400 = -259200. "90" gives nothing, since '0' is no unit. The word must
    // not be empty, because its last character is read without a check.
    static const std::map<char, int64_t> kSecondsIn{{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    const auto unit = kSecondsIn.find(span.back());
    const std::optional<int> count = ParseNumber<int>(span.substr(0, span.size() - 1));
    if (unit == kSecondsIn.end() || !count) return std::nullopt;
    // The unit's 64 bits make the product 64 bits wide: "30000d" is 2592000000 seconds, more than
    // a 32-bit int can hold.
    return *count * unit->second;
}

Result<> Skip(const Line& line) {
    // A span that can't be read becomes -1 and so fails together with the negative ones. Zero is
    // accepted.
    const int64_t seconds = SecondsIn(line.words[0]).value_or(-1);
    if (seconds < 0) return Fail("write it like `skip 90m`, with s, m, h or d.");
    Clock::Get().PretendSleep(seconds);
    return {};
}

Result<> SetClock(const Line& line) {
    const std::optional<int64_t> seconds = SecondsIn(line.words[0]);
    if (!seconds) return Fail("write it like `clock -3d`, with s, m, h or d.");
    // Counted from what the clock says now, so several of these steps add up. Unlike a skip it may
    // go back: "-3d" adds -259200000 milliseconds.
    Clock::Get().PretendUtc(Clock::Get().UtcMilliseconds() + *seconds * 1000);
    return {};
}

Result<> PutAside(const Line& line) {
    // The pause is told before the jump and the resume after it, so that components find the time
    // gone between the two. The resume is told even if the span was wrong, or the game would stay
    // paused; the mistake is returned after that.
    World::Get().Tell(&Component::OnApplicationPause);
    Result<> skipped = Skip(line);
    World::Get().Tell(&Component::OnApplicationResume);
    return skipped;
}

Result<> ShowLesson(const Line& line) {
    // A word that is no number is looked up as row 0. The message repeats the word as it was
    // written.
    const auto lesson = TableStore::GetNullableData<TutorialTable>(ParseNumber<int>(line.words[0]).value_or(0));
    if (!lesson) return Fail("tutorial.csv has no row {}, or isn't loaded yet.", line.words[0]);
    TutorialStepBase* window = TutorialManager::CreateStepClass(lesson->className);
    if (!window) return Fail("its window can't open.");
    window->Play(lesson, {});
    return {};
}

Result<> RunConsoleCommand(const Line& line) {
    if (!ConsoleManager::IsInstance()) return Fail("there is a console only with --developer.");
    ConsoleManager::Instance()->Initialize().Execute(line.text);
    return {};
}

/// One event in ten goes wrong on its way: it comes late or never, or the connection or the server ends with it.
Result<> StartFlakyServer(Playthrough& playthrough) {
    using Fault = server::LocalServer::Fault;
    if (Result<> started = playthrough.StartServer(); !started) return started;
    // The generator lives in the callback and moves on with each event, hence `mutable`. Its seed
    // comes from the game's own chance, so a play with the same seed and the same events meets the
    // same faults. Of fifty numbers five do harm: 0, 1 and 2 each have a kind of their own, while
    // 3 and 4 both delay by 0.1 to 8 seconds.
    playthrough.Server()->SetFaults([whim = Random(Chance::Get().Seed())](const auto&) mutable -> Fault {
        switch (whim.Range(0, 50)) {
        case 0: return {Fault::Kind::Lose};
        case 1: return {Fault::Kind::Cut};
        case 2: return {Fault::Kind::Crash};
        case 3:
        case 4: return {.delay = whim.Range(0.1f, 8.0f)};
        default: return {};
        }
    });
    return {};
}

Result<> StartSound(Playthrough& playthrough, const Line& line) {
    // A tape that still runs is saved first, which is how one `sound` ends the one before. If that
    // fails, no new tape begins.
    if (Result<> saved = playthrough.StopTape(); !saved) return saved;
    playthrough.StartTape(line.text);
    return {};
}

Result<> TakeSound(Playthrough& playthrough, const Line& line) {
    if (Result<> started = StartSound(playthrough, line); !started) return started;
    // In `sound out.wav 10` the file is in the text and the 10 in the numbers. The game ticks on
    // during the wait, and the tape is saved at its end.
    player::Wait(line.numbers[0]);
    return playthrough.StopTape();
}

/// `playthrough` may be null for one who only reads about them.
std::vector<ScriptStep> GameSteps(Playthrough* playthrough) {
    const auto server = [playthrough](const Line& line) -> Result<> {
        if (line.text == "stop") return playthrough->StopServer();
        if (line.text == "flaky") return StartFlakyServer(*playthrough);
        if (line.text != "start") return Fail("write it like `server stop`, `server flaky` or `server start`.");
        // A flaky server may still be running, so its faults are taken away before the start.
        // There may also be none after a `stop`, hence the look at the pointer.
        if (playthrough->Server()) playthrough->Server()->SetFaults({});
        return playthrough->StartServer();
    };
    // clang-format off
    return {
        {"tap", "@", "tap @start", "on the shown object of that name",
         [](const Line& line) { return TapObject(line.text); }},
        {"enter", "", "enter", "taps on until the lobby or a stage takes taps", [](const Line&) { return Enter(); }},
        {"win", "", "win", "a bot plays the open stage, or the next, up to the first window after it",
         [](const Line&) { return PlayStage(Aim::Win); }},
        {"lose", "", "lose", "the same, and loses", [](const Line&) { return PlayStage(Aim::Lose); }},
        {"lesson", "w", "lesson 600603", "shows that row of tutorial.csv now, seen or not", ShowLesson},
        {"console", "t", "console \"episode 1\"", "a command of the developers' console", RunConsoleCommand},
        {"sound", "tn", "sound out.wav 10", "saves what one hears in the next seconds",
         [playthrough](const Line& line) { return TakeSound(*playthrough, line); }},
        {"sound", "t", "sound out.wav", "the same from here to the end, or to the next `sound`",
         [playthrough](const Line& line) { return StartSound(*playthrough, line); }},
        {"words", "", "words", "prints all words on the screen", PrintWords},
        {"goods", "", "goods", "prints hearts, gold, diamonds, stars and the best stage", PrintGoods},
        {"give", "ww", "give 1011 3", "so many of an item; also heart, gold, diamond, star", Give},
        {"skip", "w", "skip 90m", "the clocks jump as after a sleep (s m h d); no tick runs", Skip},
        {"away", "w", "away 90m", "the same, with the game paused behind another app", PutAside},
        {"clock", "w", "clock -3d", "the player sets the device's clock back, or on", SetClock},
        {"restart", "", "restart", "the program ends in order, and starts again on the same folder",
         [playthrough](const Line&) { return playthrough->Restart(Playthrough::Ending::InOrder); }, true},
        {"crash", "", "crash", "the same, with nothing more written",
         [playthrough](const Line&) { return playthrough->Restart(Playthrough::Ending::Crash); }, true},
        {"server", "t", "server stop", "the bundled server goes; or is `flaky`; `server start` brings it back whole", server},
    };
    // clang-format on
}

} // namespace

bool PlaySteps(Playthrough& playthrough, std::string_view fileName, std::string_view script) {
    return PlayScript(fileName, script, GameSteps(&playthrough));
}

std::string StepsHelp() {
    // The pointer is followed only when a step runs, and here none does.
    return ScriptHelp(GameSteps(nullptr));
}

} // namespace play
