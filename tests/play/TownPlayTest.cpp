// A player builds the whole town, with nothing but taps and the goods that it costs.

#include "support/TownPlayTest.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"

namespace game {
namespace {

class TownPlay : public TownPlayTest {};

TEST_F(TownPlay, TheWholeTownCostsWhatTheDesignersSayWhateverComesBetween) {
    Begin("--reached 12");
    Play("enter");
    const std::string before = play::Goods();
    Play("give star 293; give gold 28200; give diamond 60");

    const std::map<int, std::string_view> between{{1002, "crash; enter"},
                                                  {1011, "skip 400d; restart; enter"},
                                                  {1008, "skip 9h"},
                                                  {2004, "server stop; crash; enter; server start"},
                                                  {2006, "crash; enter"}};
    for (const TownWish& wish : kWholeTown) {
        SCOPED_TRACE(wish.building);
        if (Field(wish.field).IsRockField()) Clear(wish.field);
        Build(wish);
        while (WorldManager::Instance()->GetConstrutedBuilding(wish.field)->IsLevelUpable()) Upgrade(wish.field);
        if (between.contains(wish.field)) Play(between.at(wish.field));
    }
    for (const TownWish& wish : kWholeTown) EXPECT_EQ(StandingOn(wish.field) / 10, wish.building / 10) << wish.field;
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
