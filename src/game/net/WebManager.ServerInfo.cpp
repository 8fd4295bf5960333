/*
 * Finds out which host serves this version of the game, and what time it is there.
 * `RequestServerInfo` admits one request at a time and goes through `RequestServerInfoURL` to
 * `OnServerInfo`, which checks the answer and stores the host and the time-out. `FetchServerTime`
 * asks that host for the time, in one round for `RequestServerTime` and in repeated rounds for
 * `RenewServerTime`. Each way through the first chain ends in one call of the callback, and the
 * mark of a running request depends on that to be cleared.
 */
#include "game/net/WebManager.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/TimeManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WebAddresses.h"
#include "game/packages/BundleManifest.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"

namespace game {
namespace {

constexpr float kServerInfoSeconds = 3;
constexpr float kServerTimeSeconds = 3;
constexpr int kServerTimeTries = 4;
constexpr uint64_t kLongestTimeAnswer = 64;
/// The end of the year 9999.
constexpr int64_t kLatestTime = 253'402'300'799;

struct ShownMoment {
    int month = 0;
    int day = 0;
    std::string time;
};

ShownMoment OnDeviceClock(int64_t unixTime) {
    using namespace std::chrono;
    // The offset is added to the time itself, so that the calendar can work as if for UTC:
    // 1700000000 with an offset of 7200 gives 15 November, 00:13. The clamp keeps a wild value
    // from the server from overflowing the sum.
    const sys_seconds moment(
        seconds(std::clamp<int64_t>(unixTime, 0, kLatestTime) + Device::Get().Facts().utcOffsetSeconds));
    // `floor` also holds for moments before 1970, which 0 with a negative offset gives.
    const year_month_day date(floor<days>(moment));
    const hh_mm_ss time(moment - floor<days>(moment));
    return {static_cast<int>(static_cast<unsigned>(date.month())), static_cast<int>(static_cast<unsigned>(date.day())),
            fmt::format("{:02}:{:02}", time.hours().count(), time.minutes().count())};
}

/// Without the busy indicator, since it goes on behind the play for as long as there is no server.
Routine Fetch(HttpRequest request, std::function<void(const HttpResponse&)> callback) {
    WebRequest running = Network::Get().Fetch(std::move(request));
    co_await Until([&running] { return running.IsDone(); });
    callback(running.Response());
}

/// A server that knows only versions before this one counts as none. It is tried again and again, and the player, who
/// can't do anything about it, isn't told to.
bool IsYetToBeUpdated(const DomainInfo& info) {
    const auto isBeforeThis = [own = VersionCodeOf(Device::Get().AppVersion())](const Version& served) {
        const uint64_t code = VersionCodeOf(served.version);
        return code > 0 && code < own;
    };
    // `all_of` is true for an empty list, but a server that names no versions isn't one that lags
    // behind.
    return !info.versions.empty() && std::ranges::all_of(info.versions, isBeforeThis);
}

/// However the dialog goes, the caller hears of it.
Routine AnnounceMaintenance(DomainInfo info, WebManager::ServerInfoCallback callback) {
    const ShownMoment begin = OnDeviceClock(info.beginDown);
    const ShownMoment end = OnDeviceClock(info.endDown);
    const std::string words =
        FilledText(TextId::Maintenance, begin.month, begin.day, begin.time, end.month, end.day, end.time);
    const Ref<UIWindowDialogCommon> dialog =
        UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::ButtonOne, words);
    // A dialog that isn't there counts as closed, or the caller would never be told.
    co_await Until([&dialog] { return !dialog || dialog->IsClose(); });
    callback(ResponseError::DONT_CONNECT);
}

} // namespace

void WebManager::RequestServerInfo(ServerInfoCallback callback, Caching caching) {
    if (caching == Caching::Yes && IsValidDomain()) return callback(ResponseError::NONE);
    if (mIsRequestHostInfo) return callback(ResponseError::ALREADY_REQUEST_HOST_INFO);

    mIsRequestHostInfo = true;
    const auto onDone = [this, callback = std::move(callback)](ResponseError code) {
        // Cleared first, so that the callback may ask again. While the maintenance dialog stands
        // the mark remains set, and `ConnectForRequests` holds back.
        mIsRequestHostInfo = false;
        callback(code);
    };
    RequestServerInfoURL(GameConfiguration::Current().ServerInfoURL(), onDone, kServerInfoSeconds);
}

