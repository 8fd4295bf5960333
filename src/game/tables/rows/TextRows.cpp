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

DESCRIBE(ResourceFontTable) {
    FIELD(index).Means("language number");
    FIELD(text);
    FIELD(font_num).Means(means::File("fonts"));
    FIELD(font_label).Means(means::File("fonts"));
    FIELD(font).Means(means::File("fonts"));
}

DESCRIBE(EuropeTable) {
    FIELD(index);
    FIELD(code).Means("two-letter country code");
    FIELD(country);
}

} // namespace game
