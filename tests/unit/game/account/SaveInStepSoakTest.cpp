#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/net/WebManager.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/files/SaveFolder.h"
#include "support/Soak.h"
#include "support/SyncRig.h"

#include <gtest/gtest.h>

#include <bit>

namespace game {
namespace {

using SaveSync::Keep;

constexpr int kSteps = 40;
/// Wins, gains and mails are all worth the same, so that totals often come back to what they were.
constexpr int kGold = SyncRig::kWinGold;

/// Each deed of the player is one bit.
using Deeds = uint64_t;

/// One player's life under random faults, beside a ledger of what they have done.
///
/// The save counts the deeds that are in it, and how often it has taken each mail. So of any two states one can tell
/// what the one has and the other lacks, and nothing can be lost behind an equal sum.
class Life {
public:
    Life(SyncRig& rig, SyncRig::ServerKind server, uint64_t seed)
        : mRig(rig), mIsShared(server == SyncRig::ServerKind::Shared), mRandom(seed) {}

    /// Answers what went wrong, or nothing.
    std::string Live() {
        mRig.SetTicksToWrite(OneIn(2) ? 0 : mRandom.Range(1, kTicksPerSecond));
        mRig.NewPlayer();
        mCrashes = mRig.Crashes();
        mRig.ChooseBy([this](const GameTableFile& servers) { return Choose(servers); });
        mRig.SetFaults([this] { return NextFault(); });
        mRig.SaveDisk().faults = [this](MemoryDisk::Call, std::string_view) {
            return mIsDiskUnsafe && OneIn(60) ? MemoryDisk::Fault::Stops : MemoryDisk::Fault::None;
        };
        // Many lives know only a few of the rarer mishaps, so that each is also met alone.
        mMishaps = mRandom.Next() & (OneIn(2) ? mRandom.Next() : ~uint64_t{0});
        for (int step = 0; step < kSteps && mTrouble.empty(); ++step) {
            Act();
            CheckTheLedger();
        }
        mRig.SetFaults({});
        mRig.SaveDisk().faults = {};
        if (mTrouble.empty()) EndInPeace();
        mRig.ChooseBy({});
        return mTrouble.empty() ? "" : mTrouble + " after" + mStory;
    }

private:
    struct SentMail {
        int title = 0;
        int worth = 1;       ///< In units of `kGold`.
        bool isLost = false; ///< The server has forgotten it.
        int held = 0;        ///< How much of a lost one the player must still have.
    };

    static CachingManager& Save() { return *CachingManager::Instance(); }
    static InventoryCache& Has() { return Save().GameCache().inventoryCache; }
    static Deeds DeedsIn(const HeartTabData& heart) { return static_cast<Deeds>(heart.exp); }
    static Deeds OnDevice() { return DeedsIn(Has().heart); }
    std::optional<AllTabs> ServersTabs() { return mRig.Server().TabsOf(mRig.UserKey()); }
    Deeds OnServer() {
        const std::optional<AllTabs> tabs = ServersTabs();
        return tabs ? DeedsIn(tabs->heart) : 0;
    }
    bool OneIn(int count) { return mRandom.Range(0, count) == 0; }

    SyncRig::Fault NextFault() {
        using enum SyncRig::Fault::Kind;
        if (mDeadSteps > 0) return {Lose};
        switch (mRandom.Range(0, 28)) {
        case 0: return {Lose};
        case 1:
        case 2: return {Cut};
        case 3: return {Crash};
        case 4: return {.delay = mRandom.Range(8.0f, 30.0f)};
        case 5:
        case 6:
        case 7: return {.delay = mRandom.Range(0.0f, 2.0f)};
        default: return {};
        }
    }

    void Act() {
        mDeadSteps = std::max(mDeadSteps - 1, 0);
        if (!mRig.Server().IsRunning() && OneIn(2)) mRig.Server().Start();
        if (GameAccountManager::IsLogout() && OneIn(2)) return LogIn();
        if (OneIn(3)) return RareMishap();
        switch (mRandom.Range(0, 16)) {
        case 0:
        case 1: return Win();
        case 2:
        case 3: return Gain(kGold);
        case 4:
        case 5: return Gain(-kGold);
        case 6:
        case 7: Tell("upload"); return SaveSync::RequestUploadChangedCache();
        case 8: Tell("leave for another app"); return GameAccountManager::Instance()->OnApplicationPause();
        case 9:
        case 10: return OpenMail();
        case 11: return OneIn(2) ? LogIn() : Crash();
        case 12: Tell("long wait"); return Unsafely([this] { mRig.Wait(mRandom.Range(1.0f, 12.0f)); });
        default: Tell("wait"); return Unsafely([this] { mRig.Wait(mRandom.Range(0.02f, 0.5f)); });
        }
    }

