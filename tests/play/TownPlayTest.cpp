// A player builds the whole town, with nothing but taps and the goods that it costs.

#include "engine/device/Screen.h"
#include "engine/ui/UIRoot.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TableStore.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class TownPlay : public PlayTest {
protected:
    static BuildingField& Field(int fieldId) { return *WorldController::GetCurrentWorld()->GetField(fieldId); }
    static int StandingOn(int fieldId) { return WorldManager::Instance()->GetConstrutedBuilding(fieldId)->type(); }

    /// Drags the town until the field is in reach, and taps what stands there, until its window offers this button.
    static void Visit(int fieldId, std::string_view button) {
        constexpr int kMostTaps = 5;
        const auto pointOf = [fieldId](int taps) {
            const Vec2 aboveGround{0, 0.03f + 0.03f * static_cast<float>(taps)}; // Lower buildings stand in front.
            return UIRoot::Get().GetCamera().WorldToScreen(Field(fieldId).Object().WorldPosition() + aboveGround);
        };
        WaitUntil([] { return play::LobbyTakesTaps() && WorldController::Instance()->IsInputEnabled(); });
        const Vec2 size = Screen::Get().Size();
        const Vec2 freeOfButtons = UIRoot::Get().GetCamera().WorldToScreen({0, -0.15f});
        for (int taps = 0; taps < kMostTaps && !play::CanTap(button); ++taps) {
            for (int drags = 0; drags < 8 && Distance(pointOf(taps), freeOfButtons) > size.x / 20; ++drags) {
                const Vec2 step = freeOfButtons - pointOf(taps);
                const float longest = size.x / 3;
                player::Drag(freeOfButtons, freeOfButtons + step * std::min(1.0f, longest / step.Length()), 1);
                player::Wait(1);
            }
            player::Tap(pointOf(taps));
            player::Wait(1.5f);
            if (play::CanTap(button) || play::LobbyTakesTaps()) continue;
            PlayTest::Tap("close"); // Something else stood in front of it.
            player::Wait(1);
        }
        PlayTest::Tap(button);
    }

    static void Clear(int fieldId) {
        Visit(fieldId, "clear");
        WaitUntil([fieldId] { return Field(fieldId).IsOpenField(); });
    }

    /// Its card may stand further along the list.
    static void Build(int fieldId, std::string_view tab, int building) {
        const BuildingSize size = Field(fieldId).Size();
        const auto lists = WorldManager::Instance()->GetConstructBuildingList(size);
        const auto& cards = lists.at(TableStore::GetData<BuildingTable>(building)->uICategory);
        const auto card = std::ranges::find(cards, building, [](const auto& each) { return each.building->index; });
        const std::string name = std::to_string(card - cards.begin());

        Visit(fieldId, tab);
        player::Wait(0.5f);
        const Vec2 list = UIRoot::Get().GetCamera().WorldToScreen({0, -0.72f});
        for (int drags = 0; drags < 15 && !play::CanTap(name); ++drags) {
            player::Drag(list, list - Vec2{Screen::Get().Size().x / 5, 0}, 1);
            player::Wait(1);
        }
        PlayTest::Tap(name);
        PlayTest::Tap("confirm");
        WaitUntil([=] { return StandingOn(fieldId) == building; });
    }

    static void Upgrade(int fieldId) {
        const int level = StandingOn(fieldId);
        Visit(fieldId, "upgrade");
        PlayTest::Tap("confirm");
        WaitUntil([=] { return StandingOn(fieldId) == level + 1; });
    }
};

TEST_F(TownPlay, TheWholeTownCostsWhatTheDesignersSayWhateverComesBetween) {
    Begin("--reached 12");
    Play("enter");
    const std::string before = play::Goods();
    Play("give star 293; give gold 28200; give diamond 60");

    constexpr struct {
        int field;
        std::string_view tab;
        int building;
        std::string_view afterwards = {};
    } kPlan[] = {
        {1001, "homes", 61},
        {1002, "food", 81, "crash; enter"},
        {1003, "homes", 61},
        {1004, "food", 81},
        {1010, "homes", 71},
        {1011, "food", 91, "skip 400d; restart; enter"},
        {1005, "useful", 101},
        {1006, "useful", 111},
        {1007, "useful", 131},
        {1008, "useful", 141, "skip 9h"},
        {2001, "useful", 161},
        {2002, "useful", 171},
        {2003, "useful", 181},
        {2004, "useful", 191, "server stop; crash; enter; server start"},
        {1012, "useful", 121},
        {2005, "useful", 151},
        {2006, "special", 201, "crash; enter"},
    };
    for (const auto& each : kPlan) {
        SCOPED_TRACE(each.building);
        if (Field(each.field).IsRockField()) Clear(each.field);
        Build(each.field, each.tab, each.building);
        while (WorldManager::Instance()->GetConstrutedBuilding(each.field)->IsLevelUpable()) Upgrade(each.field);
        if (!each.afterwards.empty()) Play(each.afterwards);
    }
    for (const auto& each : kPlan) EXPECT_EQ(StandingOn(each.field) / 10, each.building / 10) << each.field;
    EXPECT_EQ(play::Goods(), before);
}

TEST_F(TownPlay, TheBalloonsBringAGiftForAClipAndSailAgain) {
    constexpr int kDock = 151;
    constexpr int kDockField = 1011;
    Begin("--reached 30");
    Play("enter");
    for (auto& [id, building] : CachingManager::Instance()->GameCache().worldCache.buildings) {
        if (building.p == kDockField) building.type = kDock;
    }
    CachingManager::Instance()->DirtyCaching();
    Play("restart; enter");
    const auto dock = [] { return WorldManager::Instance()->GetConstrutedBuilding(kDockField)->ProduceState(); };
    Visit(kDockField, "unpack");
    Tap("done");
    Tap("take");
    Play("wait 5");
    EXPECT_EQ(CachingManager::Instance()->GameCache().userCache.attend.shipCnt, 1);
    EXPECT_EQ(dock(), ProduceStateType::PRODUCE);
    EXPECT_TRUE(play::LobbyTakesTaps());
    Play("skip 31m; wait 5");
    EXPECT_EQ(dock(), ProduceStateType::COMPLETE);
}

} // namespace
} // namespace game
