#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Switches on the element with that index and off all others, of links to objects or components.
/// With an index that none has, none shows.
template <class Links> void ShowOnly(const Links& elements, int index) {
    int each = 0;
    for (const auto& element : elements) {
        const bool shown = each++ == index;
        if (!element) continue;
        if constexpr (requires { element->Object(); }) element->Object().SetActive(shown);
        else element->SetActive(shown);
    }
}

/// Shows only one of its object's children: the pages behind tabs, the states of a row.
class OneOf : public Component {
    COMPONENT(OneOf, Component); // Fields: shown. Operations: Show.

public:
    int Shown() const { return mShown; }
    void Show(int index);

protected:
    void OnCreated() override { Show(mShown); }
    void OnFieldsChanged() override { Show(mShown); }

private:
    int mShown = 0;
};

} // namespace engine