    void RareMishap() {
        static constexpr void (Life::* kMishaps[])() = {
            &Life::PlayElsewhere, &Life::BackUpOrGoBack, &Life::LoseServerData, &Life::CopyOrRestore,
            &Life::SpoilTable,    &Life::LoseLine,       &Life::SendMail,       &Life::ComeFromOldVersion,
            &Life::ListMails,     &Life::LetTimePass,    &Life::LookInElsewhere};
        constexpr int kNewToThisVersion = 5; ///< The first ones, which the former version can't settle.
        const int kind = mRandom.Range(0, static_cast<int>(std::size(kMishaps)));
        const bool mayHappen = (mMishaps >> kind & 1) != 0 && (kind >= kNewToThisVersion || !IsStillOld());
        if (mayHappen) (this->*kMishaps[kind])();
    }

    void Tell(std::string_view what) { mStory += fmt::format(" {},", what); }

    /// The game may die at any call to its disk.
    void Unsafely(const std::function<void()>& passTime) {
        mIsDiskUnsafe = true;
        passTime();
        mIsDiskUnsafe = false;
    }

    void LogIn() {
        Tell("log in");
        const Deeds before = OnDevice();
        const std::pair undisturbed(mRig.Questions(), mRig.Crashes());
        Unsafely([this] {
            if (mRig.LogIn() == AuthErrorCode::NOT_HANDLED) Fail("a login never ended");
        });
        // Even those that were given up on the other device may be nowhere else.
        const bool isUndisturbed = undisturbed == std::pair(mRig.Questions(), mRig.Crashes());
        if (isUndisturbed && (before & ~OnDevice()) != 0) Fail("a login has taken deeds without a question");
    }

    /// What a town does by itself, into another month.
    void LetTimePass() {
        Tell("time passes");
        ++Has().heart.heart;
        Has().heart.heartRT += 1800;
        UserCache& user = Save().GameCache().userCache;
        user.user.hsRefresh += 30 * 86400;
        ++user.playPass.season;
        Save().DirtyCaching();
        if (OneIn(2)) Save().WriteDirtyCaching();
    }

    /// The player takes up the other device, and does nothing there.
    void LookInElsewhere() {
        if (!mIsShared || !mRig.HasCopy()) return;
        SwitchDevice();
        LogIn();
        LetTimePass();
        SwitchDevice();
    }

    void SwitchDevice() {
        Tell("switch to the other device");
        mRig.SwitchDevice();
        NoteReplacedDisk();
    }

    void Crash() {
        Tell("crash");
        mRig.Crash();
    }

    /// The next deed, which is worth so much.
    Deeds NewDeed(int gold) {
        mWorths.push_back(gold);
        return Deeds{1} << (mWorths.size() - 1);
    }

    void Win() {
        Tell("win");
        const Deeds deed = NewDeed(kGold);
        mWins |= deed;
        Has().heart.exp |= static_cast<int64_t>(deed);
        SyncRig::Win();
        mUnwritten |= deed;
        if (OneIn(2)) Save().WaitForWrites(); // The result is shown.
        HoldWhatIsWritten();
    }

    void Gain(int gold) {
        // A save with neither a stage nor a confirmed state yields to the server's, and that is meant.
        if (!Save().HasTableCache() && !Save().IsOfflineCaching()) return;
        if (Save().GetGoldCount() + gold < 0) return;
        Tell(gold > 0 ? "gain" : "spend");
        const Deeds deed = NewDeed(gold);
        Has().heart.exp |= static_cast<int64_t>(deed);
        SyncRig::Gain(gold);
        mUnwritten |= deed;
        if (!OneIn(2)) return;
        Save().WriteDirtyCaching();
        HoldWhatIsWritten();
    }

