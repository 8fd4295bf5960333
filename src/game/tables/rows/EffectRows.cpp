/*
 * Describes the rows for visual effects, shakes of the picture and sounds. An effect points to its
 * sound through fxSound, and the two kinds of sound table share one description through their
 * base.
 */
#include "game/tables/rows/EffectRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(EffectTable) {
    FIELD(index);
    FIELD(fxResource).Means(means::Template("effects/prefabs"));
    FIELD(bundle).Means("1: in a package, otherwise built in");
    // At 0 nothing ends the effect by itself, so whoever shows it has to remove it.
    FIELD(lifeTime).Means("seconds; 0 stays until removed");
    FIELD(fxSound).Means(means::Sound());
    FIELD(attach).Means("1: it follows what it is shown for");
    FIELD(animEvent).Means("1: only animations show it, otherwise only code does");
    FIELD(poolCount).Means("kept ready on a board; below 1 it is made anew each time");
    // With fe at 1, a poolCount of 0 or a be of 1 does not keep the effect from loading at the
    // start.
    FIELD(fe).Means("1: loaded at the start and kept, whatever its poolCount and be");
    FIELD(be).Means("1: only for stages, so it may show sprites that the lobby lacks");
}

DESCRIBE(CameraShakeTable) {
    FIELD(index);
    FIELD(fadeOut).Means("1: it dies down");
    FIELD(vibrato).Means("swings a second");
    FIELD(duration).Means("seconds");
    FIELD(strength).Means("how far the picture strays, in UI units");
    FIELD(randomness).Means("degrees by which a swing may miss the way straight back");
}

DESCRIBE(SoundInfoData) {
    FIELD(index);
    FIELD(soundType).Means("BGM is music, all else an effect");
    FIELD(bundleLoad).Means("1: in a package, otherwise built in");
    FIELD(playCount).Means("most that play at once");
    FIELD(volume).Means("1 is the clip's own loudness");
    FIELD(name).Means(means::SoundClip());
}

// Empty because SoundData adds no field of its own; its columns are those of SoundInfoData.
DESCRIBE(SoundData) {}

DESCRIBE(ResourceSoundData) {}

} // namespace game
