#include "game/account/SaveSync.h"

#include "game/account/GameAccountManager.h"
#include "game/frame/SystemManager.h"
#include "game/net/WebManager.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/UploadForms.h"
#include "game/ui/windows/UIIndicator.h"

namespace game::SaveSync {
namespace {

using Snapshot = std::shared_ptr<const GameTableFile>;

constexpr RequestOptions kTableOptions{.dialogs = RequestOptions::Dialogs::AccountErrors,
                                       .networkPopup = RequestOptions::NetworkPopup::Hide,
                                       .repeats = RequestOptions::Repeats::Allow};
constexpr RequestOptions kLogOptions{.envelope = RequestOptions::Envelope::AnyUser,
                                     .dialogs = RequestOptions::Dialogs::None,
                                     .networkPopup = RequestOptions::NetworkPopup::Hide,
                                     .repeats = RequestOptions::Repeats::Allow};

CachingManager& Save() {
    return *CachingManager::Instance();
}

/// The server drops a frame above a megabyte, so after long play offline the logs go in portions, one with each upload.
GameLogFile OldestLogs() {
    constexpr size_t kMostOfAKind = 500;
    GameLogFile logs = Save().LogsCache();
    const auto shorten = [&](auto&... lists) { (lists.resize(std::min(lists.size(), kMostOfAKind)), ...); };
    shorten(logs.commons, logs.shops, logs.userReturns, logs.newPlays, logs.mailfailLogs, logs.savefailLogs);
    return logs;
}

int64_t ChallengeSeason() {
    return CachingManager::NewChallengeTapData().season;
}

/// The snapshot is taken when the request's turn comes, and becomes the table if the server accepts it.
template <class Rq, class Rs>
void Upload(Snapshot (CachingManager::*takeSnapshot)(), Rq (*makeBody)(const GameTableFile&), Callback onCallback) {
    const auto sent = std::make_shared<Snapshot>();
    const auto onTurn = [=]() -> std::optional<Rq> {
        *sent = (Save().*takeSnapshot)();
        return *sent ? std::optional(makeBody(**sent)) : std::nullopt;
    };
    const auto onAnswer = [=](const RSCallBackData<Rs>& answer) {
        // An answer without an id confirms nothing.
        const bool isStored = answer.success && answer.syncId != 0;
        if (isStored) {
            Save().AcceptUpload(**sent, answer.syncId);
            RequestUploadLogs();
        }
        if (onCallback) onCallback(isStored || answer.IsSkipped(), answer.code);
    };
    if (WebManager::Instance()->Request<Rq, Rs>(onTurn, onAnswer, kTableOptions) == Sent::Dropped && onCallback)
        onCallback(false, ResponseError::NO_ANSWER);
}

void RequestUploadAllCached(Callback onCallback) {
    const auto whole = [](const GameTableFile& play) { return CompleteUpload(play, ChallengeSeason()); };
    Upload<RQCacheUploadAllPacket, RSCacheAllUploadPacket>(&CachingManager::BeginUploadAll, whole,
                                                           std::move(onCallback));
}

/// A record without any of its fields reads as zeros, and even a new account has more than that.
bool IsHollow(const AllTabs& tabs) {
    return ToMessagePack(tabs) == ToMessagePack(AllTabs());
}

void RequestDownloadAndWriteCache(const Callback& onCallback) {
    const auto onAnswer = [onCallback](const RSCallBackData<RSCacheDownloadAllPacket>& answer) {
        if (!answer.success || answer.syncId == 0 || IsHollow(*answer.body))
            return onCallback(false, ResponseError::DONT_CONNECT);
        Save().WriteDownloadCaching(*answer.body, answer.syncId);
        onCallback(true, ResponseError::NONE);
    };
    const Sent sent = WebManager::Instance()->Request<RQCacheDownloadAllPacket, RSCacheDownloadAllPacket>(
        RQCacheDownloadAllPacket{}, onAnswer, kTableOptions);
    if (sent == Sent::Dropped) onCallback(false, ResponseError::DONT_CONNECT);
}

/// The save is this account's, and the server has confirmed it before.
void SyncKnownCaching(int64_t serverSyncId, OnConflict onConflict, const Callback& onCallback) {
    const auto onUploaded = [=](bool, ResponseError code) {
        if (!IsAnsyncCacheError(code)) onCallback(true, code);
        else if (onConflict == OnConflict::Download) RequestDownloadAndWriteCache(onCallback);
        else onCallback(false, code);
    };
    // Where the ids differ, either our last answer was lost or another device has played. The server can tell which.
    if (Save().IsAsyncTable(serverSyncId)) RequestUploadAllCached(onUploaded);
    else RequestUploadChangedCache(onUploaded);
}

} // namespace

void RequestSyncCaching(const RSLoginPacketBody& login, int64_t serverSyncId, OnConflict onConflict,
                        Callback onCallback) {
    CachingManager& save = Save();
    if (save.HasTableCache() && save.TableCache().IsEqualUser(login.userKey) && !save.GameCache().Invalide())
        return SyncKnownCaching(serverSyncId, onConflict, onCallback);
    if (onConflict == OnConflict::Fail) return onCallback(false, ResponseError::ASYNC_CACHE_ID);

    if (login.IsNewAccount() && save.IsOfflineCaching())
        return RequestUploadAllCached([onCallback](bool, ResponseError code) { onCallback(true, code); });
    if (login.IsNewAccount()) save.SetNewAccountCaching();
    RequestDownloadAndWriteCache(onCallback);
}

void RequestUploadChangedCache(Callback onCallback) {
    Save().WriteDirtyCaching();
    if (!Save().IsAsyncCaching()) {
        if (onCallback) onCallback(true, ResponseError::NONE);
        return;
    }
    if (!Save().HasTableCache()) return RequestUploadAllCached(std::move(onCallback));

    const auto difference = [](const GameTableFile& play) {
        return ChangeUpload(play, Save().TableCache(), ChallengeSeason());
    };
    Upload<RQCacheChangeUploadPacket, RSCacheChangeUploadPacket>(&CachingManager::BeginUpload, difference,
                                                                 std::move(onCallback));
}

void RequestUploadLogs(std::function<void(bool success)> onCallback) {
    if (!Save().LogsCache().HasLogs()) {
        if (onCallback) onCallback(true);
        return;
    }
    const auto sent = std::make_shared<GameLogFile>();
    const auto onTurn = [sent]() -> std::optional<RQLogsUploadPacket> {
        *sent = OldestLogs();
        if (!sent->HasLogs()) return std::nullopt;
        RQLogsUploadPacket body = LogsUpload(*sent);
        body.udid = SystemManager::Instance()->DeviceID();
        return body;
    };
    const auto onAnswer = [sent, onCallback](const RSCallBackData<RSLogsUploadPacket>& answer) {
        if (answer.success) Save().RemoveUploadedLogs(*sent);
        if (onCallback) onCallback(answer.success || answer.IsSkipped());
    };
    WebManager::Instance()->Request<RQLogsUploadPacket, RSLogsUploadPacket>(onTurn, onAnswer, kLogOptions);
}

Routine RequestWriteCacheWithUpload() {
    Save().WriteGameCaching(SyncId::Keep);
    const RSLoginPacketBody* login = GameAccountManager::Instance()->LoginResponseData();
    if (!login || !WebManager::IsConnectServer()) co_return;
    // A save that the server has never seen must not take the place of an account that exists.
    if (Save().IsOfflineCaching() && !login->IsNewAccount()) co_return;

    const auto hasEnded = std::make_shared<bool>(false);
    UIIndicator::SetIndicator(true);
    RequestUploadChangedCache([hasEnded](bool success, ResponseError code) {
        *hasEnded = true;
        UIIndicator::SetIndicator(false);
        if (IsAnsyncCacheError(code)) GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
        else if (!success) GameAccountManager::Instance()->RequestLoginSession();
    });
    co_await Until([&hasEnded] { return *hasEnded; });
}

} // namespace game::SaveSync
