#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/tables/TextIds.h"

namespace app {

/// One sentence that comes and goes by itself.
class Note final : public engine::Component {
    COMPONENT(Note, Component);

public:
    void Show(game::TextId text);
    void Hide() { Object().SetActive(false); }

private:
    engine::Routine Stay();

    engine::Link<engine::Label> mText;
};

} // namespace app
