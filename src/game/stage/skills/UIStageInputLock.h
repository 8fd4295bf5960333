#pragma once

#include "game/frame/UIEventData.h"
#include "game/stage/screen/BoardAmongWindows.h"
#include "game/ui/windows/UIBasePopup.h"

#include <optional>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct SkillWappingTable;

/// Dims all but the lit pieces while a helper is aimed, tells what the helper does, and puts sights on its target.
/// Taps on the board pass through it.
class UIStageInputLock final : public UIBasePopup {
    COMPONENT(UIStageInputLock, UIBasePopup);

public:
    void SetData(const SkillWappingTable& skill);
    /// It runs once, unless `OnClose` comes first; also when the window is taken away.
    void SetSkilCancelCallback(Callback callback) { mCancelCallback = std::move(callback); }
    /// The sights follow a piece that still moves.
    void SelectPreview(const EventSkillData& target);

    /// Puts the helper back.
    void OnCancel();
    /// Gives camera and screen back at once, and closes a frame later.
    void OnClose();
    void ClosePopup() override { OnCancel(); }

private:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    void OnApplicationPause() override;

    Routine Follow(EventSkillData target);
    void ExplainMove(Vec2 target, float size);
    void Restore();
    Routine CloseNextFrame();

    Link<SceneObject> mShown; ///< All that it draws.
    Link<Label> mDescriptionLabels;
    Link<Picture> mItemIcon;
    Link<Label> mClickExplain;
    Link<Panel> mClickExplainPanel;
    Link<SceneObject> mFxRoot;

    std::optional<BoardAmongWindows> mBoardView;
    Ref<SceneObject> mPreviewEffect;
    Callback mCancelCallback;
};

} // namespace game
