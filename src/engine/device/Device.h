#pragma once

#include "engine/core/Service.h"
#include "engine/core/TypeInfo.h"

namespace engine {

/// The values written here are those of the stand-in device.
struct DeviceFacts {
    /// Random, kept from run to run, and safe as a folder name.
    std::string id;
    std::string appVersion;
    std::string language = "en-US";
    std::string country = "US"; ///< Empty when the device names none.
    std::string timeZone = "UTC";
    int utcOffsetSeconds = 0;
    std::string graphicsName = "stand-in";
    int graphicsMegabytes = 1024;
    int memoryMegabytes = 4096;
    /// Where the player's files are; -1 when the system doesn't tell.
    int freeDiskMegabytes = 16384;
    int totalDiskMegabytes = 65536;

    DESCRIBED(DeviceFacts);
};

/// The machine that the program runs on, and the ways out of the program.
class Device : public Service<Device> {
public:
    /// The stand-in gives the same answers on every machine, has a clipboard of its own, and opens nothing.
    enum class Kind { Real, StandIn };

    /// Below the player's folder; in it, what belongs to this device lies in a folder named by its id.
    /// Should the preferences lose the id, that name brings it back.
    static constexpr std::string_view kLocalFolder = "local";

    explicit Device(Kind kind) : mKind(kind) {}

    /// Asks the system anew, since zone and disk change while the program runs. Not for every frame.
    DeviceFacts Facts() const;
    /// Only that, without asking the system.
    std::string AppVersion() const;
    /// For developers: from now on the fact of this name has this value, as in `Override("language", "ko-KR")`.
    Result<> Override(std::string_view fact, std::string_view value);

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);
    void Share(const std::string& text);

    /// In the browser. Anything but an http or https address is refused.
    Result<> OpenAddress(const std::string& address);
    /// Starts the program's latest version in the place of this one. False where the player must get that from a store.
    bool StartLatestVersion();
    const std::string& LastOpenedAddress() const { return mLastOpenedAddress; }

private:
    void ApplyOverrides(DeviceFacts& facts) const;

    Kind mKind;
    std::vector<std::pair<const Field*, std::string>> mOverrides;
    std::string mOwnClipboard;
    std::string mLastOpenedAddress;
};

} // namespace engine
