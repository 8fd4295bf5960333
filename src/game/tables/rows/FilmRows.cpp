/*
 * Explains the columns of the film table: download sizes in megabytes, a subtitle file, and two
 * path lists in which the position, not a key, tells ordinary from weak devices.
 */
#include "game/tables/rows/FilmRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(OvaTable) {
    FIELD(index);
    FIELD(stageLock).Means("not used");
    FIELD(name).Means("not used");
    FIELD(actor).Means("not used");
    FIELD(mb_kr).Means("megabytes");
    FIELD(mb_jp).Means("megabytes");
    FIELD(thumbnail).Means("not used");
    FIELD(subtitles).Means("file in subtitles");
    FIELD(kr).Means("paths on the content server: {ordinary, for weak devices}");
    FIELD(jp).Means("paths on the content server: {ordinary, for weak devices}");
}

} // namespace game
