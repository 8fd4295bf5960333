/*
 * Answers questions about the player from the installed facts, or from a default set while none
 * are installed.
 */
#include "game/tables/PlayerFacts.h"

#include "game/frame/Singleton.h"

namespace game {
namespace {

struct Installed : Singleton<Installed> {
    std::unique_ptr<PlayerFacts> facts;
};

} // namespace

const PlayerFacts& PlayerFacts::Current() {
    static const PlayerFacts newPlayer;
    return Installed::IsInstance() ? *Installed::Instance()->facts : newPlayer;
}

void PlayerFacts::Install(std::unique_ptr<PlayerFacts> facts) {
    ASSERT(facts);
    // Destroys the facts held before, so references to them end here.
    Installed::Instance()->facts = std::move(facts);
}

} // namespace game
