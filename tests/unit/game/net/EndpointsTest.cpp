/*
 * Calls the game's request functions one at a time against a scripted server and looks at both
 * ends: the packets the server recorded and the save, dialogs and files the answer leaves behind.
 * A request has to be ticked before the server has it, and an answer has to be ticked before the
 * game acts on it, so the order in each test is ask, tick, answer, tick. Callbacks write short
 * words into a diary, which the tests compare as one string. Where something must outlast a crash,
 * the save is restarted before it is read.
 */
#include "game/frame/SystemManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WebTextures.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/MailRequests.h"
#include "game/net/requests/UserRequests.h"
#include "game/protocol/MailBodies.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/BusyDisk.h"
#include "support/LinkTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class LinkEndpoints : public LinkTest {
protected:
    LinkEndpoints() {
        SystemManager::Instance()->Initialize();
        LogIn();
    }

    // Goes through a real file so that the bytes are what the engine's own PNG writer makes of
    // this size. They are copied into the string before the temporary folder goes.
    static std::string Png(int width, int height) {
        const TemporaryFolder folder;
        EXPECT_TRUE(Image::Filled(width, height, {1, 2, 3, 255}).SavePng(folder / "a.png"));
        return *ReadFile(folder / "a.png");
    }
    // Sums up the download in one word: the width in pixels, or "none" if the callback gets no
    // texture. It waits a single tick, so a callback that came later would give an empty string,
    // which matches neither.
    std::string WidthOf(std::string_view fileName) {
        RequestTextureURL(fileName,
                          [this](const auto& texture) { Note(texture ? std::to_string(texture->Width()) : "none")(); });
        Tick();
        return TakeDiary();
    }
};

TEST_F(LinkEndpoints, ALoginTravelsBareAndOnlyAFirstOneShowsTheAccountsDialog) {
    // The fixture has logged in already. Clearing that state makes this login start without a
    // player.
    LoginState::Set({});
    RequestLogin({}, AuthUserInfo{LoginType::GooglePlay, "mia"}, Relogin::Yes, NoteAnswer("again"));
    Tick();
    // The data is read directly as the login packet, with no envelope around it.
    const RQLoginPacket sent = *FromMessagePack<RQLoginPacket>(Server().requests.at(0).data);
    EXPECT_EQ(sent.udid, Device::Get().Facts().id);
    // The device goes first as type 1 with an empty uid, and the Google account travels beside it
    // as link type 3 with the id "mia".
    EXPECT_EQ(std::tie(sent.loginType, sent.uid, sent.linkType, sent.linkUid, sent.relogin),
              std::tuple(1, "", 3, "mia", 1));
    // Code 1002 ends no session here because this was a relogin. The same code ends it below,
    // after a first login, and the callback hears of it both times.
    Server().Answer(RSLoginPacketBody{.relogin = 1}, {1002});
    Tick();
    EXPECT_THAT(SessionEnds(), ElementsAre());

    RequestLogin({}, {}, Relogin::No, NoteAnswer("first"));
    Tick();
    Server().Answer(RSLoginPacketBody{}, {1002});
    Tick();
    EXPECT_THAT(SessionEnds(), ElementsAre(SessionEnd::Refused));
    EXPECT_EQ(TakeDiary(), "again:1002 first:1002");
}

TEST_F(LinkEndpoints, ASearchNeedsAnIdForEveryIdentityButTheDevice) {
    RequestAccountFind({}, NoteAnswer("empty"));
    // Type 2 with an empty id spoils the whole search, even though the device entry beside it
    // would do alone.
    RequestAccountFind({{1, ""}, {2, ""}}, NoteAnswer("nameless"));
    RequestAccountFind({{1, ""}}, {});
    Tick(2);
    EXPECT_EQ(TakeDiary(), "empty:-100000116 nameless:-100000116");
    // Both bad searches were answered on the device with -100000116, so the valid one is the only
    // one that reached the server.
    ASSERT_EQ(Server().requests.size(), 1);
    // The empty id of type 1 was filled in with the device's own id before sending.
    EXPECT_EQ(FromMessagePack<RQFindLoginPacket>(Server().requests[0].data)->finds.at(0).uid, Device::Get().Facts().id);
}

