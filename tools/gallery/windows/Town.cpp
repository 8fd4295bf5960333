/*
 * Shows the windows of the town above a town that is really built, since many of them belong to a
 * field or a resident. ShowSmallTown edits the save and then shows the town from it. Windows of a
 * field go through ZoomIn, which opens them from a callback, while the others open directly.
 * Lessons of the tutorial are started from their table row instead of being opened as windows.
 */
#include "gallery/RunningTown.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIRewardVessels.h"
#include "game/town/windows/UIVeriRodCostumePopup.h"
#include "game/town/windows/UIWindowBuild.h"
#include "game/town/windows/UIWindowBuildButton.h"
#include "game/town/windows/UIWindowBuildInfo.h"
#include "game/town/windows/UIWindowBuildLockInfoPopup.h"
#include "game/town/windows/UIWindowBuildMove.h"
#include "game/town/windows/UIWindowVerirodDebuff.h"
#include "game/town/windows/UIWindowVessels.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"

namespace gallery {
namespace {

using namespace game;

constexpr int kOpenField = 1001;
constexpr int kCottageField = 1002;
constexpr int kRockField = 1003;
constexpr int kTowerField = 1009;
constexpr int kDockField = 1010;
constexpr int kCottage = 61;
constexpr int kDock = 151;
constexpr int kPip = 4001;

/// The town of a new player, with a Cottage, the balloons and Pip.
game::World& ShowSmallTown() {
    CachingManager& save = *CachingManager::Instance();
    // Only buildings that the save already holds are given a new type; none is added. An entry
    // that matches neither field stays as it is.
    for (auto& [id, building] : save.GameCache().worldCache.buildings) {
        if (building.p == kCottageField) building.type = kCottage;
        if (building.p == kDockField) building.type = kDock;
    }
    // The check keeps Pip from being added again when several samples run on one save.
    if (!save.IsHavePim(kPip)) save.AddPim(kPip);
    return ShowTown();
}

// The window is not opened here: open is handed to the controller to be called as part of the
// zoom. The field must exist in the town, since its object is used at once.
void ZoomIn(int fieldId, std::function<void()> open) {
    constexpr Vec2 kMargin{0, -0.15f};
    constexpr float kScale = 3.45f;
    const BuildingField* field = ShowSmallTown().GetField(fieldId);
    WorldController::Instance()->ZoomIn(field->Object(), kMargin, kScale, std::move(open));
}

// The field is a template argument, so the lambda can use it without a capture and the table can
// name each instance as a plain function.
template <class Window, int kField> void OpenAt() {
    ZoomIn(kField, [] { Open<Window>({.fieldId = kField}); });
}

void Move() {
    ShowSmallTown();
    Open<UIWindowBuildMove>({.fieldId = kCottageField});
}

void Preview() {
    ZoomIn(kOpenField, [] {
        // The field is looked up again when the callback runs, from the world that is current
        // then.
        BuildingField& field = *WorldController::GetCurrentWorld()->GetField(kOpenField);
        const RowRef<BuildingTable> cottage = TableStore::GetData<BuildingTable>(kCottage);
        Open<UIWindowBuildButton>()->ShowPreview(field, cottage, [](bool) {}, [] {});
    });
}

int64_t FirstResident() {
    // Needs at least one resident, as begin of an empty map can't be read. The callers run
    // ShowSmallTown first, which makes sure that Pip is there.
    return CachingManager::Instance()->GameCache().worldCache.pims.begin()->first;
}

void Cure() {
    ShowSmallTown();
    // Changes the same first entry that FirstResident names on the next line, so the window opens
    // for the resident just changed.
    CachingManager::Instance()->GameCache().worldCache.pims.begin()->second.s = 4;
    Open<UIWindowVerirodDebuff>({.pimId = FirstResident(), .onCured = {}});
}

void Wardrobe() {
    ShowSmallTown();
    Open<UIVeriRodCostumePopup>({.pimId = FirstResident()});
}

void Balloons() {
    ShowSmallTown();
    // A reference into the save, so the expiry and the count are in place before the window opens.
    AttendanceCache& today = CachingManager::Instance()->GameCache().userCache.attend;
    today.shipExpire = TimeManager::Instance()->DayExpire();
    today.shipCnt = 2;
    Open<UIWindowVessels>();
}

void Lesson(int index) {
    const RowRef<TutorialTable> lesson = TableStore::GetData<TutorialTable>(index);
    // The row names the class of its step, and the same row is then played by the step made from
    // it.
    TutorialManager::CreateStepClass(lesson->className)->Play(lesson, {});
}

void FirstCottage() {
    // Uses ShowTown directly, without the Cottage and Pip that ShowSmallTown would add, because
    // this lesson is about the first Cottage.
    ShowTown();
    Lesson(600302);
}

void FirstCocoa() {
    ShowSmallTown();
    auto& ailing = CachingManager::Instance()->GameCache().worldCache.pims.begin()->second;
    ailing.s = 4;
    ailing.p = 0;
    // The resident was changed after the town was shown, so the town is shown once more before the
    // lesson begins.
    ShowTown();
    Lesson(604300);
}

// The wait for every sample that opens through ZoomIn, so the zoom can end first; kUntilTyped does
// the same for the text of the lessons.
constexpr float kZoomedIn = 1.2f;
constexpr float kUntilTyped = 4.5f;

// clang-format off
const WindowSamples kSamples("Town", {
    {"UIWindowBuild", "", BackKey::Closes, OpenAt<UIWindowBuild, kOpenField>, kZoomedIn},
    {"UIWindowBuildButton", "", BackKey::Closes, Preview, kZoomedIn},
    {"UIWindowBuildInfo", "a Cottage", BackKey::Closes, OpenAt<UIWindowBuildInfo, kCottageField>, kZoomedIn},
    {"UIWindowBuildInfo", "the clock tower", BackKey::Closes, OpenAt<UIWindowBuildInfo, kTowerField>, kZoomedIn},
    {"UIWindowBuildLockInfoPopup", "", BackKey::Closes, OpenAt<UIWindowBuildLockInfoPopup, kRockField>, kZoomedIn},
    {"UIWindowBuildMove", "", BackKey::Closes, Move},
    {"UIWindowVerirodDebuff", "", BackKey::Closes, Cure},
    {"UIVeriRodCostumePopup", "", BackKey::Closes, Wardrobe},
    {"UIWindowVessels", "", BackKey::Closes, Balloons},
    {"TutorialStep2", "", BackKey::Closes, FirstCottage, kUntilTyped},
    {"TutorialStep3", "", BackKey::Closes, FirstCocoa, kUntilTyped},
    {"UIRewardVessels", "", BackKey::Closes, [] { Open<UIRewardVessels>({.itemId = 10, .quantity = 100}); }},
});
// clang-format on

} // namespace
} // namespace gallery
