#include "game/net/requests/UserRequests.h"

#include "game/frame/TimeManager.h"
#include "game/net/WebManager.h"
#include "game/net/requests/DeviceFields.h"
#include "game/save/CachingManager.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

using Options = RequestOptions;

std::string CreateCSMessage(std::string_view content) {
    using UIUtils::GetCountComma;
    return fmt::format(
        "{}\n\n"
        "SystemMemory : {}MB\n"
        "GraphicsMemory : {}MB\n"
        "ReservedMemory : {}MB / {}MB\n"
        "Disk : {}MB / {}MB\n"
        "GraphicsDevice : {}\n",
        content, GetCountComma(SystemManager::GetSystemMemory()), GetCountComma(SystemManager::GetGraphicsMemory()),
        GetCountComma(SystemManager::GetFreeReservedMemory()), GetCountComma(SystemManager::GetTotalReservedMemory()),
        GetCountComma(SystemManager::GetFreeSpace().value_or(0)),
        GetCountComma(SystemManager::GetTotalSpace().value_or(0)), SystemManager::GetGraphicsDevice());
}

} // namespace

Sent RequestUserTimeZone(std::string timeZone, Response<RSUserTimeZonePacketBody> callback) {
    const int64_t now = TimeManager::DeviceTime();
    CachingManager::Instance()->SetTimeZoneChangeTime(now);

    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSUserTimeZonePacketBody>& answer) {
        if (answer.success) {
            CachingManager& save = *CachingManager::Instance();
            save.UpdateGameCache(answer.syncId,
                                 [&] { save.SetLoginTimeZone(answer.body->timeZone, answer.body->timeGap); });
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQUserTimeZonePacketBody, RSUserTimeZonePacketBody>(
        RQUserTimeZonePacketBody{std::move(timeZone), now}, onAnswer);
}

Sent RequestCustomerSatisfactionSend(int16_t type, std::string_view content, std::string email,
                                     Response<RSCustomerSatisfactionBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSCustomerSatisfactionBody>& answer) {
        if (answer.success) CachingManager::Instance()->UpdateGameCache(answer.syncId);
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQCustomerSatisfactionBody, RSCustomerSatisfactionBody>(
        RQCustomerSatisfactionBody{type, CreateCSMessage(content), std::move(email)}, onAnswer);
}

void RequestCustomerSatisfactionGuestSend(int16_t type, std::string_view content, std::string email,
                                          Response<RSCustomerSatisfactionGuestBody> callback) {
    RQCustomerSatisfactionGuestBody body{type, CreateCSMessage(content), std::move(email)};
    FillDeviceFields(body);
    WebManager::Instance()->Request<RQCustomerSatisfactionGuestBody, RSCustomerSatisfactionGuestBody>(
        std::move(body), std::move(callback),
        {.envelope = Options::Envelope::None,
         .networkPopup = Options::NetworkPopup::Hide,
         .repeats = Options::Repeats::Allow});
}

} // namespace game
