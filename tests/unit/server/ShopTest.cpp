/*
 * Sends purchases, openings, draws and coupons as players would, then checks the answer's code and
 * the mails that the server has stored. Buy signs the player's envelope and asks in one go; tests
 * about signatures, or about buying for somebody else, call Sign and Ask apart. Offers are changed
 * in place through server->Content(), so that a row can be renamed, limited or removed between two
 * requests. Time passes only where a test adds to `now`.
 */
#include "game/protocol/ShopBodies.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::ElementsAre;
using testing::Pair;

constexpr int kDiamonds = 102; ///< 250, and 25 more.
constexpr int kBasket = 601;   ///< A package that is sold once.

class ServerShopTest : public ServerTest {
protected:
    // Receipt and transaction are the same text, which is what the server accepts while
    // isDevelopment is set; "forged" beside "t" is refused below. The store's name follows from
    // the row: 102 gives "lumi.102".
    static RQShopBuyBasePacketBody Paid(int productId, const std::string& orderId) {
        return {kAndroidStore, productId, fmt::format("lumi.{}", productId), orderId, orderId};
    }
    // The signature covers the user who is to get the goods, not the one who sends the request,
    // and it covers one product. It has to be made anew when either changes.
    void Sign(WirePlayer& player, int64_t payUser, int productId) const {
        player.envelope.sig = PurchaseSignature(std::to_string(payUser), productId, server->Content().signingKey);
    }
    auto Buy(WirePlayer& player, const RQShopBuyBasePacketBody& purchase) const {
        Sign(player, player.envelope.userKey, purchase.productId);
        return player.Ask<RSBShopBuyPacketBody>(RQBShopBuyPacketBody{purchase});
    }
    ResponseError Check(int productId) { return ann.Ask<RSShopBuyCheckBody>(RQShopBuyCheckBody{productId}).code; }
    static ResponseError Redeem(WirePlayer& player, std::string code) {
        return player.Ask<RSCouponUsePacketBody>(RQCouponUsePacketBody{std::move(code)}).code;
    }
    // Refers to the live row, so an assignment changes what the server sells. The row must exist,
    // as the result of the search is used unchecked.
    ShopTable& Row(int index) { return *std::ranges::find(server->Content().shop, index, &ShopTable::index); }

    /// Item and quantity of each mail.
    std::vector<std::pair<int, int>> GoodsFor(const WirePlayer& player) const {
        std::vector<std::pair<int, int>> goods;
        for (const Mail& mail : MailboxOf(player)) goods.emplace_back(mail.itemId, mail.quantity);
        return goods;
    }
};

TEST(PurchaseSignatureTest, IsTheHmacOfUserAndProduct) {
    // printf 1234.5 | openssl dgst -sha256 -hmac key -binary | base64
    EXPECT_EQ(PurchaseSignature("1234", 5, "key"), "Wd8AeWJ6Cmv1dm9tvWrKEE0gENpsnPEhHY4YrekLktw=");
    EXPECT_EQ(PurchaseSignature("", 5, "key"), "");
}

TEST_F(ServerShopTest, ATransactionIsBookedOnceWhoeverSendsIt) {
    const auto [code, bought] = Buy(ann, Paid(kDiamonds, "t1"));
    ASSERT_EQ(code, NONE);
    EXPECT_EQ(bought.isFirstPay, 1);
    // The 25 on top do not count as paid, although the mail carries all 275.
    EXPECT_EQ(bought.mail.paidQty, 250);

    WirePlayer bob = LoggedIn("bob-device");
    // The transaction alone decides: bob gets the same refusal as ann, and no goods, although he
    // never bought anything.
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t1")).code, ALREADY_PURCHASED);
    EXPECT_EQ(Buy(bob, Paid(kDiamonds, "t1")).code, ALREADY_PURCHASED);
    EXPECT_THAT(GoodsFor(bob), ElementsAre());

    // Ten years and another login later the mail is still there unchanged, so what was paid for
    // does not run out.
    now += 3650 * kDay;
    LogIn(ann);
    EXPECT_THAT(MailboxOf(ann), testing::Contains(bought.mail));
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t2")).body.isFirstPay, 0);
}

