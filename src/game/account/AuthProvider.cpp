/*
 * Turns the answers of the installed sign-in services into identities and error codes for the
 * account code. A `ServiceAuthProvider` asks whatever `Current` returns at that moment, and
 * `CodeOf` judges the answer.
 */
#include "game/account/AuthProvider.h"

#include "game/frame/SystemManager.h"

namespace game {
namespace {

struct Installed : Singleton<Installed> {
    std::unique_ptr<SignInServices> services;
};

// For Google Play, the error "timeout" gives `FAILED_SIGNED` and one containing "canceled" gives
// `CANCELED`; for Facebook, both give `CANCELED`. Without an error, an empty user id still fails.
AuthErrorCode CodeOf(LoginType service, const SignInServices::Answer& answer) {
    // The social network reports a closed browser as an error, in words of its own.
    const bool errorIsCancel =
        service == LoginType::Facebook ? !answer.error.empty() : answer.error.find("canceled") != std::string::npos;
    if (answer.cancelled || errorIsCancel) return AuthErrorCode::CANCELED;
    return answer.userId.empty() || !answer.error.empty() ? AuthErrorCode::FAILED_SIGNED : AuthErrorCode::SUCCESS;
}

} // namespace

SignInServices& SignInServices::Current() {
    static SignInServices none;
    return Installed::IsInstance() ? *Installed::Instance()->services : none;
}

void SignInServices::Install(std::unique_ptr<SignInServices> services) {
    // `Current` dereferences the installed services without a check, so null must not get in.
    ASSERT(services);
    Installed::Instance()->services = std::move(services);
}

std::string_view AuthProvider::GetAuthPlatformIconName(LoginType authType) {
    switch (authType) {
    case LoginType::Facebook: return "ui_icon_platform_facebook";
    case LoginType::GooglePlay: return "ui_icon_platform_google";
    case LoginType::AppleLogin: return "ui_icon_platform_apple";
    case LoginType::GameCenter: return "ui_icon_platform_gamecenter";
    default: return "ui_icon_platform_device";
    }
}

void DeviceAuthProvider::SignInAsync(SignInCallback onSigned) const {
    const bool hasId = !SystemManager::Instance()->DeviceID().empty();
    // The identity passed on is a default one, without the device's id.
    onSigned({}, hasId ? AuthErrorCode::SUCCESS : AuthErrorCode::FAILED_SIGNED);
}

void ServiceAuthProvider::SignInAsync(SignInCallback onSigned) const {
    // The answer may come much later, so the lambda holds copies of the kind and the callback and
    // does not refer to the provider.
    SignInServices::Current().SignIn(Type(), [type = Type(), onSigned](const SignInServices::Answer& answer) {
        const AuthErrorCode code = CodeOf(type, answer);
        if (code != AuthErrorCode::SUCCESS) return onSigned({.authType = type}, code);
        onSigned({.authType = type, .userId = answer.userId, .accessToken = answer.token}, code);
    });
}

} // namespace game
