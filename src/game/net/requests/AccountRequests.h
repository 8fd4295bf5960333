#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/AuthUserInfo.h"

namespace game {

/// Whether the game logs in again by itself.
enum class Relogin { No, Yes };

/// The code of a search that had nothing to look for.
inline constexpr auto kNoIdentityToFind = static_cast<ResponseError>(-100000116);

/// `linkAuth` is an identity to link in the same step. It compares no sync ids: that is `SaveSync`'s work.
void RequestLogin(const AuthUserInfo& userAuth, const std::optional<AuthUserInfo>& linkAuth, Relogin relogin,
                  Response<RSLoginPacketBody> callback);
/// The device's own identity needs no `uid`. An empty list, or another identity without one, is refused at once.
void RequestAccountFind(std::vector<AccountFindReqData> finds, Response<RSFindLoginPacketBody> callback);
/// It carries the identity's `accessToken`, which the server checks.
Sent RequestAccountLink(const AuthUserInfo& linkAuth, Response<RSBAccountLinkPacketBody> callback);

} // namespace game