TEST_F(ServerShopTest, ABadPurchaseGetsItsCodeAndChangesNothing) {
    // These two changes make the rows for the cases below: 101 now names an item that is missing,
    // and the basket's package loses its contents. Both come before the snapshot, which would
    // otherwise differ because of them.
    Row(101).itemId = 777777;
    std::erase_if(server->Content().packages,
                  [&](const PackageTable& row) { return row.index == Row(kBasket).itemId; });
    const std::string endless(10'000, 'x');
    const struct {
        const char* what;
        RQShopBuyBasePacketBody purchase;
        ResponseError code;
    } kCases[] = {
        {"no such row", Paid(999, "t"), NO_PRODUCT},
        {"a row that is sold for diamonds", Paid(203, "t"), NO_PRODUCT},
        {"a row that names a missing item", Paid(101, "t"), NO_PRODUCT},
        {"a package without contents", Paid(kBasket, "t"), NO_PRODUCT},
        {"a forged receipt", {kAndroidStore, kDiamonds, "lumi.102", "forged", "t"}, INVALID_RECEIPT},
        {"what the store calls a cheaper product", {kAndroidStore, kDiamonds, "lumi.101", "t", "t"}, NO_PRODUCT},
        {"another store", {2, kDiamonds, "lumi.102", "t", "t"}, INVALID_RECEIPT},
        {"no transaction", Paid(kDiamonds, ""), INVALID_RECEIPT},
        {"an endless one", Paid(kDiamonds, endless), INVALID_RECEIPT},
    };
    // Compared once after all the refusals, so that a trace left by any of them shows. Most cases
    // share the transaction "t", and the last line makes sure that none of them has booked it.
    const std::string before = AllStoredOf(ann);
    for (const auto& [what, purchase, code] : kCases) EXPECT_EQ(Buy(ann, purchase).code, code) << what;

    // Signed for 101 but sent with 102: otherwise a signature for one product would do for
    // another.
    Sign(ann, ann.envelope.userKey, 101);
    EXPECT_EQ(ann.Ask<RSBShopBuyPacketBody>(RQBShopBuyPacketBody{Paid(kDiamonds, "t")}).code, SIGNATURE_FAIL);
    // From here on the receipt that passes in the other tests is refused, because it counts in
    // development only.
    server->Content().isDevelopment = false;
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t")).code, INVALID_RECEIPT);
    EXPECT_EQ(AllStoredOf(ann), before);
    EXPECT_FALSE(server->Stored().IsBooked("t"));
}

TEST_F(ServerShopTest, AnothersPurchaseGoesToItsOwnerUnderTheOwnersSignature) {
    WirePlayer bob = LoggedIn("bob-device");
    const RQShopBuyOtherPacketBody request{Paid(kDiamonds, "t"), std::to_string(bob.envelope.userKey)};
    // Ann signs for herself first. The request names bob as the owner, so the same purchase passes
    // only once the signature is made for his key.
    Sign(ann, ann.envelope.userKey, kDiamonds);
    EXPECT_EQ(ann.Ask<RSShopBuyOtherPacketBody>(request).code, SIGNATURE_FAIL);
    Sign(ann, bob.envelope.userKey, kDiamonds);
    EXPECT_EQ(ann.Ask<RSShopBuyOtherPacketBody>(request).code, NONE);
    EXPECT_THAT(GoodsFor(bob), ElementsAre(Pair(6, 275)));
    EXPECT_THAT(GoodsFor(ann), ElementsAre());
}

TEST_F(ServerShopTest, NobodyIsGivenWhatTheyWouldNeverFind) {
    // Kept before the logins below, after which ann's envelope speaks for another account.
    const int64_t left = ann.envelope.userKey;
    const auto buyForWhoWasHere = [&] {
        Sign(ann, left, kDiamonds);
        const RQShopBuyOtherPacketBody request{Paid(kDiamonds, "t"), std::to_string(left)};
        return ann.Ask<RSShopBuyOtherPacketBody>(request).code;
    };
    WirePlayer bob = LoggedIn("bob-device");
    Link(bob, "bob");
    LogIn(ann, SocialLogin("bob"));
    EXPECT_EQ(buyForWhoWasHere(), USER_NOT_FOUND) << "a guest's only device has loaded another game";

    // Takes the device back to the guest's game and links it to a name. When the device leaves
    // again, the account can still be reached by that name, so the purchase is accepted. It is the
    // same transaction "t" as before, which shows that the refusal did not book it.
    LogIn(ann, {.loginType = 1, .saveOf = left});
    Link(ann, "ann");
    LogIn(ann, SocialLogin("bob"));
    EXPECT_EQ(buyForWhoWasHere(), NONE) << "who has a name comes back";
}

TEST_F(ServerShopTest, AFloodOfPurchasesEndsAndLeavesItsVictimRoomToBuy) {
    WirePlayer bob = LoggedIn("bob-device");
    int orders = 0;
    // Each call takes a new order number, so that no refusal here is one for a repeated
    // transaction. Ann buys for herself, anyone else buys for her, and both are signed for her
    // key.
    const auto buyForAnn = [&](WirePlayer& sender) {
        Sign(sender, ann.envelope.userKey, kDiamonds);
        const RQShopBuyBasePacketBody paid = Paid(kDiamonds, fmt::format("t{}", ++orders));
        const RQShopBuyOtherPacketBody request{paid, std::to_string(ann.envelope.userKey)};
        return &sender == &ann ? Buy(ann, paid).code : sender.Ask<RSShopBuyOtherPacketBody>(request).code;
    };
    for (int i = 0; i < 100; ++i) ASSERT_EQ(buyForAnn(bob), NONE);
    EXPECT_EQ(buyForAnn(bob), NOT_ALLOWED_ACCESS) << "the game leaves it at the store, and sends it again later";
    // The order refused is "t101". It must stay unbooked, or sending it again later would be
    // answered as already purchased.
    EXPECT_FALSE(server->Stored().IsBooked(fmt::format("t{}", orders)));
    // Ann's own purchases are counted apart from those that others make for her: she still has her
    // full 100 after bob has used up his.
    for (int i = 0; i < 100; ++i) ASSERT_EQ(buyForAnn(ann), NONE);
    EXPECT_EQ(buyForAnn(ann), NOT_ALLOWED_ACCESS);

    // A new day renews ann's own count, but not bob's: the mails from him that she has not opened
    // still stand against him.
    now += kDay;
    EXPECT_EQ(buyForAnn(bob), NOT_ALLOWED_ACCESS) << "before she has opened those, they would hide her gifts";
    EXPECT_EQ(buyForAnn(ann), NONE);
}

TEST_F(ServerShopTest, ALimitOutlastsUploadsAndReachesTheNextDeviceButWhatIsPaidForIsGiven) {
    EXPECT_EQ(Check(kBasket), NONE);
    ASSERT_EQ(Buy(ann, Paid(kBasket, "t1")).code, NONE);
    // This save carries no purchases. The count has to come from what the server keeps itself, or
    // an upload would clear the limit.
    ASSERT_EQ(UploadAll(ann, 5), NONE);
    now += 400 * kDay;

    EXPECT_EQ(Check(kBasket), PURCHASED_LIMIT);
    // The limit holds at the check, which comes before paying. Once the money is spent the goods
    // are delivered all the same, and the count goes on to 2.
    EXPECT_EQ(Buy(ann, Paid(kBasket, "asked for before")).code, NONE);
    EXPECT_EQ(GoodsFor(ann).size(), 2u);
    const auto limits = ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket{}).body.shop.purchases;
    ASSERT_EQ(limits.size(), 1u);
    EXPECT_EQ(limits[0].productId, kBasket);
    EXPECT_EQ(limits[0].count, 2);
}

