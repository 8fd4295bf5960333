#pragma once

#include "game/account/GameAccountManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

/// "Player ID: ...", by which support finds an account. Without a session it is that of the save, as in a guest's
/// letter, or a dash if nobody has played here yet.
inline std::string PlayerIdText() {
    std::string id = GameAccountManager::Instance()->GetPID();
    const int64_t player = CachingManager::Instance()->AccountOfSave();
    if (id.empty()) id = player > 0 ? std::to_string(player) : "-";
    return FilledText(TextId::PlayerId, id);
}

} // namespace game
