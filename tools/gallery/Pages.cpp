/*
 * Holds the table of pages and finds one by name. The order of the table is the order of the bar
 * and of turning pages, and its first entry is what an unknown name opens. Callers may keep
 * pointers into it, as it is constant and lives as long as the program.
 */
#include "gallery/Pages.h"

#include "engine/core/Text.h"

namespace gallery {

using namespace engine;

namespace {

// One line for each page. The names of a chapter's pages share one row of the bar, so keep them few and short.
// clang-format off
constexpr Page kPages[] = {
    {"Floor", "Blocks", "gallery/blocks"},
    {"Floor", "Text", "gallery/text"},
    {"Floor", "Motion", "gallery/motion"},
    {"Floor", "Sorting and shaders", "gallery/sorting"},
    {"Floor", "Sound", "gallery/sound"},
    {"Widgets", "Buttons", "gallery/buttons"},
    {"Widgets", "Controls", "gallery/controls"},
    {"Widgets", "Pictures", "gallery/pictures"},
    {"Widgets", "Lists", "gallery/lists"},
    {"Widgets", "Extras", "gallery/extras"},
    {"Windows", "All windows", "gallery/all_windows", PagePicture::FollowsTables},
    {"Windows", "Dialogs", "gallery/dialogs"},
    {"Windows", "Toasts", "gallery/toasts"},
    {"Windows", "Busy", "gallery/busy"},
    {"Windows", "Fade", "gallery/fade"},
    {"Windows", "Loading", "gallery/loading"},
    {"Windows", "Quit", "gallery/quit"},
    {"Windows", "Log", "gallery/log"},
    {"Board", "Feel", "gallery/feel"},
    {"Board", "Long level", "gallery/long_level"},
    {"Board", "Award", "gallery/award"},
    {"Board", "Combinations", "gallery/combinations"},
    {"Tables", "Tables", "gallery/tables", PagePicture::FollowsTables},
    {"Tables", "Longest texts", "gallery/longest_texts", PagePicture::FollowsTables},
};
// clang-format on

std::string_view FileName(const Page& page) {
    // "gallery/long_level" gives "long_level". Without a slash, npos + 1 is 0, and the whole name
    // stays.
    return page.templateName.substr(page.templateName.rfind('/') + 1);
}

} // namespace

std::span<const Page> AllPages() {
    return kPages;
}

// Whole names and file names win over beginnings of names, so they have a loop of their own. After
// that, "long" finds "Long level", the first in the table that begins so, and an empty name finds
// the first page. Only file names must match in case.
Result<const Page*> FindPage(std::string_view name) {
    for (const Page& page : kPages) {
        if (EqualIgnoringCase(page.name, name) || FileName(page) == name) return &page;
    }
    std::string names;
    for (const Page& page : kPages) {
        if (EqualIgnoringCase(page.name.substr(0, name.size()), name)) return &page;
        names += fmt::format("{}{}", names.empty() ? "" : ", ", page.name);
    }
    return Fail("The gallery has no page \"{}\", only {}.", name, names);
}

} // namespace gallery