TEST_F(ServerShopTest, ABookedOrderIsDoneAlthoughItsOfferHasChangedOrGone) {
    ASSERT_EQ(Buy(ann, Paid(kDiamonds, "t")).code, NONE);
    // The request still says "lumi.102", which no longer fits the row. The answer is
    // ALREADY_PURCHASED and not NO_PRODUCT, so the booking has to be looked up before the offer.
    Row(kDiamonds).productId_g = "lumi.renamed";
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t")).code, ALREADY_PURCHASED);
    server->Content().shop.clear();
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t")).code, ALREADY_PURCHASED);
}

TEST_F(ServerShopTest, AWeeksLimitEndsOnMonday) {
    Row(kDiamonds).limitType = LimitDayType::Week;
    Row(kDiamonds).limitCount = 1;
    ASSERT_EQ(Buy(ann, Paid(kDiamonds, "t1")).code, NONE);
    // Midnight UTC at the start of 8 March: seven days on from Monday 10:00, less the ten hours.
    // The second before it still belongs to the old week.
    const int64_t nextMonday = kMonday + 7 * kDay - 10 * 3600;
    now = nextMonday - 1;
    EXPECT_EQ(Check(kDiamonds), PURCHASED_LIMIT);
    now = nextMonday;
    EXPECT_EQ(Check(kDiamonds), NONE);
}

