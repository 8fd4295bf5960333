#include "engine/device/System.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <malloc.h>

#include <ctime>

namespace engine {
namespace {

std::string_view Environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

/// "pt_BR.UTF-8" gives "pt-BR".
std::string LanguageTagOf(std::string_view locale) {
    std::string tag(locale.substr(0, locale.find_first_of(".@")));
    std::ranges::replace(tag, '_', '-');
    return tag.empty() || tag == "C" || tag == "POSIX" ? DeviceFacts().language : tag;
}

void AskLanguage(DeviceFacts& facts) {
    std::string_view locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (locale.empty()) locale = Environment(name);
    }
    facts.language = LanguageTagOf(locale);
    const size_t dash = facts.language.find('-');
    facts.country = dash == std::string::npos ? "" : facts.language.substr(dash + 1);
}

void AskTimeZone(DeviceFacts& facts) {
    tzset();
    const std::time_t now = Clock::Get().UtcSeconds();
    std::tm local{};
    localtime_r(&now, &local);
    facts.utcOffsetSeconds = static_cast<int>(local.tm_gmtoff);

    std::error_code ignored;
    std::string zone(Environment("TZ"));
    if (zone.starts_with(':')) zone.erase(0, 1);
    if (zone.empty()) zone = std::filesystem::read_symlink("/etc/localtime", ignored);
    constexpr std::string_view kZoneFolder = "zoneinfo/";
    if (const size_t folder = zone.find(kZoneFolder); folder != zone.npos) zone.erase(0, folder + kZoneFolder.size());
    facts.timeZone = zone.empty() && local.tm_zone ? local.tm_zone : zone;
}

void AskHardware(DeviceFacts& facts) {
    facts.memoryMegabytes = SDL_GetSystemRAM();
    // Few drivers tell; the others share the main memory, of which a quarter is a fair guess.
    facts.graphicsMegabytes = facts.memoryMegabytes / 4;
    facts.graphicsName.clear();
    if (!SDL_GL_GetCurrentContext()) return;

    if (const GLubyte* name = glGetString(GL_RENDERER)) facts.graphicsName = reinterpret_cast<const char*>(name);
    constexpr GLenum kDedicatedKilobytes = 0x9047;
    GLint kilobytes = 0;
    if (SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info")) glGetIntegerv(kDedicatedKilobytes, &kilobytes);
    if (kilobytes > 0) facts.graphicsMegabytes = kilobytes / 1024;
}

void AskDisk(DeviceFacts& facts) {
    std::error_code error;
    Path folder = std::filesystem::absolute(Engine::Get().PlayerFolder(), error);
    while (folder.has_relative_path() && !std::filesystem::exists(folder, error)) folder = folder.parent_path();
    const std::filesystem::space_info space = std::filesystem::space(folder, error);
    const auto megabytes = [&](uintmax_t bytes) {
        return error ? -1 : static_cast<int>(std::min<uintmax_t>(bytes >> 20, INT_MAX));
    };
    facts.freeDiskMegabytes = megabytes(space.available);
    facts.totalDiskMegabytes = megabytes(space.capacity);
}

} // namespace

void AskSystem(DeviceFacts& facts) {
    for (const auto ask : {AskLanguage, AskTimeZone, AskHardware, AskDisk}) ask(facts);
}

std::string SystemClipboard() {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SetSystemClipboard(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

void ShareWithSystem(const std::string& text) {
    SetSystemClipboard(text);
}

Result<> OpenInSystemBrowser(const std::string& address) {
    // The library hands the address to the browser's starter as one argument, through no shell.
    if (SDL_OpenURL(address.c_str()) != 0) return Fail("No browser opened: {}", SDL_GetError());
    return {};
}

bool StartLatestOfSystem() {
    return false;
}

HeapFacts AskHeap() {
    const struct mallinfo2 heap = mallinfo2();
    return {.reservedBytes = static_cast<int64_t>(heap.arena + heap.hblkhd),
            .usedBytes = static_cast<int64_t>(heap.uordblks + heap.hblkhd),
            .freeBytes = static_cast<int64_t>(heap.fordblks)};
}

} // namespace engine
