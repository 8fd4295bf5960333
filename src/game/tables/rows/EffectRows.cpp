#include "game/tables/rows/EffectRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(EffectTable) {
    FIELD(index);
    FIELD(fxResource).Means(means::Template("effects/prefabs"));
    FIELD(bundle);
    FIELD(lifeTime).Means("seconds; 0 stays until removed");
    FIELD(fxSound).Means(means::Sound());
    FIELD(attach);
    FIELD(animEvent);
    FIELD(poolCount);
    FIELD(fe);
    FIELD(be);
}

DESCRIBE(CameraShakeTable) {
    FIELD(index);
    FIELD(fadeOut);
    FIELD(vibrato);
    FIELD(duration).Means("seconds");
    FIELD(strength);
    FIELD(randomness);
}

DESCRIBE(SoundInfoData) {
    FIELD(index);
    FIELD(soundType);
    FIELD(bundleLoad);
    FIELD(playCount);
    FIELD(volume);
    FIELD(name).Means(means::SoundClip());
}

DESCRIBE(SoundData) {}

DESCRIBE(ResourceSoundData) {}

} // namespace game
