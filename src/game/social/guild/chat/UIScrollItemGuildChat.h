#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/protocol/GuildBodies.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

class UIPlayerSummary;

/// One line of the guild's chat. Its bubble is as large as its words.
class UIScrollItemGuildChat : public Component {
    COMPONENT(UIScrollItemGuildChat, Component);

public:
    /// `continues` the bubble above, which is by the same member.
    void SetInfo(const GuildChatData& data, bool continues);
    const GuildChatData& Data() const { return mGuildChatData; }
    /// With the room below it.
    float Height() const;

    /// Raised when its words have changed by themselves, and its height may have too.
    std::function<void()> onResized;

protected:
    void Update() override;

private:
    void OnButtonSendHeart();
    void ShowMessage(std::string_view message);
    void RequestTranslate();

    Link<UIPlayerSummary> mHead; ///< Who says it.
    Link<Label> mName;
    Link<Label> mTime;
    Link<Picture> mBubble;
    Link<SceneObject> mTail;
    Link<Label> mMessage;
    Link<Button> mHeartHelpButton;
    Vec4 mPadding; ///< Around the words: left, bottom, right, top.
    float mHeadHeight = 0;

    GuildChatData mGuildChatData;
    enum class Translation { None, Wanted, Asked } mTranslation = Translation::None;
};

} // namespace game
