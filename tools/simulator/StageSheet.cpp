/*
 * Enters the stages one after another, photographs each with its caption and lays the pictures out
 * on a sheet. It resets the save first, and the map's order gives the order of the pictures. The
 * first picture that fails ends it with that reason.
 */
#include "simulator/StageSheet.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "game/save/CachingManager.h"
#include "script/Player.h"
#include "simulator/EnterStage.h"

namespace simulator {

using namespace game;

Result<Image> DrawStageSheet(const std::map<int, std::string>& captions) {
    constexpr size_t kInRow = 10;
    constexpr float kSecondsToSettle = 3;
    CachingManager::Instance()->Initialize();
    CachingManager::Instance()->ExpireDataInitialize();

    std::vector<std::vector<Image>> rows;
    for (const auto& [stage, caption] : captions) {
        EnterStage(stage);
        Label& label = *Instantiate<Label>("gallery/stage_caption", &UIRoot::Get().Object());
        label.SetText(caption);
        player::Wait(kSecondsToSettle);
        const Result<Image> picture = player::TakePicture();
        // Removed before the result is checked, so that the caption goes after a failure too and
        // doesn't stay for the next stage.
        label.Object().Destroy();
        if (!picture) return picture.Why();
        // A new row starts when the last is full: 23 stages give rows of 10, 10 and 3.
        if (rows.empty() || rows.back().size() == kInRow) rows.emplace_back();
        rows.back().push_back(picture->Resized(324, 576));
    }
    return player::Sheet(rows);
}

} // namespace simulator
