#pragma once

namespace engine {}

/// The game speaks the engine's names without a prefix.
namespace game {
using namespace engine;
}
