// It draws to one pixel only, or a software driver's filling would hide everything else.

#include "bench/Bench.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "game/social/guild/chat/UIGuildChatLines.h"
#include "game/social/guild/chat/UIGuildChatPopup.h"
#include "game/ui/windows/UIManager.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

namespace game {
namespace {

constexpr int kLines = 200;
constexpr int kFrames = 30;

// Three lines in a row share a member: 0 to 2 come from Member 0, 3 to 5 from Member 1. Times rise
// with the number, so the highest number is the newest line.
GuildChatData LineNumber(int number) {
    return {.userKey = number / 3,
            .name = fmt::format("Member {}", number / 3),
            .msg = fmt::format("Stage {} at last, and not one hammer used!", number),
            .type = static_cast<int>(GuildChatType::MESSAGE),
            .time = number};
}

BENCH(chat) {
    EngineOptions options = HeadlessOptions();
    options.screenWidth = options.screenHeight = 1;
    Engine engine(options);
    play::StartContent::Instance()->Start();
    const auto draw = [&engine] {
        engine.Tick();
        const Result<> drawn = engine.Draw();
        ASSERT(drawn);
    };
    auto& popup = *UIManager::Instance()->OpenModalWindow<UIGuildChatPopup>();
    // These frames take the cost of opening the popup out of the figures below.
    for (int i = 0; i < kFrames; ++i) draw();

    auto& list = popup.Object().FindChild("lines", Depth::Descendants)->Get<UIGuildChatLines>();
    auto& view = list.Object().FindChild("view", Depth::Children)->Get<ScrollView>();
    std::vector<GuildChatData> lines;
    for (int i = 0; i < kLines; ++i) lines.push_back(LineNumber(i));
    bench::AtMost("chat/200-lines-shown-ms", 1000 * bench::Time([&] {
                                                 list.Show(lines);
                                                 list.ShowNewest();
                                                 draw();
                                             }),
                  30);

    // Counted from here, so that only the writes for the 201st line are left in the difference.
    // The whole list is handed over again, but a view that wrote a mesh anew for each line would
    // go far beyond the limit of 20.
    const uint64_t writes = view.GetPanel().Meshes().Writes();
    lines.push_back(LineNumber(kLines));
    const double seconds = bench::Time([&] {
        list.Show(lines);
        list.ShowNewest();
        draw();
    });
    bench::AtMost("chat/one-more-line-ms", 1000 * seconds, 4);
    bench::AtMost("chat/rebuilt-for-one-more-line", static_cast<double>(view.GetPanel().Meshes().Writes() - writes),
                  20);

    // Answers a function for BestRatio to call repeatedly. The step is captured by value, since
    // that function outlives this call. A step of 0 goes through MoveRelative and draw as well, so
    // the two sides differ only in the movement.
    const auto scroll = [&](float step) {
        return [&draw, &view, step] {
            return bench::Time([&] {
                for (int i = 0; i < kFrames; ++i) {
                    view.MoveRelative({0, step});
                    draw();
                }
            });
        };
    };
    bench::AtMost("chat/scroll-to-rest", bench::BestRatio(20, scroll(-50), scroll(0)), 2);
}

} // namespace
} // namespace game
