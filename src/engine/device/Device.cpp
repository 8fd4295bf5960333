#include "engine/device/Device.h"

#include "engine/Engine.h"
#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "engine/device/System.h"

#include <random>

namespace engine {
namespace {

constexpr std::string_view kIdKey = "DEVICE_ID";

bool IsSafeId(std::string_view id) {
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
    // Neither dots nor slashes pass, so an id such as "../x" can't lead out of the local folder.
    return !id.empty() && id.size() <= 64 && std::ranges::all_of(id, isPlain);
}

std::string RandomId() {
    std::random_device random; // Not the seeded source: two devices with one seed are still two.
    // Four numbers of eight hex digits make 32 characters, which `IsSafeId` accepts.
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
    // With two folders nobody can tell which is this device's, so the caller takes a new id. A
    // missing folder leaves the list empty and ends the same way.
    if (names.size() != 1 || !IsSafeId(names[0])) return std::nullopt;
    return names[0];
}

std::string KeptId() {
    Preferences& preferences = Preferences::Get();
    // A kept id is tested again, since the preferences are a text file that can be edited by hand.
    if (const auto* kept = preferences.Find<std::string>(kIdKey); kept && IsSafeId(*kept)) return *kept;
    std::string id = IdOfOnlyFolder().value_or(RandomId());
    preferences.Set(kIdKey, id);
    return id;
}

bool IsWebAddress(std::string_view address) {
    const std::string lower = ToLowerAscii(address);
    // The byte is unsigned, so those of UTF-8 from 0x80 up don't count as negative and thus as
    // controls.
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
    if (mKind == Kind::Real) AskSystem(facts);
    ApplyOverrides(facts);
    return facts;
}

std::string Device::AppVersion() const {
    // Built without `KeptId`, so asking for the version neither reads nor creates an id.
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

    // The value is parsed into a trial first: a bad one is refused here, before it can replace a
    // good override or reach `ApplyOverrides`.
    DeviceFacts trial;
    if (Result<> read = field->type->parse(field->In(&trial), value); !read) return read;
    // One override for each field: the new one takes the place of the former.
    std::erase_if(mOverrides, [field](const auto& former) { return former.first == field; });
    mOverrides.emplace_back(field, value);
    return {};
}

std::string Device::Clipboard() const {
    return mKind == Kind::StandIn ? mOwnClipboard : SystemClipboard();
}

void Device::SetClipboard(const std::string& text) {
    if (mKind == Kind::StandIn) mOwnClipboard = text;
    else SetSystemClipboard(text);
}

void Device::Share(const std::string& text) {
    if (mKind == Kind::StandIn) mOwnClipboard = text;
    else ShareWithSystem(text);
}

Result<> Device::OpenAddress(const std::string& address) {
    if (!IsWebAddress(address)) return Fail("Only http and https addresses are opened.");
    if (Result<> opened = mKind == Kind::Real ? OpenInSystemBrowser(address) : Result<>(); !opened) return opened;
    mLastOpenedAddress = address;
    return {};
}

bool Device::StartLatestVersion() {
    return mKind == Kind::Real && StartLatestOfSystem();
}

} // namespace engine
