#pragma once

#include "game/packages/ResourcesManager.h"

namespace game {

enum class SubtitlePlace : int16_t { Bottom, Top };

struct SubtitleSMI {
    SubtitlePlace mPosType = SubtitlePlace::Bottom;
    int64_t mFrame = 0;   ///< Milliseconds from the video's start.
    std::string mContext; ///< With the markup of labels.

    bool operator==(const SubtitleSMI&) const = default;
};

using Subtitles = std::vector<SubtitleSMI>;

/// Reads subtitles in the player's language from SAMI files. Each answers none where the language has no subtitles,
/// the file is missing, or it is no SAMI.
namespace SmiLoader {

std::optional<Subtitles> OpenFromResourceSMI(std::string_view file);
std::optional<Subtitles> OpenFromBundleSMI(std::string_view file);

/// The language's folder, and in it the file.
std::optional<std::string> GetPath(std::string_view file, Origin origin);
/// In the file's order. An entry with a broken tag is left out.
std::optional<Subtitles> SMIParsing(std::string_view text);

} // namespace SmiLoader
} // namespace game
