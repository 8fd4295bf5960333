#pragma once

#include "content/Process.h"
#include "engine/core/Files.h"

#include <map>

namespace content {

/// The instruments that a recipe may play: their names, and their sounds at C5.
using Kit = std::map<std::string, engine::Path, std::less<>>;

/// Makes the effect that a recipe describes (content/sound/README.md), as an .ogg file. Mistakes are reported.
void CookEffect(const engine::Path& recipe, const Kit& kit, const engine::Path& ogg);

/// The same for an instrument, as a .wav file. It plays no others, and keeps its lows and highs for other notes.
void CookInstrument(const engine::Path& recipe, const engine::Path& wave);

} // namespace content
