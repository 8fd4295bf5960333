/*
 * Runs a LocalServer on a clock that stands still until a test moves it, and lets WirePlayers talk
 * to it as games do. The helpers send a request and hand back the answer's code or body, while
 * TabsOf, MailboxOf and AllStoredOf read the server's state directly, past the protocol. The clock
 * reads `now` and ann logs in to the server, so `now`, `server` and `ann` have to be declared in
 * this order.
 */
#pragma once

#include "game/packages/Folders.h"
#include "game/protocol/MailBodies.h"
#include "game/protocol/UserBodies.h"
#include "server/LocalServer.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace server {

using enum ResponseError;

/// The server's rules, met through its frames. Ann is logged in.
class ServerTest : public testing::Test {
protected:
    using Kind = LocalServer::Fault::Kind;

    static constexpr int64_t kDay = 86400;
    /// 1 March 2027, 10:00 UTC.
    static constexpr int64_t kMonday = 1803895200;

    void Connect(WirePlayer& player) const { player.Use(server->Connect(fmt::format("ws://here{}", kSocketPath))); }

    /// On a new socket.
    RSLoginPacketBody LogIn(WirePlayer& player, RQLoginPacket request = {.loginType = 1}) const {
        Connect(player);
        const auto [code, body] = player.LogIn(std::move(request));
        // EXPECT, because ASSERT cannot leave a function that returns a value; after a failure the
        // test goes on with the body as it came.
        EXPECT_EQ(code, NONE);
        return body;
    }

    WirePlayer LoggedIn(std::string udid) const {
        WirePlayer player(std::move(udid));
        LogIn(player);
        return player;
    }

    std::string TokenOf(std::string_view uid) const {
        return StandInToken(LoginType::GooglePlay, uid, server->Content().signingKey);
    }
    RQLoginPacket SocialLogin(const std::string& uid) const {
        return {.loginType = 3, .uid = uid, .pin = TokenOf(uid)};
    }
    auto Link(WirePlayer& player, const std::string& uid) const {
        return player.Ask<RSBAccountLinkPacketBody>(RQBAccountLinkPacket{.link = 3, .token = TokenOf(uid), .uid = uid});
    }

    static ResponseError Upload(WirePlayer& player, const RQCacheChangeUploadPacket& change) {
        return player.Ask<RSCacheChangeUploadPacket>(change).code;
    }
    static ResponseError UploadGold(WirePlayer& player, int64_t gold) {
        return Upload(player, {.gold = GoldTabData{.gold = gold}});
    }
    // A whole save in which gold alone is set, so the other tabs arrive with their defaults.
    static ResponseError UploadAll(WirePlayer& player, int64_t gold) {
        return player.Ask<RSCacheAllUploadPacket>(RQCacheUploadAllPacket{{.gold = {.gold = gold}}}).code;
    }

    AllTabs TabsOf(const WirePlayer& player) const { return server->TabsOf(player.envelope.userKey).value(); }
    std::vector<Mail> MailboxOf(const WirePlayer& player) const { return server->MailboxOf(player.envelope.userKey); }
    /// For telling that nothing has changed.
    std::string AllStoredOf(const WirePlayer& player) const {
        std::string all =
            ToMessagePack(TabsOf(player)) + ToMessagePack(server->AccountOf(player.envelope.userKey).value());
        for (const Mail& mail : MailboxOf(player)) all += ToMessagePack(mail);
        return all;
    }

    // In seconds; the server's clock gets milliseconds. The lambda holds `this`, so a change here
    // counts from the server's next look at the clock.
    int64_t now = kMonday;
    std::shared_ptr<LocalServer> server =
        *LocalServer::Make({.content = ContentFolders(), .clock = [this] { return now * 1000; }});
    WirePlayer ann = LoggedIn("ann-device");
};

} // namespace server
