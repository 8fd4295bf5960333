#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Marks what costs something. A finger that has been tapping on since before it came under it means what lay there:
/// it is heard again once it has rested for a moment.
///
///     <also><Costly/></also>
class Costly : public Component {
    COMPONENT(Costly, Component);
};

} // namespace engine
