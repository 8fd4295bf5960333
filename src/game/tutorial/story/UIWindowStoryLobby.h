#pragma once

#include "game/tables/RowRef.h"
#include "game/tables/rows/StoryRows.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
class Typewriter;
} // namespace engine

namespace game {

class FadeAction;
class StoryCharacterBase;

/// Plays a scene of story.csv: two figures, and their lines typed into a balloon or as a caption.
class UIWindowStoryLobby : public UIBaseWindow {
    COMPONENT(UIWindowStoryLobby, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    /// `callback` runs once, when the window has closed; at once if there is no such scene.
    void SetStoryIndex(int group, Callback callback);
    void OnClose();

    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    enum class StoryState {
        Wait,     ///< For a fade or an animation; taps do nothing.
        Typer,    ///< The line is being typed.
        TyperEnd, ///< The line is complete.
    };

    struct Side {
        int characterIndex = 0;
        Ref<StoryCharacterBase> figure;
    };

    void OnTypeerSkip();
    void OnNext();
    void OnSkip();
    void OnStoryAniShowEnd();
    void OnStoryAniShowOffEnd() { OnClose(); }

    const StoryTable& Line() const { return *mStroy[mIndex]; }
    bool IsCaption() const;
    /// The line's place in `mGroup`, `mLabelArray` and `mTyperArray`.
    size_t TextGroup() const { return IsCaption() ? 1 : 0; }
    void Play();
    void SetUpLine();
    void SetCharacter(Direction side, int characterIndex, Emotion emotion);
    void ClearStage();
    void InShowAction();
    void TypeLine();
    void OnTyperEnd();
    Routine LeaveCaption();

    Link<FadeAction> mFade;
    Link<Animator> mAni;
    std::vector<Link<SceneObject>> mGroup;
    std::vector<Link<Label>> mLabelArray;
    std::vector<Link<Typewriter>> mTyperArray;
    std::vector<Link<SceneObject>> mBalloon;    ///< By `Direction`.
    std::vector<Link<SceneObject>> mCharParent; ///< By `Direction`.
    std::vector<Link<Label>> mName;             ///< By `Direction`.
    Link<SceneObject> mEndSymbol;
    Link<SceneObject> mNightParent;

    RowList<StoryTable> mStroy; ///< Empty between scenes.
    size_t mIndex = 0;
    StoryState mState = StoryState::Wait;
    bool mIsSkipping = false;
    std::array<Side, 2> mSides;
    Ref<Animator> mNight; ///< Only in a scene that has lines for it.
    RoutineHandle mCaptionTimer;
    Callback mCallback;
};

} // namespace game
