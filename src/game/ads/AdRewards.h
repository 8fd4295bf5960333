#pragma once

#include <cstdint>

namespace game {

enum class AdApiType;
enum class GoodsType;

/// Counts a view that was watched, gives its goods, writes the save and shows them.
void RewardView(AdApiType type, GoodsType goods, int quantity);

bool OnAdStageHeartMessage(const struct AdStageHeartMsg& message);

/// A heart, for the advertisement of the window before a stage.
struct AdStageHeartMsg {
    static constexpr auto kHandler = OnAdStageHeartMessage;
};

bool OnAdRest(const struct AdRestMsg& message);

/// For so many seconds no advertisement of that kind is offered.
struct AdRestMsg {
    AdApiType type{};
    int64_t seconds = 0;

    static constexpr auto kHandler = OnAdRest;
};

} // namespace game