    /// To be told after all has been handed to the disk.
    void HoldWhatIsWritten() {
        if (!Save().IsWriting()) HoldWhatIsHere();
    }

    /// It is on the disk.
    void HoldWhatIsHere() {
        mUnwritten = 0;
        mHeld |= OnDevice() & ~mGivenUp;
    }

    void SendMail() {
        const int title = static_cast<int>(mMails.size()) + 1;
        if (title > SyncRig::kLastTitle || !ServersTabs()) return;
        const bool isPackage = OneIn(3);
        Tell(isPackage ? "a package comes" : "a mail comes");
        const Mail mail = isPackage ? mRig.SendPackage(kGold, title) : mRig.SendMail(kGold, title);
        mMails.push_back({title, SyncRig::WorthOf(mail)});
    }

    void ListMails() {
        Tell("list mails");
        if (GameAccountManager::IsLogging()) RequestMailList({});
    }

    void OpenMail() {
        if (!GameAccountManager::IsLogging()) return;
        if (mRig.Mailbox().empty() || OneIn(3)) SendMail();
        const std::vector<Mail> mailbox = mRig.Mailbox();
        if (mailbox.empty()) return;
        Tell("open mail");
        SyncRig::OpenMail(mailbox[mRandom.Range(0, static_cast<int>(mailbox.size()))]);
    }

    void LoseLine() {
        Tell("the line goes dead");
        mDeadSteps = mRandom.Range(1, 6);
    }

    void PlayElsewhere() {
        if (!mIsShared || !ServersTabs()) return;
        Tell("another device plays");
        mRig.PlayElsewhere([this](AllTabs& tabs) {
            const Deeds deed = NewDeed(kGold);
            tabs.heart.exp |= static_cast<int64_t>(deed);
            tabs.gold.gold += kGold;
            mHeld |= deed;
            const std::vector<Mail> mailbox = mRig.Mailbox();
            if (mailbox.empty() || mailbox[0].quantity == 0 || OneIn(2)) return;
            if (mailbox[0].itemId != static_cast<int>(GoodsType::Gold)) return;
            Tell("and opens a mail");
            mRig.Server().Stored().OpenMail(mRig.UserKey(), mailbox[0].id, 0);
            SyncRig::TakeGoods(tabs.gold, mailbox[0]);
        });
    }

    /// What the former version has left is settled by its own rules, up to the next change.
    bool IsStillOld() {
        const std::optional<server::Account> account = mRig.Server().AccountOf(mRig.UserKey());
        const bool isOld = !Save().HasTableCache() || !Save().GameCache().openedMails ||
                           (account && !account->writer.empty() && account->changeMark == 0);
        if (isOld || !Save().IsWriting()) mIsDiskOld = isOld;
        return mIsDiskOld;
    }

    void BackUpOrGoBack() {
        if (!ServersTabs()) return;
        if (!mRig.HasBackup() || OneIn(3)) {
            Tell("back up the server");
            return mRig.BackUpServer();
        }
        Tell("the server goes back");
        mRig.ServerGoesBack();
        mHasGoneBack = mHasForgotten = true;
        NoteLosses();
    }

    void LoseServerData() {
        if (!ServersTabs()) return;
        Tell("the server loses its data");
        mRig.LoseServerData();
        mHasForgotten = true;
        NoteLosses();
    }

    /// Lost is what neither device nor server has any more.
    void NoteLosses() {
        mHeld &= OnDevice() | OnServer();
        NoteSkews();
        for (SentMail& mail : mMails) mail.held = SyncRig::TimesTaken(Has().gold, mail.title);
        NoteLostMails();
    }

    void NoteLostMails() {
        const std::optional<server::Account> account = mRig.Server().AccountOf(mRig.UserKey());
        std::vector<Mail> known = account ? mRig.AllMails() : std::vector<Mail>();
        // A game brings back those mails that never expire, if it sees that something is lost.
        if (!account || account->syncId != Save().GetTableSID()) {
            for (const Mail& mail : Save().GetMailList()) {
                if (std::ranges::count(known, mail.id, &Mail::id) == 0) known.push_back(mail);
            }
        }
        for (SentMail& mail : mMails) {
            int worth = 0;
            for (const Mail& each : known) worth += each.title == mail.title ? SyncRig::WorthOf(each) : 0;
            mail.isLost = mail.isLost || worth < mail.worth;
        }
    }

