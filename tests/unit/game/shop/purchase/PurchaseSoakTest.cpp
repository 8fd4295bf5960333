// Random lives of a customer: the line breaks, payments wait for days, another device takes the session, the store's
// products are renamed, and the server's owner brings backups back. In the end each payment has brought its goods,
// once.

#include "app/standins/StoreLedger.h"
#include "app/standins/StoreStandIn.h"
#include "engine/core/Json.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/MailRequests.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/tables/rows/ShopRows.h"
#include "server/Restoring.h"
#include "support/AccountTest.h"
#include "support/Soak.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

constexpr int kFiftyDiamonds = 101;
constexpr int kDiamondsWithBonus = 102;
constexpr int kWelcomeBasket = 601;
constexpr int kQuietMonth = 701;

/// Exists before the server that keeps its data there.
struct ServersMachine {
    TemporaryFolder data;
    TemporaryFolder backups;
};

// Bases are built in the order they are listed and destroyed in reverse. The folders thus exist
// when AccountTest receives the path, and they go only after AccountTest has. Swapping the two
// would pass on a folder that isn't built yet.
class Customer : ServersMachine, public AccountTest {
public:
    explicit Customer(uint64_t seed)
        : AccountTest({.content = ContentFolders(), .dataFolder = data.Where()}), mRandom(seed) {
        Account().ChooseSaveBy([this](const auto&, const auto& choose) {
            // Range() leaves out its upper end for integers, as the array indexes below need, so
            // this is an even choice. The goods must come whichever save is kept.
            choose(mRandom.Range(0, 2) == 0 ? SaveSync::Keep::Mine : SaveSync::Keep::Servers);
        });
        LogIn();
        RequestAccountLink(mName, {});
        TickFor(1);
        StartStore();
    }

    void Live() {
        constexpr int kSteps = 40;
        // Buy stands here twice and so comes up in 2 of 12 draws, the others in 1 of 12.
        static constexpr void (Customer::* kDeeds[])() = {
            &Customer::Buy,         &Customer::Buy,         &Customer::Ask,
            &Customer::LoseFrame,   &Customer::StartStore,  &Customer::LetPass,
            &Customer::StopOrStart, &Customer::PlayOnPhone, &Customer::RenameProducts,
            &Customer::BackUp,      &Customer::Restore,     &Customer::OpenMails};
        for (int step = 0; step < kSteps; ++step) {
            (this->*kDeeds[mRandom.Range(0, static_cast<int>(std::size(kDeeds)))])();
            TickFor(mRandom.Range(0.0f, 3.0f));
        }
        Recover();
        ExpectGoodsOfEachPayment();
    }

private:
    // The base class leaves this pure virtual. Defining it lets the soak build a Customer by hand,
    // with its own seed.
    void TestBody() override {}

    void Connect() {
        if (!Server().IsRunning()) Server().Start();
        if (GameAccountManager::IsLogout()) LogIn();
        EXPECT_TRUE(TickUntil(GameAccountManager::IsLogging, 30));
    }

    void StartStore() {
        UIStoreStandIn::Install();
        InAppPurchaseManager::Instance()->Initialize();
    }

    // Reads the ledger's running count from its file, or 0 before there is a file. The count
    // serves to tell whether a tap made a payment.
    static int64_t PaymentsEver() {
        const Result<std::string> ledger = ReadFile(Engine::Get().PlayerFolder() / "store.json");
        return ledger ? FromJson<app::LedgerPages>(*ledger, "")->made : 0;
    }

    void Pay(std::string_view button) {
        constexpr std::array kProducts{kFiftyDiamonds, kDiamondsWithBonus, kWelcomeBasket, kQuietMonth};
        const int product = kProducts[static_cast<size_t>(mRandom.Range(0, std::ssize(kProducts)))];
        Connect();
        // A window left from an earlier step could be taken for this purchase's dialog.
        Windows().RemoveAllUI();
        InAppPurchaseManager::Instance()->PurchageItem(*TableStore::GetNullableData<ShopTable>(product), {});
        TickFor(0.7f);
        // A purchase may rightly end without a dialog, for instance when the basket's limit is
        // reached. Nothing was paid then, so nothing is counted.
        if (!Shown<UIStoreStandIn>()) return;
        // In one of four purchases the line changes while the dialog is open. Connect() has just
        // seen to a running server, so this usually stops it.
        if (mRandom.Range(0, 4) == 0) StopOrStart();
        const int64_t before = PaymentsEver();
        Tap(*Shown<UIStoreStandIn>(), button);
        if (PaymentsEver() > before) ++mPaid[product];
    }
    void Buy() { Pay("store_buy"); }
    void Ask() { Pay("store_defer"); }

