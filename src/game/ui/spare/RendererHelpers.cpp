// Components that only templates can name, and that none does so far.

#include "engine/core/Describe.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "game/frame/Game.h"

namespace game {

/// Like `UIEffectOrderLayer`, but for any renderer and any panel.
class UISortingOrderForRenderer : public Component {
    COMPONENT(UISortingOrderForRenderer, Component);

    void BeforeDraw() override {
        if (!mGetSortingOrderPanel || !mCurrentRenderer) return;
        mCurrentRenderer->SetSortingLayer(mGetSortingOrderPanel->GetSortingLayer());
        mCurrentRenderer->SetOrder(mGetSortingOrderPanel->Order());
    }

    Link<Panel> mGetSortingOrderPanel;
    Link<Renderer> mCurrentRenderer;
};

DESCRIBE(UISortingOrderForRenderer) {
    FIELD(mGetSortingOrderPanel);
    FIELD(mCurrentRenderer);
}

/// An unseen widget that lends its place among the widgets, with its depth, to the other renderer on its object.
class UIEffectEmitterWidget : public Widget {
    COMPONENT(UIEffectEmitterWidget, Widget);

    void OnCreated() override {
        for (Component& component : Object().Components()) {
            if (!mRenderer && &component != this) mRenderer = dynamic_cast<Renderer*>(&component);
        }
        if (!mRenderer) Object().SetActive(false);
    }

    void BeforeDraw() override {
        if (!mRenderer) return;
        const DrawRank rank = FinalRank();
        mRenderer->SetSortingLayer(rank.layer);
        mRenderer->SetOrder(rank.order);
        const Material* material = mRenderer->GetMaterial();
        if (!material || material->Queue() != rank.queue) mRenderer->OwnMaterial().SetQueue(rank.queue);
    }

    Link<Renderer> mRenderer;
};

DESCRIBE(UIEffectEmitterWidget) {}

/// Scrolls a renderer's texture.
class MaterialMoveUV : public Component {
    COMPONENT(MaterialMoveUV, Component);

    void Update() override {
        if (!mRenderer) return;
        Material& material = mRenderer->OwnMaterial();
        if (!mBaseOffset) mBaseOffset = material.TextureOffset();
        mCurrentTime += Clock::Get().Delta(Time::Game);
        material.SetTextureOffset(*mBaseOffset + Vec2{mUVx, mUVy} * mCurrentTime);
    }

    Link<Renderer> mRenderer;
    /// Sizes of the texture in a second.
    float mUVx = 0;
    float mUVy = 0;
    std::optional<Vec2> mBaseOffset;
    float mCurrentTime = 0;
};

DESCRIBE(MaterialMoveUV) {
    FIELD(mRenderer);
    FIELD(mUVx);
    FIELD(mUVy);
}

} // namespace game
