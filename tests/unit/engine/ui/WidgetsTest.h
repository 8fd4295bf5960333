#pragma once

#include "engine/device/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "script/Player.h"
#include "support/EngineTest.h"

namespace engine {

/// Widgets under the UI root of a small black screen. All points are UI units from the screen's middle.
class WidgetsTest : public EngineTest {
protected:
    WidgetsTest() { Screen::Get().Resize(108, 192); }

    SceneObject& Make(std::string_view xml) { return Instantiate(*Prefab::FromText(xml), &mRoot); }
    template <class T> T& Make(std::string_view xml) { return Make(xml).Get<T>(); }
    SceneObject& Named(std::string_view name) { return *mRoot.FindChild(name, Depth::Descendants); }
    template <class T> T& Named(std::string_view name) { return Named(name).Get<T>(); }

    static Vec2 OnScreen(Vec2 point) { return Screen::Get().Size() / 2 + point * Screen::Get().PixelsPerUIUnit(); }
    static void Do(InputEvent::Kind kind, Vec2 point = {}, int touch = 0) {
        player::Do({.kind = kind, .position = OnScreen(point), .touch = touch});
    }
    /// Long enough after the last one to be no double tap.
    void Tap(Vec2 point = {}) {
        TickFor(0.4f);
        player::Tap(OnScreen(point));
    }

    /// Draws, and answers the pixel as "rrggbb".
    std::string Seen(Vec2 point = {}) {
        if (const Result<> drawn = GetEngine().Draw(); !drawn) return drawn.Reason();
        const Image picture = Graphics::Get().ReadPicture();
        const Vec2 place = OnScreen(point);
        const Pixel pixel = picture.At(static_cast<int>(place.x), picture.height - 1 - static_cast<int>(place.y));
        return fmt::format("{:02x}{:02x}{:02x}", pixel.r, pixel.g, pixel.b);
    }

    SceneObject& mRoot = UIRoot::Get().Object();
};

} // namespace engine
