#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Result.h"

namespace engine {

struct TemplateFile {
    std::string path;
    std::string text;
};

/// Reads "templates/NAME" + `ending`. A name that has that ending already is a whole path.
Result<TemplateFile> ReadTemplateFile(const Assets& assets, std::string_view name, std::string_view ending);

} // namespace engine
