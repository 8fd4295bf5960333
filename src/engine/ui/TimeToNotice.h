#pragma once

#include "engine/core/Clock.h"
#include "engine/scene/Component.h"
#include "engine/ui/TouchGate.h"

namespace engine {

/// For what opens by itself and costs something: it is deaf until a person can have seen it. An earlier tap was meant
/// for what lay there before.
///
///     <also><TimeToNotice/></also>
class TimeToNotice : public Component, public TouchGate {
    COMPONENT(TimeToNotice, Component);

public:
    bool LetsTouchesIn() const override { return Clock::Get().Reached(mSeen); }

protected:
    void OnActivated() override;

private:
    Deadline mSeen;
};

} // namespace engine
