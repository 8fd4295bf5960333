#pragma once

#include "engine/core/Result.h"

#include <span>
#include <string_view>

namespace gallery {

struct Page {
    std::string_view chapter;
    std::string_view name;
    std::string_view templateName;
};

/// Chapter by chapter, in the order in which the arrow keys turn them.
std::span<const Page> AllPages();

/// By its name or how that begins, in any letter case, or by its file. No name is the first page.
engine::Result<const Page*> FindPage(std::string_view name);

} // namespace gallery
