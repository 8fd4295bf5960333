#pragma once

#include "game/frame/Singleton.h"
#include "game/frame/UIEvent.h"

namespace game {

/// Whether one red dot is due. It begins hidden with each engine, and each change raises the event `Changed`.
template <class Changed> class Badge : public Singleton<Badge<Changed>> {
public:
    static bool IsShown() { return Badge::IsInstance() && Badge::Instance()->mShown; }
    static void Set(bool shown) {
        Badge* badge = Badge::Instance();
        if (badge && std::exchange(badge->mShown, shown) != shown) UIEvent::Invoke<Changed>();
    }

private:
    bool mShown = false;
};

} // namespace game
