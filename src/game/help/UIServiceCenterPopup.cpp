/*
 * Collects a letter to support, checks it and sends it, with or without a login. `OnSendClick`
 * validates the input and, for a guest without a valid server domain, first fetches the server
 * info; `Send` then picks the request for players or for guests. `mIsSending` spans both steps and
 * blocks a second letter meanwhile. Answers reach the popup through `WhileOpen`, so they touch it
 * only during the opening that sent them.
 */
#include "game/help/UIServiceCenterPopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/TextField.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/GameConfiguration.h"
#include "game/help/MailAddress.h"
#include "game/help/PlayerIdText.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/net/requests/UserRequests.h"
#include "game/save/CachingManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/TypedText.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// The server counts them from 1. A letter without a topic has the last.
constexpr std::array kTopics{TextId::InquiryAccount, TextId::InquiryPayment, TextId::InquiryBug, TextId::InquiryOther};
constexpr Color kPromptColor = Color::Rgb(0x8e9eab);
constexpr Color kTopicColor = Color::Rgb(0x4b3450);

} // namespace

DESCRIBE(UIServiceCenterPopup) {
    FIELD(mTypeSelectGroup);
    FIELD(mPid);
    FIELD(mNickName);
    FIELD(mInquireTextCount);
    FIELD(mInquireType);
    FIELD(mInquireInput);
    FIELD(mMailInput);
    FIELD(mSelectObjectArray);
    OPERATION(OnTypeSortClick);
    OPERATION(OnTypeSelect);
    OPERATION(OnSendClick);
}

void UIServiceCenterPopup::OnCreated() {
    UIBasePopup::OnCreated();
    // Added here and not in `SetInfo`, where filling the popup again would add another listener.
    mInquireInput->onChange.Add(*this, [this] { OnInquireTextChange(); });
}

void UIServiceCenterPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const std::string& nickname = CachingManager::Instance()->GetUserName();
    mNickName->SetText(FilledText(TextId::Nickname, nickname));
    mPid->SetText(PlayerIdText());

    mInquireInput->Placeholder()->SetText(TextTables::GetText(TextId::InquiryHint));
    mMailInput->Placeholder()->SetText(TextTables::GetText(TextId::EmailHint));
    mInquireInput->SetText("");
    mMailInput->SetText("");
    // Called directly, so the counter is right for the emptied field whether or not `SetText`
    // reports a change.
    OnInquireTextChange();

    // The answer to a letter from an earlier opening no longer reaches this popup, so a flag left
    // standing has to be cleared here.
    mIsSending = false;
    mTopic.reset();
    ShowTopic();
}

void UIServiceCenterPopup::ClosePopup() {
    if (mTypeSelectGroup->IsActiveSelf()) mTypeSelectGroup->SetActive(false);
    else Close();
}

void UIServiceCenterPopup::OnInquireTextChange() {
    const std::string text = UIUtils::WithoutEmoji(UIUtils::InUsualLetters(mInquireInput->Text()));
    // Written back only when cleaning changed something; an unconditional write could set off this
    // listener again without end.
    if (text != mInquireInput->Text()) mInquireInput->SetText(text);
    mInquireTextCount->SetText(fmt::format("{}/{}", CountLetters(text), mInquireInput->Limit()));
}

void UIServiceCenterPopup::OnTypeSortClick() {
    mTypeSelectGroup->SetActive(true);
}

void UIServiceCenterPopup::OnTypeSelect(int topic) {
    mTopic = topic;
    ShowTopic();
}

void UIServiceCenterPopup::ShowTopic() {
    // The topic is an index from 0, so -1 matches no tick and hides them all.
    ShowOnly(mSelectObjectArray, mTopic.value_or(-1));
    mInquireType->SetText(TextTables::GetText(mTopic ? kTopics.at(*mTopic) : TextId::InquiryChooseKind));
    mInquireType->SetColor(mTopic ? kTopicColor : kPromptColor);
    // Closes the list after a choice, and also when `SetInfo` resets the popup.
    mTypeSelectGroup->SetActive(false);
}

std::function<UIServiceCenterPopup*()> UIServiceCenterPopup::WhileOpen() {
    return [popup = Ref<UIServiceCenterPopup>(this), opening = Opening()] {
        // If `Opening()` differs from the captured value, the popup was opened again in the
        // meantime, and the caller gets null just as for a closed or destroyed one.
        return popup && !popup->IsClose() && popup->Opening() == opening ? popup.Get() : nullptr;
    };
}

void UIServiceCenterPopup::OnSendClick() {
    if (mIsSending) return;
    if (Trim(mInquireInput->Text()).empty()) {
        UIWindowToast::Open(TextId::InquiryEmpty);
        return;
    }
    if (!HoldsMailAddress(mMailInput->Text())) {
        UIWindowToast::Open(TextId::EmailInvalid);
        return;
    }
    if (GameAccountManager::IsLogging() || WebManager::Instance()->IsValidDomain()) return Send();

    const auto onServerInfo = [openPopup = WhileOpen()](ResponseError error) {
        UIServiceCenterPopup* popup = openPopup();
        if (!popup) return;
        // Cleared before `Send`, which may return early without a connection; the player can then
        // try again.
        popup->mIsSending = false;
        if (error == ResponseError::NONE) popup->Send();
        else UINetworkErrorPopup::OpenModal();
    };
    // Set before the request, so that a callback which runs at once still has the last word on the
    // flag.
    mIsSending = true;
    WebManager::Instance()->RequestServerInfoURL(GameConfiguration::Current().ServerInfoURL(), onServerInfo, 0);
}

void UIServiceCenterPopup::Send() {
    if (!WebManager::IsConnectInternet()) {
        UINetworkErrorPopup::OpenModal();
        return;
    }
    // The third topic has index 2 and is sent as 3. Without a choice it is the count of topics, 4,
    // which stands for `InquiryOther`.
    const auto type = static_cast<int16_t>(mTopic ? *mTopic + 1 : std::ssize(kTopics));
    const auto onAnswer = [openPopup = WhileOpen()](const auto& answer) {
        if (answer.success) UIWindowToast::Open(TextId::InquirySent);
        else if (answer.code == ResponseError::NO_ANSWER) UINetworkErrorPopup::OpenModal(); // Guests write, too.
        else UIUtils::ShowFailure(answer.code);
        // The messages above appear even if the popup has closed since; only this step needs it
        // open.
        if (UIServiceCenterPopup* popup = openPopup()) popup->OnAnswer(answer.success);
    };
    const std::string& text = mInquireInput->Text();
    if (GameAccountManager::IsLogging()) {
        // If the request was not sent, there is no answer to wait for, and the button must stay
        // usable.
        mIsSending = RequestCustomerSatisfactionSend(type, text, mMailInput->Text(), onAnswer) == Sent::Yes;
    } else {
        mIsSending = true;
        RequestCustomerSatisfactionGuestSend(type, text, mMailInput->Text(), onAnswer);
    }
}

void UIServiceCenterPopup::OnAnswer(bool success) {
    mIsSending = false;
    // After a failure the popup stays open with its text, ready for another try.
    if (success) Close();
}

} // namespace game
