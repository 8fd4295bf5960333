#pragma once

#include <future>

namespace engine {

/// Does this beside the game, after all that was given before. A browser's page has one thread only: there all is done
/// when this returns.
std::future<void> DoAside(std::packaged_task<void()> work);

} // namespace engine
