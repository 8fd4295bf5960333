/*
 * Runs the game and its server in one process, on a time that is counted in ticks, and lets a test
 * break either side. `Tick` drives it: it moves the game on, lets slow writes through, answers the
 * question which save to keep, and restarts the game when its disk has stopped. The disk and the
 * server outlive the engine, so `EndGame` and `StartGame` imitate a crash and a new start. Other
 * methods change the stored files or the server's records directly, and `OnDevice`, `OnServer` and
 * `Differences` compare the two sides.
 */
#include "support/SyncRig.h"

#include "engine/core/MessagePack.h"
#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/SystemManager.h"
#include "game/net/WebManager.h"
#include "game/packages/Folders.h"
#include "game/protocol/MailBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/NewAccount.h"
#include "game/save/UploadForms.h"
#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveFolder.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "server/Changes.h"

#include <numeric>
#include <ostream>

namespace game {
namespace {

constexpr int64_t kFirstMillisecond = 1'803'895'200'000;
constexpr int kTicksInMinute = 60 * kTicksPerSecond;
constexpr int kPackage = 999'999'999; ///< An item of the rig's own.
constexpr int kPackageCounts[] = {1, 2};
// `paidGoldSum` serves as a row of small counters, one of three bits for each mail title.
constexpr int kBitsOfTitle = 3;

// Multiplied before dividing, as whole seconds would otherwise be left of the ticks.
int64_t MillisecondsAt(int64_t ticks) {
    return kFirstMillisecond + ticks * 1000 / kTicksPerSecond;
}

CachingManager& Save() {
    return *CachingManager::Instance();
}

// 0 stands for no cleared stage and has no stage number to convert to.
int StagesUpTo(int index) {
    return index == 0 ? 0 : CachingManager::ConvertStageNum(index);
}

} // namespace

std::ostream& operator<<(std::ostream& out, const Belongings& belongings) {
    return out << belongings.gold << " gold and " << belongings.stages << " stages";
}

// The server comes first, because its content tells the gold of a new account, from which gains
// are counted.
SyncRig::SyncRig(ServerKind kind) : mServerKind(kind) {
    StartServer();
    mStartGold = NewAccount(mServer->Content().newAccount, 0).inventoryCache.gold.gold;
    NewPlayer();
}

void SyncRig::StartServer() {
    mServer = *server::LocalServer::Make({.content = ContentFolders(),
                                          .isBundled = mServerKind == ServerKind::Bundled,
                                          .clock = [this] { return MillisecondsAt(mTicks); }});
    mServer->SetFaults([this](const server::LocalServer::Passage&) {
        // The tick in which the disk stops runs to its end, but a dead game sends nothing.
        if (mDisk->HasStopped()) return Fault{Fault::Kind::Lose};
        return mFaults ? mFaults() : Fault();
    });
    // The package holds gold twice, in counts of 1 and 2, so one package is worth 3 gold.
    const int gold = static_cast<int>(GoodsType::Gold);
    mServer->Content().items.push_back({.index = kPackage, .package = 1});
    mServer->Content().packages.push_back(
        {.index = kPackage, .content = {gold, gold}, .count = {std::begin(kPackageCounts), std::end(kPackageCounts)}});
}

// The connections end before the store is replaced by an empty one. The backup goes too, so
// `ServerGoesBack` needs a new `BackUpServer` after this.
void SyncRig::LoseServerData() {
    mServer->Stop();
    mServer->Stored() = std::move(*server::Store::Open({}, server::Damaged::Refused, static_cast<uint64_t>(mTicks)));
    mServer->Start();
    mBackup.reset();
}

/// What the mailbox would then be. The change is taken back.
std::vector<Mail> SyncRig::MailsAfter(const std::function<void(server::Store&)>& change) {
    std::vector<Mail> mails;
    server::Store& store = mServer->Stored();
    store.Attempt([&] {
        change(store);
        mails = store.Mailbox(mUserKey, 0);
        // False makes `Attempt` take the change back; the mails were copied out before.
        return false;
    });
    return mails;
}

// With the list of opened mails emptied, the mailbox shows the opened ones as well.
std::vector<Mail> SyncRig::AllMails() {
    return MailsAfter([this](server::Store& store) { store.SetOpenedMails(mUserKey, {}, 0); });
}

// The mails of the last opening are found by comparison: they are in the mailbox once that opening
// is returned, but not now. With 5 unopened, and 4 and 5 there after the return, 4 was opened
// last.
void SyncRig::BackUpServer() {
    server::Store& store = mServer->Stored();
    mBackup = {*store.ReadAccount(mUserKey), *store.ReadTabs(mUserKey), AllMails(), store.OpenedMails(mUserKey)};
    const std::vector<Mail> unopened = store.Mailbox(mUserKey, 0);
    for (const Mail& mail : MailsAfter([this](server::Store& then) { then.ReturnLastOpened(mUserKey, 0); })) {
        if (std::ranges::count(unopened, mail.id, &Mail::id) == 0) mBackup->lastOpened.push_back(mail.id);
    }
    // Kept apart from the older ones, so that `ServerGoesBack` can open them again as the last
    // opening. If 3 and 4 were opened and 4 was last, `opened` keeps 3.
    std::erase_if(mBackup->opened, [this](int64_t id) { return std::ranges::count(mBackup->lastOpened, id) > 0; });
}

// Needs a `BackUpServer` for the same player since the last `NewPlayer`, `LoseServerData` or
// `ComeFromOldVersion`, which drop the backup.
void SyncRig::ServerGoesBack() {
    mServer->CutConnections();
    server::Store& store = mServer->Stored();
    store.WriteAccount(mBackup->account);
    const bool written = store.WriteTabs(mUserKey, mBackup->tabs);
    // Opened mails are deleted too, so that the backup's mails don't meet newer or equal ones.
    for (const Mail& mail : AllMails()) store.DeleteMail(mUserKey, mail.id);
    for (const Mail& mail : mBackup->mails) store.AddMail(mUserKey, mail);
    store.SetOpenedMails(mUserKey, mBackup->opened, MillisecondsAt(mTicks) / 1000);
    // Opened last and one by one after the older list is set, so that they count as the newest
    // opening again.
    for (const int64_t id : mBackup->lastOpened) store.OpenMail(mUserKey, id, 0);
    const Result<> flushed = store.Flush();
    ASSERT(written && flushed);
}

// Writes to the store what an upload from another device would leave there: changed tabs, a new
// sync id and a foreign writer. This device isn't told, and still holds the id that has now become
// a former one.
void SyncRig::PlayElsewhere(const std::function<void(AllTabs&)>& play) {
    server::Store& store = mServer->Stored();
    AllTabs tabs = *store.ReadTabs(mUserKey);
    store.BeginChange(mUserKey, MillisecondsAt(mTicks) / 1000);
    play(tabs);
    server::Account account = *store.ReadAccount(mUserKey);
    account.formerIds.push_back(account.syncId);
    // The new id is made while the account still has the old one, which then moves to `previous`.
    account.previous = std::exchange(account.syncId, server::NewSyncId(store, account));
    account.writer = "another";
    account.changeMark = 1;
    store.WriteAccount(account);
    const bool written = store.WriteTabs(mUserKey, tabs);
    const Result<> flushed = store.Flush();
    ASSERT(written && flushed);
}

void SyncRig::CopyDevice() {
    mCopy.clear();
    for (const std::string& name : mDisk->Names()) mCopy[name] = *mDisk->Get(name);
}

// The game ends before its files are exchanged, and files that the copy doesn't have are removed,
// so nothing of the later state remains.
void SyncRig::RestoreDevice() {
    EndGame();
    mServer->EndDelays();
    for (const std::string& name : mDisk->Names()) static_cast<void>(mDisk->Remove(name));
    for (const auto& [name, bytes] : mCopy) mDisk->Put(name, bytes);
    StartGame();
}

void SyncRig::SwitchDevice() {
    // Held aside, as `CopyDevice` overwrites `mCopy` with this device's files. At the end the two
    // have changed places, so a second call switches back. With no copy yet, the other device
    // starts without files.
    const std::map<std::string, std::string> other = mCopy;
    EndGame();
    CopyDevice();
    std::map<std::string, std::string> here = std::exchange(mCopy, other);
    RestoreDevice();
    mCopy = std::move(here);
}

// Strips the save files and the account of the fields listed here, as if they had been written
// before these existed. Backup and device copy are dropped, because they still have them.
void SyncRig::ComeFromOldVersion() {
    EndGame();
    mServer->EndDelays();
    mBackup.reset();
    mCopy.clear();
    // The unnamed `File` argument only tells the type to decode. A file that doesn't exist is
    // skipped.
    const auto rewrite = [this]<class File>(std::string_view name, File, const auto& forget) {
        const std::optional<std::string> bytes = mDisk->Get(name);
        if (!bytes) return;
        File file = *DecodeSave<File>(*bytes);
        file.openedMails.reset();
        forget(file);
        mDisk->Put(name, EncodeSave(file));
    };
    rewrite(GAME_TABLE_FILE_NAME, GameTableFile(), [](GameTableFile&) {});
    rewrite(GAME_CACHE_FILE_NAME, GamePlayFile(), [](GamePlayFile& play) {
        play.changeMarks.clear();
        play.identity.clear();
        play.tableSyncId = 0;
    });

    server::Store& store = mServer->Stored();
    // There is no account to change before the player's first login.
    if (std::optional<server::Account> account = store.ReadAccount(mUserKey)) {
        account->changeMark = 0;
        account->formerIds.clear();
        store.WriteAccount(*account);
        // Mails were deleted with the change after the one that opened them.
        const std::vector<Mail> kept = MailsAfter([this](server::Store& then) { then.ReturnLastOpened(mUserKey, 0); });
        // `kept` has the unopened mails and those of the last opening; other opened ones are
        // deleted. If 3 and 4 were opened and 4 was last, 3 goes and 4 stays.
        for (const int64_t id : store.OpenedMails(mUserKey)) {
            if (std::ranges::count(kept, id, &Mail::id) == 0) store.DeleteMail(mUserKey, id);
        }
        const Result<> flushed = store.Flush();
        ASSERT(flushed);
    }
    StartGame();
}

void SyncRig::TearTable() {
    // Put there before the crash, so that the next start is the one that reads it.
    mDisk->Put(GAME_TABLE_FILE_NAME, "torn");
    Crash();
}

// The count gives the device a new id, and the disk is empty. The server keeps its accounts, so
// the new player comes beside the earlier ones.
void SyncRig::NewPlayer() {
    mEngine.reset();
    ++mPlayers;
    mUserKey = 0;
    mBackup.reset();
    mCopy.clear();
    mDisk = std::make_shared<MemoryDisk>();
    StartGame();
}

void SyncRig::Crash() {
    EndGame();
    StartGame();
}

void SyncRig::EndGame() {
    // Must come before the engine ends: whoever waits for the held writes would carry them out,
    // and they would outlast the crash.
    mSlowDisk.Forget();
    // Only a quit sends a last word.
    if (mEngine) GameAccountManager::Instance()->Object().SetActive(false);
    mEngine.reset();
    // `LogIn` compares this count to notice that the game it asked has gone.
    ++mCrashes;
    mDisk->Restart();
}

void SyncRig::StartGame() {
    // The callback in an open question belongs to the game that ended.
    mQuestion.reset();
    mEngine.emplace(EngineOptions{.playerFolder = mPlayerFolder.Where()});
    // Set before the save is initialized, so that its first writes are slowed as well.
    if (mTicksToWrite > 0) mSlowDisk.Serve(DiskQueue::Get());
    Clock::Get().PretendUtc(MillisecondsAt(mTicks));
    const Result<> named = Device::Get().Override("id", fmt::format("device-{}", mPlayers));
    ASSERT(named);
    Network::Get().Install(mServer);

    SystemManager::Instance()->Initialize();
    Save().Initialize(mDisk);
    // A save that gives way to an account gets the inventory of the server's new account, so that
    // its gold starts at `mStartGold` and `OnDevice` counts from zero.
    if (Save().YieldsToAnyAccount())
        Save().GameCache().inventoryCache = NewAccount(mServer->Content().newAccount, 0).inventoryCache;
    WebManager::Instance()->Initialize();
    GameAccountManager::Instance()->Initialize();
    GameAccountManager::Instance()->ChooseSaveBy(
        [this](const GameTableFile& servers, const std::function<void(SaveSync::Keep)>& onChosen) {
            ++mQuestions;
            const Choice choice = mChooser ? mChooser(servers) : Choice{SaveSync::Keep::Neither};
            // The answer is kept for `Tick`, as a player takes time to choose. Without a chooser
            // it is `Neither`, due at once.
            mQuestion = {onChosen, choice.keep, mTicks + std::lround(choice.seconds * kTicksPerSecond)};
        });
}

void SyncRig::CrashBetweenRenames() {
    // `isDue` lives in the lambda and is cleared by the first match, so the disk stops at one
    // rename of the table file, and the renames after the restart go through.
    mDisk->faults = [isDue = true](MemoryDisk::Call call, std::string_view name) mutable {
        const bool stops =
            call == MemoryDisk::Call::Rename && name == GAME_TABLE_FILE_NAME && std::exchange(isDue, false);
        return stops ? MemoryDisk::Fault::Stops : MemoryDisk::Fault::None;
    };
}

void SyncRig::Tick() {
    ++mTicks;
    mEngine->Tick();
    // With `mTicksToWrite` at 3, one held write goes through at ticks 3, 6, 9 and so on. At 0 the
    // disk isn't slowed.
    if (mTicksToWrite > 0 && mTicks % mTicksToWrite == 0) mSlowDisk.WriteNext();
    if (mQuestion && mQuestion->due <= mTicks) {
        // Emptied before the call, since the choice may lead to a new question, which must not be
        // wiped out.
        const Question answered = *std::exchange(mQuestion, std::nullopt);
        answered.onChosen(answered.keep);
    }
    // Remembered beyond the session, so that the server's side can be read and changed while the
    // game is logged out or dead.
    if (LoginState::Current().hasSession) mUserKey = LoginState::Current().userKey;
    // It may die again while it starts.
    while (mDisk->HasStopped()) Crash();
}

void SyncRig::Wait(float seconds) {
    for (long left = std::lround(seconds * kTicksPerSecond); left > 0; --left) Tick();
}

// Checked before a tick, so what already holds costs no time. It gives up after a minute of game
// time.
bool SyncRig::WaitUntil(const std::function<bool()>& holds) {
    for (int left = kTicksInMinute; left > 0 && !holds(); --left) Tick();
    return holds();
}

bool SyncRig::Settle() {
    return WaitUntil([] { return !WebManager::Instance()->HasRequests(); });
}

// Unlike `Settle`, it isn't content with an idle game that has no login.
bool SyncRig::CatchUp() {
    return WaitUntil([] { return GameAccountManager::IsLogging() && !WebManager::Instance()->HasRequests(); });
}

// Answers `UNKNOWN` if the game crashed on the way and `NOT_HANDLED` if no result came within a
// minute.
AuthErrorCode SyncRig::LogIn() {
    const int crashes = mCrashes;
    // The first fetch of the server information ends while the splash is shown.
    Wait(0.05f);
    // Shared with the callback, which may still run after this method has returned.
    const auto outcome = std::make_shared<std::optional<AuthErrorCode>>();
    if (mCrashes == crashes) {
        GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
        GameAccountManager::Instance()->OnAccountLogin([outcome](AuthErrorCode code) { *outcome = code; });
    }
    // A crash ends the wait too, because the callback may be lost with the game.
    WaitUntil([&] { return outcome->has_value() || mCrashes != crashes; });
    return mCrashes == crashes ? outcome->value_or(AuthErrorCode::NOT_HANDLED) : AuthErrorCode::UNKNOWN;
}

void SyncRig::Gain(int64_t gold) {
    // Past `AddGoldCount`, whose count of spent gold would keep the tab from ever being as it was before.
    Save().GameCache().inventoryCache.gold.gold += gold;
    Save().DirtyCaching();
}

void SyncRig::Win() {
    // With no stage cleared, 0 + 1 gives stage number 1, which is then converted to its index.
    const int index = CachingManager::ConvertStageIndex(StagesUpTo(Save().GetBestClearStageNormal()) + 1);
    Save().AddStageClearData({.id = static_cast<int16_t>(index), .grade = 2});
    Save().SetFinalStage(index);
    Save().AddPlayLogCache({.stageId = static_cast<int16_t>(index), .result = kStageWon});
    Gain(kWinGold);
    Save().WriteBeforeShowing();
}

Mail SyncRig::SendMail(int gold, int title) {
    return Send(static_cast<int>(GoodsType::Gold), gold, title);
}

Mail SyncRig::SendPackage(int gold, int title) {
    return Send(kPackage, gold, title);
}

Mail SyncRig::Send(int item, int quantity, int title) {
    const int64_t now = MillisecondsAt(mTicks) / 1000;
    return mServer->AddMail(mUserKey, {.itemId = item, .quantity = quantity, .title = title, .arrived = now});
}

std::vector<Mail> SyncRig::Mailbox() {
    return mServer->MailboxOf(mUserKey);
}

// Counted in wins: a mail of twice `kWinGold` is worth 2, and a package of that quantity 3 * 2 =
// 6, as its counts add up to 3.
int SyncRig::WorthOf(const Mail& mail) {
    const int64_t all =
        mail.itemId == kPackage ? std::accumulate(std::begin(kPackageCounts), std::end(kPackageCounts), 0) : 1;
    return static_cast<int>(all * mail.quantity / kWinGold);
}

void SyncRig::TakeGoods(GoldTabData& gold, const Mail& mail) {
    gold.gold += mail.quantity;
    // One win's gold with title 2 adds 1 << 6 = 64. A title can count to 7; an eighth would carry
    // into the next title's bits. Title 0 isn't counted.
    if (mail.title != 0) gold.paidGoldSum += int64_t{mail.quantity / kWinGold} << (kBitsOfTitle * mail.title);
}

int SyncRig::TimesTaken(const GoldTabData& gold, int title) {
    // A sum of 72 holds one of title 1 (8) and one of title 2 (64): 72 >> 3 is 9, of which the
    // lowest three bits give 1, and 72 >> 6 is 1.
    return static_cast<int>(gold.paidGoldSum >> (kBitsOfTitle * title)) & ((1 << kBitsOfTitle) - 1);
}

void SyncRig::OpenMail(const Mail& mail) {
    // Filled when the request's turn comes and read when its answer does, so both callbacks share
    // it.
    const auto carried = std::make_shared<CarriedTotals>();
    const bool hasGoods = mail.itemId != kPackage;
    const auto onTurn = [=]() -> std::optional<RQMailOpenPacketBody> {
        // The same mail may be asked for twice, since repeats are allowed; by its turn the first
        // request may have opened it, and then nothing is sent.
        if (Save().HasOpenedMail(mail.id)) return std::nullopt;
        Save().WriteDirtyCaching();
        // The device works out the new gold total itself for plain gold. For a package it sends no
        // total.
        if (hasGoods) {
            carried->gold = Save().GetCopyGoldData();
            TakeGoods(*carried->gold, mail);
            carried->openedMails = {mail.id};
        }
        return RQMailOpenPacketBody{
            .mails = {std::to_string(mail.id)}, .gold = carried->gold, .openedMails = Save().GameCache().openedMails};
    };
    const auto onAnswer = [=](const RSCallBackData<RSMailOpenPacketBody>& answer) {
        // A failed or skipped request leaves the save as it is, goods and mail list included.
        if (!answer.success || answer.IsSkipped()) return;
        const auto takeGoods = [&] {
            if (hasGoods) {
                // Added to the gold of this moment and not replaced by the total that was sent, so
                // gold gained while the request was under way stays.
                TakeGoods(Save().GameCache().inventoryCache.gold, mail);
                Save().DirtyCaching();
                Save().AddOpenedMail(mail.id);
            }
            Save().SetMailList(answer.body->mails);
        };
        Save().UpdateGameCache(answer.syncId, takeGoods, *carried);
    };
    WebManager::Instance()->Request<RQMailOpenPacketBody, RSMailOpenPacketBody>(
        onTurn, onAnswer,
        {.dialogs = RequestOptions::Dialogs::None,
         .networkPopup = RequestOptions::NetworkPopup::Hide,
         .repeats = RequestOptions::Repeats::Allow});
}

Belongings SyncRig::OnDevice() const {
    return {Save().GetGoldCount() - mStartGold, StagesUpTo(Save().GetBestClearStageNormal())};
}

Belongings SyncRig::OnServer() {
    // A player unknown to the server counts as one with default tabs.
    const AllTabs tabs = mServer->TabsOf(mUserKey).value_or(AllTabs());
    return {tabs.gold.gold - mStartGold, StagesUpTo(tabs.star.finalStage)};
}

// Names the tabs that differ, each followed by a space; empty if these seven agree.
std::string SyncRig::Differences() {
    const AllTabs there = mServer->TabsOf(mUserKey).value_or(AllTabs());
    const AllTabs here = CompleteUpload(Save().GameCache(), 0);
    std::string names;
    if (here.gold != there.gold) names += "gold ";
    if (here.diamond != there.diamond) names += "diamond ";
    if (here.heart != there.heart) names += "heart ";
    if (here.star != there.star) names += "star ";
    if (here.item.items != there.item.items) names += "item ";
    if (here.building != there.building) names += "building ";
    // A missing stage tab equals an empty one, so a player without stages shows no difference.
    if (here.stage.value_or(StageClearTabData()) != there.stage.value_or(StageClearTabData())) names += "stage ";
    return names;
}

} // namespace game
