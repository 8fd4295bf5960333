/*
 * Captures the running call stack as raw addresses and looks up a name only for the one asked for;
 * positions count real frames, so both lookups must keep their own.
 */
#include "game/frame/spare/CallStack.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace game::DLogger {
namespace {

std::string NameOf(const void* address) {
    Dl_info place{};
    if (!dladdr(address, &place)) return fmt::format("{}", address);
    if (!place.dli_sname) {
        const ptrdiff_t offset = static_cast<const char*>(address) - static_cast<const char*>(place.dli_fbase);
        return fmt::format("{}+{:#x}", place.dli_fname, offset);
    }
    // The demangler allocates with malloc, hence `std::free`. It gives null for a plain C name,
    // which is then used as it stands.
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr), std::free);
    const std::string_view signature = readable ? readable.get() : place.dli_sname;
    return std::string(signature.substr(0, signature.find('(')));
}

} // namespace

[[gnu::noinline]] std::string GetCallStackTrace(int stack) {
    std::array<void*, 128> frames{};
    const int depth = backtrace(frames.data(), frames.size());
    // The first frame is this function's own.
    return stack >= 0 && stack < depth - 1 ? NameOf(frames[stack + 1]) : "";
}

// A tail call would drop this function's frame and shift the count by one. With it, position 0 is
// this function, 1 its caller and 6 the one wanted, at `frames[7]`.
[[clang::disable_tail_calls]] std::string CallStackFuncName() {
    constexpr int kCallsAbove = 5;
    return GetCallStackTrace(kCallsAbove + 1);
}

void Exception(const std::exception& exception, const SceneObject& context) {
    engine::Log(LogLevel::Exception, fmt::format("{} ({})", exception.what(), context.Name()));
}

} // namespace game::DLogger
