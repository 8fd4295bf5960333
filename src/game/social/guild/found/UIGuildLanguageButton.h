#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

/// One of the languages that a guild may speak, named in its own words.
class UIGuildLanguageButton : public Component {
    COMPONENT(UIGuildLanguageButton, Component);

public:
    void SetInfo(int language, std::function<void(int language)> clickCallBack);
    void ShowChosen(bool isChosen);

private:
    void OnLanguageClick();

    Link<Label> mName;
    Link<SceneObject> mSelect;
    int mLanguage = 0;
    std::function<void(int)> mClickCallBack;
};

} // namespace game
