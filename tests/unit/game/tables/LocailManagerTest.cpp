/*
 * Checks which language and which fonts the game takes from the device, from the player's stored
 * choice and from the font table. StartOn overrides the device's language and initializes the
 * manager again, as a fresh start would. Texts and fonts only follow once the content is reloaded.
 */
#include "game/tables/LocailManager.h"

#include "engine/device/Device.h"
#include "game/frame/UIEvent.h"
#include "game/tables/TextIds.h"
#include "support/GameTest.h"

namespace game {
namespace {

class LocailManagerTest : public GameTest {
protected:
    static LocailManager& Locale() { return *LocailManager::Instance(); }
    static std::string_view TitleFont() { return LocailManager::GetTitleFont().First()->Name(); }

    static void StartOn(std::string_view deviceLanguage) {
        ASSERT_TRUE(Device::Get().Override("language", deviceLanguage));
        Locale().Initialize();
    }
};

TEST_F(LocailManagerTest, FollowsTheDeviceUntilThePlayerChooses) {
    // The script outweighs the region: zh-Hans-HK is cn, though zh-HK is tw. Language codes are
    // compared whole, so "kok" is not taken for "ko" and falls to English like the other unknown
    // ones.
    const std::pair<const char*, const char*> cases[] = {
        {"ko", "kr"},    {"ja-JP", "jp"}, {"zh-Hans-HK", "cn"}, {"zh-CN", "cn"}, {"zh", "tw"}, {"zh-HK", "tw"},
        {"es-MX", "es"}, {"pt-BR", "pt"}, {"de-DE", "en"},      {"kok", "en"},   {"", "en"},
    };
    for (const auto& [tag, code] : cases) {
        StartOn(tag);
        EXPECT_EQ(Locale().GetCountryCode(), code) << tag;
    }
    Locale().ChangeLanguage(SystemLanguage::Japanese, LocailManager::Choice::Remember);
    // The device alone would give "kr" here; the remembered choice goes first.
    StartOn("ko");
    EXPECT_EQ(Locale().GetCountryCode(), "jp");
}

TEST_F(LocailManagerTest, TextsAndFontsFollowTheLanguageAndAnUnknownOneIsEnglish) {
    StartOn("ja");
    ReloadContent();
    EXPECT_EQ(TextTables::GetText(TextId::JustNow), "たった今");
    EXPECT_EQ(TitleFont(), "mplus");

    // A stored number that is no supported language also goes before the device, and ends in
    // English, not in Japanese.
    LocailManager::SetPrefsLanguageType(SystemLanguage{15});
    StartOn("ja");
    ReloadContent();
    EXPECT_EQ(TextTables::GetText(TextId::JustNow), "Just now");
    EXPECT_EQ(TitleFont(), "jua");
}

TEST_F(LocailManagerTest, WithoutAFontOfItsOwnARoleHasTheFallback) {
    AddContent("fonts/roles.txt", "Fallback noto_kr");
    // The font "gone" can't be found, so title and description use the fallback. The number font
    // has a file of its own and keeps it.
    AddContent("tables/font.csv", "index,font_label,font,font_num\n3,none,gone,mplus.otf\n");
    ReloadContent();
    EXPECT_EQ(TitleFont(), "noto_kr");
    EXPECT_EQ(LocailManager::GetDecriptionFont().First()->Name(), "noto_kr");
    EXPECT_EQ(LocailManager::GetNumberFont().First()->Name(), "mplus");
}

TEST_F(LocailManagerTest, AnnouncesNewFontsOnlyWhenAsked) {
    struct Label : Referable {
        void Relabel() { ++times; }
        int times = 0;
    } label;
    UIEvent::AddEvent<EventLangueChange, &Label::Relabel>(label);
    // The fonts are loaded in both calls; only the second tells the listeners.
    Locale().LoadFont(LocailManager::Announce::No);
    EXPECT_EQ(label.times, 0);
    Locale().LoadFont(LocailManager::Announce::Yes);
    EXPECT_EQ(label.times, 1);
}

} // namespace
} // namespace game
