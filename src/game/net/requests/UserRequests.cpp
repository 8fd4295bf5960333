/*
 * Sends the player's time zone, and inquiries to the service centre. The time zone and the
 * ordinary inquiry pass a successful answer's `syncId` to the save before their caller hears of
 * it; the guest inquiry leaves the save alone and hands its callback straight to `WebManager`.
 * Both inquiries put the same device report after the player's text.
 */
#include "game/net/requests/UserRequests.h"

#include "game/frame/Format.h"
#include "game/frame/TimeManager.h"
#include "game/net/WebManager.h"
#include "game/net/requests/DeviceFields.h"
#include "game/protocol/PlayerLine.h"
#include "game/save/CachingManager.h"

namespace game {
namespace {

using Options = RequestOptions;

// The player's text is an argument and not part of the pattern, so braces in it aren't taken for
// placeholders. A disk size that can't be found out is shown as 0.
std::string CreateCSMessage(std::string_view content) {
    // For our support, whatever language the player reads.
    return Text::Format("{0}\n\n"
                        "SystemMemory : {1:n0}MB\n"
                        "GraphicsMemory : {2:n0}MB\n"
                        "ReservedMemory : {3:n0}MB / {4:n0}MB\n"
                        "Disk : {5:n0}MB / {6:n0}MB\n"
                        "GraphicsDevice : {7}\n",
                        content, SystemManager::GetSystemMemory(), SystemManager::GetGraphicsMemory(),
                        SystemManager::GetFreeReservedMemory(), SystemManager::GetTotalReservedMemory(),
                        SystemManager::GetFreeSpace().value_or(0), SystemManager::GetTotalSpace().value_or(0),
                        SystemManager::GetGraphicsDevice());
}

} // namespace

Sent RequestUserTimeZone(std::string timeZone, Response<RSUserTimeZonePacketBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSUserTimeZonePacketBody>& answer) {
        if (answer.success) {
            CachingManager& save = *CachingManager::Instance();
            // The body is read only after success. What is saved is the zone and the gap that the
            // server answered with, not the `timeZone` that was sent.
            save.UpdateGameCache(answer.syncId,
                                 [&] { save.SetLoginTimeZone(answer.body->timeZone, answer.body->timeGap); });
        }
        if (callback) callback(answer);
    };
    // The device time is read at the call and fixed in the body, however long the request may
    // wait.
    return WebManager::Instance()->Request<RQUserTimeZonePacketBody, RSUserTimeZonePacketBody>(
        RQUserTimeZonePacketBody{std::move(timeZone), TimeManager::DeviceTime()}, onAnswer);
}

Sent RequestCustomerSatisfactionSend(int16_t type, std::string_view content, std::string email,
                                     Response<RSCustomerSatisfactionBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSCustomerSatisfactionBody>& answer) {
        // No change goes along here: the save gets only the answer's `syncId`.
        if (answer.success) CachingManager::Instance()->UpdateGameCache(answer.syncId);
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQCustomerSatisfactionBody, RSCustomerSatisfactionBody>(
        RQCustomerSatisfactionBody{type, CreateCSMessage(content), std::move(email)}, onAnswer);
}

void RequestCustomerSatisfactionGuestSend(int16_t type, std::string_view content, std::string email,
                                          Response<RSCustomerSatisfactionGuestBody> callback) {
    RQCustomerSatisfactionGuestBody body{type, CreateCSMessage(content), std::move(email)};
    // Only an account number above 0 adds the player's line; otherwise the request goes without
    // it.
    if (const int64_t player = CachingManager::Instance()->AccountOfSave(); player > 0)
        body.request += PlayerLine(player);
    FillDeviceFields(body);
    // Goes without an envelope or network popup, and may be repeated. The `Sent` result isn't
    // passed on to the caller.
    WebManager::Instance()->Request<RQCustomerSatisfactionGuestBody, RSCustomerSatisfactionGuestBody>(
        std::move(body), std::move(callback),
        {.envelope = Options::Envelope::None,
         .networkPopup = Options::NetworkPopup::Hide,
         .repeats = Options::Repeats::Allow});
}

} // namespace game
