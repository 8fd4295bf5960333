#pragma once

namespace engine {

/// Milliseconds that a processor has worked on this thread: what some work costs, however busy the machine is.
double ThreadMilliseconds();

} // namespace engine
