#pragma once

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

} // namespace game
