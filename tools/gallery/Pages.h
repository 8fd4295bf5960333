#pragma once

#include "engine/core/Result.h"

#include <span>
#include <string_view>

namespace gallery {

/// A page that changes with every edit of a table has no approved picture.
enum class PagePicture { Approved, FollowsTables };

struct Page {
    std::string_view chapter;
    std::string_view name;
    std::string_view templateName;
    PagePicture picture = PagePicture::Approved;
};

/// Chapter by chapter, in the order in which the arrow keys turn them.
std::span<const Page> AllPages();

/// By its name or how that begins, in any letter case, or by its file. No name is the first page.
engine::Result<const Page*> FindPage(std::string_view name);

} // namespace gallery
