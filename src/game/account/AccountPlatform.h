#pragma once

#include "game/account/AuthProvider.h"

#include <optional>
#include <vector>

namespace game {

/// The providers of this build, and the identity that the next login uses. That identity survives a restart.
class AccountPlatform {
public:
    /// With the provider of the device and that of the social network.
    AccountPlatform();
    virtual ~AccountPlatform() = default;

    /// Takes up the identity of the last run, or else that of the device.
    void Initialize();

    /// Null on a device without an id.
    const AuthUserInfo* CurrentAuthUser() const { return mCurrentUser ? &*mCurrentUser : nullptr; }
    /// Whether an account can be linked to this kind of identity.
    virtual bool IsAuthSupportType(LoginType type) const { return type == LoginType::Facebook; }
    bool IsAuthSupport() const { return mCurrentUser && IsAuthSupportType(mCurrentUser->authType); }

    /// The current identity stays as it is.
    void RequestSignIn(LoginType type, SignInCallback onSigned) const;
    /// Back to the identity of the device.
    AuthErrorCode RequestSignOut();
    /// Does nothing for a kind without a provider.
    void ChangeAuthProvider(const AuthUserInfo& user);

protected:
    void Register(std::unique_ptr<AuthProvider> provider) { mAuthProviders.push_back(std::move(provider)); }

private:
    const AuthProvider* GetAuthProvier(LoginType type) const;
    void SetDefaultAuthProvier();

    std::vector<std::unique_ptr<AuthProvider>> mAuthProviders;
    std::optional<AuthUserInfo> mCurrentUser;
};

class AndroidAccountPlatform : public AccountPlatform {
public:
    AndroidAccountPlatform() { Register(std::make_unique<ServiceAuthProvider>(LoginType::GooglePlay)); }

    bool IsAuthSupportType(LoginType type) const override {
        return type == LoginType::GooglePlay || AccountPlatform::IsAuthSupportType(type);
    }
};

} // namespace game
