#pragma once

#include "engine/device/Device.h"
#include "game/frame/SystemManager.h"

namespace game {

/// What a login and a guest's inquiry both tell of the device.
template <class Body> void FillDeviceFields(Body& body) {
    const DeviceFacts facts = Device::Get().Facts();
    body.udid = SystemManager::Instance()->DeviceID();
    body.os = "Linux";
    body.device = "desktop";
    body.country = facts.country;
    body.language = facts.language;
    body.timeZone = facts.timeZone;
    body.version = facts.appVersion;
}

} // namespace game
