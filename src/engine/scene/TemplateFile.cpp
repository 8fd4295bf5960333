/*
 * Reads the text of a template and, if that fails, adds to the reason a hint made from the names
 * that do exist.
 */
#include "engine/scene/TemplateFile.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"

namespace engine {
namespace {

constexpr std::string_view kFolder = "templates";

std::string SimilarName(const Assets& assets, std::string_view name, std::string_view ending) {
    const std::vector<std::string> paths = assets.List(kFolder, ending);
    std::vector<std::string_view> names;
    for (std::string_view path : paths) {
        // With the ending ".x", "templates/door.x" is cut to "door". The names are views into
        // `paths`, which must outlive them.
        path.remove_prefix(kFolder.size() + 1);
        path.remove_suffix(ending.size());
        names.push_back(path);
    }
    return DidYouMean(name, names);
}

} // namespace

Result<TemplateFile> ReadTemplateFile(const Assets& assets, std::string_view name, std::string_view ending) {
    std::string path = name.ends_with(ending) ? std::string(name) : fmt::format("{}/{}{}", kFolder, name, ending);
    Result<std::string> text = assets.Read(path);
    if (!text) return Fail("{}{}", text.Reason(), SimilarName(assets, name, ending));
    return TemplateFile{std::move(path), std::move(*text)};
}

} // namespace engine
