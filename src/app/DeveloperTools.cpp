/*
 * Registers the console's commands and, if the configuration wants it, adds a component that feeds
 * an `FpsLogger`. The logged line is put together by sources: first the version, then the state of
 * connection and login. The component hands over time in `BeforeDraw` if there is a window, and in
 * `Update` if there is none.
 */
#include "app/DeveloperTools.h"

#include "engine/core/Text.h"
#include "engine/render/Graphics.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/frame/developer/FpsLogger.h"
#include "game/net/WebManager.h"
#include "game/social/guild/GuildConsole.h"
#include "game/video/MovieConsole.h"

namespace app {

using namespace game;

namespace {

void DescribeConnection(std::string& line) {
    // Without a `WebManager` the line simply lacks this part.
    if (!WebManager::IsInstance()) return;
    const auto flag = [](bool value) { return value ? "True" : "False"; };
    fmt::format_to(std::back_inserter(line), "connect:{} loggedIn:{} session:{} ",
                   EnumName(WebManager::Instance()->CurrentSocketState()), flag(LoginState::Current().loggedIn),
                   flag(LoginState::Current().hasSession));
}

/// In a window it times the pictures by the true clock. Without one it counts ticks, so that pictures repeat exactly.
class FrameTimer : public Component {
public:
    void OnCreated() override {
        const std::string version = ToLowerAscii(GameConfiguration::Current().GetVersionTitle()) + " \r\n";
        // The lambda keeps its own copy of the text, since the local one is gone when `OnCreated`
        // returns.
        mLogger.AddSource([version](std::string& line) { line += version; });
        mLogger.AddSource(DescribeConnection);
    }

    void Update() override {
        if (!Graphics::HasWindow()) mLogger.Update(kTickSeconds);
    }

    void BeforeDraw() override {
        if (!Graphics::HasWindow()) return;
        const double now = Clock::Get().Uptime();
        // The first picture has none before it, so its time is only stored. Pictures at 10.00 and
        // 10.02 seconds then log 0.02.
        if (const auto last = std::exchange(mLastPicture, now)) mLogger.Update(static_cast<float>(now - *last));
    }

    // Otherwise the whole pause would count as one very long picture.
    void OnApplicationResume() override { mLastPicture.reset(); }

private:
    FpsLogger mLogger;
    std::optional<double> mLastPicture;
};

} // namespace

void StartDeveloperTools() {
    ConsoleManager::Instance()->Initialize();
    GuildConsole::RegisterCommands();
    MovieConsole::RegisterCommands();
    // The console's commands are registered by now, so they work without the frame-rate line too.
    if (!GameConfiguration::Current().FPSLog()) return;
    SceneObject::Create("_FrameTimer").Add<FrameTimer>().Object().KeepAcrossScenes();
}

} // namespace app
