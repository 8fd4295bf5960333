#include "game/puzzle/board/BoardSounds.h"

#include "game/assets/SoundManager.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {

void PlayPopNote(int note) {
    static constexpr std::array<float, kPopNotes> kSemitones{0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    const int highest = std::max(PuzzleConfiguration::Instance().risingNotes - 1, 0);
    SoundManager::PlaySound(kPopSound, std::exp2(kSemitones.at(std::min(note, highest)) / 12));
}

Routine PlayPopNotes(int blocks) {
    for (int note = 0; note < std::min(blocks, kPopNotes); ++note) {
        PlayPopNote(note);
        co_await Seconds(PuzzleConfiguration::Instance().noteStagger);
    }
}

} // namespace game
