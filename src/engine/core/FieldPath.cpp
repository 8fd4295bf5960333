/*
 * Finds a value inside a described object by a textual path. Each round takes a field name, then
 * the list entries in brackets behind it, and hands what follows a dot to the next round with the
 * record found so far as its owner.
 */
#include "engine/core/FieldPath.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

constexpr size_t kLongestList = 1000;

Result<FieldValue> EntryOf(FieldValue list, std::string_view name, std::string_view number) {
    if (list.type->kind != ValueKind::List) return Fail("{} is no list.", name);
    const std::optional<size_t> index = ParseNumber<size_t>(number);
    // The limit comes first, so that a path can't ask for a huge list. Index 2 in a list of one
    // entry makes it three long.
    const bool fits = index && *index < kLongestList &&
                      (*index < list.type->count(list.value) || list.type->resize(list.value, *index + 1));
    if (!fits) return Fail("{} has no entry [{}].", name, number);
    return FieldValue{list.type->element, list.type->at(list.value, *index)};
}

} // namespace

std::string_view FirstFieldOf(std::string_view path) {
    return path.substr(0, path.find_first_of(".["));
}

Result<FieldValue> FollowPath(const TypeInfo& type, void* owner, std::string_view path) {
    const std::string_view name = FirstFieldOf(path);
    const Field* field = type.FindField(name);
    if (!field) return Fail("{} has no field \"{}\".{}", type.name, name, DidYouMean(name, type.FieldNames()));

    FieldValue found{field->type, field->In(owner)};
    std::string_view rest = path.substr(name.size());
    // With "mItems[2].mIcon", rest is "[2].mIcon" and close is 2, so "2" is the number and
    // ".mIcon" remains.
    for (size_t close = 0; rest.starts_with('[') && (close = rest.find(']')) != std::string_view::npos;) {
        const Result<FieldValue> entry = EntryOf(found, name, rest.substr(1, close - 1));
        if (!entry) return entry;
        found = *entry;
        rest.remove_prefix(close + 1);
    }
    if (rest.empty()) return found;
    if (!rest.starts_with('.') || found.type->kind != ValueKind::Record) return Fail("{} has no \"{}\".", name, rest);
    return FollowPath(found.type->record(), found.value, rest.substr(1));
}

} // namespace engine
