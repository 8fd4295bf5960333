#pragma once

#include "engine/core/Problem.h"
#include "engine/net/Transport.h"
#include "engine/text/ShownWords.h"
#include "game/scenes/GameSceneManager.h"
#include "play/Hands.h"
#include "play/Playthrough.h"
#include "script/Player.h"
#include "support/NoErrors.h"

namespace game {

/// A test of the whole game, from its splash on, with the bundled server in the same process. It fails if an error is
/// logged. What can't go on ends the test, and says what the screen shows.
///
///     Begin("--reached 8");
///     Play("enter; win; tap @home");
class PlayTest : public testing::Test {
protected:
    /// With these words of the command line. An earlier game ends first.
    void Begin(std::string_view options = "");
    /// Steps of a script, parted by ";" or by lines.
    void Play(std::string_view steps);
    /// Waits until a finger can reach the object of this name.
    static void Tap(std::string_view name);
    /// From the login window, with the stand-in of a sign-in service.
    void SignInAs(std::string_view name);
    /// The same player, at another device for as long as its connection is held.
    std::unique_ptr<SocketLink> LogInElsewhere();
    static void WaitUntil(const std::function<bool()>& holds, float seconds = 20);

    static bool Shows(std::string_view words) { return FindWords(words).has_value(); }
    static GameSceneType Scene() { return GameSceneManager::Instance()->GetCurSceneType(); }
    play::Playthrough& Device() { return *mPlaythrough; }
    void End() { mPlaythrough.reset(); }

    /// For a test that expects errors in the log.
    void AllowErrors() { mNoErrors.reset(); }

private:
    std::optional<NoErrors> mNoErrors{std::in_place};
    std::unique_ptr<play::Playthrough> mPlaythrough;
};

} // namespace game
