#pragma once

#include "engine/core/Clock.h"
#include "game/protocol/GuildBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class TextField;
class Toggle;
} // namespace engine

namespace game {

class UIGuildChatLines;

/// The guild's chat, as `GuildManager` knows it. Members write, and ask each other for hearts; their leader also writes
/// the notice above it.
class UIGuildChatPopup : public UIBasePopup {
    COMPONENT(UIGuildChatPopup, UIBasePopup);

public:
    /// Asks the server for the chat, and opens it with the answer.
    static void Ask();

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;

protected:
    void Update() override;

private:
    void Refresh();
    void LookForNews();
    void OnGuildChange();
    void SetUI_Notice();
    void EditNotice(bool isEdited);

    void OnButtonChatSend();
    void OnButtonHeartHelp();
    void OnButtonEditNotice();
    void OnChangeNotice();
    void OnTranslateChat();
    void SendChatMsg(GuildChatType type, std::string_view msg);

    Deadline mNextLook;
    bool mIsSending = false;
    std::string mUnsentNotice; ///< What the leader has typed, and the server hasn't taken.

    Link<UIGuildChatLines> mLines;
    Link<TextField> mInputChat;
    Link<Label> mNotice;
    Link<SceneObject> mNoNotice;
    Link<TextField> mInputNotice;
    Link<SceneObject> mEditNoticeIcon;
    Link<SceneObject> mButtonHeartHelpOff;
    Link<Label> mLabelHeartHelpCoolTime;
    Link<SceneObject> mTranslateUIGroup;
    Link<Toggle> mTranslateCheck;
    Link<SceneObject> mSilence; ///< While there is no line.
};

} // namespace game
