#include "support/WindowTest.h"

#include "engine/ui/Label.h"

#include <fmt/ranges.h>

namespace game {
namespace {

void AddNamesBelow(const SceneObject& object, std::set<std::string>& names) {
    for (const SceneObject& child : object.Children()) {
        names.emplace(child.Name());
        AddNamesBelow(child, names);
    }
}

} // namespace

SceneObject& WindowTest::PartOf(const Component& window, std::string_view name) {
    if (SceneObject* part = window.Object().FindChild(name, Depth::Descendants)) return *part;
    std::set<std::string> names;
    AddNamesBelow(window.Object(), names);
    // The test framework catches this, fails the running test and goes on with the next.
    throw std::invalid_argument(
        fmt::format("{} has no part \"{}\", only: {}", window.Type().name, name, fmt::join(names, ", ")));
}

std::string WindowTest::TextOf(const Component& window, std::string_view label) {
    return PartOf(window, label).Get<Label>().Text();
}

} // namespace game
