#pragma once

#include "game/account/AuthErrorCode.h"
#include "game/protocol/AuthUserInfo.h"

#include <memory>

namespace game {

/// The phone's sign-in services. `app` installs them; those given here know nobody.
class SignInServices {
public:
    /// Nobody is signed in while `userId` is empty.
    struct Answer {
        std::string userId;
        std::string token;
        bool cancelled = false;
        std::string error;
    };
    using AnswerCallback = std::function<void(const Answer&)>;

    static SignInServices& Current();
    /// They answer until others are installed, or the engine ends.
    static void Install(std::unique_ptr<SignInServices> services);

    virtual ~SignInServices() = default;

    /// Answers once, at once or much later.
    virtual void SignIn(LoginType /*service*/, AnswerCallback onAnswer) { onAnswer({}); }
    virtual void SignOut(LoginType /*service*/) {}
    /// The social network's "/me/friends?fields=id,name,picture", as it stands; empty unless someone is signed in
    /// there.
    virtual void ListFriends(std::function<void(std::string_view json)> onAnswer) { onAnswer({}); }
};

/// Hears the identity that was signed in with. It means something only with `SUCCESS`.
using SignInCallback = std::function<void(const AuthUserInfo&, AuthErrorCode)>;

/// Signs in with one kind of identity.
class AuthProvider {
public:
    explicit AuthProvider(LoginType type) : mType(type) {}
    virtual ~AuthProvider() = default;

    static std::string_view GetAuthPlatformIconName(LoginType authType);

    LoginType Type() const { return mType; }
    virtual void SignInAsync(SignInCallback onSigned) const = 0;
    virtual void SignOut() const {}

private:
    LoginType mType;
};

/// Asks nobody: the server knows a device by the id that each login carries.
class DeviceAuthProvider : public AuthProvider {
public:
    DeviceAuthProvider() : AuthProvider(LoginType::DeviceID) {}

    void SignInAsync(SignInCallback onSigned) const override;
};

/// Asks one of the `SignInServices`.
class ServiceAuthProvider : public AuthProvider {
public:
    using AuthProvider::AuthProvider;

    void SignInAsync(SignInCallback onSigned) const override;
    void SignOut() const override { SignInServices::Current().SignOut(Type()); }
};

} // namespace game
