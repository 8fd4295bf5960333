/*
 * Tests the notice board from stored banners to what a tap on one does. A window test puts a
 * single banner into the save's cache, opens the board and looks at row 0, or taps it and reads
 * the opened browser address or the requested screen. The fixture sets the clocks and the
 * configuration, and Serve supplies pictures, so results don't depend on the machine's time or a
 * network. Frames have to pass before loading and closing show their effect.
 */
#include "game/help/UIBoardWindow.h"

#include "engine/render/Texture.h"
#include "engine/ui/Picture.h"
#include "game/frame/TimeManager.h"
#include "game/help/Notices.h"
#include "game/help/UIScrollItemBoard.h"
#include "game/tables/LocailManager.h"
#include "game/ui/UIServices.h"
#include "support/LinkTest.h"

namespace game {
namespace {

constexpr int64_t kThirtyDays = 2'592'000;

class UIBoardWindowTest : public LinkTest {
protected:
    UIBoardWindowTest() {
        // The device clock has to be set first, because the server time is taken from it and both
        // agree until a test moves one.
        Clock::Get().PretendUtc(1'800'000'000'000);
        TimeManager::Instance()->SetRealServerTime(Now());
        GameConfiguration::Current().SetDomainAndVesionCheck(SoundInfo());
    }

    static int64_t Now() { return TimeManager::DeviceTime(); }

    UIBoardWindow* OpenWith(BannerData banner) {
        // A banner whose end is 0 would already be over, so it gets one 1000 seconds ahead. Tests
        // can thus leave out the end when it doesn't matter to them.
        if (banner.end == 0) banner.end = Now() + 1000;
        Save().GameCache().eventCache.bannerDatas = {banner};
        return UIBoardWindow::Open();
    }

