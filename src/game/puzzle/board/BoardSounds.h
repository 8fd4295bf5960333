#pragma once

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

namespace game {

// Rows of the sound table.
constexpr int kPhaseSound = 10019;
constexpr int kPopSound = 10105;
constexpr int kShuffleSound = 20109;
constexpr int kLandSound = 20110;
constexpr int kRefuseSound = 20111;

/// Two octaves of the pentatonic scale.
constexpr int kPopNotes = 11;
/// The factor for that note, from 0. Beyond the scale it stays at the top.
float PopPitch(int note);
void PlayPopNote(int note);
/// A pop for each block, each one step further up the scale. They begin on one of its first notes.
Routine PlayPopNotes(int blocks);

} // namespace game