TEST_F(ServerShopTest, APackageIsUnpackedOnceThoughTheAnswerIsLost) {
    ASSERT_EQ(UploadGold(ann, 5), NONE);
    const Mail parcel = Buy(ann, Paid(kBasket, "t")).body.mail;
    const RQMailOpenPacketBody opening{.mails = {std::to_string(parcel.id)}};
    // The server does the work and only its answer is lost, so the game has to ask again for a
    // parcel that is already unpacked.
    server->FailOnce("RSMailOpenPacketBody", {Kind::Lose});
    ASSERT_EQ(ann.Ask<RSMailOpenPacketBody>(opening).code, NO_ANSWER);
    ASSERT_EQ(UploadAll(ann, 5), NONE);

    EXPECT_EQ(ann.Ask<RSMailOpenPacketBody>(opening).code, MAIL_EXPIRED);
    // Four mails and not eight: the second request has added nothing.
    EXPECT_THAT(GoodsFor(ann), ElementsAre(Pair(6, 100), Pair(10, 1000), Pair(1003, 2), Pair(1011, 2)));
    for (const Mail& mail : MailboxOf(ann)) EXPECT_EQ(mail.expire, kMailNeverExpires);
}

TEST_F(ServerShopTest, WhatWasPaidForIsGivenWhateverThePackageHoldsLater) {
    ASSERT_EQ(UploadGold(ann, 5), NONE);
    const Mail parcel = Buy(ann, Paid(kBasket, "t1")).body.mail;
    // Every count becomes 1 after the purchase. The parcel still yields 100, 1000, 2 and 2, so its
    // contents are settled when it is bought.
    for (PackageTable& package : server->Content().packages) package.count.assign(package.content.size(), 1);
    ASSERT_EQ(ann.Ask<RSMailOpenPacketBody>(RQMailOpenPacketBody{.mails = {std::to_string(parcel.id)}}).code, NONE);
    EXPECT_THAT(GoodsFor(ann), ElementsAre(Pair(6, 100), Pair(10, 1000), Pair(1003, 2), Pair(1011, 2)));
}

TEST_F(ServerShopTest, APackageThatNoGameKnowsAnyMoreIsUnpackedInTheMailbox) {
    ASSERT_EQ(Buy(ann, Paid(kBasket, "t")).code, NONE);
    // Without its item row the parcel could not be shown by a game. Asking for the list is enough
    // to replace it by its four contents, with no request to open it.
    std::erase_if(server->Content().items, [&](const ItemTable& row) { return row.index == Row(kBasket).itemId; });
    EXPECT_EQ(ann.Ask<RSMailListPacketBody>(RQMailListPacketBody()).body.count, 4);
    EXPECT_THAT(GoodsFor(ann), ElementsAre(Pair(6, 100), Pair(10, 1000), Pair(1003, 2), Pair(1011, 2)));
}

