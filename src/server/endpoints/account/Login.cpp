#include "game/protocol/AccountBodies.h"
#include "game/save/NewAccount.h"
#include "game/save/UploadForms.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Greetings.h"
#include "server/Identities.h"
#include "server/Players.h"
#include "server/Raids.h"
#include "server/Ranking.h"
#include "server/TimeZones.h"

namespace server {
namespace {

constexpr size_t kLettersOfCountry = 2;

/// Counted from 1970, which began on a Thursday.
constexpr bool IsSunday(int64_t day) {
    return day % 7 == 3;
}

/// Phones may share an address, but not by the thousand.
bool HasRoomForNewcomer(Call& call) {
    return call.origin == 0 ||
           call.store.CountNewcomer(call.origin, call.now / kDaySeconds) <= call.catalogue.settings.newAccountsADay;
}

/// To the game that was played there last, and not to the one that began there: a browser may have lost the save, and
/// with it the name by which its player had signed in.
std::optional<int64_t> WhereDeviceLeads(Store& store, const Identity& device, int64_t saveOf) {
    const std::optional<int64_t> holder = store.HolderOf(device);
    std::optional<int64_t> played;
    if (saveOf > 0 && store.HasVisited(device.uid, saveOf)) played = saveOf;
    else if (saveOf == RQLoginPacket::kNobody || !holder) played = store.LastPlayedOn(device.uid);
    const std::optional<Account> account = played ? store.ReadAccount(*played) : std::nullopt;
    return account && account->withdrawn == 0 ? played : holder;
}

std::optional<Account> CreateAccount(Call& call, const Identity& identity, const RQLoginPacket& request) {
    const int64_t userKey = call.store.NewUserKey();
    const Account account{.userKey = userKey,
                          .syncId = NewSyncId(call.store, {}),
                          .pid = std::to_string(userKey),
                          .name = call.catalogue.settings.namePrefix + std::to_string(userKey),
                          .timeZone = request.timeZone,
                          .lastSeen = call.now,
                          .linked = identity.type == LoginType::DeviceID ? 0 : call.now};
    AllTabs tabs = CompleteUpload(NewAccount(call.catalogue.newAccount, call.now), 0);
    tabs.user.pid = account.pid;
    tabs.user.name = account.name;
    if (!call.store.WriteTabs(userKey, tabs)) return std::nullopt;
    call.store.AddIdentity(userKey, identity);
    call.store.ReserveName(userKey, account.name);
    return account;
}

/// The game's own logins after a lost connection don't count.
void CountLogin(Account& account, int64_t now) {
    const int64_t day = (now + account.timeGap) / kDaySeconds;
    account.loginsThatDay = day == account.loginDay ? account.loginsThatDay + 1 : 1;
    account.loginDay = day;
}

/// The lobby shows two popups at most, so notices never come with a return gift, and the present only with a login
/// after the day's first.
void AddGreetings(Call& call, const RQLoginPacket& request, int bestStage, RSLoginPacketBody& answer) {
    const Catalogue& catalogue = call.catalogue;
    const ServerSettings& settings = catalogue.settings;
    answer.eventMasters = AnnouncedEvents(catalogue, call.now);

    // The game only shows the gift: its goods come by mail.
    const ReturnGiftTable* gift = ReturnGiftAfter(catalogue, call.now - answer.lastTime);
    if (gift) {
        answer.giftId = gift->giftId;
        answer.giftQty = gift->giftCount;
        MailGift(call, settings.returnGiftTitle, gift->giftId, gift->giftCount);
    }

    if (bestStage < catalogue.contents.presentStartLevel) return;
    if (!gift) answer.banners = AnnouncedNotices(catalogue, call.now);
    if (request.relogin == 0 && IsSunday(call.account.loginDay) && call.account.loginsThatDay == 2)
        answer.mailData = MailGift(call, settings.presentTitle, settings.presentItem, settings.presentCount);
}

Answer<RSLoginPacketBody> Login(Call& call, const RQLoginPacket& request) {
    const std::optional<Identity> device = DeviceIdentity(request.udid);
    if (!device) return ResponseError::WRONG_DEVICE_ID;
    if (request.timeZone.size() > kLongestWord) return ResponseError::NOT_ALLOWED_ACCESS;
    const bool isDevice = request.loginType == static_cast<int16_t>(LoginType::DeviceID);
    const std::optional<Identity> identity =
        isDevice ? device : ProvenIdentity(request.loginType, request.uid, request.pin, call.catalogue.signingKey);
    // A login has no room for the token of a second identity, so linking takes a request of its own.
    if (!identity || !request.linkUid.empty()) return ResponseError::NOT_VERIFIED_ACCOUNT;
    if (!isDevice && !MayTryName(call, *identity, device->uid)) return ResponseError::NOT_ALLOWED_ACCESS;

    const std::optional<int64_t> userKey =
        isDevice ? WhereDeviceLeads(call.store, *device, request.saveOf) : call.store.HolderOf(*identity);
    if (!userKey && !HasRoomForNewcomer(call)) return ResponseError::NOT_ALLOWED_ACCESS;
    const auto found = userKey ? call.store.ReadAccount(*userKey) : CreateAccount(call, *identity, request);
    const std::optional<AllTabs> tabs = found ? call.store.ReadTabs(found->userKey) : std::nullopt;
    if (!tabs) return ResponseError::SYSTEM_ERROR;
    if (found->withdrawn != 0) return ResponseError::ACCOUNT_WITHDRAW;

    Account& account = call.account = *found;
    if (request.country.size() == kLettersOfCountry) account.country = request.country;
    account.timeGap = TimeGapOf(account.timeZone, call.now).value_or(0);
    if (request.relogin == 0) CountLogin(account, call.now);
    call.store.AddVisit(device->uid, account.userKey);
    // Former servers have compared names otherwise.
    if (!call.store.BearerOf(account.name)) call.store.ReserveName(account.userKey, account.name);
    call.session = Session{account.userKey, call.surroundings.newSecret(), device->uid};
    call.answeredId = account.syncId;

    RSLoginPacketBody answer{.loginType = request.loginType,
                             .uid = isDevice ? "" : identity->uid,
                             .userKey = account.userKey,
                             .isJoin = IsNewTo(account, device->uid, request.changeMarks),
                             .sessionId = call.session->id,
                             .pid = account.pid,
                             .name = account.name,
                             .timeZone = account.timeZone,
                             .timeGap = account.timeGap,
                             // Who has played offline was not away.
                             .lastTime = std::max(account.lastSeen, std::min(request.lastTime, call.now)),
                             .time = call.now,
                             .linked = account.linked,
                             .mailData = Mail(), // It is never nil: the id 0 stands for none.
                             .relogin = request.relogin};
    AddGreetings(call, request, tabs->star.finalStage, answer);
    MailRankingPrizes(call);
    MailRaidPrizes(call);
    FightRaids(call);

    account.lastSeen = call.now;
    call.store.WriteAccount(account);
    ShowToOthers(call.store, account, *tabs);
    call.store.DeleteOldMails(account.userKey, call.now);
    return answer;
}

const Endpoint kEndpoint(Login, Access::Bare);

} // namespace
} // namespace server
