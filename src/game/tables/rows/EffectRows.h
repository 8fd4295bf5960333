/*
 * Declares the rows behind effects, shakes and sounds, with the sounds of two tables sharing one
 * base.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(SoundType, BGM, UI, Play, Voice, Character);

struct EffectTable {
    int index = 0;
    std::string fxResource;
    int16_t bundle = 0;
    float lifeTime = 0;
    int fxSound = 0;
    int attach = 0;
    uint8_t animEvent = 0;
    int poolCount = 0;
    int16_t fe = 0;
    int16_t be = 0;

    DESCRIBED(EffectTable);
};

struct CameraShakeTable {
    int index = 0;
    // These defaults already make a full shake: 65 swings a second for 0.35 seconds is about 22
    // swings.
    uint8_t fadeOut = 1;
    int vibrato = 65;
    float duration = 0.35f;
    float strength = 14;
    float randomness = 140;

    DESCRIBED(CameraShakeTable);
};

/// A sound, whichever table it comes from.
struct SoundInfoData {
    int index = 0;
    SoundType soundType{};
    uint8_t bundleLoad = 0;
    uint8_t playCount = 0;
    // A row that sets no volume is silent, since 0 and not 1 is the default.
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