    void CopyOrRestore() {
        if (!mRig.HasCopy() || OneIn(4)) {
            Tell("copy the device");
            return mRig.CopyDevice();
        }
        // The game's own server has one device, and then knows only the ids that it has itself given out since.
        if (!mIsShared && mHasGoneBack) return;
        if (mIsShared && OneIn(2)) return SwitchDevice();
        Tell("restore the device");
        mRig.RestoreDevice();
        NoteReplacedDisk();
    }

    void NoteReplacedDisk() {
        mUnwritten = 0;
        mCrashes = mRig.Crashes();
        NoteLosses();
        HoldWhatIsHere();
    }

    void SpoilTable() {
        Tell("the table file is torn");
        mRig.TearTable();
    }

    void ComeFromOldVersion() {
        // The former version had nothing to settle two games with.
        const std::optional<server::Account> account = mRig.Server().AccountOf(mRig.UserKey());
        if (!account || account->writer == "another" || mHasGoneBack || Save().GameCache().overridesServer) return;
        const bool hasLostAnAnswer = Save().GetTableSID() == account->previous &&
                                     std::ranges::count(Save().GameCache().changeMarks, account->changeMark) > 0;
        if (Save().GetTableSID() != account->syncId && !hasLostAnAnswer) return;
        Tell("update the game");
        mRig.ComeFromOldVersion();
        mIsDiskOld = true;
    }

    SyncRig::Choice Choose(const GameTableFile& servers) {
        if (OneIn(4)) GameAccountManager::Instance()->OnApplicationPause();
        const Keep keep = mMustChoose || !OneIn(3) ? OneIn(2) ? Keep::Mine : Keep::Servers : Keep::Neither;
        Tell(keep == Keep::Mine ? "(mine)" : keep == Keep::Servers ? "(the server's)" : "(neither)");
        const Deeds there = DeedsIn(servers.inventoryCache.heart);
        if (HasOnlyWaited() && (OnDevice() & ~there) == 0 && !mHasForgotten)
            Fail("a question although nothing was done");
        if (keep == Keep::Mine) {
            mGivenUp |= there & ~OnDevice();
            mHasForgotten = true;
        }
        if (keep == Keep::Servers) {
            mGivenUp |= OnDevice() & ~there;
            mUnwritten = 0;
            NoteSkews();
            HoldAtMost(servers.inventoryCache.gold);
            Save().GetMailList().clear(); // They go with the save.
            NoteLostMails();
        }
        mHeld &= ~mGivenUp;
        return {keep, mMustChoose || OneIn(2) ? 0 : mRandom.Range(0.0f, 20.0f)};
    }

    /// Since the server has last confirmed this device's game.
    bool HasOnlyWaited() const {
        const InventoryCache& known = Save().TableCache().inventoryCache;
        return Save().HasTableCache() && !Save().GameCache().overridesServer && known.heart.exp == Has().heart.exp &&
               known.gold == Has().gold;
    }

    void HoldAtMost(const GoldTabData& gold) {
        for (SentMail& mail : mMails) mail.held = std::min(mail.held, SyncRig::TimesTaken(gold, mail.title));
    }

    /// An opened mail takes all gold to the server, that of unsent deeds too. Whoever goes on from such a state keeps
    /// it.
    void NoteSkews() {
        mSkews.push_back(SkewOf(Has().gold, OnDevice()));
        if (const std::optional<AllTabs> tabs = ServersTabs())
            mSkews.push_back(SkewOf(tabs->gold, DeedsIn(tabs->heart)));
    }

    int64_t SkewOf(const GoldTabData& gold, Deeds deeds) const {
        int64_t due = 0;
        for (size_t i = 0; i < mWorths.size(); ++i) due += (deeds >> i & 1) != 0 ? mWorths[i] : 0;
        for (const SentMail& mail : mMails) due += int64_t{kGold} * SyncRig::TimesTaken(gold, mail.title);
        return gold.gold - mRig.StartGold() - due;
    }

