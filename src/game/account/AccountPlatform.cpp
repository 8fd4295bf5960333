/*
 * Keeps the identity for the next login in memory and on disk. `Initialize` restores it from the
 * preferences and the protected store, or else asks the device's provider. Changes after that go
 * through `ChangeAuthProvider`, which updates both copies together. Initialize after construction
 * is complete, since a derived constructor may still add the provider that the cached kind needs.
 */
#include "game/account/AccountPlatform.h"

#include "engine/device/Preferences.h"
#include "game/frame/LocalPrefs.h"

namespace game {
namespace {

using namespace LocalPrefs;

void SetCache(const AuthUserInfo& user) {
    SetIntFromKey(PREFS_STRING_AUTH_TYPE, static_cast<int>(user.authType));
    SetStringFromKey(PREFS_STRING_AUTH_USER_ID, user.userId);
    // An empty token removes the stored one, so that the token of an earlier identity can't be
    // paired with this user id.
    if (user.accessToken.empty()) ProtectedStore::Get().Remove(PREFS_STRING_AUTH_ACCTOKEN);
    else ProtectedStore::Get().Set(PREFS_STRING_AUTH_ACCTOKEN, user.accessToken);
}

AuthUserInfo GetCache() {
    const auto* token = ProtectedStore::Get().Find<std::string>(PREFS_STRING_AUTH_ACCTOKEN);
    const int type = GetIntFromKey(PREFS_STRING_AUTH_TYPE, static_cast<int>(LoginType::None));
    return {.authType = static_cast<LoginType>(type),
            .userId = GetStringFromKey(PREFS_STRING_AUTH_USER_ID),
            .accessToken = token ? *token : ""};
}

} // namespace

AccountPlatform::AccountPlatform() {
    Register(std::make_unique<DeviceAuthProvider>());
    Register(std::make_unique<ServiceAuthProvider>(LoginType::Facebook));
}

void AccountPlatform::Initialize() {
    AuthUserInfo cached = GetCache();
    // The cached kind is a plain number from the preferences, so it counts only if a provider is
    // registered for it.
    if (!cached.userId.empty() && GetAuthProvier(cached.authType)) mCurrentUser = std::move(cached);
    else SetDefaultAuthProvier();
}

void AccountPlatform::RequestSignIn(LoginType type, SignInCallback onSigned) const {
    if (const AuthProvider* provider = GetAuthProvier(type)) provider->SignInAsync(std::move(onSigned));
    else onSigned({}, AuthErrorCode::NOT_SIGNED);
}

AuthErrorCode AccountPlatform::RequestSignOut() {
    if (!mCurrentUser) return AuthErrorCode::NOT_SIGNED;
    SetDefaultAuthProvier();
    return AuthErrorCode::SUCCESS;
}

void AccountPlatform::ChangeAuthProvider(const AuthUserInfo& user) {
    if (!GetAuthProvier(user.authType)) return;
    // The old service must sign out before `mCurrentUser` is overwritten, which still names it.
    // Its provider exists, since an identity is taken up only after that check. A new token of the
    // same kind signs nobody out.
    if (mCurrentUser && mCurrentUser->authType != user.authType) GetAuthProvier(mCurrentUser->authType)->SignOut();
    mCurrentUser = user;
    SetCache(user);
}

const AuthProvider* AccountPlatform::GetAuthProvier(LoginType type) const {
    const auto found = std::ranges::find(mAuthProviders, type, &AuthProvider::Type);
    return found == mAuthProviders.end() ? nullptr : found->get();
}

void AccountPlatform::SetDefaultAuthProvier() {
    // The device's provider answers at once.
    RequestSignIn(LoginType::DeviceID, [this](const AuthUserInfo& device, AuthErrorCode code) {
        if (code == AuthErrorCode::SUCCESS) ChangeAuthProvider(device);
    });
}

} // namespace game
