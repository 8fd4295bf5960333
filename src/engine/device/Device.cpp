#include "engine/device/Device.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <ctime>
#include <random>

namespace engine {
namespace {

constexpr std::string_view kIdKey = "DEVICE_ID";

bool IsSafeId(std::string_view id) {
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
    return !id.empty() && id.size() <= 64 && std::ranges::all_of(id, isPlain);
}

std::string RandomId() {
    std::random_device random; // Not the seeded source: two devices with one seed are still two.
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

/// The name of the device's own folder, if there is no doubt which that is.
std::optional<std::string> IdOfOnlyFolder() {
    std::vector<std::string> names;
    std::error_code error;
    std::filesystem::directory_iterator entry(Engine::Get().PlayerFolder() / Device::kLocalFolder, error);
    for (; !error && entry != std::filesystem::directory_iterator(); entry.increment(error)) {
        if (std::error_code ignored; entry->is_directory(ignored)) names.push_back(entry->path().filename());
    }
    if (names.size() != 1 || !IsSafeId(names[0])) return std::nullopt;
    return names[0];
}

std::string KeptId() {
    Preferences& preferences = Preferences::Get();
    if (const auto* kept = preferences.Find<std::string>(kIdKey); kept && IsSafeId(*kept)) return *kept;
    std::string id = IdOfOnlyFolder().value_or(RandomId());
    preferences.Set(kIdKey, id);
    return id;
}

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

bool IsWebAddress(std::string_view address) {
    const std::string lower = ToLowerAscii(address);
    const bool hasControls = std::ranges::any_of(address, [](unsigned char c) { return c < ' ' || c == 0x7f; });
    return !hasControls && (lower.starts_with("http://") || lower.starts_with("https://"));
}

} // namespace

DESCRIBE(DeviceFacts) {
    FIELD(id);
    FIELD(appVersion);
    FIELD(language);
    FIELD(country);
    FIELD(timeZone);
    FIELD(utcOffsetSeconds);
    FIELD(graphicsName);
    FIELD(graphicsMegabytes);
    FIELD(memoryMegabytes);
    FIELD(freeDiskMegabytes);
    FIELD(totalDiskMegabytes);
}

DeviceFacts Device::Facts() const {
    DeviceFacts facts{.id = KeptId(), .appVersion = APP_VERSION};
    if (mKind == Kind::Real) {
        for (const auto ask : {AskLanguage, AskTimeZone, AskHardware, AskDisk}) ask(facts);
    }
    ApplyOverrides(facts);
    return facts;
}

std::string Device::AppVersion() const {
    DeviceFacts facts{.appVersion = APP_VERSION};
    ApplyOverrides(facts);
    return facts.appVersion;
}

void Device::ApplyOverrides(DeviceFacts& facts) const {
    for (const auto& [field, value] : mOverrides) ASSERT(field->type->parse(field->In(&facts), value));
}

Result<> Device::Override(std::string_view fact, std::string_view value) {
    const TypeInfo& type = DeviceFacts::StaticType();
    const Field* field = type.FindField(fact);
    if (!field) return Fail("The device has no \"{}\", only {}.", fact, fmt::join(type.FieldNames(), ", "));
    if (fact == "id" && !IsSafeId(value)) return Fail("A device id is up to 64 letters, digits and dashes.");

    DeviceFacts trial;
    if (Result<> read = field->type->parse(field->In(&trial), value); !read) return read;
    mOverrides.emplace_back(field, value);
    return {};
}

std::string Device::Clipboard() const {
    if (mKind == Kind::StandIn) return mOwnClipboard;
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(const std::string& text) {
    if (mKind == Kind::StandIn) mOwnClipboard = text;
    else SDL_SetClipboardText(text.c_str());
}

Result<> Device::OpenAddress(const std::string& address) {
    if (!IsWebAddress(address)) return Fail("Only http and https addresses are opened.");
    // The library hands the address to the browser's starter as one argument, through no shell.
    if (mKind == Kind::Real && SDL_OpenURL(address.c_str()) != 0) return Fail("No browser opened: {}", SDL_GetError());
    mLastOpenedAddress = address;
    return {};
}

} // namespace engine
