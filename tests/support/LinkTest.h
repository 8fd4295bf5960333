/*
 * Connects the game's server link to a scripted server within the test. The constructor installs
 * that server as the network and publishes a valid info page; a test may replace the page before
 * LogIn, which starts the connection, waits for it and then sets the login state directly. What
 * happens is gathered for the test to check: answers in the diary, ends of sessions in a listener,
 * and warnings from the log.
 */
#pragma once

#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/net/ConnectionEvents.h"
#include "game/net/WebManager.h"
#include "support/SaveTest.h"
#include "support/ScriptedServer.h"

#include <gmock/gmock.h>

namespace game {

/// A test of the server link, or of an endpoint, against a `ScriptedServer`. It has no account manager.
class LinkTest : public SaveTest {
protected:
    static constexpr int64_t kUserKey = 42;

    LinkTest() {
        Network::Get().Install(mServer);
        Publish(SoundInfo());
        Windows().Initialize();
        UIEvent::AddEvent<EventSessionEnded, &Listener::OnSessionEnded>(mListener);
    }

    static WebManager& Web() { return *WebManager::Instance(); }
    ScriptedServer& Server() { return *mServer; }

    static DomainInfo SoundInfo() {
        return {.state = 1, .service = "loft.test:8123", .versions = {{0, Device::Get().AppVersion(), "loft.test"}}};
    }
    void Publish(const DomainInfo& info) { InfoPage() = ToMessagePack(info); }
    // Gives a reference to the page's text, so a test can also store something there that isn't
    // valid MessagePack.
    std::string& InfoPage() { return mServer->pages[GameConfiguration::Current().ServerInfoURL()]; }

    /// Connects, and takes the player for logged in.
    void LogIn() {
        Web().Initialize();
        // If no connection comes about, the login state stays unset and the test goes on as
        // failed.
        ASSERT_TRUE(TickUntil(WebManager::IsConnectServer));
        LoginState::Set({true, true, kUserKey, "secret-session"});
    }

    /// A callback that adds "name:code" to the diary, with a "!" after a success.
    auto NoteAnswer(std::string name) {
        // Takes any answer that has a code and a success flag: code 0 with success under the name
        // "buy" gives "buy:0!". It holds the test's address, so it mustn't be called after the
        // test.
        return [this, name = std::move(name)](const auto& answer) {
            Note(fmt::format("{}:{}{}", name, static_cast<int>(answer.code), answer.success ? "!" : ""))();
        };
    }

    const std::vector<SessionEnd>& SessionEnds() const { return mListener.ends; }
    const std::vector<std::string>& Warnings() const { return mWarnings; }

private:
    struct Listener : Referable {
        void OnSessionEnded(const SessionEnd& end) { ends.push_back(end); }
        std::vector<SessionEnd> ends;
    };

    std::shared_ptr<ScriptedServer> mServer = std::make_shared<ScriptedServer>();
    Listener mListener;
    std::vector<std::string> mWarnings;
    // Declared after the list that it fills: members end in reverse order, so the listener is gone
    // before the list.
    LogListener mLog{[this](LogLevel level, std::string_view line) {
                         if (level == LogLevel::Warning) mWarnings.emplace_back(line);
                     },
                     LogListener::Terminal::Silenced};
};

} // namespace game
