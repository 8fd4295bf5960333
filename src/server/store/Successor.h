#pragma once

// A new file takes the place of a database whose log belongs to it, which is more than one step. If the machine stops
// between two, the next one to open the database completes it. Nobody may have either open meanwhile.

#include "engine/core/Files.h"

namespace server {

using namespace engine;

/// Where the successor of `file` is made.
Path SuccessorOf(const Path& file);

/// For a successor that is finished. `file` and its log go to a folder of their own in old/, which this answers.
Result<Path> PutSuccessorInPlace(const Path& file);

/// Completes what was begun. A successor that isn't finished is deleted.
Result<> CompleteSuccession(const Path& file);

} // namespace server
