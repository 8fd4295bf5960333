/*
 * Drives a whole playthrough from a test. Begin starts one from a line of options and has to come
 * first, since Play uses the playthrough that it stores; after that a test mixes script steps,
 * taps and waits for a condition. Failures become exceptions, so a test ends at the first step
 * that goes wrong.
 */
#include "support/PlayTest.h"

#include "engine/core/MessagePack.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "game/frame/DLogger.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/Frames.h"
#include "play/Steps.h"
#include "server/LocalServer.h"

namespace game {
namespace {

/// The test framework catches this, fails the running test and goes on with the next.
template <class T> void Require(const Result<T>& result) {
    if (!result) throw std::runtime_error(result.Reason());
}

} // namespace

void PlayTest::Begin(std::string_view options) {
    // Whatever an earlier Begin has started is ended first, so a test may begin more than once.
    End();
    play::Options read;
    Require(read.ReadHeading(fmt::format("#! {}", options)));
    auto playthrough = play::Playthrough::Begin(read);
    Require(playthrough);
    mPlaythrough = std::move(*playthrough);
}

void PlayTest::Play(std::string_view steps) {
    DLogger::ShowDebugLines(true); // Players don't see those lines, and some tell of errors.
    std::string script(steps);
    // "wait 1;wait 2" becomes two lines and thus two steps. No step can hold a semicolon of its
    // own, not even within quotes, which goes for the name in SignInAs too.
    std::ranges::replace(script, ';', '\n');
    if (!PlaySteps(*mPlaythrough, "step", script)) throw std::runtime_error(fmt::format("`{}` failed.", steps));
}

void PlayTest::Tap(std::string_view name) {
    Require(play::TapWhenReady(name));
}

void PlayTest::SignInAs(std::string_view name) {
    for (const char* button : {"link", "game_services", "name"}) Tap(button);
    Play(fmt::format("type \"{}\"", name));
    Tap("sign_in");
    Play("wait 0.5");
    if (play::CanTap("confirm")) Tap("confirm"); // A name that nobody has.
}

std::unique_ptr<SocketLink> PlayTest::LogInElsewhere() {
    std::unique_ptr<SocketLink> elsewhere = Device().Server()->Connect(std::string(kSocketPath));
    // The login carries this device's own id, so to the server it is the same device that logs in
    // over a second connection.
    const RQLoginPacket login{.loginType = static_cast<int16_t>(LoginType::DeviceID),
                              .udid = engine::Device::Get().Facts().id};
    elsewhere->Send(EventFrame(GetPacketName<RQLoginPacket>(), ToMessagePack(login)));
    return elsewhere;
}

void PlayTest::WaitUntil(const std::function<bool()>& holds, float seconds) {
    for (int ticks = 0; !holds(); ++ticks) {
        // The time is the game's, not the clock's. The condition is asked first, so one that holds
        // in the last tick still counts.
        if (static_cast<float>(ticks) * kTickSeconds > seconds) throw std::runtime_error("It never came to that.");
        player::Wait(kTickSeconds);
    }
}

} // namespace game
