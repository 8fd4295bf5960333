#pragma once

#include "game/frame/MonoSingleton.h"
#include "game/ui/windows/WindowText.h"

namespace game {

/// While the game waits for a server, a purchase or an advertisement: it takes all taps at once, and shows a spinner
/// if the wait grows long. Its times are real time.
class UIIndicator : public MonoSingleton<UIIndicator> {
    COMPONENT(UIIndicator, Component);

public:
    /// With the usual words and time-out. It does nothing before the start-up has made the indicator.
    static void SetIndicator(bool isShow);
    /// That time-out: just longer than a request waits for its answer.
    static float UsualSeconds();
    /// For what can go on behind it: taps count again after so long. On a connection that has died silently, an
    /// answer would keep the player waiting until its time-out.
    static Deadline StartMoment(float seconds = 1);
    /// Does nothing once the moment has passed, since by then the indicator may be somebody else's.
    static void EndMoment(const Deadline& moment);
    static bool IsIndicate();
    /// Seconds before the spinner shows.
    static int WaitSec();

    /// It stops by itself after `timeoutSec`; 0 or less means just after a web request would have timed out.
    void StartIndicator(bool isImmediate, float timeoutSec, WindowText words);
    void StopIndicator();
    /// Shows the spinner now.
    void ActiveIndicator();
    void DeactiveIndicator() { StopIndicator(); }

    /// Stops, and reads its template anew the next time.
    void ForgetTemplate();

private:
    void Build();
    Routine Play(float secondsUnseen, float timeout);

    Ref<SceneObject> mIndicator;
    Ref<SceneObject> mIndicatorAni;
};

} // namespace game
