#include "engine/device/System.h"

#include "engine/device/Device.h"

#include <emscripten/em_js.h>
#include <emscripten/heap.h>
#include <malloc.h>

#include <ctime>

namespace engine {
namespace {

// clang-format off
EM_JS(char*, AskPageLanguage, (), { return stringToNewUTF8(navigator.language || ""); });
EM_JS(char*, AskPageTimeZone, (), {
    return stringToNewUTF8(Intl.DateTimeFormat().resolvedOptions().timeZone || "UTC");
});
EM_JS(int, AskPageUtcOffset, (), { return -60 * new Date().getTimezoneOffset(); });
EM_JS(void, OpenPage, (const char* address), { window.open(UTF8ToString(address), "_blank", "noopener"); });
// clang-format on

std::string Taken(char* text) {
    std::string taken = text;
    std::free(text);
    return taken;
}

std::string gClipboard;

} // namespace

void AskSystem(DeviceFacts& facts) {
    if (std::string language = Taken(AskPageLanguage()); !language.empty()) facts.language = std::move(language);
    const size_t dash = facts.language.find('-');
    facts.country = dash == std::string::npos ? "" : facts.language.substr(dash + 1);
    facts.timeZone = Taken(AskPageTimeZone());
    facts.utcOffsetSeconds = AskPageUtcOffset();
    facts.graphicsName = "WebGL 2";
    facts.freeDiskMegabytes = facts.totalDiskMegabytes = -1;
}

std::string SystemClipboard() {
    return gClipboard;
}

void SetSystemClipboard(const std::string& text) {
    gClipboard = text;
}

Result<> OpenInSystemBrowser(const std::string& address) {
    OpenPage(address.c_str());
    return {};
}

HeapFacts AskHeap() {
    const auto reserved = static_cast<int64_t>(emscripten_get_heap_size());
    return {.reservedBytes = reserved, .usedBytes = reserved};
}

} // namespace engine
