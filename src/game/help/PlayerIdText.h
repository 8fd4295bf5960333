#pragma once

#include "game/account/GameAccountManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

/// "Player ID: ...", by which support finds an account. Without a session a dash stands for the id.
inline std::string PlayerIdText() {
    const std::string id = GameAccountManager::Instance()->GetPID();
    return FilledText(TextId::PlayerId, id.empty() ? std::string("-") : id);
}

} // namespace game
