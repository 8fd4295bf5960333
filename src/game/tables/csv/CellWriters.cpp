/*
 * Turns the text of a cell into the value of a field. The field's type description picks a plain
 * function, which then writes through an untyped pointer. GetFieldTypeList makes this choice once
 * for a list of headers, so that rows needn't look up fields again, while AddJsonNode makes it for
 * each value. Lists and vectors cut their parts off one shared view and go on after a bad part,
 * keeping the first failure. What a faulty or empty cell leaves behind differs: numbers become 0
 * and bools false, but an enum, a single vector or a colour may keep its former value.
 */
#include "game/tables/csv/CellWriters.h"

#include "engine/core/Log.h"
#include "engine/core/Problem.h"
#include "engine/core/ValueTypes.h"
#include "game/tables/csv/CsvText.h"

#include <algorithm>
#include <cctype>

namespace game::CsvReadHelper {
namespace {

/// "This type is not defined."
constexpr std::string_view kUndefinedType = "정의되지 않은 타입입니다.";

/// "BlockSubType" gives "block sub type".
std::string InWords(std::string_view typeName) {
    // A space comes only where a capital follows a small letter, so runs of capitals stay
    // together: "UIType" gives "uitype".
    std::string words;
    for (size_t i = 0; i < typeName.size(); ++i) {
        if (i > 0 && std::isupper(typeName[i]) && std::islower(typeName[i - 1])) words += ' ';
        words += typeName[i];
    }
    return ToLowerAscii(words);
}

/// Gives the text up to the next comma, and moves `rest` behind that.
std::string_view TakePart(std::string_view& rest) {
    const std::string_view part(rest.begin(), std::ranges::find(rest, ','));
    // The last part has no comma behind it, so its length plus one would reach past the end. From
    // "1,2" the calls give "1", then "2", and from then on empty parts, which the number readers
    // turn into 0.
    rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    return part;
}

// Empty text counts as one part, so callers that want none for it must test for that themselves.
size_t CountParts(std::string_view text) {
    return std::ranges::count(text, ',') + 1;
}

void KeepFirstFailure(Result<>& outcome, Result<> next) {
    if (outcome && !next) outcome = std::move(next);
}

/// For a cell with blanks, a sign or a fault.
[[gnu::noinline]] Result<> SetUnusualInt(const ValueType& type, void* value, std::string_view cell) {
    const std::optional<int64_t> number = ParseNumber<int64_t>(cell);
    if (number && type.setInteger(value, *number)) return {};
    // Clears the field before the test for an empty cell, so blanks and faults both leave 0 and
    // not an earlier value.
    type.setInteger(value, 0);
    cell = Trim(cell);
    if (cell.empty()) return {};
    // Digits too many even for 64 bits give no number, yet they are whole: "99999999999999999999"
    // should be called too large, not "no whole number".
    const bool isWhole = number || cell.find_first_not_of("0123456789") == std::string_view::npos;
    if (isWhole) return Fail("{:.40} doesn't fit into this column, whose type is {}.", cell, type.name);
    return Fail("\"{:.40}\" is no whole number.", cell);
}

// Most cells of all tables come through here.
Result<> SetInt(const ValueType& type, void* value, std::string_view cell) {
    // Takes only plain digits up to 4294967295. Blanks, signs, larger numbers and values that the
    // field's type refuses go on to SetUnusualInt, which also words the message.
    uint32_t number = 0;
    const auto [rest, error] = std::from_chars(cell.begin(), cell.end(), number);
    if (error == std::errc{} && rest == cell.end() && type.setInteger(value, number)) return {};
    return SetUnusualInt(type, value, cell);
}

template <class T> Result<> ReadReal(T& value, std::string_view cell) {
    const std::optional<T> number = ParseNumber<T>(cell);
    value = number.value_or(0);
    if (number || Trim(cell).empty()) return {};
    return Fail("\"{:.40}\" is no number. Write it like 1.5.", cell);
}

template <class T> Result<> SetReal(const ValueType&, void* value, std::string_view cell) {
    return ReadReal(*static_cast<T*>(value), cell);
}

Result<> SetBool(const ValueType& type, void* value, std::string_view cell) {
    cell = Trim(cell);
    const bool isTrue = EqualIgnoringCase(cell, "true");
    // Written before the check, so a cell such as "1" is reported and leaves false.
    type.setInteger(value, isTrue);
    if (isTrue || cell.empty() || EqualIgnoringCase(cell, "false")) return {};
    return Fail("\"{:.40}\" is neither true nor false.", cell);
}

Result<> SetString(const ValueType&, void* value, std::string_view cell) {
    *static_cast<std::string*>(value) = cell;
    return {};
}

Result<> SetEnum(const ValueType& type, void* value, std::string_view cell) {
    const EnumInfo& members = type.enumeration();
    cell = Trim(cell);
    if (const std::optional<int> number = members.ValueOf(cell)) {
        type.setInteger(value, *number);
        return {};
    }
    if (cell.empty()) {
        // An empty cell writes nothing. It passes only if the value that the field holds already
        // is named None, so the record's default decides.
        if (EqualIgnoringCase(members.NameOf(static_cast<int>(type.getInteger(value))), "None")) return {};
        return Fail("an empty cell doesn't mean \"none\" here. Write one of {}.", fmt::join(members.Names(), ", "));
    }
    std::string hint = DidYouMean(cell, members.Names());
    if (hint.empty()) hint = fmt::format(" Write one of {}.", fmt::join(members.Names(), ", "));
    return Fail("\"{:.40}\" is no {}.{}", cell, InWords(members.Name()), hint);
}

/// Fills all floats of a vector or colour from the next parts of `rest`; those without a part become 0.
Result<> TakeFloats(const ValueType& type, void* value, std::string_view& rest) {
    Result<> outcome;
    // Needs a type that consists of floatCount floats in a row. The view moves on with each part,
    // so the next vector of a list starts where this one ended.
    for (float& number : std::span(static_cast<float*>(value), type.floatCount)) {
        KeepFirstFailure(outcome, ReadReal(number, TakePart(rest)));
    }
    return outcome;
}

Result<> SetVector(const ValueType& type, void* value, std::string_view cell) {
    std::string_view rest = Unwrap(cell, '(', ')');
    // The count need not match the type: for three floats, "(1,2)" gives 1, 2 and 0, and a fourth
    // number would be ignored. Other counts leave the field as it was.
    if (const size_t parts = CountParts(rest); parts >= 2 && parts <= 4) return TakeFloats(type, value, rest);
    if (cell.empty()) return {};
    return Fail("\"{:.40}\" is no vector. Write it like \"(1,2)\".", cell);
}

Result<> SetColor(const ValueType& type, void* value, std::string_view cell) {
    std::string_view rest = Unwrap(cell, '<', '>');
    // Looks at the first number before anything is written, so that a cell with other text there
    // leaves the colour untouched.
    if (CountParts(rest) == 4 && ParseNumber<float>(rest.substr(0, rest.find(','))))
        return TakeFloats(type, value, rest);
    if (cell.empty()) return {};
    return Fail("\"{:.40}\" is no colour. Write it like \"<1,0.5,0,1>\".", cell);
}

Result<> SetVectorArray(const ValueType& type, void* list, std::string_view cell) {
    std::string numbers(cell);
    // Without the round brackets, the vectors become one run of numbers: "{(1,2),(3,4)}" leaves
    // four parts, and a width of 2 makes two vectors. Five parts are reported, make two vectors as
    // well, and the fifth is dropped. An empty cell empties the list.
    std::erase_if(numbers, [](char c) { return c == '(' || c == ')'; });
    std::string_view rest = Unwrap(numbers, '{', '}');
    const size_t parts = rest.empty() ? 0 : CountParts(rest);
    const size_t width = type.element->floatCount;

    Result<> outcome;
    if (parts % width != 0) outcome = Fail("\"{:.40}\" needs {} numbers between each pair of brackets.", cell, width);
    type.resize(list, parts / width);
    for (size_t i = 0; i < type.count(list); ++i) {
        KeepFirstFailure(outcome, TakeFloats(*type.element, type.at(list, i), rest));
    }
    return outcome;
}

CellWriter WriterOfSingleValue(const ValueType& type) {
    switch (type.kind) {
    case ValueKind::Integer: return SetInt;
    // Both types are of the kind Real, so the address of the description tells them apart.
    case ValueKind::Real: return &type == &kValueType<float> ? SetReal<float> : SetReal<double>;
    case ValueKind::Text: return SetString;
    case ValueKind::Enum: return SetEnum;
    case ValueKind::Bool: return SetBool;
    default: return nullptr;
    }
}

Result<> SetArray(const ValueType& type, void* list, std::string_view cell) {
    std::string_view rest = Unwrap(cell, '{', '}');
    // Unlike in SetVectorArray, an empty cell leaves the list as it was.
    if (rest.empty()) return {};
    // Drops the old elements first. Otherwise they could show through where a writer leaves its
    // value alone, as SetEnum does for an empty part.
    type.resize(list, 0);
    type.resize(list, CountParts(rest));

    Result<> outcome;
    const CellWriter write = WriterOfSingleValue(*type.element);
    for (size_t i = 0, count = type.count(list); i < count; ++i) {
        KeepFirstFailure(outcome, write(*type.element, type.at(list, i), TakePart(rest)));
    }
    // "1;2;3" is a single part without commas, so a number writer's message would miss the point.
    // Lists of texts may contain semicolons, since their parts don't fail.
    if (!outcome && cell.find(';') != cell.npos)
        return Fail("\"{:.40}\" is no list. Write it like \"{{1,2,3}}\".", cell);
    return outcome;
}

bool IsShortVector(const ValueType& type) {
    return &type == &kValueType<Vec2> || &type == &kValueType<Vec3>;
}

CellWriter WriterOf(const ValueType& type) {
    if (type.kind == ValueKind::List) {
        if (IsShortVector(*type.element) || type.element == &kValueType<Vec4>) return SetVectorArray;
        return WriterOfSingleValue(*type.element) ? SetArray : nullptr;
    }
    if (IsShortVector(type)) return SetVector;
    return &type == &kValueType<Color> ? SetColor : WriterOfSingleValue(type);
}

} // namespace

// The result is null for a type without a writer, so callers have to check it before the call.
CellWriter AddTypeAction(const ValueType& fieldType) {
    const CellWriter writer = WriterOf(fieldType);
    if (!writer) Log(LogLevel::Error, kUndefinedType);
    return writer;
}

const Field* FindFieldIgnoringCase(const TypeInfo& type, std::string_view name) {
    const auto found =
        std::ranges::find_if(type.fields, [name](const Field& field) { return EqualIgnoringCase(field.name, name); });
    return found == type.fields.end() ? nullptr : &*found;
}

std::vector<FieldTypeActionData> GetFieldTypeList(const TypeInfo& targetType,
                                                  std::span<const std::string_view> headerList) {
    std::vector<FieldTypeActionData> columns;
    for (const std::string_view name : headerList) {
        const Field* field = FindFieldIgnoringCase(targetType, Trim(name));
        // Unknown headers get an entry too, with two nulls, so that an index into the result is
        // also the index of the column.
        columns.push_back({field, field ? AddTypeAction(*field->type) : nullptr});
    }
    return columns;
}

Result<> AddJsonNode(const Field& field, void* record, std::string_view value) {
    // WriterOf has a vector writer for lists of Vec4 but not for a single one, so that case is
    // chosen here.
    const CellWriter write = field.type == &kValueType<Vec4> ? SetVector : WriterOf(*field.type);
    if (write) return write(*field.type, field.In(record), value);
    // The word before the colon means "type".
    LogError("{} 타입:{}", kUndefinedType, field.type->name);
    return {};
}

} // namespace game::CsvReadHelper
