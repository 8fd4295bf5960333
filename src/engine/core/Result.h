#pragma once

#include "engine/core/Assert.h"

#include <fmt/core.h>

#include <concepts>
#include <optional>
#include <string>
#include <utility>

namespace engine {

/// Why something could not be done, in words for a person.
struct Failure {
    std::string reason;
};

template <class... Args> Failure Fail(fmt::format_string<Args...> format, Args&&... args) {
    return {fmt::vformat(format, fmt::make_format_args(args...))};
}

/// A value, or the reason why there is none.
template <class T = void> class [[nodiscard]] Result {
public:
    template <class U = T>
        requires std::convertible_to<U, T>
    Result(U&& value) : mValue(std::forward<U>(value)) {}
    Result(Failure failure) : mFailure(std::move(failure)) {}

    explicit operator bool() const { return mValue.has_value(); }
    T& operator*() {
        ASSERT(mValue);
        return *mValue;
    }
    const T& operator*() const {
        ASSERT(mValue);
        return *mValue;
    }
    T* operator->() { return &**this; }
    const T* operator->() const { return &**this; }

    const std::string& Reason() const { return mFailure.reason; }
    /// For handing the failure on: `if (!text) return text.Why();`
    const Failure& Why() const { return mFailure; }

private:
    std::optional<T> mValue;
    Failure mFailure;
};

/// Success (`return {};`), or the reason for failure.
template <> class [[nodiscard]] Result<void> {
public:
    Result() = default;
    Result(Failure failure) : mFailure(std::move(failure)) {}

    explicit operator bool() const { return !mFailure; }
    const std::string& Reason() const { return Why().reason; }
    const Failure& Why() const {
        ASSERT(mFailure);
        return *mFailure;
    }

private:
    std::optional<Failure> mFailure;
};

} // namespace engine
