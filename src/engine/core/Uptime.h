#pragma once

namespace engine {

/// Where `Clock::Uptime` has its seconds from.
double SecondsOfDevice();

} // namespace engine
