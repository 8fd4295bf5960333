// A player builds the whole town, with nothing but taps and the goods that it costs.

#include "support/TownPlayTest.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/UIRoot.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/PimBubbles.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "server/LocalServer.h"

namespace game {
namespace {

// Adds two preparations to the town's tests: a chosen building on the big field, written into the
// save, and goods for exactly the whole town. The first spares a test the building itself, the
// second lets it check that nothing is left over or lacking.
class TownPlay : public TownPlayTest {
protected:
    static constexpr int kBigField = 1011;

    /// A player on whose big field this building stands.
    void BeginWith(int building) {
        Begin("--reached 30");
        Play("enter");
        // Changes the type of whatever already stands on the field. Without a record there,
        // nothing changes and no building appears.
        for (auto& [id, record] : CachingManager::Instance()->GameCache().worldCache.buildings) {
            if (record.p == kBigField) record.type = building;
        }
        // The record was changed directly, so the cache has to be told that there is something to
        // save. The restart then makes the town from it.
        CachingManager::Instance()->DirtyCaching();
        Play("restart; enter");
    }
    // Adds everything up by kind of goods first, so that each kind takes a single `give` step. For
    // each wish it counts the opening of the field, if that is rock, and all levels of the
    // building.
    void GivePriceOfWholeTown() {
        std::map<int, int> price;
        // The number of a goods type is also the item number that `give` takes.
        const auto add = [&price](const BuildingCost& cost) {
            for (const GoodsAmount& part : *cost) price[static_cast<int>(part.type)] += part.amount;
        };
        for (const TownWish& wish : kWholeTown) {
            if (Field(wish.field).IsRockField()) add(TownTables::GetOpenFieldCost(Field(wish.field).Size()));
            const int group = TableStore::GetData<BuildingTable>(wish.building)->groupIndex;
            // The rows of one group are the levels of one building. A building with three rows
            // adds three costs: its construction and two upgrades.
            for (const auto& level : TableStore::Rows<BuildingTable>()) {
                if (level->groupIndex == group) add(TownTables::GetBuildCost(level));
            }
        }
        for (const auto& [item, count] : price) Play(fmt::format("give {} {}", item, count));
    }
};

TEST_F(TownPlay, TheWholeTownCostsWhatTheTableSaysWhateverComesBetween) {
    Begin("--reached 12");
    Play("enter");
    // Taken before the price is given. The same goods must be left at the end, so a cost charged
    // twice, or not at all, shows up.
    const std::string before = play::Goods();
    GivePriceOfWholeTown();

    // Steps by field, played once the building there has its last level. They put crashes, long
    // absences and a stopped server between two purchases.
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
    // Levels of a building differ in the last digit of their id, so a division by ten compares the
    // building alone: 131 and 133 both give 13.
    for (const TownWish& wish : kWholeTown) EXPECT_EQ(StandingOn(wish.field) / 10, wish.building / 10) << wish.field;
    EXPECT_EQ(play::Goods(), before);
}

TEST_F(TownPlay, UprightNoButtonHidesAFreePlotOrAResident) {
    // Looks for the topmost hit box at the place where the object is drawn. Where there is none,
    // nothing covers it.
    const auto isHidden = [](const SceneObject& object) {
        const HitBox* top = TouchRouter::TopmostAt(UIRoot::Get().GetCamera().WorldToScreen(object.WorldPosition()));
        return top && !top->Object().FindAbove<PimBubble>(Inactive::Include); // Residents pass before each other.
    };
    // Screens of 9:16, of a longer shape and of 3:4, each in a playthrough of its own.
    for (const std::string_view size : {"1080x1920", "1080x2340", "1536x2048"}) {
        SCOPED_TRACE(size);
        Begin(fmt::format("--reached 70 --size {}", size));
        Play("enter; wait 1");
        for (const int field : {1001, 1002, 1003, 1004}) EXPECT_FALSE(isHidden(Field(field).Object())) << field;
        // Fields stay where they are and need one look. Residents move, so they are looked at each
        // second for half a minute.
        for (int seconds = 0; seconds < 30; ++seconds) {
            for (const PimWrappingData* resident : WorldManager::Instance()->GetMyPimList()) {
                const Pim& figure = *WorldController::GetCurrentWorld()->GetPim(resident->id());
                EXPECT_FALSE(isHidden(figure.Object())) << resident->Name();
            }
            player::Wait(1);
        }
    }
}

TEST_F(TownPlay, TheFirstHouseLightsItsWindowAndTheTownIsAsBeforeWheneverThePlayerSkips) {
    const auto isLit = [] { return UIRoot::Get().Object().FindChild("house_light", Depth::Descendants)->IsActive(); };
    // Each entry is the moment at which the lesson is skipped, counted from the tap on `tick`. The
    // last one plays it to its end instead.
    for (const std::string_view end :
         {"", "wait 0.2", "wait 0.9", "wait 1.6", R"(until "A lit window!"; wait 2; tap 540 900)"}) {
        SCOPED_TRACE(end);
        Begin("--reached 8");
        Play("enter");
        const SceneObject& town = WorldController::GetCurrentWorld()->Object();
        // Where the town is scrolled to and how far it is zoomed. The lesson may change both but
        // has to give them back.
        const std::pair before{town.Position(), town.Scale()};
        Play("lesson 600302; wait 2.5; tap 540 960; wait 0.5; tap 540 960; wait 0.5; tap @field; wait 2; tap @card; "
             "wait 1; tap @tick");
        Play(end);
        // The light is on from the entry with 1.6 seconds, and still off at 0.9. The endings of
        // the texts tell the cases apart, so a new entry has to fit this line too.
        EXPECT_EQ(isLit(), end.ends_with("1.6") || end.ends_with("900"));
        if (!end.ends_with("900")) Play("tap @skip");
        Play("wait 1.2");
        EXPECT_TRUE(play::LobbyTakesTaps() && WorldController::Instance()->IsInputEnabled());
        EXPECT_EQ(std::pair(town.Position(), town.Scale()), before);
    }
}

TEST_F(TownPlay, TheBalloonsBringAGiftForAClipAndSailAgain) {
    constexpr int kDock = 151;
    BeginWith(kDock);
    const auto dock = [] { return WorldManager::Instance()->GetConstrutedBuilding(kBigField)->ProduceState(); };
    Visit(kBigField, "unpack");
    Tap("done");
    Tap("take");
    Play("wait 5");
    EXPECT_EQ(CachingManager::Instance()->GameCache().userCache.attend.shipCnt, 1);
    EXPECT_EQ(dock(), ProduceStateType::PRODUCE);
    EXPECT_TRUE(play::LobbyTakesTaps());
    // No tap comes in between: the dock took up its work again by itself.
    Play("skip 31m; wait 5");
    EXPECT_EQ(dock(), ProduceStateType::COMPLETE);
}

TEST_F(TownPlay, TheWellGivesToWhoComesBackAfterAWhileAndTapsAtOnce) {
    constexpr int kWell = 131;
    BeginWith(kWell);
    Play("wait 5; skip 13h; wait 20; enter; wait 5");
    // With each answer 0.2 seconds late, the tap 0.3 seconds after the return comes while the game
    // is hardly up to date. The well must give all the same.
    Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.2f}; });
    Visit(kBigField, "flip");
    Play("away 5m; wait 0.3; tap @function; until \"For you!\"");
}