TEST_F(ServerShopTest, AParcelOfAFormerServerStaysInTheMailboxWhileNobodyKnowsWhatIsInIt) {
    ASSERT_EQ(UploadGold(ann, 5), NONE);
    // Put into the mailbox without a purchase, so no contents were recorded for it and the package
    // table is the only place to find them. With that gone, opening fails and the parcel is kept
    // instead of used up.
    const Mail parcel = server->AddMail(ann.envelope.userKey, {.itemId = Row(kBasket).itemId, .quantity = 1});
    const auto expectItStays = [&] {
        EXPECT_EQ(ann.Ask<RSMailOpenPacketBody>(RQMailOpenPacketBody{.mails = {std::to_string(parcel.id)}}).code,
                  NO_PRODUCT);
        EXPECT_THAT(MailboxOf(ann), ElementsAre(parcel));
    };
    server->Content().packages.clear();
    expectItStays();
    server->Content().items.clear();
    expectItStays();
}

TEST_F(ServerShopTest, WhatIsOffSaleFailsTheCheckButIsDeliveredIfPaidFor) {
    Row(kDiamonds).onSale = 0;
    EXPECT_EQ(Check(kDiamonds), NO_PRODUCT);
    EXPECT_EQ(Buy(ann, Paid(kDiamonds, "t")).code, NONE);
}

TEST_F(ServerShopTest, TheDrawFollowsTheWeightsOfItsGroup) {
    constexpr int kCostumes = 31;
    server->Content().prizes = {{.shopGroup = kCostumes, .typeItem = 4011, .rating = 1},
                                {.shopGroup = kCostumes, .typeItem = 4012, .rating = 3},
                                {.shopGroup = 1, .typeItem = 1001, .rating = 4}};
    std::map<int, int> drawn;
    for (int i = 0; i < 1000; ++i) ++drawn[ann.Ask<RSShopBuyGacha>(RQShopBuyGacha{kCostumes}).body.itemId];
    // Weight 1 of 1 + 3 makes 250 expected in 1000 draws. The standard deviation is about 14, so
    // bounds 60 away are more than four of them and a chance failure is rare. Item 1001 of the
    // other group must not turn up at all.
    const auto aQuarter = testing::AllOf(testing::Gt(190), testing::Lt(310));
    EXPECT_THAT(drawn, ElementsAre(Pair(4011, aQuarter), Pair(4012, testing::_)));
    EXPECT_EQ(ann.Ask<RSShopBuyGacha>(RQShopBuyGacha{1}).code, NO_PRODUCT);
}

TEST_F(ServerShopTest, ACouponMailsItsGoodsOnceForEachAccount) {
    WirePlayer bob = LoggedIn("bob-device");
    EXPECT_EQ(Redeem(ann, "hellolumi"), NONE);
    LogIn(ann);
    // Case, full-width letters, a byte order mark, zero-width, wide and no-break spaces and a line
    // break make no difference. COUPON_ALREADY_USED proves that the code was recognised; an
    // unknown one would get COUPON_NOT_VALID.
    for (const char* code : {"HELLOLUMI", "ＨＥＬＬＯｌｕｍｉ", "\ufeffHello\u200b\u3000Lumi\u00a0\n"})
        EXPECT_EQ(Redeem(ann, code), COUPON_ALREADY_USED) << code;
    EXPECT_EQ(Redeem(bob, "HELLOLUMI"), NONE);

    server->Content().isDevelopment = false;
    EXPECT_EQ(Redeem(ann, "YESTERDAY"), COUPON_EXPIRED);
    // The last one holds bytes that never occur in UTF-8, and has to be refused like any unknown
    // code.
    for (const std::string& code :
         {std::string("TRYALL"), std::string(), std::string(10'000, 'A'), std::string("\xff\xfe")})
        EXPECT_EQ(Redeem(ann, code), COUPON_NOT_VALID);
    EXPECT_THAT(GoodsFor(ann), ElementsAre(Pair(6, 20)));
}

} // namespace
} // namespace server