    void LoseFrame() {
        using enum Fault::Kind;
        // A lost request leaves the server unaware, while a lost answer leaves the client unaware
        // of what the server did. Both have to end in one delivery. The fault waits until its
        // frame comes by, perhaps many steps later.
        constexpr std::array kFrames{"RQBShopBuyPacketBody", "RSBShopBuyPacketBody", "RQMailOpenPacketBody",
                                     "RSMailOpenPacketBody"};
        constexpr std::array kKinds{Lose, Cut, Crash};
        Server().FailOnce(kFrames[static_cast<size_t>(mRandom.Range(0, std::ssize(kFrames)))],
                          {kKinds[static_cast<size_t>(mRandom.Range(0, std::ssize(kKinds)))]});
    }
    // Between 1 and 39 days, enough to cross into another month.
    void LetPass() { SetDate(Now() + mRandom.Range(1, 40) * kDay); }
    void StopOrStart() {
        if (Server().IsRunning()) Server().Stop();
        else Server().Start();
    }
    void PlayOnPhone() {
        if (!Server().IsRunning()) return;
        mPhone.Use(Server().Connect(fmt::format("ws://here{}", kSocketPath)));
        mPhone.LogIn(
            {.loginType = static_cast<int16_t>(mName.authType), .uid = mName.userId, .pin = mName.accessToken});
        TickFor(1);
        // Takes the session back from the phone.
        LogIn();
    }
    void RenameProducts() {
        // Works as a switch: the first call renames the products, the next one gives them their
        // names back.
        for (ShopTable& row : Server().Content().shop)
            row.productId_g = row.productId_g == row.productId_i ? "renamed" : row.productId_i;
    }

    void BackUp() {
        // There is one backup at a time, so Restore() brings back the latest.
        std::filesystem::remove(backups / "night.db");
        EXPECT_TRUE(server::Database::OpenToRead(data / "players.db")->CopyTo(backups / "night.db"));
    }
    void Restore() {
        if (!std::filesystem::exists(backups / "night.db")) return;
        Server().Stop();
        // Puts another store in place of the one in the data folder, so that the server's own no
        // longer uses the files that the backup is about to replace. Purchases booked after the
        // backup are missing from it and have to be brought again from the ledger.
        Server().Stored() = std::move(*server::Store::Open({}));
        const Result<std::string> restored = server::RestoreBackup(backups / "night.db", data.Where());
        EXPECT_TRUE(restored) << restored.Reason();
        Server().Stored() = std::move(*server::Store::Open(data.Where(), server::Damaged::Refused, mRandom.Next()));
        Server().Start();
    }
    void OpenMails() {
        RequestMailList([](const auto&) { RequestMailOpen(Save().GetMailList(), {}); });
    }

    /// Some of the planned faults come up only now.
    void Recover() {
        // The names come first, since a renamed product can't be delivered. Twenty rounds of at
        // least 15 seconds then leave room for faults that spoil a round.
        for (ShopTable& row : Server().Content().shop) row.productId_g = row.productId_i;
        for (int i = 0; i < 20; ++i) {
            Connect();
            TickFor(15);
            StartStore();
            OpenMails();
        }
    }

    void ExpectGoodsOfEachPayment() {
        const int64_t userKey = LoginState::Current().userKey;
        std::map<int, int> booked;
        for (const auto& purchase : Server().Stored().PurchasesOf(userKey)) ++booked[purchase.productId];
        // Has to stand before the sum below: operator[] adds a zero entry for a product never paid
        // for, and the maps would then differ.
        EXPECT_EQ(booked, mPaid);
        EXPECT_TRUE(app::StoreLedger(Engine::Get().PlayerFolder()).Unconfirmed().empty());
        EXPECT_EQ(Server().Stored().CountUnopenedGoods(userKey), 0);
        // Two purchases of product 101 and one of 102 make 2 * 50 + 250 = 350. The bonus isn't
        // paid for, and the quiet month brings no diamonds.
        EXPECT_EQ(Save().GetCopyDiamondData().paidDiaSum,
                  mPaid[kFiftyDiamonds] * 50 + mPaid[kDiamondsWithBonus] * 250 + mPaid[kWelcomeBasket] * 100);
    }

    Random mRandom;
    const AuthUserInfo mName = Identity(LoginType::Facebook, "maple");
    WirePlayer mPhone{"phone"};
    std::map<int, int> mPaid;
};

TEST(PurchaseSoakTest, EachPaymentBringsItsGoodsOnce) {
    const int lives = IsSoak() ? 500 : 5;
    for (int seed = FirstSeed(); seed < FirstSeed() + lives; ++seed) {
        SCOPED_TRACE(seed);
        Customer(static_cast<uint64_t>(seed)).Live();
        // Stops at the first life that fails, so that the trace names its seed.
        if (testing::Test::HasFailure()) break;
    }
}

} // namespace
} // namespace game
