// It draws to one pixel only, or a software driver's filling would hide everything else.

#include "bench/Bench.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRoot.h"
#include "game/ui/list/UIListView.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

#include <GLES3/gl3.h>

namespace game {
namespace {

using namespace engine;

// Rounds for each timed ratio, and frames in each timed run: one run of a 50-unit step moves the
// list 1,500 units.
constexpr int kRounds = 20;
constexpr int kFrames = 30;

/// A screenful of the kit's rows, half way down 10,000.
class LongList {
public:
    LongList() {
        // Set before Init, so that a row filled during Init or the jump to the middle also gets
        // its texts and is counted.
        mList.OnUpdateItem = [this](int index, SceneObject& row) {
            ++mFillings;
            // Neighbours get unlike titles: row 5,000 shows "Gift 7308" and row 5,001 "Gift 5220".
            // As 10,007 is prime and above the row count, no two rows share a title.
            row.FindChild("title", Depth::Children)
                ->Get<Label>()
                .SetText(fmt::format("Gift {}", index * 7919 % 10'007));
            row.FindChild("detail", Depth::Children)->Get<Label>().SetText(fmt::format("{} more days", index % 120));
        };
        mList.Init(10'000);
        mList.SetFocusImmediate(5'000, CountFrom::Start);
        // Thirty frames without movement come before the clipping and before anything is measured.
        Scroll(0);
        glEnable(GL_SCISSOR_TEST);
        glScissor(0, 0, 1, 1);
    }
    // The scissor test is state of the graphics context. This body runs before mEngine is
    // destroyed, so the context still exists.
    ~LongList() { glDisable(GL_SCISSOR_TEST); }

    void Scroll(float unitsEachFrame, int frames = kFrames) {
        for (int frame = 0; frame < frames; ++frame) {
            mList.GetScrollView()->MoveRelative({0, unitsEachFrame});
            mEngine.Tick();
            ASSERT(mEngine.Draw());
            // Waits until the driver has finished, so that a timed run includes its drawing and
            // leaves none to the next.
            glFinish();
        }
    }

    int Rows() const { return mList.ScrollShowMaxItemCount(); }
    int Fillings() const { return mFillings; }
    /// How often a widget's quads have been put into a mesh.
    double Writes() const {
        // A sum over inactive panels too, so rows that are hidden just now keep their share. It
        // comes back as a double, which keeps the division in the benchmark from cutting off the
        // fraction.
        uint64_t writes = 0;
        mList.Object().ForEachBelow<Panel>(Inactive::Include, [&](Panel& panel) { writes += panel.Meshes().Writes(); });
        return static_cast<double>(writes);
    }

private:
    static constexpr std::string_view kTemplate = R"(
        <UIListView use="common/list" size="840,1840">
          <Picture name="item" use="common/row"><Button name="button" text="Get"/></Picture>
        </UIListView>)";

    // The engine must stay declared before the list, whose initializer already needs the UI root.
    Engine mEngine{HeadlessOptions()};
    UIListView& mList = *Instantiate<UIListView>(*Prefab::FromText(kTemplate), &UIRoot::Get().Object());
    int mFillings = 0;
};

BENCH(list) {
    LongList list;
    // A row is 184 units high and the list 1,840, so ten are in sight.
    bench::AtMost("list/rows-for-10-seen", list.Rows(), 10 + UIListView::kExtraLines);

    const auto resting = [&] { return bench::Time([&] { list.Scroll(0); }); };
    const auto scrolling = [&](float step) {
        return [&list, step] { return bench::Time([&] { list.Scroll(step); }); };
    };
    bench::AtMost("list/brisk-scroll-to-rest", bench::BestRatio(kRounds, scrolling(50), resting), 2);
    bench::AtMost("list/row-each-frame-to-rest", bench::BestRatio(kRounds, scrolling(-184), resting), 2);

    constexpr int kWidgetsInRow = 6;
    // Taken as differences, since setting up and the timed scrolls have already written and
    // filled. The 4,000 units that follow pass more than 21 rows, so the divisor isn't zero.
    const double writes = list.Writes();
    const int fillings = list.Fillings();
    list.Scroll(20, 200);
    bench::AtMost("list/rebuilt-per-recycled-row", (list.Writes() - writes) / (list.Fillings() - fillings),
                  kWidgetsInRow);

    // Measured last, when the earlier scrolls have already grown what they need. One allocation in
    // 30 frames exceeds the limit.
    const size_t allocations = AllocationCount();
    list.Scroll(0);
    bench::AtMost("list/allocations-at-rest", static_cast<double>(AllocationCount() - allocations), 0);
}

} // namespace
} // namespace game