    /// Only a crash takes anything back, and then nothing that was written.
    void CheckTheLedger() {
        if (std::exchange(mCrashes, mRig.Crashes()) != mRig.Crashes()) {
            Tell("(restart)");
            NoteLostMails();
            mHeld |= mUnwritten & OnDevice();
            mUnwritten = 0;
        }
        ExpectHeld("device and server", OnDevice() | OnServer());
        if ((mUnwritten & ~OnDevice()) != 0) Fail("the device has forgotten what it has just done");
    }

    void EndInPeace() {
        Tell("| in peace:");
        mDeadSteps = 0;
        mMustChoose = true;
        mRig.Server().EndDelays();
        mRig.Server().Start();
        constexpr float kUntilALostGreetingIsGivenUp = 10;
        mRig.Wait(kUntilALostGreetingIsGivenUp);
        if (const AuthErrorCode code = mRig.LogIn(); code != AuthErrorCode::SUCCESS)
            return Fail(fmt::format("the last login ended with {}", EnumName(code)));
        // Packages bring new mails.
        for (int round = 0; round < 2; ++round) {
            for (const Mail& mail : mRig.Mailbox()) SyncRig::OpenMail(mail);
            mRig.Settle();
        }
        SaveSync::RequestUploadChangedCache();
        mRig.Settle();

        if (!mRig.Mailbox().empty()) Fail("a mail can't be opened");
        ExpectHeld("the device", OnDevice());
        ExpectHeld("the server", OnServer());
        if (const int wins = std::popcount(OnDevice() & mWins); mRig.OnDevice().stages != wins)
            Fail(fmt::format("{} stages, not {}", mRig.OnDevice().stages, wins));
        for (const SentMail& mail : mMails) {
            const int taken = SyncRig::TimesTaken(Has().gold, mail.title);
            if (taken > mail.worth || taken < (mail.isLost ? mail.held : mail.worth))
                Fail(fmt::format("mail {} was taken {} times, not {}", mail.title, taken, mail.worth));
        }
        if (const int64_t skew = SkewOf(Has().gold, OnDevice()); std::ranges::count(mSkews, skew) == 0)
            Fail(fmt::format("there is {} gold too much", skew));
        if (const std::string names = mRig.Differences(); !names.empty()) Fail(names + "differ");
    }

    void ExpectHeld(std::string_view where, Deeds deeds) {
        if ((mHeld & ~deeds) != 0)
            Fail(fmt::format("{} deeds are missing on {}", std::popcount(mHeld & ~deeds), where));
    }

    void Fail(std::string trouble) {
        if (mTrouble.empty()) mTrouble = std::move(trouble);
    }

    SyncRig& mRig;
    bool mIsShared;
    Random mRandom;
    uint64_t mMishaps = 0; ///< Those that may happen, as bits.
    int mDeadSteps = 0;
    bool mIsDiskUnsafe = false;
    bool mIsDiskOld = true; ///< It may still hold what the former version has left.
    bool mMustChoose = false;
    int mCrashes = 0;

    std::vector<int> mWorths; ///< In gold, by the deed's bit.
    Deeds mWins = 0;
    Deeds mHeld = 0;            ///< What the player must still have, on the device or the server.
    Deeds mUnwritten = 0;       ///< What a crash may take back.
    Deeds mGivenUp = 0;         ///< By choosing the other game.
    bool mHasGoneBack = false;  ///< The server, once or more.
    bool mHasForgotten = false; ///< It has lost states, or was to forget some, and may ask once too often.
    std::vector<SentMail> mMails;
    std::vector<int64_t> mSkews = {0};
    std::string mStory;
    std::string mTrouble;
};

TEST(SaveInStepSoak, NoFaultLosesWhatWasWrittenOrBringsAMailTwice) {
    constexpr int kLivesOfOneServer = 1000;
    const int lives = IsSoak() ? 100'000 : 1000;
    const int firstSeed = FirstSeed();
    for (const SyncRig::ServerKind kind : {SyncRig::ServerKind::Shared, SyncRig::ServerKind::Bundled}) {
        std::optional<SyncRig> rig;
        for (int i = 0; i < lives / 2; ++i) {
            if (i % kLivesOfOneServer == 0) rig.emplace(kind);
            EXPECT_EQ(Life(*rig, kind, firstSeed + i).Live(), "") << "seed " << firstSeed + i;
        }
    }
}

} // namespace
} // namespace game
