/*
 * Checks the options popup: switches for sound, vibration and push messages, the language list,
 * entries that depend on the country, coupons, diamonds and the time zone. Pretend changes what
 * the device reports, Open shows a new popup and keeps it in mOptions, and TapOn taps a part of
 * that popup. Settings and session last from one Open to the next within a test, so the order of
 * steps matters.
 */
#include "game/lobby/options/UIOptionPopup.h"

#include "engine/ui/Toggle.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/frame/TimeManager.h"
#include "game/lobby/options/UITimeZonePopup.h"
#include "game/push/PushManager.h"
#include "game/shop/purchase/UICouponPopup.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"

namespace game {
namespace {

class UIOptionPopupTest : public AccountTest {
protected:
    static void Pretend(std::string_view fact, std::string_view value) {
        ASSERT_TRUE(Device::Get().Override(fact, value));
    }

    void Open() {
        // Each call points mOptions at the newest popup, so TapOn and IsOn never read one that was
        // opened under an earlier country.
        mOptions = Windows().OpenModalWindow<UIOptionPopup>();
        Settle();
    }

    void TapOn(std::string_view part) {
        Tap(*mOptions, part);
        Settle();
    }

    bool IsOn(std::string_view name) const { return PartOf(*mOptions, name).Get<Toggle>().IsOn(); }
    bool IsShown(std::string_view name) const { return PartOf(*mOptions, name).IsActive(); }

    /// Main switch, hearts and night, as in "m-n". What is shown must be what is kept.
    std::string PushChoice() const {
        EXPECT_EQ(IsOn("push"), PushManager::IsManage());
        EXPECT_EQ(IsOn("push_hearts"), PushManager::IsHeartFull());
        EXPECT_EQ(IsOn("push_night"), PushManager::IsNight());
        return {IsOn("push") ? 'm' : '-', IsOn("push_hearts") ? 'h' : '-', IsOn("push_night") ? 'n' : '-'};
    }

