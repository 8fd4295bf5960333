#include "game/account/SaveSync.h"

#include "game/account/GameAccountManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/SystemManager.h"
#include "game/net/WebManager.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/Download.h"
#include "game/save/SaveFiles.h"
#include "game/save/UploadForms.h"
#include "game/ui/windows/UIIndicator.h"

namespace game::SaveSync {
namespace {

using Snapshot = std::shared_ptr<const GameTableFile>;

constexpr RequestOptions kTableOptions = RequestOptions::Silent(RequestOptions::Dialogs::AccountErrors);

CachingManager& Save() {
    return *CachingManager::Instance();
}

/// After long play offline the logs go in portions, one with each upload: all at once would hold up a slow line until
/// the game takes it for dead.
GameLogFile OldestLogs() {
    constexpr size_t kMostOfAKind = 100;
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
            Save().AcceptUpload(**sent, answer.syncId, answer.body->openedMails);
            if constexpr (requires { answer.body->name; }) Save().SetUserName(answer.body->name);
            RequestUploadLogs();
        }
        if (onCallback) onCallback(isStored || answer.IsSkipped(), answer.code);
    };
    if (WebManager::Instance()->Request<Rq, Rs>(onTurn, onAnswer, kTableOptions) == Sent::Dropped && onCallback)
        onCallback(false, ResponseError::NO_ANSWER);
}

void RequestUploadAllCached(Callback onCallback) {
    const auto whole = [](const GameTableFile& play) {
        RQCacheUploadAllPacket all = CompleteUpload(play, ChallengeSeason());
        all.changeMarks = Save().GameCache().changeMarks;
        all.formerSyncId = Save().GameCache().formerSyncId;
        all.overridesServer = Save().GameCache().overridesServer;
        all.deeds = MarkOfDeeds(play);
        // A server that has lost some of its data has no other copy of these.
        all.boughtMails = Save().BoughtMails();
        return all;
    };
    Upload<RQCacheUploadAllPacket, RSCacheAllUploadPacket>(&CachingManager::BeginUploadAll, whole,
                                                           std::move(onCallback));
}

/// A record without any of its fields reads as zeros, and even a new account has more than that.
bool IsHollow(const AllTabs& tabs) {
    return ToMessagePack(tabs) == ToMessagePack(AllTabs());
}

/// The server's state stands in the way of the save: it takes its place, gives way to it, or the player chooses.
void Meet(const ChooseSave& choose, const Callback& onCallback) {
    const std::string session = LoginState::Current().sessionId;
    const auto onAnswer = [=](const RSCallBackData<RSCacheDownloadAllPacket>& servers) {
        if (!servers.success || servers.syncId == 0 || IsHollow(*servers.body))
            return onCallback(false, ResponseError::DONT_CONNECT);
        const SaveMeeting meeting = Save().Compare(*servers.body);
        const auto keep = [=](Keep kept) {
            // A choice that outlasts its session may be between states that are no more, so it is put again.
            if (kept == Keep::Neither || session != LoginState::Current().sessionId)
                return onCallback(false, ResponseError::ASYNC_CACHE_ID);
            if (kept == Keep::Servers) {
                Save().WriteDownloadCaching(*servers.body, servers.syncId, meeting);
                return onCallback(true, ResponseError::NONE);
            }
            Save().OverrideServerCaching(*servers.body, servers.syncId, meeting);
            RequestUploadAllCached([onCallback](bool, ResponseError code) { onCallback(true, code); });
        };
        switch (meeting) {
        case SaveMeeting::ServersHoldsOwn:
        case SaveMeeting::ServersIsFurther: return keep(Keep::Servers);
        case SaveMeeting::OwnIsFurther: return keep(Keep::Mine);
        case SaveMeeting::TheyHaveParted: return choose(StateOfDownload(*servers.body), keep);
        }
    };
    const Sent sent = WebManager::Instance()->Request<RQCacheDownloadAllPacket, RSCacheDownloadAllPacket>(
        RQCacheDownloadAllPacket{.deeds = MarkOfDeeds(Save().GameCache())}, onAnswer, kTableOptions);
    if (sent == Sent::Dropped) onCallback(false, ResponseError::DONT_CONNECT);
}

