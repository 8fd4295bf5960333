#pragma once

#include "engine/core/Digest.h"
#include "engine/net/Http.h"

#include <cstdio>

namespace engine {

/// Takes the body of an answer as it arrives, into memory or into the request's file. Unless it has finished well,
/// that file goes with it.
class HttpSink {
public:
    explicit HttpSink(const HttpRequest& request);
    ~HttpSink();
    HttpSink(const HttpSink&) = delete;
    HttpSink& operator=(const HttpSink&) = delete;

    /// False when there is no point in going on.
    bool Take(std::string_view bytes);
    /// An error of the sink's own goes before `error`.
    HttpResponse Finish(HttpError error, int status);

private:
    void RemoveFile();

    uint64_t mBytesLeft;
    Path mPath;
    std::FILE* mFile = nullptr;
    DigestMaker mHash;
    std::string mBody;
    HttpError mError = HttpError::None;
};

} // namespace engine
