#pragma once

#include "engine/core/Files.h"

#include <cstdint>
#include <vector>

namespace engine {

enum class HttpMethod { Get, Head, Post };

/// Times are seconds.
struct HttpRequest {
    /// Only http and https; without a scheme it is http.
    std::string url;
    HttpMethod method = HttpMethod::Get;
    std::string body;
    /// Each as "Name: value". They may hold secrets, so a request that has any follows no redirection.
    std::vector<std::string> headers;
    /// That of the answer, if it can be had: "pt-BR".
    std::string language;

    /// For all of it, in the engine's real time. 0 is no limit, as suits a large download.
    float timeout = 0;
    /// Browsers don't tell when they are connected; there only the other two count.
    float connectTimeout = 10;
    /// It counts as timed out when next to nothing has arrived for so long.
    float stallTimeout = 20;
    uint64_t maxBytes = 1 << 20;

    /// If given, the answer is written here as it arrives, and is on the disk when the request is done. A request that
    /// fails or is aborted removes the file, so name a temporary one.
    Path file;
};

enum class HttpError {
    None,
    Network, ///< No connection, or one that broke.
    Status,  ///< The server answered 400 or more.
    TimedOut,
    TooLarge,
    File, ///< It could not be written.
};

struct HttpResponse {
    HttpError error = HttpError::None;
    int status = 0;
    /// Empty after an error, and where the answer went to a file.
    std::string body;
    /// Of what went to the file, in lower-case hex.
    std::string sha256;

    bool IsError() const { return error != HttpError::None; }
};

} // namespace engine
