// The same taps give the same game, whether it is drawn or not.

#include "engine/Engine.h"
#include "engine/scene/World.h"
#include "engine/ui/HitBox.h"
#include "script/Ticks.h"
#include "support/TownPlayTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// All that can be touched, the lowest first, with the area that it covers.
std::vector<std::pair<const HitBox*, Rect>> Reaches() {
    // The sort is stable, so boxes with equal keys keep the order in which they were found. Two
    // lists can then be compared place by place.
    std::vector<HitBox*> boxes = engine::World::Get().FindAll<HitBox>(Inactive::Skip);
    std::ranges::stable_sort(boxes, {}, &HitBox::SortKey);
    std::vector<std::pair<const HitBox*, Rect>> reaches;
    for (const HitBox* box : boxes) reaches.emplace_back(box, box->Object().ToWorld().Bounds(box->Area()));
    return reaches;
}

class DrawnOrNot : public TownPlayTest {
protected:
    DrawnOrNot() {
        // Replaces the way ticks pass for the whole test. After each engine tick it runs the hooks
        // that come before drawing and compares the touch areas from before and after them.
        player::PassTicksWith([this] {
            Engine::Get().Tick();
            const auto before = Reaches();
            engine::World::Get().Run(Hook::BeforeDraw);
            for (size_t i = 0; const auto& each : Reaches()) {
                // The size is tested first, so a box beyond the end of the old list counts as
                // changed and nothing is read past the end.
                if (i == before.size() || before[i++] != each) mChanged.insert(each.first->Object().Name());
            }
        });
    }
    // The game ends while the comparing tick is still in place. The plain tick must then come
    // back, because the other one holds a pointer to this fixture.
    ~DrawnOrNot() override {
        End();
        player::PassTicksWith([] { Engine::Get().Tick(); });
    }

    // Names of the objects whose box, area or place in the order differed. It has to stay empty.
    std::set<std::string> mChanged;
};

TEST_F(DrawnOrNot, APictureMovesNothingThatTakesTaps) {
    Begin("--reached 62");
    Play("enter; wait 2");
    for (const char* place : {"quests", "mail", "friends", "pass", "stars", "shop", "avatar", "challenge", "menu"})
        Play(fmt::format("tap @{}; wait 1; enter; wait 1", place));
    Play("give gold 5000; give star 50");
    BuildOn([](std::string_view) {});
    Play("enter; win; wait 2; tap @home; enter; lose; wait 2");
    EXPECT_THAT(mChanged, testing::IsEmpty());
}

} // namespace
} // namespace game
