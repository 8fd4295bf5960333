#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "game/frame/Game.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// There is only one Lumi. Of the pictures of her that have this, the front one shows; those behind it are away from
/// when its window begins to be seen until it closes, or until it is gone if `mSpeaksNext`.
class UIOnlyLumi final : public Component {
    COMPONENT(UIOnlyLumi, Component);

private:
    void OnActivated() override {
        mLastPicture = 0;
        mWindow = Object().FindAbove<UIBaseWindow>(Inactive::Include);
        mPanel = Object().FindAbove<Panel>(Inactive::Include);
        sActive.push_back(this);
    }
    void OnDeactivated() override { std::erase(sActive, this); }

    // Play without a screen does without.
    void BeforeDraw() override {
        constexpr double kFadeSeconds = 0.18;
        if (!IsLumi() || IsLeaving()) return;
        const double now = Clock::Get().Now(Time::Real);
        const auto step = static_cast<float>((now - std::exchange(mLastPicture, now)) / kFadeSeconds);
        mShare = std::clamp(IsBehind() ? 0.0f : 1.0f, mShare - step, mShare + step);
        Object().Get<Widget>().SetAlpha(mShare);
    }

    /// A template may put somebody else in her place.
    bool IsLumi() const {
        const auto* picture = Object().Find<Picture>();
        return !picture || (picture->GetSprite() && picture->GetSprite()->name.find("lumi") != std::string::npos);
    }

    bool IsBehind() const {
        if (sActive.size() < 2) return false;
        const uint64_t own = Object().Get<Widget>().SortKey();
        return std::ranges::any_of(sActive, [own](const UIOnlyLumi* other) {
            return other->IsThere() && other->IsLumi() && other->Object().Get<Widget>().SortKey() > own;
        });
    }
    bool IsLeaving() const { return mWindow && mWindow->IsClose(); }
    bool IsThere() const {
        const bool isSeen = !mPanel || mPanel->FinalAlpha() > 0;
        return isSeen && (mSpeaksNext || !IsLeaving());
    }

    static inline std::vector<UIOnlyLumi*> sActive;

    bool mSpeaksNext = false; ///< A lesson may follow, and she shouldn't flit through her place behind before that.

    Ref<UIBaseWindow> mWindow;
    Ref<Panel> mPanel;
    double mLastPicture = 0; ///< Of real time. Long ago when it is activated, so that it begins without a fade.
    float mShare = 1;
};

DESCRIBE(UIOnlyLumi) {
    FIELD(mSpeaksNext);
}

} // namespace game
