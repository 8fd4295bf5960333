/*
 * Plays the town by taps and drags, and asks the model only what to do next and whether a deed is
 * done. `BuildOn` goes through the wishes in order and calls `Clear`, `Build` and `Upgrade`. These
 * reach their window through `Visit`, which drags the field into reach and taps it until the
 * wanted button can be tapped. Screen points are worked out anew after each drag, since the town
 * moves under the camera.
 */
#include "support/TownPlayTest.h"

#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/TableStore.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/PimBubbles.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"

namespace game {

BuildingField& TownPlayTest::Field(int fieldId) {
    return *WorldController::GetCurrentWorld()->GetField(fieldId);
}

int TownPlayTest::StandingOn(int fieldId) {
    return WorldManager::Instance()->GetConstrutedBuilding(fieldId)->type();
}

// Takes a function and not a point, because what it aims at moves with each drag. It stops once
// the point is within a twentieth of the screen's width of the target, or after eight drags.
void TownPlayTest::DragIntoReach(const std::function<Vec2()>& point) {
    const Vec2 size = Screen::Get().Size();
    const Vec2 freeOfButtons = UIRoot::Get().GetCamera().WorldToScreen({0, -0.15f});
    for (int drags = 0; drags < 8 && Distance(point(), freeOfButtons) > size.x / 20; ++drags) {
        const Vec2 step = freeOfButtons - point();
        const float longest = size.x / 3;
        // The start shifts by a sixteenth of the screen's height, up, down or not at all in turns
        // of three, so that successive drags don't begin on the same spot.
        const Vec2 from = freeOfButtons + Vec2{0, size.y / 16 * static_cast<float>(drags % 3 - 1)};
        // One drag covers at most a third of the width. On a screen 1200 wide, a step of 1000 is
        // scaled by 0.4 to 400, while a step of 300 is made in full. The length can't be zero
        // here, as the loop's condition has just found the point too far away.
        player::Drag(from, from + step * std::min(1.0f, longest / step.Length()), 1);
        player::Wait(1);
    }
}

void TownPlayTest::Visit(int fieldId, std::string_view button) {
    constexpr int kMostTaps = 5;
    const auto pointOf = [fieldId](int taps) {
        // Each further try aims higher: 0.03 above the ground at first, 0.06 next, and 0.15 at the
        // fifth.
        const Vec2 aboveGround{0, 0.03f + 0.03f * static_cast<float>(taps)}; // Lower buildings stand in front.
        return UIRoot::Get().GetCamera().WorldToScreen(Field(fieldId).Object().WorldPosition() + aboveGround);
    };
    WaitUntil([] { return play::LobbyTakesTaps() && WorldController::Instance()->IsInputEnabled(); });
    for (int taps = 0; taps < kMostTaps && !play::CanTap(button); ++taps) {
        DragIntoReach([&] { return pointOf(taps); });
        player::Tap(pointOf(taps));
        player::Wait(1.5f);
        // Either the button is there and the loop ends, or no window has opened and the next try
        // taps higher.
        if (play::CanTap(button) || play::LobbyTakesTaps()) continue;
        PlayTest::Tap("close"); // Something else stood in front of it.
        player::Wait(1);
    }
    PlayTest::Tap(button);
}

void TownPlayTest::VisitResidents() {
    constexpr int kRounds = 2; // Who is cured may have gold.
    WaitUntil([] { return play::LobbyTakesTaps() && WorldController::Instance()->IsInputEnabled(); });
    for (int round = 0; round < kRounds; ++round) {
        // The bubbles are collected before the first tap, because taps can make them go away. A
        // `Ref` can then be tested before it is used.
        std::vector<Ref<SceneObject>> bubbles;
        for (PimBubble* each : engine::World::Get().FindAll<PimBubble>(Inactive::Skip))
            bubbles.emplace_back(each->Object());
        for (const Ref<SceneObject>& bubble : bubbles) {
            const auto point = [&]() -> Vec2 {
                // Without its bubble the point falls back to the world's origin, so that the drag
                // still has something to aim at. The tap is left out then.
                const Vec2 middle = bubble ? bubble->WorldPosition() + Vec2{0, 0.06f} : Vec2();
                return UIRoot::Get().GetCamera().WorldToScreen(middle);
            };
            DragIntoReach(point);
            if (bubble && bubble->IsActive()) player::Tap(point());
            player::Wait(1);
            for (const std::string_view button : {"cure", "close"}) { // It closes by itself if there is cocoa left.
                if (play::CanTap(button)) std::ignore = play::TapObject(button);
                player::Wait(0.7f);
            }
        }
    }
}

void TownPlayTest::Clear(int fieldId) {
    Visit(fieldId, "clear");
    WaitUntil([fieldId] { return Field(fieldId).IsOpenField(); });
}

/// Its card may stand further along the list.
void TownPlayTest::Build(const TownWish& wish) {
    const auto& [fieldId, tab, building] = wish;
    const BuildingSize size = Field(fieldId).Size();
    const auto lists = WorldManager::Instance()->GetConstructBuildingList(size);
    const auto& cards = lists.at(TableStore::GetData<BuildingTable>(building)->uICategory);
    const auto card = std::ranges::find(cards, wish.building, [](const auto& each) { return each.building->index; });
    // Cards are named by their place in the list of their category, from 0: the third one is "2".
    const std::string name = std::to_string(card - cards.begin());

    Visit(fieldId, tab);
    player::Wait(0.5f);
    const Vec2 list = UIRoot::Get().GetCamera().WorldToScreen({0, -0.72f});
    for (int drags = 0; drags < 15 && !play::CanTap(name); ++drags) {
        // Drags to the left by a fifth of the screen's width, which brings later cards into view.
        player::Drag(list, list - Vec2{Screen::Get().Size().x / 5, 0}, 1);
        player::Wait(1);
    }
    PlayTest::Tap(name);
    PlayTest::Tap("confirm");
    WaitUntil([&wish] { return StandingOn(wish.field) == wish.building; });
}

void TownPlayTest::Upgrade(int fieldId) {
    const int level = StandingOn(fieldId);
    Visit(fieldId, "upgrade");
    PlayTest::Tap("confirm");
    // The levels of a building are neighbouring rows of the table, so an upgrade from row 1201 is
    // done when 1202 stands there.
    WaitUntil([=] { return StandingOn(fieldId) == level + 1; });
}

bool TownPlayTest::BuildOn(const std::function<void(std::string_view)>& tell) {
    const WorldManager& town = *WorldManager::Instance();
    const auto mayUpgrade = [&town](int fieldId) {
        const BuildingWrappingData& building = *town.GetConstrutedBuilding(fieldId);
        return building.IsLevelUpable() && town.IsLevelUpCondition(building.id()) &&
               town.BuildingLevelUpGoodsCostCheck(building.id(), WhenLacking::StaySilent);
    };
    // Once a wish can't be met this stays true for the rest of the pass. Later fields are then
    // neither cleared nor built on, even if they would cost less, but buildings that already stand
    // are still upgraded.
    bool isSaving = false;
    bool isAtTheTop = true;
    for (const TownWish& wish : kWholeTown) {
        if (Field(wish.field).IsRockField()) {
            isSaving = isSaving || !town.OpenFieldGoodsCostCheck(wish.field, WhenLacking::StaySilent);
            if (isSaving) continue;
            tell(fmt::format("clear {}", wish.field));
            Clear(wish.field);
        }
        // Asked again and not as an alternative to the rock, since a field cleared just now can be
        // built on in the same pass.
        if (Field(wish.field).IsOpenField()) {
            isSaving = isSaving || !town.IsConstructible(wish.building) ||
                       !town.ConstructGoodsCostCheck(wish.building, WhenLacking::StaySilent);
            if (isSaving) continue;
            tell(fmt::format("build {}", wish.building));
            Build(wish);
        }
        // Each upgrade spends goods and changes the row, so the conditions are checked anew before
        // the next.
        while (mayUpgrade(wish.field)) {
            tell(fmt::format("upgrade {}", StandingOn(wish.field)));
            Upgrade(wish.field);
        }
        isAtTheTop &= town.GetConstrutedBuilding(wish.field)->IsMaxLevel();
    }
    // Skipped fields never reach the check for the highest level, so that flag alone could be true
    // with wishes still open.
    return isAtTheTop && !isSaving;
}

} // namespace game
