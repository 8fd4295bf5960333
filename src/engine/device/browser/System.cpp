#include "engine/device/System.h"

#include "engine/core/browser/PageText.h"
#include "engine/device/Device.h"

#include <emscripten/em_js.h>
#include <emscripten/heap.h>
#include <malloc.h>

#include <ctime>

namespace engine {
namespace {

// clang-format off
EM_JS(char*, AskPageLanguage, (), { return stringToNewUTF8(navigator.language || ""); });
EM_JS(char*, AskPageCountry, (const char* language), {
    return stringToNewUTF8(PageSystem.countryOf(UTF8ToString(language)));
});
EM_JS(char*, AskPageTimeZone, (), { return stringToNewUTF8(PageSystem.timeZone()); });
EM_JS(int, AskPageUtcOffset, (), { return -60 * new Date().getTimezoneOffset(); });
EM_JS(char*, AskPageGraphics, (), { return stringToNewUTF8(PageSystem.graphicsName()); });
/// 0 if the browser doesn't tell.
EM_JS(int, AskPageMemory, (), { return 1024 * (navigator.deviceMemory || 0); });
EM_JS(void, OpenPage, (const char* address), { PageSystem.openPage(UTF8ToString(address)); });
EM_JS(void, CopyOnPage, (const char* text), {
    const copied = UTF8ToString(text);
    PageSystem.withinTap(() => PageSystem.copy(copied));
});
EM_JS(void, ShareOnPage, (const char* text), { PageSystem.share(UTF8ToString(text)); });
EM_JS(void, StartPageAnew, (), { PageWindow.startAnew(); });
// clang-format on

/// Pages may write to the clipboard, and not read it.
std::string gCopied;

} // namespace

void AskSystem(DeviceFacts& facts) {
    if (std::string language = TakeText(AskPageLanguage()); !language.empty()) facts.language = std::move(language);
    facts.country = TakeText(AskPageCountry(facts.language.c_str()));
    facts.timeZone = TakeText(AskPageTimeZone());
    facts.utcOffsetSeconds = AskPageUtcOffset();
    facts.graphicsName = TakeText(AskPageGraphics());
    if (const int megabytes = AskPageMemory(); megabytes > 0) facts.memoryMegabytes = megabytes;
    facts.graphicsMegabytes = facts.memoryMegabytes / 4; // They share it.
    facts.freeDiskMegabytes = facts.totalDiskMegabytes = -1;
}

std::string SystemClipboard() {
    return gCopied;
}

void SetSystemClipboard(const std::string& text) {
    gCopied = text;
    CopyOnPage(text.c_str());
}

void ShareWithSystem(const std::string& text) {
    ShareOnPage(text.c_str());
}

Result<> OpenInSystemBrowser(const std::string& address) {
    OpenPage(address.c_str());
    return {};
}

bool StartLatestOfSystem() {
    StartPageAnew();
    return true;
}

HeapFacts AskHeap() {
    const auto reserved = static_cast<int64_t>(emscripten_get_heap_size());
    return {.reservedBytes = reserved, .usedBytes = reserved};
}

} // namespace engine
