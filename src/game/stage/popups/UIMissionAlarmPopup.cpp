/*
 * Shows the difficulty and the goals when a stage begins, and on a boss stage brings in up to two
 * bosses in place of the sheet. OpenPopup fills the window and starts a timer that closes it. If
 * there are bosses, Close first sends them hopping into their cells and lowers the top of the
 * screen, which OpenPopup had lifted. InActive then destroys their figures.
 */
#include "game/stage/popups/UIMissionAlarmPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/puzzle/board/level/Goal.h"
#include "game/stage/popups/UIMissionGoals.h"
#include "game/stage/ready/UIDifficultySign.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/ObjectHelpers.h"

namespace game {
namespace {

constexpr float kSecondsShown = 1.5f;
constexpr float kSecondsShownWithBoss = 2;

/// How the bosses share the roof. The stage's mark hangs beside the slip of one, and above two.
struct BossLayout {
    std::vector<float> places;
    float scale = 1;
    Vec2 mark;
    float markScale = 1;
};

const BossLayout kAlone{{0}, 1, {-436, 64}, 1};
const BossLayout kAsPair{{-258, 258}, 0.6f, {0, 800}, 1.2f};

} // namespace

DESCRIBE(UIMissionAlarmPopup) {
    FIELD(mMotion);
    FIELD(mMissionGroup);
    FIELD(mSheet);
    FIELD(mHardGroup);
    FIELD(mBossParent);
}

void UIMissionAlarmPopup::OpenPopup(int16_t difficulty, const std::vector<CollectBlockGoal*>& goals, Callback onClose,
                                    const std::vector<BossOnStage>& bosses) {
    for (const Link<UIDifficultySign>& sign : mHardGroup) sign->Show(difficulty);
    mMissionGroup->SetInfo(TotalGoals(goals));

    const bool isBossStage = difficulty == StageMapTable::kBoss;
    // Outside a boss stage the list is empty, but the call still clears the figures of an earlier
    // opening and puts the mark back in its place for one.
    CreateBossGoal(isBossStage ? bosses : std::vector<BossOnStage>());
    // Goes by the figures that were really made, so a boss stage whose bosses have no template
    // falls back to the sheet.
    mSheet->SetActive(mBosses.empty());
    mMotion->SetBool("boss", !mBosses.empty());
    if (mBosses.empty()) {
        OpenPopup(std::move(onClose));
    } else {
        SetInActiveCallBack(std::move(onClose)); // Play begins when they are in their cells, and the goals in sight.
        if (UIWindowStageScreen* screen = UIWindowStageScreen::Instance()) screen->LiftTop();
    }
    StartRoutine(CloseAfter(isBossStage ? kSecondsShownWithBoss : kSecondsShown));
}

void UIMissionAlarmPopup::CreateBossGoal(const std::vector<BossOnStage>& bosses) {
    mBossParent->DestroyChildren();
    mBosses.clear();
    const BossLayout& layout = bosses.size() > 1 ? kAsPair : kAlone;
    // The last sign is the one that moves with the layout, so mHardGroup must hold at least one.
    SceneObject& mark = mHardGroup.back()->Object();
    mark.SetPosition(layout.mark);
    mark.SetScale(layout.markScale);
    // Ends at the smaller of the two numbers: of three bosses, the two places of kAsPair take the
    // first two, and the third gets no figure.
    for (size_t i = 0; i < std::min(bosses.size(), layout.places.size()); ++i) {
        SceneObject* figure = UIUtils::GetAlramBossCharacter(bosses[i].blockID);
        if (!figure) continue;
        SetParent(figure, mBossParent.Get());
        SetLayer(figure, mBossParent->GetLayer(), Reach::WithDescendants);
        figure->SetPosition({layout.places[i], 0});
        figure->SetScale(layout.scale);
        auto& boss = figure->Get<UIBossEntrance>();
        boss.Show(bosses[i]);
        mBosses.emplace_back(boss);
    }
}

void UIMissionAlarmPopup::Close() {
    // Asked before the base class closes, so closing a popup that is closed already does not start
    // the hop or lower the top a second time.
    if (!IsClose() && !mBosses.empty()) {
        for (const Ref<UIBossEntrance>& boss : mBosses) boss->HopIntoCells();
        if (UIWindowStageScreen* screen = UIWindowStageScreen::Instance()) screen->LowerTop();
    }
    UIBasePopup::Close();
}

void UIMissionAlarmPopup::InActive() {
    mBossParent->DestroyChildren(); // Nobody needs their large pictures any more.
    UIBasePopup::InActive();
}

Routine UIMissionAlarmPopup::CloseAfter(float seconds) {
    co_await Seconds(seconds);
    ClosePopup();
}

} // namespace game
