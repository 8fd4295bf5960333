#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct SoundInfoData;

class EffectTables {
public:
    static constexpr int kFirstBuiltInSound = 110'000'000;

    /// The id alone decides whether the built-in table or that of the packages is asked.
    static RowRef<SoundInfoData> GetSoundData(int index);

    // The effects that are loaded ahead of time.
    const std::vector<int>& PreLobbyLoading() const { return mPreLobbyLoading; }
    const std::vector<int>& PreStageLoading() const { return mPreStageLoading; }

protected:
    void EffectTableWrapping();

private:
    std::vector<int> mPreLobbyLoading;
    std::vector<int> mPreStageLoading;
};

} // namespace game
