/*
 * Turns a number of blocks into a rising run of pops, all one sound at different pitches.
 */
#include "game/puzzle/board/BoardSounds.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {

float PopPitch(int note) {
    static constexpr std::array<float, kPopNotes> kSemitones{0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    // Twelve semitones double the pitch: note 5 gives 2, and note 10 or higher gives 4.
    return std::exp2(kSemitones[std::clamp(note, 0, kPopNotes - 1)] / 12);
}

void PlayPopNote(int note) {
    SoundManager::PlaySound(kPopSound, PopPitch(std::min(note, PuzzleConfiguration::Instance().risingNotes - 1)));
}

Routine PlayPopNotes(int blocks) {
    constexpr int kFirstNotes = 3;
    // By the tick's number: a draw from `Chance` would change all that is drawn after it.
    const int first = Random(static_cast<uint64_t>(Clock::Get().Frame())).Range(0, kFirstNotes);
    // Ends with the scale: from note 2, twelve blocks give only the nine pops 2 to 10.
    for (int note = first; note < std::min(first + blocks, kPopNotes); ++note) {
        PlayPopNote(note);
        co_await Seconds(PuzzleConfiguration::Instance().noteStagger);
    }
}

} // namespace game
