/*
 * Describes the text tables, the fonts and the country list. Three text tables add no columns and
 * take index and text from TextRow.
 */
#include "game/tables/rows/TextRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(TextRow) {
    FIELD(index);
    FIELD(text);
}

DESCRIBE(TextTable) {}

DESCRIBE(ResourceTextTable) {}

DESCRIBE(FilterTable) {}

// One row serves one language: the row with index 2 gives the three fonts for jp.
DESCRIBE(ResourceFontTable) {
    FIELD(index).Means("language: 1 kr, 2 jp, 3 en, 4 cn, 5 tw, 6 es, 7 pt");
    FIELD(text).Means("not used");
    FIELD(font_num).Means(means::Saying("for numbers", means::File("fonts")));
    FIELD(font_label).Means(means::Saying("for titles", means::File("fonts")));
    FIELD(font).Means(means::Saying("for all else", means::File("fonts")));
}

DESCRIBE(EuropeTable) {
    FIELD(index);
    FIELD(code).Means("two-letter country code");
    FIELD(country).Means("not used");
}

} // namespace game