TEST_F(TownPlay, AWishWhoseAnswerWasLostIsHeardAgain) {
    using enum server::LocalServer::Fault::Kind;
    constexpr int kWell = 131;
    BeginWith(kWell);
    Play("wait 5; skip 13h; wait 20; enter; wait 5");
    Visit(kBigField, "flip");
    // Only one request of this kind loses its answer. The next one gets through and must still
    // bring the gift.
    Device().Server()->FailOnce("RSProduceCheckPacketBody", {Cut});
    Play("tap @function; until \"No connection\"; wait 1; tap @confirm; wait 5");

    // While it is asked, it offers no second wish.
    Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.5f}; });
    // The answer takes half a second, so after 0.3 seconds the question is still open.
    Play("tap @function; wait 0.3");
    EXPECT_FALSE(Shows("Make a wish"));
    Play("until \"For you!\"");
}

TEST_F(TownPlay, TheWellOffersTheLoginToWhoWasLoggedOutElsewhere) {
    constexpr int kWell = 131;
    // The well shows another button before the 13 hours than after them. Both have to lead to the
    // same request to sign in.
    for (const auto& [wait, button] : {std::pair("wait 5", "log_in"), std::pair("skip 13h; wait 20", "function")}) {
        SCOPED_TRACE(button);
        BeginWith(kWell);
        Play(fmt::format("wait 5; {}; enter; wait 5", wait));
        const auto elsewhere = LogInElsewhere();
        // The player closes the message and goes on without a login, which is the state the well
        // is then tapped in.
        Play("until \"opened on another device\"; back; wait 1; enter");
        Visit(kBigField, button);
        Play(fmt::format("tap @{}; until \"You need to be signed in for this.\"", button));
    }
}

TEST_F(TownPlay, TheWellTellsOfTheConnectionAsLongAsNoLoginWouldHelp) {
    constexpr int kWell = 131;
    BeginWith(kWell);
    // The same button as for a player logged out elsewhere, but with the server gone a login
    // couldn't succeed, so the connection is named instead.
    Play("wait 5; server stop; wait 1");
    Visit(kBigField, "log_in");
    Play("tap @log_in; until \"No connection\"");
}

} // namespace
} // namespace game
