#include "game/puzzle/board/BoardSounds.h"

#include "game/assets/SoundManager.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {

Routine PlayPopNotes(int blocks) {
    // Two octaves of the pentatonic scale.
    static constexpr std::array<float, 11> kSemitones{0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    const int count = std::min<int>(blocks, kSemitones.size());
    const int highest = std::max(PuzzleConfiguration::Instance().risingNotes - 1, 0);
    for (int note = 0; note < count; ++note) {
        SoundManager::PlaySound(kPopSound, std::exp2(kSemitones[std::min(note, highest)] / 12));
        co_await Seconds(PuzzleConfiguration::Instance().noteStagger);
    }
}

} // namespace game
