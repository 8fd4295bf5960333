// Both sides draw to one pixel only, or a software driver's filling would hide everything else.

#include "bench/BareDriver.h"
#include "engine/device/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UIRoot.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

/// 500 widgets: 250 of the kit's buttons with their labels, which fill the screen. Answers their atlas.
Asset<Texture> AddButtons(SceneObject& parent) {
    constexpr int kColumns = 10;
    constexpr int kRows = 25;
    constexpr Vec2 kCell = kReferenceScreen / Vec2{kColumns, kRows};
    const Button* button = nullptr;
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            button = Instantiate<Button>("common/button_green", &parent);
            button->GetLabel()->SetText("Play");
            const Vec2 cell{static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f};
            button->Object().SetPosition(cell * kCell - kReferenceScreen / 2);
            button->Object().SetScale(0.28f);
        }
    }
    return button->GetSprite()->texture;
}

BENCH(widgets) {
    Engine engine(HeadlessOptions());
    SceneObject& root = UIRoot::Get().Object();
    const Asset<Texture> atlas = AddButtons(root);
    const auto frame = [&engine] {
        engine.Tick();
        ASSERT(engine.Draw());
        glFinish();
    };
    frame();
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);

    const WidgetMeshes& meshes = root.Get<Panel>().Meshes();
    std::vector<Vertex> vertices = meshes.Vertices();
    for (Vertex& vertex : vertices) vertex.position = root.ToWorld().Point(vertex.position);
    const BareDriver bare(std::move(vertices), atlas);
    const uint64_t writes = meshes.Writes();
    bench::AtMost("widgets/bare-driver", BestFrameRatio(frame, [&] { bare.Draw(); }), 1.2);

    frame();
    const size_t allocations = AllocationCount();
    frame();
    bench::AtMost("widgets/allocations-at-rest", static_cast<double>(AllocationCount() - allocations), 0);
    bench::AtMost("widgets/rebuilt-at-rest", static_cast<double>(meshes.Writes() - writes), 0);
    glDisable(GL_SCISSOR_TEST);
}

} // namespace
} // namespace engine
