#pragma once

#include "engine/core/Color.h"
#include "game/frame/Game.h"

#include <chrono>
#include <string>

namespace game {

/// What the device shows by itself after a while, with the usual sound, vibration and lights.
struct LocalNotification {
    int id = 0;
    std::chrono::milliseconds delay{};
    std::string title;
    std::string message;
    Color background;
    std::string largeIcon = "notify_icon_big";
    std::string channel = "default";
};

/// The topics under which messages reach this device, and its own notifications. Nothing answers.
class PushService {
public:
    virtual ~PushService() = default;

    virtual void Subscribe(std::string_view topic) = 0;
    virtual void Unsubscribe(std::string_view topic) = 0;
    /// It takes the place of one with the same id.
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void ClearBadge() = 0;
};

} // namespace game
