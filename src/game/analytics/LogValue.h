#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace game {

/// What the logs tell of the stage that is being played. A limit counts turns or seconds.
struct LogValue {
    int StageLimit = 0;
    int ContCnt = 0;         ///< Limit added by continues.
    int AdditionalLimit = 0; ///< Limit added by helpers.
    int UseLimit = 0;
    int ThreeMatchCount = 0;
    /// Three helpers of before the stage, then three of within it.
    std::array<uint8_t, 6> SkillItemUseCnts{};

    void Initialize() { *this = {}; }
    void StageLimitAdd(int count) { StageLimit += count; }
    void BuyLimitAdd(int count) { ContCnt += count; }
    void AdditionalLimitAdd(int count) { AdditionalLimit += count; }
    void UseLimitAdd(int count) { UseLimit += count; }
    void AddThreeMatchCount(int count) { ThreeMatchCount += count; }
    int16_t GetLeftCount() const { return static_cast<int16_t>(StageLimit + ContCnt + AdditionalLimit - UseLimit); }

    void SkillItemUse(int itemIndex);
    /// "0.1.0.1.0.0"
    std::string GetSkillItemUseCntConvertString() const;
};

} // namespace game
