#pragma once

namespace game {

bool OnAvatarChoose(const struct AvatarChooseMsg&);
/// The player's picture from now on. False if it is that already.
struct AvatarChooseMsg {
    int avatar = 0;

    static constexpr auto kHandler = OnAvatarChoose;
};

} // namespace game
