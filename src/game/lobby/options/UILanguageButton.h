#pragma once

#include "engine/scene/Component.h"
#include "game/tables/Language.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// One language of the options' list, named in its own words. After a question, the game starts over in it.
class UILanguageButton : public Component {
    COMPONENT(UILanguageButton, Component);

public:
    bool IsCurrent() const;
    void CopyLookTo(Picture& flag, Label& name) const;

    void OnActivated() override;

private:
    void OnLanguageClick();

    SystemLanguage mLanguage = SystemLanguage::Unknown;
    Link<Picture> mFlag;
    Link<Label> mName;
    Link<SceneObject> mSelect;
};

} // namespace game
