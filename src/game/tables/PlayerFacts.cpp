#include "game/tables/PlayerFacts.h"

#include <vector>

namespace game {
namespace {

std::vector<const PlayerFacts*>& Living() {
    static auto& living = *new std::vector<const PlayerFacts*>; // Outlasts every static that stands in it.
    return living;
}

const PlayerFacts kNewPlayer;

} // namespace

const PlayerFacts& PlayerFacts::Current() {
    return *Living().back();
}

PlayerFacts::PlayerFacts() {
    Living().push_back(this);
}

PlayerFacts::~PlayerFacts() {
    std::erase(Living(), this);
}

} // namespace game
