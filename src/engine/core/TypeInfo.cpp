/*
 * Keeps a program-wide register of described types by name and answers lookups in their fields and
 * operations. A registration stores a function, and a search by name calls it to get the
 * description. A separate check walks a record and all the records that its fields can hold, and
 * the last functions convert the argument of an operation.
 */
#include "engine/core/TypeInfo.h"

#include "engine/core/Describe.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <map>
#include <unordered_set>

namespace engine {
namespace {

auto& Register() {
    // Made on first use, so that a registration in a static initialiser finds it whatever the
    // order of files. The keys are views: the names must outlive the register.
    static std::map<std::string_view, const TypeInfo& (*)()> types;
    return types;
}

template <class T> const T* FindNamed(const std::vector<T>& all, std::string_view name) {
    const auto found = std::ranges::find(all, name, &T::name);
    return found == all.end() ? nullptr : &*found;
}

} // namespace

const Field* TypeInfo::FindField(std::string_view fieldName) const {
    return FindNamed(fields, fieldName);
}

const Operation* TypeInfo::FindOperation(std::string_view operationName) const {
    return FindNamed(operations, operationName);
}

std::vector<std::string_view> TypeInfo::FieldNames() const {
    std::vector<std::string_view> names(fields.size());
    std::ranges::transform(fields, names.begin(), &Field::name);
    return names;
}

const TypeInfo& RequireWhole(const TypeInfo& type) {
    thread_local std::unordered_set<const TypeInfo*> checked;
    // Entered before the fields are walked, so a record that holds a list of itself ends the
    // recursion here.
    if (!checked.insert(&type).second) return type;
    if (!type.isWhole) {
        const std::string claim =
            fmt::format("{} is a plain record, and each of its members has its FIELD. So far these "
                        "have: {}. Add the FIELD or NOT_STORED that is missing to its DESCRIBE, "
                        "and name its base in DESCRIBED.",
                        type.name, fmt::join(type.FieldNames(), ", "));
        AssertionFailed(claim.c_str());
    }
    for (const Field& field : type.fields) {
        // Containers are peeled off: a map of lists of records leads through two elements to the
        // record.
        const ValueType* innermost = field.type;
        while (innermost->element) innermost = innermost->element;
        if (innermost->record) RequireWhole(innermost->record());
    }
    return type;
}

const TypeInfo* FindType(std::string_view name) {
    const auto found = Register().find(name);
    return found == Register().end() ? nullptr : &found->second();
}

std::vector<std::string_view> TypeNames() {
    std::vector<std::string_view> names;
    for (const auto& [name, type] : Register()) names.push_back(name);
    return names;
}

detail::TypeRegistration::TypeRegistration(std::string_view name, const TypeInfo& (*type)()) {
    // A second type of the same name doesn't replace the first.
    const bool nameIsFree = Register().emplace(name, type).second;
    if (!nameIsFree) AssertionFailed(fmt::format("only one described type is called {}", name).c_str());
}

float detail::NumberIn(const Argument& argument) {
    if (const float* number = std::get_if<float>(&argument)) return *number;
    return static_cast<float>(IntegerIn(argument));
}

int detail::IntegerIn(const Argument& argument) {
    if (const int* number = std::get_if<int>(&argument)) return *number;
    // Halves are rounded away from zero, so 2.5 becomes 3 and -2.5 becomes -3. Text isn't parsed:
    // "5" counts as 0.
    if (const float* number = std::get_if<float>(&argument)) return static_cast<int>(std::lround(*number));
    return 0;
}

std::string detail::TextIn(const Argument& argument) {
    const std::string* text = std::get_if<std::string>(&argument);
    return text ? *text : "";
}

} // namespace engine
