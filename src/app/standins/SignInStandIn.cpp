#include "app/standins/SignInStandIn.h"

#include "app/standins/SignInName.h"
#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Tweeners.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/GameConfiguration.h"
#include "game/net/requests/AccountRequests.h"
#include "game/tables/TextIds.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

/// Whoever signs in under one of these ids is that friend.
constexpr std::string_view kFriends = R"({"data": [
    {"id": "1001", "name": "Nana Dot"}, {"id": "1002", "name": "Uncle Sol"}, {"id": "1003", "name": "Cousin Wren"}]})";

class DialogServices : public SignInServices {
    void SignIn(LoginType service, AnswerCallback onAnswer) override {
        UISignInStandIn::Open(service, std::move(onAnswer));
    }
    void ListFriends(std::function<void(std::string_view)> onAnswer) override { onAnswer(kFriends); }
};

} // namespace

DESCRIBE(UISignInStandIn) {
    FIELD(mServiceIcon);
    FIELD(mName);
    FIELD(mSlip);
    FIELD(mSignIn);
    OPERATION(DrawName);
    OPERATION(SignIn);
}

void UISignInStandIn::Install() {
    SignInServices::Install(std::make_unique<DialogServices>());
}

void UISignInStandIn::Open(LoginType service, SignInServices::AnswerCallback onAnswer) {
    auto* dialog = UIManager::Instance()->OpenModalWindow<UISignInStandIn>();
    if (!dialog) return onAnswer({});
    // A real service covers the game with its own screen. This one lies beneath the indicator, which takes all taps.
    UIIndicator::SetIndicator(false);
    dialog->mService = service;
    dialog->mOnAnswer = std::move(onAnswer);
    SetSprite(dialog->mServiceIcon, AuthProvider::GetAuthPlatformIconName(service));
    dialog->mDrawn.clear();
    dialog->mName->SetText("");
    dialog->OnNameChange();
}

void UISignInStandIn::OnCreated() {
    UIBasePopup::OnCreated();
    mName->onChange.Add(*this, [this] { OnNameChange(); });
}

void UISignInStandIn::OnNameChange() {
    const bool isName = !SignInName::Read(mName->Text()).empty();
    mSignIn->SetInteractable(isName);
    mSlip->Object().SetActive(!isName && !Trim(mName->Text()).empty());
    mSlip->Restart();
}

void UISignInStandIn::DrawName() {
    mDrawn = SignInName::Draw();
    mName->SetText(mDrawn);
}

/// Whoever types a name mostly wants to load the game that has it. With a slip, a game that isn't linked yet would get
/// a name that its player doesn't know. So the server is asked first whether there is one.
void UISignInStandIn::SignIn() {
    const std::string name = SignInName::Read(mName->Text());
    if (name.empty()) return;
    if (name == mDrawn || GameAccountManager::Instance()->IsSignedInAuth()) return SignInAs(name);
    UIIndicator::SetIndicator(true);
    const AccountFindReqData wanted{.loginType = static_cast<int16_t>(mService), .uid = name};
    RequestAccountFind({wanted}, [self = Ref(this), name](const RSCallBackData<RSFindLoginPacketBody>& answer) {
        UIIndicator::SetIndicator(false);
        if (!self || !self->mOnAnswer) return;
        const bool isNew =
            answer.success && !answer.body->accounts.empty() && answer.body->accounts.front().result == 0;
        if (!isNew) return self->SignInAs(name);
        UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, TextId::NameIsNewQuestion,
                                   [self, name](DialogButtonClickType click) {
                                       if (self && click == DialogButtonClickType::Confirm) self->SignInAs(name);
                                   });
    });
}

void UISignInStandIn::SignInAs(const std::string& name) {
    Answer({.userId = name, .token = StandInToken(mService, name, GameConfiguration::Current().SigningKey())});
}

void UISignInStandIn::Answer(const SignInServices::Answer& answer) {
    const SignInServices::AnswerCallback onAnswer = std::exchange(mOnAnswer, {});
    UIBasePopup::Close();
    if (onAnswer) onAnswer(answer);
}

} // namespace game