void WebManager::RequestServerInfoURL(std::string address, ServerInfoCallback callback, float timeOut) {
    if (!Network::Get().IsReachable(address)) return callback(ResponseError::DONT_CONNECT);
    if (timeOut < 1) timeOut = static_cast<float>(GameTableManager::Instance()->WebRequestTimeOut());
    const auto onResponse = [this, callback = std::move(callback)](const HttpResponse& response) {
        if (response.IsError()) callback(ResponseError::DONT_CONNECT);
        else OnServerInfo(response.body, callback);
    };
    StartRoutine(Fetch({.url = std::move(address), .timeout = timeOut}, onResponse));
}

void WebManager::OnServerInfo(std::string_view bytes, const ServerInfoCallback& callback) {
    const Result<DomainInfo> info = FromMessagePack<DomainInfo>(bytes);
    // Maintenance comes before the check of the host, which such an answer needn't name. The start
    // isn't compared, only shown. With now at 1000 and the end at 1600 the deadline lies 600
    // seconds ahead.
    if (const int64_t now = TimeManager::Now(); info && info->state == 0 && now < info->endDown) {
        mReconnectDeadline = Clock::Get().After(static_cast<float>(info->endDown - now), Time::Real);
        StartRoutine(AnnounceMaintenance(*info, callback));
        return;
    }
    if (!info || info->service.empty()) {
        LogWarning("The server information of {} bytes is bad: {}", bytes.size(),
                   info ? "it names no host." : info.Reason());
        return callback(ResponseError::DONT_CONNECT);
    }

    GameConfiguration& configuration = GameConfiguration::Current();
    configuration.SetWebRequestTimeOut(std::max(info->timeout, 0));
    GameTableManager::Instance()->OverrideWebRequestTimeOut(configuration.WebRequestTimeOut());
    if (!configuration.SetDomainAndVesionCheck(*info)) {
        // To the caller this looks like a server that is away, and no dialog opens.
        if (IsYetToBeUpdated(*info)) return callback(ResponseError::DONT_CONNECT);
        mReconnectDeadline.reset();
        ShowErrorPopup(ResponseError::VERSION_WRONG);
        return callback(ResponseError::VERSION_WRONG);
    }
    // Only an answer that has passed the checks above gets here; the others leave the earlier host
    // in place.
    mHostURL = info->service;
    callback(ResponseError::NONE);
}

void WebManager::RequestServerTime(ResultCallback callback) {
    if (TimeManager::ServerTime() != 0) return callback(true);
    StartRoutine(FetchServerTime(std::move(callback)));
}

/// The device's clock may have stood still while the game was hidden, and an answer from before may arrive only now.
Routine WebManager::RenewServerTime() {
    // The pause follows each round, even the last, successful one. The round calls
    // `FetchServerTime` directly, since `RequestServerTime` would be content with a time that is
    // already known.
    for (bool isRenewed = false; !isRenewed; co_await Seconds(kServerTimeSeconds, Time::Real)) {
        co_await Until([] { return IsConnectServer() && TimeManager::Instance()->IsResponseServerTime(); });
        co_await FetchServerTime([&isRenewed](bool isKnown) { isRenewed = isKnown; });
    }
}

Routine WebManager::FetchServerTime(ResultCallback callback) {
    // The leading "//" leaves the scheme open, so `FullWebAddress` takes that of the server
    // information's address.
    const std::string address = FullWebAddress(fmt::format("//{}/time", mHostURL)).value_or("");
    for (int tries = 0; tries < kServerTimeTries; ++tries) {
        WebRequest request =
            Network::Get().Fetch({.url = address, .timeout = kServerTimeSeconds, .maxBytes = kLongestTimeAnswer});
        co_await Until([&request] { return request.IsDone(); });

        const std::optional<int64_t> time = ParseNumber<int64_t>(request.Response().body);
        // The body alone decides: whatever isn't a time within the range costs one of the four
        // tries, and the next follows without a pause.
        if (!time || *time <= 0 || *time > kLatestTime) continue;
        TimeManager::Instance()->SetRealServerTime(*time);
        callback(true);
        co_return;
    }
    callback(false);
}

} // namespace game
