#pragma once

namespace engine {

/// Milliseconds that a processor has worked on this thread: what some work costs, however busy the machine is. No
/// browser tells.
double ThreadMilliseconds();

} // namespace engine
