/*
 * Keeps the one login state in a singleton that ends with the engine, and answers reads without
 * ever creating it.
 */
#include "game/frame/LoginState.h"

#include "game/frame/Singleton.h"

namespace game {
namespace {

struct Kept : Singleton<Kept> {
    LoginState state;
};

} // namespace

const LoginState& LoginState::Current() {
    static const LoginState loggedOut;
    return Kept::IsInstance() ? Kept::Instance()->state : loggedOut;
}

void LoginState::Set(LoginState state) {
    if (Kept* kept = Kept::Instance()) kept->state = std::move(state);
}

} // namespace game
