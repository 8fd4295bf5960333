#include "engine/ui/TimeToNotice.h"

#include "engine/core/Describe.h"

namespace engine {
namespace {

/// More than this, and a quick player feels it.
constexpr float kSeconds = 0.35f;

} // namespace

DESCRIBE(TimeToNotice) {}

void TimeToNotice::OnActivated() {
    mSeen = Clock::Get().After(kSeconds, Time::Real);
}

} // namespace engine
