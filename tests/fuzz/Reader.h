#pragma once

#include "engine/core/Random.h"

#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

/// One of the game's readers of bytes that somebody else wrote, and what it reads when all is well.
struct Reader {
    std::string_view name;
    std::vector<std::string> (*examples)();
    /// Whatever the bytes are, it neither crashes nor hangs. It may remember nothing that changes the next answer.
    void (*read)(std::string_view bytes);
};

/// What servers, other players and the games that call the server send.
std::vector<Reader> WireReaders();
/// What anybody may send to the server's port.
std::vector<Reader> VisitorReaders();
/// What patches bring.
std::vector<Reader> ContentReaders();
/// What lies on the device.
std::vector<Reader> DeviceReaders();
std::vector<Reader> AllReaders();

/// For a reader of several kinds: the first line names the kind, and the rest is for it.
std::pair<std::string_view, std::string_view> SplitAtFirstLine(std::string_view bytes);
/// Has another number or word in place of one: single bytes hardly ever leave a text whole.
std::string WithAnotherWord(std::string text, engine::Random& random);

} // namespace fuzz
