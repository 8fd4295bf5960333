/*
 * Turns the text frames of the socket into Frame values, and builds the open and event frames.
 * DecodeFrame goes by the leading digits and hands the rest of an open packet or an event to its
 * own decoder; the other kinds need nothing beyond those digits. Text is bounded before the JSON
 * parser sees it, an open packet by its length and an event by its commas. No state is kept
 * between calls.
 */
#include "game/protocol/Frames.h"

#include "game/frame/Encodings.h"

#include <boost/json/parse.hpp>
#include <boost/json/value.hpp>

#include <algorithm>

namespace game {
namespace {

namespace json = boost::json;

constexpr size_t kLongestName = 64;
constexpr size_t kLongestOpenPacket = 4096;
constexpr std::string_view kDigits = "0123456789";

// With an error code the parser doesn't throw on malformed text but returns null. Callers
// therefore only ask for the type they expect, and bad JSON fails that test like a wrong type.
json::value ParseOrNull(std::string_view text) {
    json::error_code ignored;
    return json::parse(json::string_view(text.data(), text.size()), ignored);
}

// Takes whole numbers and fractions, and clamps before the cast, as casting a double outside the
// range of int is undefined: -5 gives 0, 2.5 gives 2 and 1e300 gives 1000000000.
std::optional<int> MillisecondsIn(const json::object& members, const char* key) {
    const json::value* value = members.if_contains(key);
    if (!value || !value->is_number()) return std::nullopt;
    const auto number = value->to_number<double>();
    if (std::isnan(number)) return std::nullopt; // The parser makes this of "0e400".
    return static_cast<int>(std::clamp(number, 0.0, 1e9));
}

Result<Frame> DecodeOpen(std::string_view text) {
    const json::value packet = ParseOrNull(text.substr(0, kLongestOpenPacket));
    if (const json::object* members = packet.if_object()) {
        const json::value* sid = members->if_contains("sid");
        const std::optional<int> interval = MillisecondsIn(*members, "pingInterval");
        const std::optional<int> timeout = MillisecondsIn(*members, "pingTimeout");
        // The defaults of OpenPacket don't stand in for a missing time; all three members must be
        // there.
        if (sid && sid->is_string() && interval && timeout)
            return Frame{Frame::Kind::Open, {sid->get_string().c_str(), *interval, *timeout}};
    }
    return Fail("the open packet lacks sid, pingInterval or pingTimeout");
}

// The parameter is unsigned because std::isalnum is undefined for negative values. The test
// against 128 keeps out letters that a locale might add.
bool IsEventName(std::string_view name) {
    const auto isPlain = [](unsigned char letter) { return letter < 128 && std::isalnum(letter); };
    return !name.empty() && name.size() <= kLongestName && std::ranges::all_of(name, isPlain);
}

/// `text` may begin with a namespace and an id, neither of which means anything to us.
Result<Frame> DecodeEvent(std::string_view text) {
    // Drops the namespace with its comma: in "/chat,5[...]" the comma is at 5, so six characters
    // go and "5[...]" stays. Without a comma the minimum picks size - 1, and the whole text goes.
    if (text.starts_with('/')) text.remove_prefix(std::min(text.find(','), text.size() - 1) + 1);
    text.remove_prefix(std::min(text.find_first_not_of(kDigits), text.size()));
    if (text.empty()) return Frame{};

    // Neither a name nor Base64 holds a comma, and without commas the parser can't be made to build a large tree.
    const json::value event = std::ranges::count(text, ',') <= 1 ? ParseOrNull(text) : nullptr;
    const json::array* parts = event.if_array();
    // With one comma at most, the list has one or two parts. If it has one, front and back are the
    // same string.
    if (!parts || parts->empty() || !parts->front().is_string() || !parts->back().is_string())
        return Fail("an event is a list of a name and a text");

    // A view into `event`, so it must be copied before that value goes; the Frame below does so.
    const std::string_view name = parts->front().get_string();
    if (!IsEventName(name)) return Fail("an event has an unfit name");
    std::optional<std::string> data = parts->size() == 1 ? "" : FromBase64(parts->back().get_string());
    if (!data) return Fail("the data of {} is no Base64", name);
    return Frame{.kind = Frame::Kind::Event, .event = {std::string(name), std::move(*data)}};
}

} // namespace

// Doubled braces are how fmt writes a single one. The sid goes in unescaped, so it must hold no
// quote or backslash.
std::string OpenFrame(const OpenPacket& open) {
    return fmt::format(R"(0{{"sid":"{}","pingInterval":{},"pingTimeout":{}}})", open.sid, open.pingInterval,
                       open.pingTimeout);
}

// The name is written as it stands and must pass IsEventName to be read back. Base64 needs no
// escaping, whatever bytes the data holds.
std::string EventFrame(std::string_view name, std::string_view data) {
    return fmt::format(R"(42["{}","{}"])", name, ToBase64(data));
}

// The two-digit prefixes come before the switch, which sees only the first digit and would ignore
// a '4'. The first check also makes text[0] valid for the switch.
Result<Frame> DecodeFrame(std::string_view text) {
    if (text.empty() || kDigits.find(text[0]) == kDigits.npos) return Fail("a frame begins with a digit");
    if (text.starts_with("42")) return DecodeEvent(text.substr(2));
    if (text.starts_with(kDisconnectFrame)) return Frame{Frame::Kind::Disconnect};
    switch (text[0]) {
    case '0': return DecodeOpen(text.substr(1));
    case '1': return Frame{Frame::Kind::Close};
    case '2': return Frame{Frame::Kind::Ping};
    case '3': return Frame{Frame::Kind::Pong};
    default: return Frame{};
    }
}

} // namespace game
