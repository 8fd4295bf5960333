#pragma once

#include "game/account/SendLoginScene.h"
#include "game/net/WebManager.h"
#include "game/net/WhileBusy.h"

namespace game {

/// Says why the server refuses. If what is known of the player's guild is outdated, it is asked for anew.
void ShowGuildRefusal(ResponseError code);

/// A request whose failures the player sees, and the lack of a session too. `apply` changes what is known as an answer
/// with success says.
template <class Rs, class Rq>
Sent AskAboutGuild(Rq request, Response<Rs> callback, std::function<void(const Rs&)> apply = {},
                   RequestOptions options = {}) {
    const bool isQuiet = options.networkPopup == RequestOptions::NetworkPopup::Hide;
    if (!isQuiet && !CheckSession()) return Sent::Dropped;
    const auto onAnswer = [callback = std::move(callback), apply = std::move(apply),
                           isQuiet](const RSCallBackData<Rs>& answer) {
        if (answer.success && apply) apply(*answer.body);
        if (!answer.success && !(isQuiet && answer.code == ResponseError::NO_ANSWER)) ShowGuildRefusal(answer.code);
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<Rq, Rs>(std::move(request), onAnswer, options);
}

/// The same for what changes a guild. It takes all taps until the answer, so that nobody decides or pays twice.
template <class Rs, class Rq>
Sent DecideAboutGuild(Rq request, Response<Rs> callback, std::function<void(const Rs&)> apply = {}) {
    const auto ask = [&](Response<Rs> onAnswer) {
        // The next tap may well be for the next applicant.
        return AskAboutGuild<Rs>(std::move(request), std::move(onAnswer), std::move(apply),
                                 {.repeats = RequestOptions::Repeats::Allow});
    };
    return WhileBusy(ask, [callback = std::move(callback)](const RSCallBackData<Rs>& answer) {
        if (callback) callback(answer);
    });
}

} // namespace game
