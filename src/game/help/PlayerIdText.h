#pragma once

#include "game/account/GameAccountManager.h"
#include "game/frame/Format.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

/// "Player ID: ...", by which support finds an account. Without a session a dash stands for the id.
inline std::string PlayerIdText() {
    const std::string id = GameAccountManager::Instance()->GetPID();
    return Text::Format(TextTables::GetText(TextId::PlayerId), id.empty() ? std::string("-") : id);
}

} // namespace game
