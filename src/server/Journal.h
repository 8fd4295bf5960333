#pragma once

#include <memory>
#include <string_view>

namespace server {

/// Tells the server's owner what happens, line by line. The server never waits for who reads, be it a paused terminal,
/// and strangers can't make it write without end: of lines that begin alike some are written, and the others counted.
class Journal {
public:
    /// This must stay open until the program ends.
    explicit Journal(int descriptor);
    /// Who reads nothing now loses the last lines.
    ~Journal();
    Journal(const Journal&) = delete;
    Journal& operator=(const Journal&) = delete;

    void Write(std::string_view line);

private:
    struct Queue;

    /// Shared with the thread that writes, which may never get rid of its last line.
    std::shared_ptr<Queue> mQueue;
};

} // namespace server
