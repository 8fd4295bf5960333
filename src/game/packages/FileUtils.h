#pragma once

#include "engine/core/Json.h"
#include "game/packages/ResourcesManager.h"

namespace game::FileUtils {

/// The whole text as UTF-8, whatever a byte-order mark says that it was. Empty for a file that can't be read.
std::optional<std::string> CreateStreamReader(std::string_view path, Origin origin);
/// The same for a file on the device.
std::optional<std::string> CreateStreamReader(const Path& file);

/// No value for a file that is missing; a failure, with file and line, for one that doesn't fit the record.
template <class T> Result<std::optional<T>> LoadJson(std::string_view path, Origin origin) {
    const std::optional<std::string> text = CreateStreamReader(path, origin);
    if (!text) return std::optional<T>();
    Result<T> record = FromJson<T>(*text, path);
    if (!record) return record.Why();
    return std::optional<T>(std::move(*record));
}

template <class T> Result<std::optional<T>> LoadJsonFile(std::string_view path) {
    return LoadJson<T>(path, Origin::Package);
}

template <class T> Result<std::optional<T>> LoadJsonResource(std::string_view path) {
    return LoadJson<T>(path, Origin::BuiltIn);
}

} // namespace game::FileUtils
