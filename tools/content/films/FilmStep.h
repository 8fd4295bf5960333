#pragma once

#include "content/Make.h"

namespace content {

/// Makes the props of the films, then each film: content/films/README.md. The game's own art and sounds must be made.
/// A process has room for one engine, so each film is shot by another run of this tool.
void BuildFilms(const Path& sources, const Path& made);

} // namespace content