TEST_F(LinkEndpoints, ANameIsPaidOnceTheServerAgreesAndTheTableTakesWhatTheRequestCarried) {
    using Rq = RQBUserNameChangePacketBody;
    const ContentsConfiguration& contents = *Tables().ContentsConf();
    ASSERT_EQ(contents.nameChangeCost.at(0), static_cast<int>(GoodsType::Diamond));
    const int price = contents.nameChangeCost.at(1);
    Save().AcceptUpload(*Save().BeginUploadAll(), 5);
    // One paid diamond fewer than the price, so that paying has to use up the paid ones and then
    // take from the 500 others.
    Save().AddDiamondCount(price - 1, Paid::Yes);
    Save().AddDiamondCount(500);
    const int64_t before = Save().GetDiamondCount();
    const auto rename = [&](const std::string& name, RSPacketBase envelope) {
        RequestUserNameChange(name, {});
        TickFor(0.6f);
        // The answer says that the free changes are used up, so that the next rename after "Free"
        // has a price.
        Server().Answer(RSUserNameChangePacketBody{static_cast<int16_t>(contents.nameChangeFreeCount), name}, envelope);
    };

    rename("Free", {0, "6"});
    Tick();
    EXPECT_FALSE(Server().LastBody<Rq>().diamond);
    // A refusal must leave both name and diamonds alone, which shows that nothing is taken when
    // the request goes out.
    rename("Refused", {2010});
    Tick();
    EXPECT_EQ(Save().GetUserName(), "Free");
    EXPECT_EQ(Save().GetDiamondCount(), before);

    rename("Paid", {0, "7"});
    // This diamond arrives after the request was filled but before its answer is handled. With a
    // price of 100 and 599 diamonds before, the request carries 499, the player ends with 500, and
    // the table keeps the 499 that the server was told.
    Save().AddDiamondCount(1);
    Tick();
    const DiaTabData sent = Server().LastBody<Rq>().diamond.value();
    EXPECT_EQ(std::tie(sent.diamond, sent.paidDia, sent.usedDia), std::tuple(before - price, 0, price));

    // Reading after a restart proves that the name, the balance and the new id 7 were all stored,
    // not just held in memory.
    RestartSave();
    EXPECT_EQ(Save().GetUserName(), "Paid");
    EXPECT_EQ(Save().GetDiamondCount(), before - price + 1);
    EXPECT_EQ(Save().GetTableSID(), 7);
    EXPECT_EQ(Save().TableCache().inventoryCache.diamond.diamond, before - price);
}

TEST_F(LinkEndpoints, AMailsGoodsCountOnceThoughItsRequestIsFilledAnew) {
    const Mail mail{.itemId = static_cast<int>(GoodsType::Gold), .quantity = 100, .id = 5};
    Save().SetMailList({mail});
    TimeManager::Instance()->SetRealServerTime(kStartTime);
    {
        // While the disk is busy the request is filled but can't leave. Clearing its change mark
        // then forces it to be filled a second time once the disk is free.
        BusyDisk disk;
        RequestMailOpen({mail}, {});
        Tick();
        Save().GameCache().changeMarks.clear(); // Something else has settled the last change.
    }
    Tick(3);
    // The body holds the present gold plus 100. Had the second filling counted the mail again, it
    // would be plus 200.
    EXPECT_EQ(Server().LastBody<RQMailOpenPacketBody>().gold->gold, Save().GetGoldCount() + 100);
}

