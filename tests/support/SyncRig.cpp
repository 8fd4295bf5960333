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
#include "game/save/files/SaveFolder.h"
#include "game/tables/rows/ItemRows.h"
#include "server/Changes.h"

#include <ostream>

namespace game {
namespace {

constexpr int64_t kFirstMillisecond = 1'803'895'200'000;
constexpr int kTicksInMinute = 60 * kTicksPerSecond;

int64_t MillisecondsAt(int64_t ticks) {
    return kFirstMillisecond + ticks * 1000 / kTicksPerSecond;
}

CachingManager& Save() {
    return *CachingManager::Instance();
}

int StagesUpTo(int index) {
    return index == 0 ? 0 : CachingManager::ConvertStageNum(index);
}

} // namespace

std::ostream& operator<<(std::ostream& out, const Belongings& belongings) {
    return out << belongings.gold << " gold and " << belongings.stages << " stages";
}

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
}

void SyncRig::LoseServerData() {
    mServer->CutConnections();
    StartServer();
    Network::Get().Install(mServer);
}

void SyncRig::BackUpServer() {
    server::Store& store = mServer->Stored();
    mBackup = {*store.ReadAccount(mUserKey), *store.ReadTabs(mUserKey), store.Mailbox(mUserKey, 0),
               store.OpenedMails(mUserKey)};
}

void SyncRig::ServerGoesBack() {
    mServer->CutConnections();
    server::Store& store = mServer->Stored();
    store.WriteAccount(mBackup->account);
    const bool written = store.WriteTabs(mUserKey, mBackup->tabs);
    ASSERT(written);
    // The opened ones lie there still, so only those that came later have to go.
    store.SetOpenedMails(mUserKey, mBackup->openedMails, 0);
    for (const Mail& mail : store.Mailbox(mUserKey, 0)) {
        if (std::ranges::count(mBackup->mailbox, mail) == 0) store.DeleteMail(mUserKey, mail.id);
    }
    const Result<> flushed = store.Flush();
    ASSERT(flushed);
}

void SyncRig::PlayElsewhere(int64_t gold) {
    server::Store& store = mServer->Stored();
    AllTabs tabs = *store.ReadTabs(mUserKey);
    tabs.gold.gold += gold;
    server::Account account = *store.ReadAccount(mUserKey);
    account.formerIds.push_back(account.syncId);
    account.previous = std::exchange(account.syncId, server::NewSyncId(store, account));
    account.writer = "another";
    account.changeMark = 1;
    store.WriteAccount(account);
    const bool written = store.WriteTabs(mUserKey, tabs);
    const Result<> flushed = store.Flush();
    ASSERT(written && flushed);
}

void SyncRig::NewPlayer() {
    mEngine.reset();
    ++mPlayers;
    mUserKey = 0;
    mDisk = std::make_shared<MemoryDisk>();
    StartGame();
}

void SyncRig::Crash() {
    mEngine.reset();
    ++mCrashes;
    mDisk->Restart();
    StartGame();
}

void SyncRig::StartGame() {
    mEngine.emplace(EngineOptions{.playerFolder = mPlayerFolder.Where()});
    Clock::Get().PretendUtc(MillisecondsAt(mTicks));
    const Result<> named = Device::Get().Override("id", fmt::format("device-{}", mPlayers));
    ASSERT(named);
    Network::Get().Install(mServer);

    SystemManager::Instance()->Initialize();
    Save().Initialize(mDisk);
    if (!Save().HasTableCache() && !Save().IsOfflineCaching())
        Save().GameCache().inventoryCache = NewAccount(mServer->Content().newAccount, 0).inventoryCache;
    WebManager::Instance()->Initialize();
    GameAccountManager::Instance()->Initialize();
    GameAccountManager::Instance()->ChooseSaveBy(
        [this](const GameTableFile&, const std::function<void(SaveSync::Keep)>& onChosen) {
            ++mQuestions;
            onChosen(mKeep);
        });
}

