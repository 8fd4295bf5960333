#pragma once

#include "engine/core/Enum.h"
#include "game/frame/Game.h"

#include <array>

namespace game {

/// The numbers stand in players' settings.
NAMED_ENUM(SystemLanguage, English = 10, Japanese = 22, Korean = 23, Portuguese = 28, Spanish = 34,
           ChineseSimplified = 40, ChineseTraditional = 41, Unknown = 42);

/// Few: every page brings them. Many: only the page of who speaks such a language.
enum class Letters { Few, Many };

struct Language {
    SystemLanguage type;
    std::string_view countryCode; ///< Ends the names of its text files, and is that of its web pages' folder.
    std::string_view tag;         ///< By which browsers and servers know it.
    int fontRow;                  ///< In font.csv.
    Letters letters;
    std::string_view thousands = ","; ///< Stands between them.
    std::string_view decimal = ".";
};

/// Narrow in all our fonts, and no line ends there.
inline constexpr std::string_view kHardBlank = "\u00a0";

/// The first stands in for all that we don't have.
inline constexpr std::array kLanguages{
    Language{SystemLanguage::English, "en", "en", 3, Letters::Few},
    Language{SystemLanguage::Korean, "kr", "ko", 1, Letters::Many},
    Language{SystemLanguage::Japanese, "jp", "ja", 2, Letters::Many},
    Language{SystemLanguage::ChineseSimplified, "cn", "zh-Hans", 4, Letters::Many},
    Language{SystemLanguage::ChineseTraditional, "tw", "zh-Hant", 5, Letters::Many},
    Language{SystemLanguage::Spanish, "es", "es", 6, Letters::Few, kHardBlank, ","},
    Language{SystemLanguage::Portuguese, "pt", "pt", 7, Letters::Few, ".", ","},
};

constexpr const Language& LanguageOf(SystemLanguage type) {
    for (const Language& language : kLanguages) {
        if (language.type == type) return language;
    }
    return kLanguages.front();
}

/// The one of ours that is nearest to a device's or a browser's, such as "pt-BR" or "zh-Hant-HK".
SystemLanguage NearestLanguage(std::string_view tag);

} // namespace game
