/*
 * Matches a lower-cased language tag against the supported languages in a fixed order, with
 * English as the last resort.
 */
#include "game/tables/Language.h"

#include "engine/core/Text.h"

namespace game {

SystemLanguage NearestLanguage(std::string_view tag) {
    const std::string lowerTag = ToLowerAscii(tag);
    const auto holds = [&](const std::string& part) { return lowerTag.find(part) != std::string::npos; };
    // The hyphen keeps longer codes out: "ko-KR" is Korean, "kok-IN" isn't.
    const auto speaks = [&](const std::string& language) { return lowerTag == language || holds(language + '-'); };
    if (speaks("ko")) return SystemLanguage::Korean;
    if (speaks("ja")) return SystemLanguage::Japanese;
    // Comes before plain "zh", which would take these too; "zh-TW" falls through to Traditional.
    if (holds("zh-cn") || holds("zh-hans")) return SystemLanguage::ChineseSimplified;
    if (speaks("zh")) return SystemLanguage::ChineseTraditional;
    if (speaks("es")) return SystemLanguage::Spanish;
    if (speaks("pt")) return SystemLanguage::Portuguese;
    return SystemLanguage::English;
}

} // namespace game
