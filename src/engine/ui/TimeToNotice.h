#pragma once

#include "engine/core/Clock.h"
#include "engine/ui/Costly.h"
#include "engine/ui/TouchGate.h"

namespace engine {

/// For what opens by itself, costly or not: it is deaf until a person can have seen it. An earlier tap was meant for
/// what lay there before, and so are those of a finger that has been tapping on since.
///
///     <also><TimeToNotice/></also>
class TimeToNotice : public Costly, public TouchGate {
    COMPONENT(TimeToNotice, Costly);

public:
    bool LetsTouchesIn() const override { return Clock::Get().Reached(mSeen); }

protected:
    void OnActivated() override;

private:
    Deadline mSeen;
};

} // namespace engine
