#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Grid;
class Label;
class Picture;
class Toggle;
} // namespace engine

namespace game {

class UILanguageButton;

/// The options' first page: sound, music, vibration, notifications, language and time zone.
/// Each setting is kept by its manager; the page only shows it.
class UIOptionSettings : public Component {
    COMPONENT(UIOptionSettings, Component);

public:
    void OnActivated() override;

    /// Whether the list of languages lies over the page.
    bool IsLanguageOn() const;
    void OnLanguageClose();

private:
    void ShowPush();
    void ShowLanguage();
    void ShowTimeZone();

    void OnEffectSound();
    void OnBGMSound();
    void OnVibration();
    void OnPushManage();
    void OnPushHeart();
    void OnPushNight();
    /// A single kind of notification that is switched on takes the main switch with it.
    void AgreeToPushIf(bool isWanted);
    void OnLanguageOn();
    void OnTimeZoneChange();

    Link<Toggle> mSound;
    Link<Toggle> mMusic;
    Link<Toggle> mVibrate;
    Link<Toggle> mPushManage;
    Link<Toggle> mPushHeart;
    Link<Toggle> mPushNight;
    Link<SceneObject> mObjNight;
    Link<Grid> mSettingTable;
    float mSettingInterval = 5;      ///< Between the rows of notifications, with that for the night.
    float mSettingInterval_etc = 20; ///< The same without it.

    Link<Picture> mLanguageFlag;
    Link<Label> mLanguageText;
    Link<SceneObject> mLanguageOption;
    std::vector<Link<UILanguageButton>> mLanguageArray;

    Link<Label> mTimeZoneText;
    Link<Label> mAddTimeText;
};

} // namespace game
