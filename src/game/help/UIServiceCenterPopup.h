#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class TextField;
} // namespace engine

namespace game {

/// A letter to our support: its topic, its text, and where the answer shall go. It needs no login.
class UIServiceCenterPopup : public UIBasePopup {
    COMPONENT(UIServiceCenterPopup, UIBasePopup);

public:
    void SetInfo(const IUIInfoData& data) override;
    /// While the list of topics is open, only that closes.
    void ClosePopup() override;

    void OnCreated() override;

private:
    void OnInquireTextChange();
    void OnTypeSortClick();
    void OnTypeSelect(int topic);
    void ShowTopic();
    void OnSendClick();
    void Send();
    void OnAnswer(bool success);
    /// The popup, for as long as it stays open. An answer to an earlier letter leaves a new one alone.
    std::function<UIServiceCenterPopup*()> WhileOpen();

    Link<SceneObject> mTypeSelectGroup;
    Link<Label> mPid;
    Link<Label> mNickName;
    Link<Label> mInquireTextCount;
    Link<Label> mInquireType;
    Link<TextField> mInquireInput;
    Link<TextField> mMailInput;
    std::vector<Link<SceneObject>> mSelectObjectArray; ///< The tick of each topic.

    std::optional<int> mTopic;
    bool mIsSending = false;
};

} // namespace game
