/*
 * Shows the settings that the managers hold and passes changes straight back to them. OnActivated
 * reads everything anew, so the page can't keep an old state from its last showing. The
 * notification switches depend on each other, which is why their handlers end in ShowPush: it
 * rereads all three after one tap may have changed several. The time zone is changed in a popup,
 * and the page rereads it when that closes.
 */
#include "game/lobby/options/UIOptionSettings.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Toggle.h"
#include "game/account/SendLoginScene.h"
#include "game/account/login/AccountTerms.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/frame/TimeManager.h"
#include "game/lobby/options/UILanguageButton.h"
#include "game/lobby/options/UITimeZonePopup.h"
#include "game/push/PushManager.h"
#include "game/ui/UIServices.h"

namespace game {

DESCRIBE(UIOptionSettings) {
    FIELD(mSound);
    FIELD(mMusic);
    FIELD(mVibrate);
    FIELD(mPushManage);
    FIELD(mPushHeart);
    FIELD(mPushNight);
    FIELD(mObjNight);
    FIELD(mSettingTable);
    FIELD(mSettingInterval);
    FIELD(mSettingInterval_etc);
    FIELD(mLanguageFlag);
    FIELD(mLanguageText);
    FIELD(mLanguageOption);
    FIELD(mLanguageArray);
    FIELD(mTimeZoneText);
    FIELD(mAddTimeText);
    OPERATION(OnEffectSound);
    OPERATION(OnBGMSound);
    OPERATION(OnVibration);
    OPERATION(OnPushManage);
    OPERATION(OnPushHeart);
    OPERATION(OnPushNight);
    OPERATION(OnLanguageOn);
    OPERATION(OnLanguageClose);
    OPERATION(OnTimeZoneChange);
}

void UIOptionSettings::OnActivated() {
    // The managers store muting while the toggles show sound, so the value is turned round here
    // and again in the handlers.
    mSound->SetOn(!SoundManager::FXSoundMute());
    mMusic->SetOn(!SoundManager::BGMSoundMute());
    mVibrate->SetOn(VibrationManager::IsVibrate());

    const bool asksAboutNight = AccountTerms::MustAgreedPush();
    mObjNight->SetActive(asksAboutNight);
    // Without the row for the night, the remaining rows get the wider gap, by default 20 instead
    // of 5. The row is switched before Reposition so that the grid lays out what really shows.
    mSettingTable->SetGap({0, asksAboutNight ? mSettingInterval : mSettingInterval_etc});
    mSettingTable->Reposition();

    ShowPush();
    ShowLanguage();
    ShowTimeZone();
    // A list left open last time is closed, so the page starts uncovered.
    OnLanguageClose();
}

void UIOptionSettings::OnEffectSound() {
    SoundManager::Instance()->SetEffectSoundMute(!mSound->IsOn());
}

void UIOptionSettings::OnBGMSound() {
    SoundManager::Instance()->SetBGMMute(!mMusic->IsOn());
}

void UIOptionSettings::OnVibration() {
    VibrationManager::SetVibrate(mVibrate->IsOn());
}

void UIOptionSettings::ShowPush() {
    mPushManage->SetOn(PushManager::IsManage());
    mPushHeart->SetOn(PushManager::IsHeartFull());
    mPushNight->SetOn(PushManager::IsNight());
}

// Switching off also takes away the night. Switching on grants the night where no separate consent
// is needed; elsewhere it only keeps a night setting that is already on.
void UIOptionSettings::OnPushManage() {
    const bool agrees = mPushManage->IsOn();
    PushManager::Instance()->SetManage(agrees);
    // Where the law wants a consent of its own for the night, the main switch doesn't give that.
    PushManager::SetNight(agrees && (PushManager::IsNight() || !AccountTerms::MustAgreedPush()));
    PushManager::ShowPushAgree(agrees);
    ShowPush();
}

void UIOptionSettings::OnPushHeart() {
    PushManager::SetHeartFull(mPushHeart->IsOn());
    AgreeToPushIf(mPushHeart->IsOn());
}

void UIOptionSettings::OnPushNight() {
    PushManager::SetNight(mPushNight->IsOn());
    AgreeToPushIf(mPushNight->IsOn());
}

void UIOptionSettings::AgreeToPushIf(bool isWanted) {
    // If the main switch is off and hearts are switched on, both end up on and the agreement is
    // shown. Switching a single kind off leaves the main switch alone.
    if (isWanted && !PushManager::IsManage()) {
        PushManager::Instance()->SetManage(true);
        PushManager::ShowPushAgree(true);
    }
    ShowPush();
}

void UIOptionSettings::ShowLanguage() {
    for (const Link<UILanguageButton>& language : mLanguageArray) {
        // If no button matches the current language, the flag and the name stay as they were.
        if (language->IsCurrent()) language->CopyLookTo(*mLanguageFlag, *mLanguageText);
    }
}

bool UIOptionSettings::IsLanguageOn() const {
    return mLanguageOption->IsActive();
}

void UIOptionSettings::OnLanguageOn() {
    mLanguageOption->SetActive(true);
}

void UIOptionSettings::OnLanguageClose() {
    mLanguageOption->SetActive(false);
}

void UIOptionSettings::ShowTimeZone() {
    mTimeZoneText->SetText(TimeManager::Instance()->GetTimeZoneId());
    mAddTimeText->SetText(UtcOffsetText(TimeManager::Instance()->GetTimeGap()));
}

void UIOptionSettings::OnTimeZoneChange() {
    if (!CheckSession(TapAgain(*this, &Self::OnTimeZoneChange))) return;
    UITimeZonePopup* popup = UITimeZonePopup::OpenIfAllowed();
    // The popup may not be allowed to open, and then there is nothing to wait for.
    if (!popup) return;
    // The popup can outlive this page, so the callback holds a Ref and checks it before use.
    popup->SetCloseCallBack([page = Ref<UIOptionSettings>(this)] {
        if (page) page->ShowTimeZone();
    });
}

} // namespace game
