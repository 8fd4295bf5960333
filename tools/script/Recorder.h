#pragma once

#include "engine/core/Files.h"
#include "engine/device/Input.h"

#include <fstream>
#include <optional>

namespace engine {

/// Writes what the player does as a script that does the same in the same ticks.
/// Each line goes to the file at once, so that the script of a crash is complete.
class Recorder {
public:
    /// `heading` becomes the file's first line.
    Recorder(const Path& file, std::string_view heading);
    ~Recorder();
    Recorder(const Recorder&) = delete;
    Recorder& operator=(const Recorder&) = delete;

    bool CanWrite() const { return mFile.good(); }

private:
    /// A press that may yet turn out to be a plain tap.
    struct Press {
        int64_t frame;
        std::string place;
    };

    void Record(const InputEvent& event);
    void RecordTouch(const InputEvent& event, const std::string& place);
    void WriteHeldPress();
    /// A step whose first tick is `frame`, and which lets so many ticks pass.
    void Write(int64_t frame, int64_t ticks, std::string_view step);

    std::ofstream mFile;
    int64_t mFramesWritten;
    std::optional<int> mTouch; ///< Scripts have one finger: this is the touch that it follows.
    std::optional<Press> mHeldPress;
};

} // namespace engine
