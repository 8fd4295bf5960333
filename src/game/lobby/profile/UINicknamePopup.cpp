/*
 * Takes a new nickname from the text field, refuses what can be judged here, and asks the server
 * about the rest. While the player types, the text is cleaned and written back if that altered it.
 * Confirming looks for a running request, a session and a fit name, in that order, and `mIsAsking`
 * then blocks further requests until the answer. Success runs the stored callback, closes the
 * window and explains the change, while a failure does not close it.
 */
#include "game/lobby/profile/UINicknamePopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/TextField.h"
#include "game/account/SendLoginScene.h"
#include "game/assets/SoundManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WhileBusy.h"
#include "game/net/requests/UserRequests.h"
#include "game/patch/PatchManager.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/LackErrorCheck.h"
#include "game/shop/PriceTag.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/ForbiddenWords.h"
#include "game/ui/util/TypedText.h"
#include "game/ui/widgets/UICustomLabel.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// Nobody can change it without a session, but the free changes are there all the same.
bool IsFree() {
    return CachingManager::Instance()->GetNickNameChangeFreeCount() > 0;
}

/// Of "⭐" a text shows nothing, and of "♥\ufe0f" only the "♥": so a name has no more than that.
std::string WithoutUnseen(std::string_view typed) {
    FontChain fonts = Fonts::Get().ChainOf(FontRole::Description);
    std::string name;
    for (size_t begin = 0, end = 0; begin < typed.size(); begin = end) {
        // The text is walked by whole letters, not bytes, so an emoji made of several code points
        // is judged as one. If no font of the chain has it, all of it goes; other letters lose
        // only their invisible code points.
        end = NextLetter(typed, begin);
        const std::string_view letter = typed.substr(begin, end - begin);
        if (IsEmoji(letter) && !fonts.FontFor(letter)) continue;
        for (const char32_t codePoint : ToCodePoints(letter)) {
            if (!IsInvisible(codePoint)) AppendCodePoint(name, codePoint);
        }
    }
    return name;
}

// Answers false whatever the reason, so that `MayAskFor` can tell the player and refuse in one
// return.
bool Refuse(const WindowText& reason) {
    UIWindowToast::Open(reason);
    return false;
}

} // namespace

DESCRIBE(UINicknamePopup) {
    FIELD(mInput);
    FIELD(mPrice);
    FIELD(mDescLabel);
    FIELD(mConfirmBtns);
    OPERATION(OnConfirm);
    OPERATION(OnKeySubmitNickName);
}

void UINicknamePopup::OnCreated() {
    UIBasePopup::OnCreated();
    // Subscribed here and not in `SetInfo`, so that filling the window a second time does not add
    // the handler again.
    mInput->onChange.Add(*this, [this] { OnChangeNickName(); });
}

void UINicknamePopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mInput->SetText("");
    // The current name is only a placeholder. Confirming without typing therefore meets the check
    // for an empty name, not the one for an unchanged name.
    mInput->Placeholder()->SetText(CachingManager::Instance()->GetUserName());
    ShowPrice();
}

void UINicknamePopup::ShowPrice() {
    mPrice->Show(Settings().nameChangeCost);
    // The order of `mConfirmBtns` matters: index 0 is the free button and 1 the priced one. With
    // two free changes left the first shows, with none the second.
    ShowOnly(mConfirmBtns, IsFree() ? 0 : 1);
    if (!IsFree()) return mDescLabel->ReplaceText();
    mDescLabel->SetText(FilledText(TextId::FreeRenamesLeft, CachingManager::Instance()->GetNickNameChangeFreeCount()));
}

bool UINicknamePopup::CanPay() const {
    // While a free change is left, the price tag is not asked at all.
    return IsFree() || mPrice->CanPay();
}

std::string UINicknamePopup::Explanation() const {
    if (IsFree()) return WindowText(TextId::RenamedForFree).words;
    return FilledText(TextId::RenamedForPrice, UIUtils::GetCountComma(mPrice->Amount()));
}

void UINicknamePopup::OnChangeNickName() {
    const std::string name = WithoutUnseen(UIUtils::WithoutEmoji(UIUtils::InUsualLetters(mInput->Text())));
    // Written back only if it differs. Otherwise a `SetText` that reports a change would call this
    // handler again without end.
    if (mInput->Text() != name) mInput->SetText(name);
}

void UINicknamePopup::OnKeySubmitNickName() {
    OnConfirm();
    SoundManager::PlaySound(kClickSound);
}

bool UINicknamePopup::MayAskFor(const std::string& name) const {
    if (const std::string complaint = UIUtils::ComplainAboutForbiddenWord(name); !complaint.empty())
        return Refuse(complaint);
    if (!CanPay()) return false;
    if (name.empty()) return Refuse(TextId::NicknameEmpty);
    if (name == CachingManager::Instance()->GetUserName()) return Refuse(TextId::NicknameUnchanged);
    const std::string complaint = PatchManager::Instance()->ComplainAboutLetters(name);
    // No complaint means that the name may be asked for. Otherwise `Refuse` shows the complaint
    // and supplies the false.
    return complaint.empty() || Refuse(complaint);
}

void UINicknamePopup::OnConfirm() {
    // Spaces at the ends are not part of the request, so a name of nothing but spaces counts as
    // empty.
    const std::string name(Trim(mInput->Text()));
    // A second request behind a slow first one would pay for the same name again.
    if (mIsAsking || IsClose()) return;
    if (!CheckSession(TapAgain(*this, &Self::OnConfirm)) || !MayAskFor(name)) return;

    // The explanation is made before the request goes out. Once the change has been counted,
    // `IsFree` could answer differently, and the last free change would be explained as a paid
    // one.
    const auto onAnswer = [popup = Ref<UINicknamePopup>(this), explanation = Explanation()](const auto& answer) {
        if (!popup) return;
        // Cleared before the result is looked at, so that the player can try again after any
        // failure.
        popup->mIsAsking = false;
        if (answer.success) popup->OnChanged(explanation);
        else if (answer.code == ResponseError::UNAVAILABLE_NICKNAME) UIWindowToast::Open(TextId::NicknameTaken);
        else if (!UIUtils::LackErrorCheck(answer.code)) UIUtils::ShowFailure(answer.code);
    };
    // If nothing could be sent, no answer will come to clear the flag. It therefore stays false,
    // and the player gets the network popup instead.
    mIsAsking = WhileBusy(std::bind_front(RequestUserNameChange, name), onAnswer) == Sent::Yes;
    if (!mIsAsking) UINetworkErrorPopup::OpenModal();
}

void UINicknamePopup::OnChanged(const std::string& explanation) {
    const auto explain = [explanation] {
        UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, explanation);
    };
    // The callback is taken out before it runs, so it cannot run twice, even if it leads back
    // here.
    if (const Callback changed = std::exchange(mNickNameChangeCallBack, {})) changed();
    // The player may have closed the window while the request was under way. Then there is no
    // closing left to wait for, and the explanation opens at once.
    if (IsClose()) return explain();
    SetInActiveCallBack(explain);
    Close();
}

} // namespace game
