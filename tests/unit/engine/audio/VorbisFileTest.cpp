/*
 * Decodes each tune one second past its end and compares that second with the tune's beginning, in
 * both channels, to show that the loop joins on the exact sample.
 */
#include "engine/audio/VorbisFile.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Assets.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using VorbisFileTest = EngineTest;

TEST_F(VorbisFileTest, ALoopGoesOnFromItsEndWithItsFirstSampleAndWithoutAClick) {
    constexpr size_t kRate = 44100;
    for (const std::string_view tune : {"bgm/calm", "bgm/stage", "bgm/hard", "bgm/last_moves"}) {
        SCOPED_TRACE(tune);
        const Asset<AudioClip> clip = Assets::Get().Load<AudioClip>(tune);
        const VorbisFile file = OpenVorbis(clip->Packed());
        const auto length = static_cast<size_t>(std::lround(clip->Length() * kRate));
        std::vector<float> left(length + kRate);
        std::vector<float> right(left.size());
        ReadLoop(*file, left, right);
        // Index `length` is the first sample of the second round.
        EXPECT_TRUE(std::equal(left.begin() + length, left.end(), left.begin()));
        EXPECT_TRUE(std::equal(right.begin() + length, right.end(), right.begin()));
        // Silence would pass the other checks, so the tune must be heard.
        EXPECT_GT(std::ranges::max(left), 0.05f);
        // The step across the seam must be as small as between neighbours in a smooth wave.
        EXPECT_NEAR(left[length], left[length - 1], 0.01f);
    }
}

} // namespace
} // namespace engine
