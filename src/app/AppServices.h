/*
 * Declares the implementation of `UIServices` that start-up installs, so that windows reach
 * network, video, ads and web pages through the interface alone.
 */
#pragma once

#include "engine/core/Routine.h"
#include "game/ui/UIServices.h"

namespace app {

/// Answers what windows need of the features above them.
class AppServices final : public game::UIServices {
public:
    void ShowNetworkError() override;
    bool WaitsForSession(std::function<void()> tap) override;
    void ShowTopBar(std::span<const int> widgets, bool isLobby) override;
    void OpenShortcut(game::Shortcuts target) override;
    void OpenWebPage(std::string_view link) override;
    bool IsVideoPlaying() const override;
    void StopVideo() override;
    bool IsRewardedAdPlaying() const override;
    void HideBanner() override;

private:
    // The second half of `WaitsForSession`, which starts it only while a session is on its way.
    engine::Routine TapWithSession(std::function<void()> tap);
};

} // namespace app
