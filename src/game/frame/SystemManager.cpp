/*
 * Answers questions about the device from the facts that `Device` supplies, and hands texts on for
 * sharing. `Initialize` stores the id, so `DeviceID` is empty before it; the other facts are asked
 * for anew at each call.
 */
#include "game/frame/SystemManager.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/System.h"

#include <cctype>

namespace game {
namespace {

constexpr int kMegabyteShift = 20;

// A negative size means unknown and is logged; 0 is a real answer, a full disk.
std::optional<int64_t> IfKnown(int megabytes) {
    if (megabytes >= 0) return megabytes;
    LogWarning("The system doesn't tell how much storage there is.");
    return std::nullopt;
}

// Percent-encodes byte by byte, so a UTF-8 "é" becomes "%C3%A9" and a space "%20".
std::string EscapeForAddress(std::string_view text) {
    std::string escaped;
    for (const unsigned char byte : text) {
        // `isalnum` depends on the C locale, so bytes from 0x80 up are ruled out first.
        const bool isPlain =
            byte < 0x80 && (std::isalnum(byte) || std::string_view("-._~").find(byte) != std::string::npos);
        escaped += isPlain ? std::string(1, static_cast<char>(byte)) : fmt::format("%{:02X}", byte);
    }
    return escaped;
}

} // namespace

void SystemManager::Initialize() {
    mDeviceID = Device::Get().Facts().id;
}

std::optional<int64_t> SystemManager::GetTotalSpace() {
    return IfKnown(Device::Get().Facts().totalDiskMegabytes);
}

std::optional<int64_t> SystemManager::GetFreeSpace() {
    return IfKnown(Device::Get().Facts().freeDiskMegabytes);
}

int SystemManager::GetSystemMemory() {
    return Device::Get().Facts().memoryMegabytes;
}

int SystemManager::GetGraphicsMemory() {
    return Device::Get().Facts().graphicsMegabytes;
}

std::string SystemManager::GetGraphicsDevice() {
    return Device::Get().Facts().graphicsName;
}

// The shift rounds down: a megabyte and a half gives 1.
int64_t SystemManager::GetTotalReservedMemory() {
    return AskHeap().reservedBytes >> kMegabyteShift;
}

int64_t SystemManager::GetFreeReservedMemory() {
    return AskHeap().freeBytes >> kMegabyteShift;
}

void SystemManager::ShareText(std::string_view title, std::string_view message) {
    if (IsFacebookInstalled()) Device::Get().Share(fmt::format("{}\n{}", title, message));
    else OpenFacebookFeedShare(message);
}

void SystemManager::OpenFacebookFeedShare(std::string_view url) {
    // Unescaped, an "&" or "#" in `url` would end the `u` parameter early.
    const Result<> opened =
        Device::Get().OpenAddress("https://www.facebook.com/sharer/sharer.php?u=" + EscapeForAddress(url));
    if (!opened) LogWarning("{}", opened.Reason());
}

} // namespace game