/// The save is this account's, and the server has confirmed it before.
void SyncKnownCaching(int64_t serverSyncId, const ChooseSave& choose, const Callback& onCallback) {
    const auto onUploaded = [=](bool, ResponseError code) {
        if (!IsAnsyncCacheError(code)) onCallback(true, code);
        else if (choose) Meet(choose, onCallback);
        else onCallback(false, code);
    };
    // Where the ids differ, either our last answer was lost or another device has played. The server can tell which.
    if (Save().IsAsyncTable(serverSyncId)) return RequestUploadAllCached(onUploaded);
    // Nothing has been stored under the present marks, nor will it be: the login has ended the session before.
    Save().GameCache().changeMarks.clear();
    RequestUploadChangedCache(onUploaded);
}

void OnUploadedInPlay(bool success, ResponseError code) {
    if (IsAnsyncCacheError(code)) GameAccountManager::Instance()->OnOtherGame();
    else if (!success) GameAccountManager::Instance()->RequestLoginSession();
}

} // namespace

void RequestSyncCaching(const RSLoginPacketBody& login, int64_t serverSyncId, ChooseSave choose, Callback onCallback) {
    CachingManager& save = Save();
    if (save.HasTableCache() && save.TableCache().IsEqualUser(login.userKey) && !save.GameCache().Invalide())
        return SyncKnownCaching(serverSyncId, choose, onCallback);

    // A server that has lost its data knows the same player under another key.
    if (login.IsNewAccount() && save.IsOwnedBy(login) && (!save.YieldsToAnyAccount() || !choose)) {
        save.ForgetServerCaching();
        return RequestUploadAllCached([onCallback](bool, ResponseError code) { onCallback(true, code); });
    }
    if (choose) Meet(choose, onCallback);
    else onCallback(false, ResponseError::ASYNC_CACHE_ID);
}

void RequestUploadChangedCache(Callback onCallback) {
    Save().WriteDirtyCaching();
    if (!Save().IsAsyncCaching()) {
        if (onCallback) onCallback(true, ResponseError::NONE);
        return;
    }
    if (!Save().HasTableCache() || Save().GameCache().overridesServer)
        return RequestUploadAllCached(std::move(onCallback));

    const auto difference = [](const GameTableFile& play) {
        RQCacheChangeUploadPacket change = ChangeUpload(play, Save().TableCache(), ChallengeSeason());
        change.deeds = MarkOfDeeds(play);
        return change;
    };
    Upload<RQCacheChangeUploadPacket, RSCacheChangeUploadPacket>(&CachingManager::BeginUpload, difference,
                                                                 std::move(onCallback));
}

void RequestUploadDeeds() {
    const bool mayUpload = GameAccountManager::IsLogging() && !GameAccountManager::IsLogout() && Save().HasTableCache();
    if (mayUpload && Save().HasUnsentDeeds()) RequestUploadChangedCache(OnUploadedInPlay);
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
    RequestOptions options = RequestOptions::Silent();
    options.envelope = RequestOptions::Envelope::AnyUser;
    WebManager::Instance()->Request<RQLogsUploadPacket, RSLogsUploadPacket>(onTurn, onAnswer, options);
}

Routine RequestWriteCacheWithUpload() {
    Save().WriteGameCaching(SyncId::Keep);
    const RSLoginPacketBody* login = GameAccountManager::Instance()->LoginResponseData();
    if (!login || !WebManager::IsConnectServer()) co_return;
    // A save that the server has never seen must not take the place of an account that exists.
    if (Save().IsOfflineCaching() && !login->IsNewAccount()) co_return;

    const auto hasEnded = std::make_shared<bool>(false);
    const Deadline moment = UIIndicator::StartMoment();
    RequestUploadChangedCache([hasEnded, moment](bool success, ResponseError code) {
        *hasEnded = true;
        UIIndicator::EndMoment(moment);
        OnUploadedInPlay(success, code);
    });
    co_await Until([&] { return *hasEnded || Clock::Get().Reached(moment); });
}

} // namespace game::SaveSync
