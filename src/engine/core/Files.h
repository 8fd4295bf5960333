#pragma once

#include "engine/core/Result.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

using Path = std::filesystem::path;

enum class Readers { Anyone, OwnerOnly };

Result<std::string> ReadFile(const Path& path);

/// Makes missing folders, then writes a new file that replaces the old one whole:
/// after a crash or a full disk one of the two is there, never half of either.
Result<> WriteFile(const Path& path, std::string_view bytes, Readers readers = Readers::Anyone);

/// An empty folder that is removed again, with all in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const Path& Where() const { return mPath; }
    Path operator/(const Path& name) const { return mPath / name; }

private:
    Path mPath;
};

} // namespace engine