void SyncRig::CrashBetweenRenames() {
    mDisk->faults = [isDue = true](MemoryDisk::Call call, std::string_view name) mutable {
        const bool stops =
            call == MemoryDisk::Call::Rename && name == GAME_TABLE_FILE_NAME && std::exchange(isDue, false);
        return stops ? MemoryDisk::Fault::Stops : MemoryDisk::Fault::None;
    };
}

void SyncRig::Tick() {
    ++mTicks;
    mEngine->Tick();
    if (LoginState::Current().hasSession) mUserKey = LoginState::Current().userKey;
    // It may die again while it starts.
    while (mDisk->HasStopped()) Crash();
}

void SyncRig::Wait(float seconds) {
    for (long left = std::lround(seconds * kTicksPerSecond); left > 0; --left) Tick();
}

bool SyncRig::WaitUntil(const std::function<bool()>& holds) {
    for (int left = kTicksInMinute; left > 0 && !holds(); --left) Tick();
    return holds();
}

bool SyncRig::Settle() {
    return WaitUntil([] { return !WebManager::Instance()->HasRequests(); });
}

bool SyncRig::CatchUp() {
    return WaitUntil([] { return GameAccountManager::IsLogging() && !WebManager::Instance()->HasRequests(); });
}

AuthErrorCode SyncRig::LogIn() {
    const int crashes = mCrashes;
    // The first fetch of the server information ends while the splash is shown.
    Wait(0.05f);
    const auto outcome = std::make_shared<std::optional<AuthErrorCode>>();
    if (mCrashes == crashes) {
        GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
        GameAccountManager::Instance()->OnAccountLogin([outcome](AuthErrorCode code) { *outcome = code; });
    }
    WaitUntil([&] { return outcome->has_value() || mCrashes != crashes; });
    return mCrashes == crashes ? outcome->value_or(AuthErrorCode::NOT_HANDLED) : AuthErrorCode::UNKNOWN;
}

void SyncRig::Gain(int64_t gold) {
    // Past `AddGoldCount`, whose count of spent gold would keep the tab from ever being as it was before.
    Save().GameCache().inventoryCache.gold.gold += gold;
    Save().DirtyCaching();
}

void SyncRig::Win() {
    const int index = CachingManager::ConvertStageIndex(StagesUpTo(Save().GetBestClearStageNormal()) + 1);
    Save().AddStageClearData({.id = static_cast<int16_t>(index), .grade = 2});
    Save().SetFinalStage(index);
    Save().AddPlayLogCache({.stageId = static_cast<int16_t>(index), .result = 1});
    Gain(kWinGold);
    Save().WriteGameCaching(SyncId::Change);
}

int64_t SyncRig::SendMail(int gold) {
    return mServer->AddMail(mUserKey, {.itemId = static_cast<int>(GoodsType::Gold), .quantity = gold}).id;
}

std::vector<Mail> SyncRig::Mailbox() {
    return mServer->MailboxOf(mUserKey);
}

void SyncRig::OpenMail(int64_t mailId, int gold) {
    const auto carried = std::make_shared<CarriedTotals>();
    const auto onTurn = [=]() -> std::optional<RQMailOpenPacketBody> {
        if (gold != 0) {
            carried->gold = Save().GetCopyGoldData();
            carried->gold->gold += gold;
        }
        carried->openedMails = {mailId};
        return RQMailOpenPacketBody{
            .mails = {std::to_string(mailId)}, .gold = carried->gold, .openedMails = Save().GameCache().openedMails};
    };
    const auto onAnswer = [=](const RSCallBackData<RSMailOpenPacketBody>& answer) {
        const auto takeGoods = [=] {
            Save().AddGoldCount(gold);
            Save().AddOpenedMail(mailId);
        };
        if (answer.success) Save().UpdateGameCache(answer.syncId, takeGoods, *carried);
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
    const AllTabs tabs = mServer->TabsOf(mUserKey).value_or(AllTabs());
    return {tabs.gold.gold - mStartGold, StagesUpTo(tabs.star.finalStage)};
}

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
    if (here.stage.value_or(StageClearTabData()) != there.stage.value_or(StageClearTabData())) names += "stage ";
    return names;
}

} // namespace game
