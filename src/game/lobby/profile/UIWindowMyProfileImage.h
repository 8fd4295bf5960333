#pragma once

#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
class Picture;
class Widget;
} // namespace engine

namespace game {

class UIListView;
struct AvatarTable;

/// The avatars to choose from. The choice reaches the server with the save's next upload.
class UIWindowMyProfileImage : public UIWindowCache {
    COMPONENT(UIWindowMyProfileImage, UIWindowCache);

public:
    void SetInfo(const IUIInfoData& data) override;

    void OnClickCharacter(int avatar);

private:
    Link<UIListView> mListView;

    std::vector<int> mListCharacter;
};

/// One avatar of that list.
class UIScrollItemCharacter : public Component {
    COMPONENT(UIScrollItemCharacter, Component);

public:
    void SetUI(const AvatarTable& avatar);

private:
    void OnClick();

    Link<Widget> mRootWidget;
    Link<Picture> mSpriteCharacter;
    Link<Label> mName;
    Link<SceneObject> mSelected;

    int mAvatar = 0;
};

} // namespace game
