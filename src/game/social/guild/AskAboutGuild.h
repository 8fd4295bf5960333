#pragma once

#include "game/net/WebManager.h"

namespace game {

/// Says why the server refuses. If what is known of the player's guild is outdated, it is asked for anew.
void ShowGuildRefusal(ResponseError code);

/// A request whose refusals the player sees. `apply` changes what is known as an answer with success says.
template <class Rs, class Rq>
Sent AskAboutGuild(Rq request, Response<Rs> callback, std::function<void(const Rs&)> apply) {
    const auto onAnswer = [callback = std::move(callback), apply = std::move(apply)](const RSCallBackData<Rs>& answer) {
        if (answer.success) apply(*answer.body);
        else ShowGuildRefusal(answer.code);
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<Rq, Rs>(std::move(request), onAnswer);
}

} // namespace game
