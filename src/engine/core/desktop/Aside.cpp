#include "engine/core/Aside.h"

namespace engine {

std::future<void> DoAside(std::packaged_task<void()> work) {
    return std::async(std::launch::async, std::move(work));
}

} // namespace engine
