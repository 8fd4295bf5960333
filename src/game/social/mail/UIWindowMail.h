#pragma once

#include "game/net/RSCallBackData.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class Toggle;
class ToggleGroup;
} // namespace engine

namespace game {

class UIListView;
struct Mail;
struct RSMailOpenPacketBody;

enum class MailOrder { NewestFirst, SoonestExpiryFirst };

/// The mailbox, as the save holds it. The player takes one mail's goods, or all that can be taken together.
class UIWindowMail : public UIBasePopup {
    COMPONENT(UIWindowMail, UIBasePopup);

public:
    /// It outlasts the run.
    static MailOrder MailSortType();

    void SetInfo(const IUIInfoData& data) override;
    bool HasBanner() const override { return true; }
    void Update() override;

private:
    void OnSortToggleChange(int order);
    void OnReceiveItem(int index);
    void OpenInvitation(int64_t mailId);
    void OnAllReceiveItem();
    void Open(std::vector<Mail> mails);
    void MailOpenCallback(const RSCallBackData<RSMailOpenPacketBody>& answer);
    void RefreshMail();

    Link<UIListView> mMailScrollList;
    Link<ToggleGroup> mSortToggles; ///< In the order of `MailOrder`.
    Link<SceneObject> mAllReceiveEnable;
    Link<SceneObject> mAllReceiveDisable;
    Link<SceneObject> mMailEmptyDescription;

    /// Until the server answers, the save can't tell whether there is room for the next mail's hearts.
    bool mAwaitsAnswer = false;
    int64_t mShownMinute = 0; ///< For which the letters tell how long they are kept.
};

namespace UIUtils {

/// Opens the window on what the save holds; one that is shown goes first.
void CreateMailUI();
/// The way of a tap on a mail button: it needs a session, and fetches the mails first.
void OpenMailbox();

} // namespace UIUtils
} // namespace game
