#include "game/stage/screen/FireworkPlan.h"

namespace game {
namespace {

constexpr int kMostRockets = 12;
constexpr float kLeastApart = 0.05f;
constexpr float kShortestFlight = 0.45f;
constexpr float kLongestFlight = 1.7f;

using enum FireworkSize;
using enum FireworkShape;

/// On the beats of the tune. These burst whether or not a rocket is there to bring them...
constexpr std::array kBeats{
    Firework{Words, Star, {0, 40}, 460, kWinWordsSeconds}, // Has the first choice of the rockets.
    Firework{Large, Heart, {-249, -110}, 215, 0.95f},      Firework{Large, Star, {237, 221}, 222, 1.33f},
    Firework{Large, Drop, {259, -231}, 170, 1.65f},        Firework{Late, Clover, {302, 330}, 150, 2.4f},
    Firework{Late, Drop, {-318, -310}, 140, 2.75f},        Firework{Late, Heart, {-302, 330}, 150, 3.1f},
    Firework{Late, Star, {306, -320}, 150, 3.45f},
};
/// After a win by the last move the words and two more are enough.
constexpr size_t kBeatsWithoutRockets = 3;

/// ... and these are for the rockets that are left over, at any time.
constexpr std::array<Firework, kMostRockets> kOthers{{
    {Small, Clover, {20, -390}, 105},
    {Small, Drop, {-370, 360}, 95},
    {Small, Star, {-130, 250}, 80},
    {Small, Heart, {420, -45}, 70},
    {Small, Star, {-400, -420}, 85},
    {Small, Clover, {45, -170}, 70},
    {Small, Heart, {430, -440}, 70},
    {Small, Clover, {-110, 440}, 75},
    {Small, Drop, {-210, -430}, 75},
    {Small, Heart, {60, 440}, 70},
    {Small, Clover, {-430, 190}, 65},
    {Small, Star, {225, -470}, 65},
}};

/// Evenly spread, the last one with the last move.
std::vector<float> LaunchesOf(int spareMoves, float countSeconds) {
    if (spareMoves < 1) return {};
    std::vector<float> launches(static_cast<size_t>(std::min(spareMoves, kMostRockets)));
    const float apart = std::max(countSeconds / static_cast<float>(launches.size()), kLeastApart);
    for (size_t i = 0; i < launches.size(); ++i) launches[i] = apart * static_cast<float>(i + 1);
    return launches;
}

} // namespace

std::vector<Firework> PlanFireworks(int spareMoves, float countSeconds) {
    std::vector<float> launches = LaunchesOf(spareMoves, countSeconds);
    std::vector<Firework> plan(kBeats.begin(), launches.empty() ? kBeats.begin() + kBeatsWithoutRockets : kBeats.end());
    for (Firework& each : plan) {
        const auto tooLate = std::ranges::upper_bound(launches, each.burst - kShortestFlight);
        if (tooLate == launches.begin()) continue;
        if (each.size != Words && each.burst - *std::prev(tooLate) > kLongestFlight) continue;
        each.launch = *std::prev(tooLate);
        launches.erase(std::prev(tooLate));
    }
    for (size_t i = 0; i < launches.size(); ++i) {
        Firework& each = plan.emplace_back(kOthers[i]);
        each.launch = launches[i];
        // After a quick count they take turns.
        const float turn = static_cast<float>(i + 1) / static_cast<float>(launches.size() + 1);
        each.burst = std::max(launches[i] + kShortestFlight, kWinWordsSeconds * turn);
    }
    return plan;
}

} // namespace game
