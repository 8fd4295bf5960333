#pragma once

#include "app/standins/SignInStandIn.h"
#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/frame/SystemManager.h"
#include "game/net/WebManager.h"
#include "game/packages/Folders.h"
#include "game/ui/windows/UIIndicator.h"
#include "server/LocalServer.h"
#include "support/SaveTest.h"

namespace game {

/// A `SaveTest` with the server in the same process. The game is connected, and not yet logged in.
class AccountTest : public SaveTest {
protected:
    using Fault = server::LocalServer::Fault;

    explicit AccountTest(server::LocalServer::Options options = {.content = ContentFolders()})
        : mServer(*server::LocalServer::Make(std::move(options))) {
        Network::Get().Install(mServer);
        UISignInStandIn::Install();
        UIIndicator::Instance();
        SystemManager::Instance()->Initialize();
        WebManager::Instance()->Initialize();
        Account().Initialize();
        EXPECT_TRUE(TickUntil(WebManager::IsConnectServer));
    }

    /// A game that quits still sends, but the faults may need what only the test's own class had.
    void TearDown() override { Server().SetFaults({}); }

    server::LocalServer& Server() { return *mServer; }
    static GameAccountManager& Account() { return *GameAccountManager::Instance(); }

    AuthErrorCode LogIn() {
        const auto outcome = std::make_shared<std::optional<AuthErrorCode>>();
        Account().OnAccountLogin([outcome](AuthErrorCode code) { *outcome = code; });
        EXPECT_TRUE(TickUntil([&] { return outcome->has_value(); }, 30));
        return outcome->value_or(AuthErrorCode::UNKNOWN);
    }

    /// As the stand-in signs it in.
    static AuthUserInfo Identity(LoginType service, const std::string& name) {
        return {service, name, StandInToken(service, name, GameConfiguration::Current().SigningKey())};
    }

private:
    std::shared_ptr<server::LocalServer> mServer;
};

} // namespace game
