#pragma once

#include "engine/core/TypeInfo.h"

namespace engine {

/// A call as content writes it: "Close", "Open(2)", "Say(hello)" or "Say('hello')".
struct CallText {
    std::string operation;
    std::optional<std::string> argument;

    static Result<CallText> Parse(std::string_view text);
    /// The argument as that operation takes it.
    Result<Argument> ArgumentFor(const Operation& taker) const;
};

} // namespace engine
