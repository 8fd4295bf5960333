/*
 * Builds the login window's version text from the app's version and the configured server domain
 * type.
 */
#pragma once

#include "engine/device/Device.h"
#include "game/frame/GameConfiguration.h"

namespace game {

/// "1.0.5(production)"
inline std::string LoginVersionText() {
    return fmt::format("{}({})", Device::Get().AppVersion(), GameConfiguration::Current().GetServerInfoDomainType());
}

} // namespace game
