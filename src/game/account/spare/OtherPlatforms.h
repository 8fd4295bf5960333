/*
 * Platforms register their sign-in providers as they are constructed, and say separately which
 * login types they support. Both providers here call back before SignInAsync returns, so a caller
 * must be ready for the answer inside its own call.
 */
#pragma once

// The providers of the builds that we don't make yet.

#include "game/account/AccountPlatform.h"
#include "game/frame/SystemManager.h"

namespace game {

class iOSAccountPlatform : public AccountPlatform {
public:
    iOSAccountPlatform() { Register(std::make_unique<ServiceAuthProvider>(LoginType::GameCenter)); }

    static bool IsAppleSignInSupported() { return false; }
    bool IsAuthSupportType(LoginType type) const override {
        return type == LoginType::AppleLogin || type == LoginType::GameCenter ||
               AccountPlatform::IsAuthSupportType(type);
    }
};

class AppleAuthProvider : public AuthProvider {
public:
    AppleAuthProvider() : AuthProvider(LoginType::AppleLogin) {}
    void SignInAsync(SignInCallback onSigned) const override {
        // No user id goes with the failure, only the type.
        onSigned({.authType = Type()}, AuthErrorCode::FAILED_SIGNED);
    }
};

/// Uses the device's id as a user id.
class IDAuthProvider : public AuthProvider {
public:
    IDAuthProvider() : AuthProvider(LoginType::ID) {}

    void SignInAsync(SignInCallback onSigned) const override {
        const std::string& id = SystemManager::Instance()->DeviceID();
        // An empty device id is reported as a failure, so SUCCESS always carries a user id.
        onSigned({.authType = Type(), .userId = id},
                 id.empty() ? AuthErrorCode::FAILED_SIGNED : AuthErrorCode::SUCCESS);
    }
};

class EditorAccountPlatform : public AccountPlatform {
public:
    EditorAccountPlatform() { Register(std::make_unique<IDAuthProvider>()); }

    // This refuses even LoginType::ID, whose provider the constructor has registered.
    bool IsAuthSupportType(LoginType /*type*/) const override { return false; }
};

} // namespace game
