#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(SoundType, BGM, UI, Play, Voice, Character);

struct EffectTable {
    int index = 0;
    std::string fxResource;
    int16_t bundle = 0; ///< 1: the template lies in a package, otherwise it is built in.
    float lifeTime = 0; ///< Seconds; at 0 or less it stays until it is removed.
    int fxSound = 0;
    int attach = 0;        ///< 1: it follows the object that it is shown for.
    uint8_t animEvent = 0; ///< 1: only animation events show it, otherwise only code does.
    int poolCount = 0;     ///< Below 1 it is made anew for each use.
    int16_t fe = 0;        ///< From 1 on it is preloaded for the lobby.
    int16_t be = 0;        ///< From 1 on it is preloaded for a stage.

    DESCRIBED(EffectTable);
};

struct CameraShakeTable {
    int index = 0;
    uint8_t fadeOut = 1;
    int vibrato = 65;
    float duration = 0.35f; ///< Seconds.
    float strength = 14;
    float randomness = 140;

    DESCRIBED(CameraShakeTable);
};

/// A sound, whichever table it comes from.
struct SoundInfoData {
    int index = 0;
    SoundType soundType{};  ///< Its channel, and the folder of its clip.
    uint8_t bundleLoad = 0; ///< 1: the clip lies in a package, otherwise it is built in.
    uint8_t playCount = 0;  ///< Most that play at once.
    float volume = 0;
    std::string name;

    DESCRIBED(SoundInfoData);
};

struct SoundData : SoundInfoData {
    DESCRIBED(SoundData, SoundInfoData);
};

struct ResourceSoundData : SoundInfoData {
    DESCRIBED(ResourceSoundData, SoundInfoData);
};

} // namespace game
