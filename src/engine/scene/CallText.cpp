/*
 * Splits the text of a call into an operation's name and an optional raw argument, then turns that
 * argument into the type a given operation takes. Parsing knows nothing of operations, so a wrong
 * argument shows up only in the second step.
 */
#include "engine/scene/CallText.h"

#include "engine/core/Text.h"

namespace engine {

Result<CallText> CallText::Parse(std::string_view text) {
    text = Trim(text);
    const size_t open = text.find('(');
    CallText call{std::string(Trim(text.substr(0, open)))};
    if (call.operation.empty() || (open != std::string_view::npos && !text.ends_with(')'))) {
        return Fail("\"{}\" is no call: write Name or Name(argument).", text);
    }
    if (open == std::string_view::npos) return call;

    // "Open( 2 )" has 9 characters and its bracket at 4, so 9 - 4 - 2 = 3 are taken, " 2 ", and
    // trimmed to "2".
    const std::string_view inside = Trim(text.substr(open + 1, text.size() - open - 2));
    const bool quoted = inside.size() >= 2 && inside.starts_with('\'') && inside.ends_with('\'');
    // "Say()" leaves the argument unset, just like "Say", while "Say('')" gives an empty text.
    if (!inside.empty()) call.argument = quoted ? inside.substr(1, inside.size() - 2) : inside;
    return call;
}

Result<Argument> CallText::ArgumentFor(const Operation& taker) const {
    const std::string given = argument.value_or("");
    switch (taker.takes) {
    case Operation::Takes::Nothing:
        if (!argument) return Argument();
        return Fail("{} takes no argument.", operation);
    case Operation::Takes::Int:
        if (given == "true" || given == "false") return Argument(given == "true" ? 1 : 0);
        if (const std::optional<int> number = ParseNumber<int>(given)) return Argument(*number);
        return Fail("{} takes a whole number.", operation);
    case Operation::Takes::Float:
        if (const std::optional<float> number = ParseNumber<float>(given)) return Argument(*number);
        return Fail("{} takes a number.", operation);
    case Operation::Takes::Text: break;
    }
    if (argument) return Argument(given);
    return Fail("{} takes a text.", operation);
}

} // namespace engine
