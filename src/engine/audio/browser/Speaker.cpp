#include "engine/audio/SilentSpeaker.h"

namespace engine {

std::unique_ptr<Speaker> OpenSpeaker() {
    return std::make_unique<SilentSpeaker>();
}

} // namespace engine