    // Puts a blank PNG at the address where the game looks for its pictures. The width is what
    // later tells one picture from another.
    void Serve(const std::string& name, int width) {
        const TemporaryFolder folder;
        ASSERT_TRUE(Image::Filled(width, 2, {}).SavePng(folder / name));
        Server().pages[GameConfiguration::Current().GetResourcePatchUrl("img") + name] = *ReadFile(folder / name);
    }
};

TEST(NoticesTest, OnlyRunningBannersShowByPriorityThenBeginThenName) {
    const std::vector<BannerData> banners{{.name = "d", .priority = 2, .begin = 1, .end = 11},
                                          {.name = "a", .priority = 1, .begin = 9, .end = 11},
                                          {.name = "c", .priority = 1, .begin = 1, .end = 11},
                                          {.name = "b", .priority = 1, .begin = 1, .end = 11},
                                          {.name = "over", .begin = 1, .end = 10},
                                          {.name = "early", .begin = 10, .end = 11}};
    // At time 10 both borders are shut: over ends at 10, early begins at 10, and neither shows.
    // Priority 1 comes before 2, and b and c with begin 1 come before a with 9, which gives bcad.
    std::string order;
    for (const BannerData& banner : RunningBanners(banners, 10)) order += banner.name;
    EXPECT_EQ(order, "bcad");
}

TEST_F(UIBoardWindowTest, StaysShutWithNothingToShowAndTellsTheTimeOfTheLastThirtyDays) {
    EXPECT_FALSE(OpenWith({.end = Now() - 1}));
    EXPECT_TRUE(PartOf(*OpenWith({.end = Now() + kThirtyDays}), "0/time_tag").IsActiveSelf());
    EXPECT_FALSE(PartOf(*OpenWith({.end = Now() + kThirtyDays + 1}), "0/time_tag").IsActiveSelf());
}

TEST_F(UIBoardWindowTest, TheServersClockDecidesWhatRuns) {
    // The server is 2000 seconds ahead, so a banner with 1000 seconds left on the device is
    // already over.
    TimeManager::Instance()->SetRealServerTime(Now() + 2000);
    EXPECT_FALSE(OpenWith({.end = Now() + 1000}));
}

TEST_F(UIBoardWindowTest, ATapFollowsTheActionInThePlayersLanguage) {
    using enum SystemLanguage;
    const struct {
        SystemLanguage language;
        std::string name;
        int16_t action;
        std::string browser;
    } kCases[] = {{English, "", 7, ""},
                  {Spanish, "", 1, "http://en"},
                  {Japanese, "", 1, "http://jp"},
                  {Japanese, "", 3, "http://kr"},
                  {Korean, "bn_coupon", 1, "http://kr?name=THUrbWk=&lang=ko"},
                  {Portuguese, "bn_coupon", 1, "http://en?name=THUrbWk=&lang=en"}};
    Save().GameCache().userCache.user.name = "Lu mi";
    // The case that opens nothing runs first, before there is any address to read. Action 1 picks
    // the link by language, with the English one for Spanish and Portuguese, action 3 gives the
    // Korean one even in Japanese, and bn_coupon gets the player's name and language appended.
    for (const auto& [language, name, action, browser] : kCases) {
        LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::ForThisRun);
        const UIBoardWindow& board = *OpenWith(
            {.name = name, .action = action, .linkKr = "http://kr", .linkJp = "http://jp", .linkEn = "http://en"});
        Settle();
        Tap(board, "0");
        EXPECT_EQ(Device::Get().LastOpenedAddress(), browser);
    }
}

TEST_F(UIBoardWindowTest, AScreenOpensOnceAndOnlyAfterTheBoardHasGone) {
    struct Noting : UIServices {
        void OpenShortcut(Shortcuts target) override { opened.push_back(target); }
        std::vector<Shortcuts> opened;
    };
    auto services = std::make_unique<Noting>();
    // Taken before the move, which empties the pointer but leaves the object in place, so the
    // reference holds for as long as the services stay installed.
    const std::vector<Shortcuts>& opened = services->opened;
    UIServices::Install(std::move(services));

    const UIBoardWindow& board = *OpenWith({.action = 2, .linkEn = "MAIL"});
    Settle();
    Tap(board, "0");
    EXPECT_TRUE(opened.empty());
    Settle();
    UIBoardWindow::Open()->Close();
    Settle();
    EXPECT_THAT(opened, testing::ElementsAre(Shortcuts::MAIL));
}

TEST_F(UIBoardWindowTest, ARowShowsOnlyAFitPictureOfTheBannerThatItHoldsNow) {
    Serve("fit.png", 20);
    Serve("wide.png", 30'000);
    Server().pages[GameConfiguration::Current().GetResourcePatchUrl("img") + "text.png"] = "no picture";
    const UIBoardWindow& board = *OpenWith({});
    auto& row = PartOf(board, "0").Get<UIScrollItemBoard>();
    const auto showsPictureAfter = [&](std::initializer_list<std::string> pictures) {
        // No frame passes between the banners, so with fit.png and then an empty name the first
        // picture can only arrive late and must not show in the row of the second banner.
        for (const std::string& picture : pictures) row.SetInfo({.bannerEn = picture}, {});
        Settle();
        return PartOf(row, "banner").IsActiveSelf();
    };
    EXPECT_FALSE(showsPictureAfter({"fit.png", ""}));
    EXPECT_TRUE(showsPictureAfter({"fit.png"}));
    EXPECT_FALSE(showsPictureAfter({"wide.png"}));
    EXPECT_FALSE(showsPictureAfter({"text.png"}));
}

TEST_F(UIBoardWindowTest, APictureComesInThePlayersLanguageOrElseInEnglish) {
    Serve("sale_en.png", 20);
    Serve("sale_es.png", 30);
    // Spanish has its own file, 30 wide. Nothing is served for Portuguese, so it ends with the
    // English one, 20 wide.
    for (const auto& [language, width] : {std::pair(SystemLanguage::Spanish, 30), {SystemLanguage::Portuguese, 20}}) {
        LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::ForThisRun);
        const UIBoardWindow& board = *OpenWith({.bannerEn = "sale_en.png"});
        Settle();
        const SceneObject& banner = PartOf(board, "0/banner");
        ASSERT_TRUE(TickUntil([&banner] { return banner.IsActiveSelf(); })) << width;
        EXPECT_EQ(banner.Get<TexturePicture>().GetTexture()->Width(), width);
    }
}

} // namespace
} // namespace game
