// Times are those of the device's own zone: it is the device that rings.

#include "game/push/PushManager.h"
#include "engine/device/Device.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {
namespace {

using namespace std::chrono;

constexpr int kHeartsFullId = 1;
// Gift reminders are numbered upwards from here, one per table row: three rows use 10, 11 and 12.
// `CancelAll` counts the same way, and `kHeartsFullId` must stay outside the run.
constexpr int kFirstGiftId = 10;
constexpr Color kBackground{122 / 255.0f, 236 / 255.0f, 65 / 255.0f, 1};
constexpr std::string_view kProductName = "Lumi’s Loft";

DateTime LocalNow() {
    return TimeManager::DeviceDateTime() + seconds(Device::Get().Facts().utcOffsetSeconds);
}

hours HourOf(DateTime time) {
    // Takes the time since midnight, rounded down: 20:59 gives 20h.
    return floor<hours>(time - floor<days>(time));
}

DateTime MovedToMorning(DateTime time) {
    // A time before 20:00 goes to 10:00 of the same day, which may be earlier than it was: 15:00
    // becomes 10:00. From 20:00 on it goes to 10:00 of the next day.
    return floor<days>(time) + (HourOf(time) >= 20h ? days(1) : days(0)) + 10h;
}

} // namespace

bool PushManager::IsReceiveNightPush(DateTime localTime) {
    // Where `MustAgreedPush` holds, the night switch doesn't count. The last hour is included in
    // full: 20:59 passes, 21:00 doesn't.
    return (!MustAgreedPush() && IsNight()) || (HourOf(localTime) >= 9h && HourOf(localTime) <= 20h);
}

void PushManager::RegisterAll() {
    if (!mService || !GameTableManager::IsInstance() || !CachingManager::IsInstance()) return;
    RegisterHeart();
    RegisterDormant();
}

void PushManager::RegisterHeart() {
    if (!IsHeartFull() || !GameTableManager::Instance()->ContentsConf()) return;
    CachingManager& save = *CachingManager::Instance();
    // Brings the hearts up to date first, as the time left is read from the save right after.
    save.UpdateHeartTime();
    const DateTime full = LocalNow() + seconds(save.GetHeartFullTime());
    if (IsReceiveNightPush(full)) Register(kHeartsFullId, full, TextId::PushHeartsFull);
}

void PushManager::RegisterDormant() {
    if (!IsManage()) return;
    int id = kFirstGiftId;
    for (const RowRef<ReturnGiftTable>& gift : GameTableManager::Instance()->GetReturnGiftTables()) {
        const DateTime due = LocalNow() + days(gift->day);
        // The id goes up even if `Register` drops the reminder, so that ids keep matching the
        // rows.
        Register(id++, IsNight() ? due : MovedToMorning(due), TextId::PushComeBack);
    }
}

void PushManager::Register(int id, DateTime localTime, TextId message) {
    // Both times carry the same zone offset, so it cancels out. A moment that has passed, such as
    // a gift moved back to this morning, is dropped.
    const milliseconds delay = localTime - LocalNow();
    if (delay <= 0ms) return;
    mService->Schedule({id, delay, std::string(kProductName), std::string(TextTables::GetText(message)), kBackground});
}

void PushManager::CancelAll() {
    if (!mService) return;
    mService->Cancel(kHeartsFullId);
    const int gifts = static_cast<int>(GameTableManager::Instance()->GetReturnGiftTables().size());
    for (int gift = 0; gift < gifts; ++gift) mService->Cancel(kFirstGiftId + gift);
}

} // namespace game
