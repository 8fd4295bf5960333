/*
 * Gathers an answer's body in memory or in a file, against one budget of bytes. The first error is
 * kept: it makes `Take` refuse all later pieces and goes before whatever `Finish` is told. While
 * `mFile` is set the file is unconfirmed, and destruction removes it.
 */
#include "engine/net/HttpSink.h"

#include <fmt/format.h>
#include <unistd.h>

namespace engine {

HttpSink::HttpSink(const HttpRequest& request) : mBytesLeft(request.maxBytes), mPath(request.file) {
    if (mPath.empty()) return;
    std::error_code ignored; // Opening fails too, then.
    std::filesystem::create_directories(mPath.parent_path(), ignored);
    mFile = std::fopen(mPath.c_str(), "wbe");
    if (!mFile) mError = HttpError::File;
}

HttpSink::~HttpSink() {
    RemoveFile();
}

bool HttpSink::Take(std::string_view bytes) {
    // Compared before subtracting, as the unsigned budget would wrap. Exactly `maxBytes` still
    // passes.
    if (mError == HttpError::None && bytes.size() > mBytesLeft) mError = HttpError::TooLarge;
    if (mError != HttpError::None) return false;
    mBytesLeft -= bytes.size();
    if (!mFile) {
        mBody += bytes;
        return true;
    }
    mHash.Add(bytes);
    // For no bytes `fwrite` answers 0, which would look like a failure.
    if (!bytes.empty() && std::fwrite(bytes.data(), bytes.size(), 1, mFile) != 1) mError = HttpError::File;
    return mError == HttpError::None;
}

HttpResponse HttpSink::Finish(HttpError error, int status) {
    if (mError != HttpError::None) error = mError;
    if (error == HttpError::None && mFile && (std::fflush(mFile) != 0 || fsync(fileno(mFile)) != 0))
        error = HttpError::File;
    if (error != HttpError::None) {
        RemoveFile();
        return {error, status};
    }
    if (!mFile) return {.status = status, .body = std::move(mBody)};

    // With `mFile` null, `RemoveFile` in the destructor leaves the finished file alone.
    std::fclose(std::exchange(mFile, nullptr));
    return {.status = status, .sha256 = fmt::format("{:02x}", fmt::join(mHash.Finish(), ""))};
}

void HttpSink::RemoveFile() {
    if (!mFile) return;
    std::fclose(std::exchange(mFile, nullptr));
    unlink(mPath.c_str());
}

} // namespace engine
