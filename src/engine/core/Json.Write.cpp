/*
 * Writes described objects as indented JSON. WriteValue chooses the form by the kind of the type,
 * and the writers for records, lists and maps call it again for their parts, two spaces further
 * in. Fields and entries come out in the order in which their type lists them.
 */
#include "engine/core/Json.h"
#include "engine/core/ValueTypes.h"

#include <boost/json/serialize.hpp>

namespace engine {
namespace {

std::string Quoted(std::string_view text) {
    // The library adds the quotes and escapes what JSON demands.
    return boost::json::serialize(boost::json::string_view(text.data(), text.size()));
}

std::string WriteValue(const ValueType& type, const void* value, const std::string& indent);

/// One item on each line.
std::string Block(char opening, const std::vector<std::string>& items, char closing, const std::string& indent) {
    // Two characters, such as "{}", without a line break between them.
    if (items.empty()) return {opening, closing};
    // The opening bracket gets no indent, since it follows a key or stands in a line already
    // begun; the closing one stands under the start of that line.
    return fmt::format("{0}\n{1}  {2}\n{1}{3}", opening, indent, fmt::join(items, ",\n  " + indent), closing);
}

std::string WriteRecord(const TypeInfo& type, const void* record, const std::string& indent) {
    std::vector<std::string> members;
    for (const Field& field : type.fields) {
        // Links and calls are left out altogether, not written as null.
        if (field.type->kind == ValueKind::Link || field.type->kind == ValueKind::Call) continue;
        members.push_back(Quoted(field.name) + ": " + WriteValue(*field.type, field.In(record), indent + "  "));
    }
    return Block('{', members, '}', indent);
}

std::string WriteList(const ValueType& type, const void* list, const std::string& indent) {
    std::vector<std::string> items;
    for (size_t i = 0; i < type.count(list); ++i) {
        // The at function takes a pointer that isn't const, but the entry is just read here.
        items.push_back(WriteValue(*type.element, type.at(const_cast<void*>(list), i), indent + "  "));
    }
    // Records and types that have elements of their own get a line for each entry; plain values
    // share one, as in [1, 2, 3].
    const bool isNested = type.element->record || type.element->element;
    return isNested ? Block('[', items, ']', indent) : fmt::format("[{}]", fmt::join(items, ", "));
}

std::string WriteMap(const ValueType& type, const void* map, const std::string& indent) {
    std::vector<std::string> members;
    type.forEach(map, [&](std::string_view key, const void* value) {
        members.push_back(Quoted(key) + ": " + WriteValue(*type.element, value, indent + "  "));
    });
    return Block('{', members, '}', indent);
}

std::string WriteVector(int count, const float* numbers) {
    std::vector<std::string> members;
    for (int i = 0; i < count; ++i) {
        members.push_back(fmt::format("\"{}\": {}", "xyzw"[i], WriteValue(kValueType<float>, numbers + i, "")));
    }
    // Doubled braces stand for one in the format, so two floats give {"x": 1, "y": 2}.
    return fmt::format("{{{}}}", fmt::join(members, ", "));
}

std::string WriteValue(const ValueType& type, const void* value, const std::string& indent) {
    switch (type.kind) {
    case ValueKind::Bool:
    case ValueKind::Integer: return type.print(value);
    // JSON has no way to write infinity or NaN.
    case ValueKind::Real: return std::isfinite(type.getReal(value)) ? type.print(value) : "null";
    case ValueKind::List: return WriteList(type, value, indent);
    case ValueKind::Map: return WriteMap(type, value, indent);
    case ValueKind::Optional: return type.held(value) ? WriteValue(*type.element, type.held(value), indent) : "null";
    case ValueKind::Record: return WriteRecord(type.record(), value, indent);
    case ValueKind::Enum:
        // A number that no member of the enum has prints as an empty name, so the number itself is
        // written to keep the value.
        if (type.print(value).empty()) return std::to_string(type.getInteger(value));
        break;
    case ValueKind::Floats:
        // A color is made of floats too, but falls through to its printed text. Comparing
        // addresses works because there is one kValueType for each type.
        if (&type != &kValueType<Color>) return WriteVector(type.floatCount, static_cast<const float*>(value));
        break;
    default: break;
    }
    // A type that can't be printed becomes null, so the text is still valid JSON.
    return type.print ? Quoted(type.print(value)) : "null";
}

} // namespace

std::string WriteJson(const TypeInfo& type, const void* record) {
    return WriteRecord(type, record, "") + '\n';
}

std::string WriteJson(const ValueType& type, const void* value) {
    return WriteValue(type, value, "") + '\n';
}

} // namespace engine