TEST_F(LinkEndpoints, GoodsThatAnAnswerBringsOutlastACrashWhetherOrNotItNamesANewId) {
    using Rq = RQMailListPacketBody;
    using Rs = RSMailListPacketBody;
    Save().AcceptUpload(*Save().BeginUploadAll(), 5);
    // The three ids stand for no id, the one the table already has, and a new one. Each round
    // takes its own starting gold, so each must add exactly 7.
    for (const std::string id : {"", "5", "6"}) {
        const int64_t before = Save().GetGoldCount();
        Web().Request<Rq, Rs>(Rq{}, [](const RSCallBackData<Rs>& answer) {
            Save().UpdateGameCache(answer.syncId, [] { Save().AddItem(GoodsType::Gold, 7); });
        });
        TickFor(0.6f);
        Server().Answer(Rs{}, {0, id});
        Tick();
        RestartSave();
        EXPECT_EQ(Save().GetGoldCount(), before + 7) << "with the id \"" << id << '"';
    }
}

TEST_F(LinkEndpoints, TheServersZoneIsKeptOnceItHasAnswered) {
    ASSERT_TRUE(Save().SetTimeZone("Asia/Seoul"));
    RequestUserTimeZone("Asia/Seoul", {});
    Tick();
    // Setting the zone on the device isn't enough: the two count as equal only after the server's
    // answer has been handled.
    EXPECT_FALSE(Save().IsEqualServerTimeZone());
    Server().Answer(RSUserTimeZonePacketBody{9 * 3600, "Asia/Seoul"});
    Tick();
    EXPECT_TRUE(Save().IsEqualServerTimeZone());
}

TEST_F(LinkEndpoints, PicturesAreKeptOnTheDeviceUnlessTheyOrTheirNamesAreUnfit) {
    const std::string repository = GameConfiguration::Current().GetResourcePatchUrl("img");
    const Path folder = GetEngine().PlayerFolder() / "texture";
    // The first two have sound pictures under unfit names, the rest have fit names but are too
    // small, too wide or no picture at all. The server does offer each of them, so "none" can't
    // come from a failed download.
    const std::pair<std::string, std::string> unfit[] = {{"../up.png", Png(20, 20)},
                                                         {".hidden", Png(20, 20)},
                                                         {"tiny.png", Png(8, 100)},
                                                         {"wide.png", Png(5000, 1)},
                                                         {"text.png", "<html>"}};
    for (const auto& [name, bytes] : unfit) {
        Server().pages[repository + name] = bytes;
        EXPECT_EQ(WidthOf(name), "none") << name;
    }
    // Not even the folder may have been made, so nothing unfit was written anywhere in it.
    EXPECT_FALSE(std::filesystem::exists(folder));

    // A damaged file under the right name must not be used. It has to give way to the server's
    // picture.
    ASSERT_TRUE(WriteFile(folder / "news.png", "broken"));
    Server().pages[repository + "news.png"] = Png(20, 10);
    EXPECT_EQ(WidthOf("news.png"), "20");
    // With the server out of reach the picture can only come from what was kept.
    Server().isReachable = false;
    EXPECT_EQ(WidthOf("news.png"), "20");
}

TEST_F(LinkEndpoints, AFeaturesErrorPopupPassesTheClickOnAndAnUnknownCodeConfirmsAtOnce) {
    const auto note = [this](DialogButtonClickType click) {
        Note(click == DialogButtonClickType::Confirm ? "yes" : "no")();
    };
    // No popup opens for this code, so the callback gets its "yes" straight away. The second popup
    // is closed with the back key and gives the "no".
    EXPECT_FALSE(UIUtils::WebErrPopup(static_cast<ResponseError>(2015), note));
    EXPECT_TRUE(UIUtils::WebErrPopup(ResponseError::UNAVAILABLE_NICKNAME, note));
    Settle();
    EXPECT_TRUE(Shows("[2010]"));
    PressBack();
    Settle();
    EXPECT_EQ(TakeDiary(), "yes no");
}

} // namespace
} // namespace game
