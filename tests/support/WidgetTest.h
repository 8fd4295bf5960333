#pragma once

#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "support/GameTest.h"

namespace game {

/// A test of the game's widgets, each built from a few lines of template in the middle of the screen.
class WidgetTest : public GameTest {
protected:
    static constexpr Vec2 kMiddle{540, 960};

    template <class T> T& Make(std::string_view xml) {
        mMade = Instantiate(*Prefab::FromText(xml), &UIRoot::Get().Object());
        return mMade->Get<T>();
    }

    // Within what was made last.
    SceneObject& Child(std::string_view name) { return *mMade->FindChild(name, Depth::Descendants); }
    /// The names of its children that are switched on.
    std::string Shown() {
        std::string names;
        for (const SceneObject& child : mMade->Children()) {
            if (child.IsActiveSelf()) names += (names.empty() ? "" : " ") + child.Name();
        }
        return names;
    }

private:
    Link<SceneObject> mMade;
};

} // namespace game
