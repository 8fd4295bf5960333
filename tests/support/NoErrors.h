#pragma once

#include "engine/core/Log.h"

#include <gtest/gtest.h>

namespace engine {

/// While it lives, each error in the log fails the test.
class NoErrors {
    LogListener mListener{[](LogLevel level, std::string_view line) {
        if (level >= LogLevel::Error) ADD_FAILURE() << line;
    }};
};

} // namespace engine
