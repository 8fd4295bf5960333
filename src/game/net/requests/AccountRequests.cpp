/*
 * Builds the requests for login, account search and account linking, and hands them to the
 * `WebManager`'s queue. Login and search share the options for the time before a session, while
 * linking goes out with the default ones. All three bodies are filled at the time of the call, not
 * when the request's turn comes. Login also handles its answer here, before the caller gets it.
 */
#include "game/net/requests/AccountRequests.h"

#include "game/analytics/LogManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WebManager.h"
#include "game/net/requests/DeviceFields.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace game {
namespace {

using Options = RequestOptions;

/// For the two requests that come before there is a session. The login window has its own words for a failure.
constexpr Options kBeforeSession{.envelope = Options::Envelope::None,
                                 .networkPopup = Options::NetworkPopup::Hide,
                                 .repeats = Options::Repeats::Allow,
                                 .failedBody = Options::FailedBody::Keep};

// An empty name stands for a login type that isn't reported; `AccountLogSend` then sends nothing.
std::string_view AnalyticsNameOf(LoginType type) {
    switch (type) {
    case LoginType::ID:
    case LoginType::DeviceID: return "MirelleIdLogin";
    case LoginType::Facebook: return "FacebookLogin";
    case LoginType::GooglePlay: return "GoogleLogin";
    case LoginType::AppleLogin: return "IosLogin";
    default: return "";
    }
}

void AccountLogSend(LoginType type, bool success) {
    const std::string name(AnalyticsNameOf(type));
    if (!name.empty()) LogManager::Send("Account", {{name, success ? "Success" : "False"}});
}

} // namespace

void RequestLogin(const AuthUserInfo& userAuth, const std::optional<AuthUserInfo>& linkAuth, Relogin relogin,
                  Response<RSLoginPacketBody> callback) {
    RQLoginPacket body{.loginType = static_cast<int16_t>(userAuth.authType),
                       .uid = userAuth.userId,
                       .pin = userAuth.uPin,
                       .adid = SystemManager::AdvertisingID(),
                       .lastTime = CachingManager::Instance()->GetLastGamePlayTime(),
                       .relogin = relogin == Relogin::Yes ? 1 : 0,
                       .changeMarks = CachingManager::Instance()->GameCache().changeMarks,
                       .saveOf = CachingManager::Instance()->AccountOfSave()};
    // Fills what the initializer above leaves out, among it the `udid`.
    FillDeviceFields(body);
    // Only the type and the id of the second identity go along, not its `accessToken`.
    if (linkAuth) {
        body.linkType = static_cast<int16_t>(linkAuth->authType);
        body.linkUid = linkAuth->userId;
    }

    // The answer is taken by value, because its body may be dropped before the caller sees it.
    const auto onAnswer = [type = userAuth.authType,
                           callback = std::move(callback)](RSCallBackData<RSLoginPacketBody> answer) {
        // A failed answer can have a body too. If that says `relogin` 1, an account error shows no
        // popup here. It has to be read before the body is dropped below, and it is the server's
        // word that counts, not the `relogin` argument.
        const bool isRelogin = answer.body && answer.body->relogin == 1;
        if (!isRelogin && IsAccountError(answer.code)) ShowErrorPopup(answer.code);
        // From here on a body means success, so the caller needn't fear one that came with an
        // error code.
        if (!answer.success) answer.body.reset();
        AccountLogSend(type, answer.success);
        if (callback) callback(answer);
    };
    Options options = kBeforeSession;
    // `onAnswer` shows the account errors itself, as it alone knows of the relogin case.
    options.dialogs = Options::Dialogs::None;
    WebManager::Instance()->Request<RQLoginPacket, RSLoginPacketBody>(std::move(body), onAnswer, options);
}

void RequestAccountFind(std::vector<AccountFindReqData> finds, Response<RSFindLoginPacketBody> callback) {
    const std::string& deviceId = SystemManager::Instance()->DeviceID();
    // This must come before the check for empty ids, since the device's own entry may arrive
    // without one.
    for (AccountFindReqData& find : finds) {
        if (find.loginType == static_cast<int16_t>(LoginType::DeviceID)) find.uid = deviceId;
    }
    // One entry without an id refuses the whole list: with the device and a Facebook identity
    // whose `uid` is empty, nothing is sent, and the callback runs before this function returns.
    if (finds.empty() || std::ranges::any_of(finds, [](const AccountFindReqData& find) { return find.uid.empty(); })) {
        if (callback) callback({.code = kNoIdentityToFind});
        return;
    }
    RQFindLoginPacket body{deviceId, Device::Get().AppVersion(), std::move(finds)};
    WebManager::Instance()->Request<RQFindLoginPacket, RSFindLoginPacketBody>(std::move(body), std::move(callback),
                                                                              kBeforeSession);
}

// The answer goes to the callback as it came. Nothing is stored here, so what a link changes is
// for the caller to take over.
Sent RequestAccountLink(const AuthUserInfo& linkAuth, Response<RSBAccountLinkPacketBody> callback) {
    RQBAccountLinkPacket body{.link = static_cast<int16_t>(linkAuth.authType),
                              .token = linkAuth.accessToken,
                              .uid = linkAuth.userId,
                              .udid = SystemManager::Instance()->DeviceID()};
    return WebManager::Instance()->Request<RQBAccountLinkPacket, RSBAccountLinkPacketBody>(std::move(body),
                                                                                           std::move(callback));
}

} // namespace game
