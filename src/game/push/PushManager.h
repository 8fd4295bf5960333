#pragma once

#include "game/frame/Dates.h"
#include "game/frame/MonoSingleton.h"
#include "game/push/PushService.h"

namespace game {

enum class TextId;

/// The player's three switches for notifications, the topics that follow from them, and the reminders that are set
/// whenever the game leaves the screen: the hearts are full, a gift is waiting.
class PushManager : public MonoSingleton<PushManager> {
    COMPONENT(PushManager, Component);

public:
    /// Leaves all topics. They come back with the language's announcement, or with `SetManage`.
    void Initialize(std::unique_ptr<PushService> service);
    void OnLogout() { UnsubscribeAll(); }

    // All three are on at first.
    static bool IsManage();
    static bool IsNight();
    static bool IsHeartFull();
    /// Switching it off switches the other two off as well.
    void SetManage(bool isOn);
    static void SetNight(bool isOn);
    static void SetHeartFull(bool isOn);
    void UpdatePushAgreed(bool isOn);
    void UpdatePushNight();
    /// A toast with today's date, as some countries ask for.
    static void ShowPushAgree(bool hasAgreed);

    /// Whether the device's country wants consent asked for, and forbids notifications at night.
    static bool MustAgreedPush();
    static bool IsReceiveNightPush(DateTime localTime);

    void OnApplicationPause() override { RegisterAll(); }
    void OnApplicationQuit() override { RegisterAll(); }
    void OnApplicationResume() override { CancelAll(); }

private:
    void OnLanguageChanged();
    void SubscribeAll();
    void UnsubscribeAll();

    // PushManager.Reminders.cpp
    void RegisterAll();
    void RegisterHeart();
    void RegisterDormant();
    void Register(int id, DateTime localTime, TextId message);
    void CancelAll();

    std::unique_ptr<PushService> mService;
};

} // namespace game
