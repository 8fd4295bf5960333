#pragma once

#include "engine/core/Enum.h"
#include "game/frame/Game.h"

#include <array>
#include <chrono>
#include <span>
#include <string>
#include <utility>
#include <variant>

namespace game {

/// Anything that can fill a place in a text. It only looks at a text that it is given, so never keep one.
struct FormatArgument {
    FormatArgument(bool flag) : value(std::string_view(flag ? "True" : "False")) {}
    FormatArgument(std::signed_integral auto number) : value(int64_t{number}) {}
    FormatArgument(std::unsigned_integral auto number) : value(uint64_t{number}) {}
    FormatArgument(float number) : value(number) {}
    FormatArgument(double number) : value(number) {}
    FormatArgument(const char* text) : value(std::string_view(text)) {}
    FormatArgument(std::string_view text) : value(text) {}
    FormatArgument(const std::string& text) : value(std::string_view(text)) {}
    FormatArgument(std::chrono::seconds span) : value(span) {}
    FormatArgument(NamedEnum auto member) : value(EnumName(member)) {
        if (EnumName(member).empty()) value = static_cast<int64_t>(member);
    }

    std::string ToString() const;

    std::variant<int64_t, uint64_t, float, double, std::string_view, std::chrono::seconds> value;
};

namespace Text {

std::string FormatList(std::string_view format, std::span<const FormatArgument> arguments);

/// Fills a text that comes from a translator or a table; formats written in code are better off with fmt.
///
///     {0}  {0,5} {0,-5}  as it is, or padded     {0:d2}  07        {0:n0}  1,234,567     {0:X2}  7F
///     {{ }}              a brace                 {0:F2}  0.50      {0:0}   rounded       {0:00}  07
///
/// A span of time is written "[days.]hh:mm:ss". Halves round away from zero, and the device's language plays no part.
/// It never fails: what can't be filled stays as it stands, and is logged. Without arguments nothing is touched.
template <class... Args> std::string Format(std::string_view format, const Args&... arguments) {
    return FormatList(format, std::array<FormatArgument, sizeof...(Args)>{arguments...});
}

/// All of them in a row, with nothing between.
template <class... Args> std::string StringBuild(std::string_view head, const Args&... rest) {
    return (std::string(head) + ... + FormatArgument(rest).ToString());
}

} // namespace Text

/// The items in a row.
template <class List> std::string ToString(const List& list, std::string_view separator = "") {
    std::string text;
    for (bool first = true; const auto& item : list) {
        if (!std::exchange(first, false)) text += separator;
        text += FormatArgument(item).ToString();
    }
    return text;
}

/// For the log: "{3,4}".
template <class List> std::string ToStringShowInner(const List& list) {
    return std::empty(list) ? "It is null or empty" : "{" + ToString(list, ",") + "}";
}

} // namespace game