    Ref<UIOptionPopup> mOptions;
};

TEST_F(UIOptionPopupTest, EachSwitchSetsItsOwnSettingAndShowsWhatIsKept) {
    // Set before the popup opens, to prove that the switch starts from the kept setting.
    VibrationManager::SetVibrate(false);
    Open();
    EXPECT_FALSE(IsOn("vibration"));
    // Sound and music are muted separately, so this tap must leave the music playing.
    TapOn("sound");
    EXPECT_TRUE(SoundManager::FXSoundMute());
    EXPECT_FALSE(SoundManager::BGMSoundMute());
    TapOn("music");
    TapOn("sound");
    TapOn("vibration");
    EXPECT_FALSE(SoundManager::FXSoundMute());
    EXPECT_TRUE(SoundManager::BGMSoundMute());
    EXPECT_TRUE(VibrationManager::IsVibrate());
}

TEST_F(UIOptionPopupTest, TheBackKeyClosesTheListOfLanguagesBeforeTheOptions) {
    Open();
    TapOn("language");
    // The popup reports the key as handled both times, but the first press is used up by the open
    // list.
    EXPECT_TRUE(mOptions->OnKeyEscapeExcute());
    EXPECT_FALSE(IsShown("languages"));
    EXPECT_FALSE(mOptions->IsClose());
    EXPECT_TRUE(mOptions->OnKeyEscapeExcute());
    EXPECT_TRUE(mOptions->IsClose());
}

TEST_F(UIOptionPopupTest, InKoreaTheNightNeedsAConsentOfItsOwn) {
    const struct {
        // The steps build on each other. Switching push off clears all three. In the US, switching
        // it on brings the night along ("m-n"), while in Korea it does not ("m--"). Tapping hearts
        // or night while all is off also switches the main one on, as "mh-" and the last "m-n"
        // show.
        std::string_view country, tap, choice;
    } kSteps[] = {{"US", "push", "---"}, {"US", "push", "m-n"}, {"US", "push", "---"}, {"US", "push_hearts", "mh-"},
                  {"KR", "push", "---"}, {"KR", "push", "m--"}, {"KR", "push", "---"}, {"KR", "push_night", "m-n"}};
    for (const auto& [country, tap, choice] : kSteps) {
        Pretend("country", country);
        Open();
        EXPECT_EQ(IsShown("push_night"), country == "KR");
        TapOn(tap);
        EXPECT_EQ(PushChoice(), choice) << country << " " << tap;
    }
}

TEST_F(UIOptionPopupTest, JapanHasItsLegalNoticesInThePlaceOfTheRules) {
    Open();
    TapOn("support");
    // Germany comes second, to show that the notices go away again once the country is no longer
    // Japan.
    for (const std::string_view country : {"JP", "DE"}) {
        Pretend("country", country);
        Open(); // On the page that it showed last.
        EXPECT_EQ(IsShown("rules"), country != "JP");
        for (const char* notice : {"payment_law", "commerce_law", "currency_terms"})
            EXPECT_EQ(IsShown(notice), country == "JP") << notice;
    }
}

TEST_F(UIOptionPopupTest, ACouponNeedsASessionAndBoughtDiamondsAreToldApart) {
    Open();
    TapOn("support");
    TapOn("coupon");
    // Without a session the tap leads to a question about logging in, and the coupon popup must
    // not open behind it.
    EXPECT_FALSE(Shown<UICouponPopup>());
    ASSERT_TRUE(Shows(TextTables::GetText(TextId::GoToLoginQuestion)));
    Shown<UIWindowDialogCommon>()->Close();

    LogIn();
    Settle();
    TapOn("coupon");
    ASSERT_TRUE(Shown<UICouponPopup>());
    PressBack();
    Settle();

    DiaTabData& diamonds = Save().GameCache().inventoryCache.diamond;
    // The total includes the bought diamonds, so the free ones are 1234 - 200 = 1,034.
    diamonds.diamond = 1234;
    diamonds.paidDia = 200;
    TapOn("my_diamonds");
    EXPECT_TRUE(Shows("1,034"));
    EXPECT_TRUE(Shows("200"));
}

TEST_F(UIOptionPopupTest, TheTimeZoneFollowsTheDeviceAtMostOnceAWeek) {
    Clock::Get().PretendUtc(1'800'000'000'000);
    LogIn();
    Open();
    TapOn("time_zone");
    Pretend("timeZone", "Asia/Kolkata"); // The popup has read the device's zone already.
    Pretend("utcOffsetSeconds", "19800");
    Tap(*Shown<UITimeZonePopup>(), "change");
    Settle();
    // The popup still holds the zone it read when it opened, which equals the account's, so there
    // is nothing to change and the weekly change is not used up.
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::TimeZoneUnchanged)));
    PressBack();
    Settle();

    // Opened anew, the popup sees the new zone. Its 19800 seconds are five and a half hours, hence
    // +05:30 below.
    TapOn("time_zone");
    Tap(*Shown<UITimeZonePopup>(), "change");
    Settle();
    EXPECT_EQ(Server().AccountOf(LoginState::Current().userKey)->timeZone, "Asia/Kolkata");
    EXPECT_EQ(TextOf(*mOptions, "time_zone/content/text"), "UTC +05:30");
    Shown<UIWindowDialogCommon>()->Close();
    Settle();

    TapOn("time_zone");
    EXPECT_FALSE(Shown<UITimeZonePopup>());
    EXPECT_TRUE(Shows("once every 7 days"));
}

TEST_F(UIOptionPopupTest, AChangeOfTheZoneWestOfUtcLocksItToo) {
    LogIn();
    Pretend("timeZone", "America/New_York");
    Pretend("utcOffsetSeconds", "-18000");
    Open();
    TapOn("time_zone");
    Tap(*Shown<UITimeZonePopup>(), "change");
    Settle();
    Shown<UIWindowDialogCommon>()->Close();
    Settle();

    Pretend("timeZone", "America/Denver");
    Pretend("utcOffsetSeconds", "-25200");
    RestartSave();
    // The device has moved on to Denver, but the change to New York was made a moment ago, so the
    // kept zone must survive the restart.
    EXPECT_EQ(TimeManager::Instance()->GetTimeZoneId(), "America/New_York");
    TapOn("time_zone");
    EXPECT_FALSE(Shown<UITimeZonePopup>());
    EXPECT_TRUE(Shows("once every 7 days"));
}

TEST(UtcOffsetTextTest, HasASignUnlessItIsZero) {
    EXPECT_EQ(UtcOffsetText(32'400), "UTC +09:00");
    EXPECT_EQ(UtcOffsetText(0), "UTC 00:00");
    // 12,600 seconds are three and a half hours. The sign belongs in front of the whole, and the
    // minutes must not carry one of their own.
    EXPECT_EQ(UtcOffsetText(-12'600), "UTC -03:30");
}

} // namespace
} // namespace game
