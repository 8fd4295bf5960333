#include "simulator/StageSheet.h"

#include "app/stages/StageList.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "script/Player.h"

namespace simulator {

using namespace app;

Result<Image> DrawStageSheet(const std::map<int, std::string>& captions) {
    constexpr size_t kInRow = 10;
    constexpr float kSecondsToSettle = 2.5f;
    StageList& list = StageList::Open();
    Label& label = *Instantiate<Label>("stages/caption", &UIRoot::Get().Object());

    std::vector<std::vector<Image>> rows;
    for (const auto& [stage, caption] : captions) {
        list.Play(RoundPlan::ForStage(StageModeType::Normal, stage));
        label.SetText(caption);
        player::Wait(kSecondsToSettle);
        const Result<Image> picture = player::TakePicture();
        if (!picture) return picture.Why();
        if (rows.empty() || rows.back().size() == kInRow) rows.emplace_back();
        rows.back().push_back(picture->Resized(324, 576));
    }
    return player::Sheet(rows);
}

} // namespace simulator
