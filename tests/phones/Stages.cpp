// Plays every third stage for ten seconds, without a screen and with taps that fall anywhere on the board, and prints
// how it stands then. ./test phones compiles this for browsers too: both programs must print the same.
//
// Its words are the folders of the content.

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/tables/TableStore.h"
#include "play/StartContent.h"
#include "simulator/Round.h"

namespace {

using namespace engine;
using simulator::Round;

void TapAt(Vec2 place) {
    for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release})
        Input::Get().Push({.kind = kind, .position = Screen::Get().PointAt(place)});
}

Result<> Play(int stage) {
    constexpr int kTicks = 10 * kTicksPerSecond;
    constexpr int kTicksBetweenTaps = 15;
    Chance& chance = Chance::Get();
    chance.Reseed(stage);
    const Result<Round*> round = Round::Start(simulator::RoundPlan::ForStage(stage));
    if (!round) return round.Why();

    Random finger(stage);
    for (int tick = 0; tick < kTicks; ++tick) {
        if (tick % kTicksBetweenTaps == 0) TapAt({finger.Range(0.1f, 0.9f), finger.Range(0.3f, 0.8f)});
        Engine::Get().Tick();
    }
    // Without the places on the board: their last digits depend on how the physics library was built.
    fmt::print("stage {}: score {}, chance {:x} {:x} {:x}\n", stage, (*round)->CurrentScore().score,
               chance.Rules().Next(), chance.Shuffles().Next(), chance.Looks().Next());
    (*round)->Object().Destroy();
    return {};
}

} // namespace

int main(int argc, char** argv) {
    const Engine engine({.contentFolders = {argv + 1, argv + argc}});
    play::StartContent::Instance()->Start();
    for (const auto& stage : game::TableStore::Rows<game::NormalStageTable>()) {
        if (stage->index % 3 != 0) continue;
        if (const Result<> played = Play(stage->index); !played) LogError("{}", played.Reason());
    }
}
