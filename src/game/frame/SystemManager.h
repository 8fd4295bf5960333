#pragma once

#include "game/frame/Singleton.h"

#include <string>

namespace game {

/// What the game knows of the device. Sizes are whole megabytes.
class SystemManager : public Singleton<SystemManager> {
public:
    void Initialize();

    /// The id of this device also names the folder of the save.
    const std::string& DeviceID() const { return mDeviceID; }
    /// Empty unless the player allows tracking, which no desktop does.
    static std::string AdvertisingID() { return ""; }

    // Of the storage that holds the player's files. Empty when the system doesn't tell.
    static std::optional<int64_t> GetTotalSpace();
    static std::optional<int64_t> GetFreeSpace();

    static int GetSystemMemory();
    static int GetGraphicsMemory();
    static std::string GetGraphicsDevice();
    /// What this program has taken from the system, and how much of that lies unused.
    static int64_t GetTotalReservedMemory();
    static int64_t GetFreeReservedMemory();

    // A desktop has no such apps, and doesn't name its browser.
    static bool IsAppInstalled(std::string_view /*bundleID*/) { return false; }
    static bool IsFacebookInstalled() { return IsAppInstalled("com.facebook.katana"); }
    static std::string GetBrowserPackageName() { return ""; }
    static bool IsLegacyBrowser() { return GetBrowserPackageName() == "com.android.browser"; }

    /// Without the social network's app, `message` is shared as a link in the browser.
    static void ShareText(std::string_view title, std::string_view message);
    static void OpenFacebookFeedShare(std::string_view url);

private:
    std::string mDeviceID;
};

} // namespace game
