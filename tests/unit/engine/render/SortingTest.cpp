/*
 * Checks what covers what: sorting layer first, then order, then material queue, then place in the
 * scene, and above all these the depth of the camera. Squares are stacked on the same spot, so the
 * colour in the middle tells which was drawn last. The final test checks that a large scene stays
 * cheap to draw.
 */
#include "engine/render/Material.h"
#include "support/Allocations.h"
#include "unit/engine/render/DrawingTest.h"

#include <climits>

namespace engine {
namespace {

using RenderSorting = DrawingTest;

TEST_F(RenderSorting, LayerBeatsOrderBeatsQueue) {
    struct Place {
        SortingLayer layer;
        int order;
        int queue;
    };
    using enum SortingLayer;
    // The first of each pair must win. Back lies over Default here, and the extreme orders must
    // neither overflow nor be cut to a common limit.
    const std::pair<Place, Place> overAndUnder[] = {
        {{Back, INT_MIN, 0}, {Default, INT_MAX, 99999}},
        {{Top, 0, 3000}, {Middle, 5, 3000}},
        {{Default, -1, 0}, {Default, -2, 99999}},
        {{Default, INT_MAX, 3000}, {Default, 8'000'000, 3000}},
        {{Default, -8'000'000, 3000}, {Default, INT_MIN, 3000}},
        {{Default, 0, 3001}, {Default, 0, 3000}},
    };
    const auto put = [](Renderer& renderer, const Place& place) {
        renderer.SetSortingLayer(place.layer);
        renderer.SetOrder(place.order);
        // On its own material, since a shared one would give both squares the same queue.
        renderer.OwnMaterial().SetQueue(place.queue);
    };
    Renderer& red = AddSquare(kRed);
    Renderer& green = AddSquare(kGreen);
    for (const auto& [over, under] : overAndUnder) {
        SCOPED_TRACE(fmt::format("order {} over {}", over.order, under.order));
        put(red, over);
        put(green, under);
        EXPECT_EQ(Seen(), "ff0000");
        // Swapped as well, so that the order of creation cannot decide the result.
        put(red, under);
        put(green, over);
        EXPECT_EQ(Seen(), "00ff00");
    }
}

TEST_F(RenderSorting, EqualOnesFollowTheSceneWhateverWasSwitchedOrMoved) {
    SceneObject& red = AddSquare(kRed).Object();
    SceneObject& green = AddSquare(kGreen).Object();
    SceneObject& blue = AddSquare(kBlue, &red).Object();
    // The scene is walked parent, children, then next sibling: red, blue, green.
    EXPECT_EQ(Seen(), "00ff00");

    red.SetActive(false);
    Tick();
    red.SetActive(true);
    EXPECT_EQ(Seen(), "00ff00");

    green.SetSiblingIndex(0);
    // Now green, red, blue. The keys must be right even before the next draw.
    EXPECT_GT(blue.Get<Renderer>().SortKey(), green.Get<Renderer>().SortKey());
    EXPECT_EQ(Seen(), "0000ff");

    // Now green, blue, red.
    blue.SetParent(&green, Placement::KeepLocal);
    EXPECT_EQ(Seen(), "ff0000");

    red.Destroy();
    Tick();
    EXPECT_EQ(Seen(), "0000ff");
}

TEST_F(RenderSorting, AnUnknownSortingLayerIsTheDefaultOne) {
    Renderer& square = AddSquare(kRed);
    const Field& field = *square.Type().FindField("sortingLayer");
    // Set to Top first, so that the fall back to Default shows as a change.
    EXPECT_TRUE(field.type->parse(field.In(&square), "Top"));
    EXPECT_EQ(square.GetSortingLayer(), SortingLayer::Top);
    EXPECT_TRUE(field.type->parse(field.In(&square), "Attic"));
    EXPECT_EQ(square.GetSortingLayer(), SortingLayer::Default);
}

TEST_F(RenderSorting, CamerasDrawTheirLayersByDepth) {
    AddSquare(kRed).SetOrder(100);
    AddSquare(kGreen).Object().SetLayer(kUILayer);
    mCamera.SetLayers(kDefaultLayer);
    EXPECT_EQ(Seen(), "ff0000");

    auto& ui = SceneObject::Create("ui").Add<Camera>();
    ui.SetLayers(kUILayer);
    // Order counts only within one camera: red's 100 does not lift it above what a later camera
    // draws.
    EXPECT_EQ(Seen(), "00ff00");
    ui.SetDepth(-1);
    ui.SetBackground(kBlue);
    EXPECT_EQ(Seen(), "ff0000");
    // The main camera draws second here and leaves the blue around its square standing.
    EXPECT_EQ(Seen(20, 20), "0000ff");

    ui.SetDepth(1);
    // A camera without layers draws no objects, but its background still covers everything below.
    ui.SetLayers({});
    EXPECT_EQ(Seen(), "0000ff");
}

TEST_F(RenderSorting, WhatLooksAlikeTakesOneCallAndNoAllocation) {
    // The red one is last, with order 4999 % 10 = 9, so it lies on top. Neither its colour nor the
    // ten orders may split the batch.
    for (int i = 0; i < 5000; ++i) AddSquare(i < 4999 ? kGreen : kRed).SetOrder(i % 10);
    EXPECT_EQ(Seen(), "ff0000");
    EXPECT_EQ(Graphics::Get().DrawCalls(), 1);

    const size_t before = AllocationCount();
    Tick();
    // Draws directly, because Seen would also read back a picture and spoil the count.
    ASSERT_TRUE(GetEngine().Draw());
    EXPECT_EQ(AllocationCount(), before);
}

} // namespace
} // namespace engine
