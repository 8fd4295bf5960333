/*
 * Keeps the notification switches in `LocalPrefs` and makes the device's topics follow them.
 * `SubscribeAll` works from the stored main switch, the server domain and the language, so a
 * switch has to be stored before it is called. `UnsubscribeAll` also cancels the reminders that
 * were set when the game was left. `Initialize` hands over the service; until then, joining and
 * leaving topics does nothing.
 */
#include "game/push/PushManager.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr std::string_view TOPIC_AOS = "zindo_aos";
constexpr std::string_view TOPIC_IOS = "zindo_ios";
constexpr std::string_view TOPIC_NIGHT = "night";
/// Stands for every language but Korean and Japanese.
constexpr std::string_view kUniversal = "universal";

std::string GetTopicAll(DomainType domain, std::string_view language) {
    constexpr std::array kServers{"develop", "alpha", "beta", "qa", "production"};
    const auto number = static_cast<size_t>(domain);
    // The domain's number picks the server's name: 4 with "kr" gives "production_lang_kr". A
    // number beyond the list leaves the name empty, which gives "_lang_kr".
    return fmt::format("{}_lang_{}", number < kServers.size() ? kServers[number] : "", language);
}

/// The server keeps when the player last agreed.
void NoteAgreement(int64_t UserTabData::* agreed) {
    CachingManager& save = *CachingManager::Instance();
    // The pointer to member picks which of the two times is set, `pushAgreed` or `npushAgreed`.
    save.GameCache().userCache.user.*agreed = TimeManager::DeviceTime();
    save.DirtyCaching();
    // Once written, a save that nobody has played with would count as played. The first login writes it.
    if (!save.GameCache().Invalide()) save.WriteDirtyCaching();
}

} // namespace

// Nothing to describe: the service comes through `Initialize`, and the switches live in
// `LocalPrefs`.
DESCRIBE(PushManager) {}

void PushManager::Initialize(std::unique_ptr<PushService> service) {
    mService = std::move(service);
    UIEvent::AddEvent<EventLangueChange, &PushManager::OnLanguageChanged>(*this);
    // Has to come after the service is stored, as it returns at once without one. The service must
    // not be null, since `ClearBadge` is called unchecked.
    UnsubscribeAll();
    mService->ClearBadge();
}

bool PushManager::IsManage() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_MANAGE, true);
}

bool PushManager::IsNight() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_NIGHT, true);
}

bool PushManager::IsHeartFull() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_HEART_FULL, true);
}

void PushManager::SetManage(bool isOn) {
    // Stored first, because `SubscribeAll` reads it back through `IsManage` and would join nothing
    // if it were still off.
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_MANAGE, isOn);
    if (isOn) {
        NoteAgreement(&UserTabData::pushAgreed);
        return SubscribeAll();
    }
    SetNight(false);
    SetHeartFull(false);
    // Cancels the reminders too, so that none rings after the switch went off.
    UnsubscribeAll();
}

// Stores the choice only; the night topic follows in `UpdatePushNight`. Switching off leaves the
// time of the last consent as it was.
void PushManager::SetNight(bool isOn) {
    if (isOn) NoteAgreement(&UserTabData::npushAgreed);
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_NIGHT, isOn);
}

void PushManager::SetHeartFull(bool isOn) {
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_PUSH_HEART_FULL, isOn);
}

void PushManager::UpdatePushAgreed(bool isOn) {
    SetHeartFull(isOn);
    SetNight(isOn);
    // Switching on here leaves the other two as just set, and joins the topics. Switching off sets
    // them off once more, which changes nothing.
    SetManage(isOn);
}

void PushManager::UpdatePushNight() {
    // Goes by the stored switch, so `SetNight` has to be called before it.
    if (!mService) return;
    if (IsNight()) mService->Subscribe(TOPIC_NIGHT);
    else mService->Unsubscribe(TOPIC_NIGHT);
}

void PushManager::ShowPushAgree(bool hasAgreed) {
    // Rounded down to whole days, as a calendar date can only be made from those.
    const std::chrono::year_month_day today(
        std::chrono::floor<std::chrono::days>(TimeManager::Instance()->GetLocalTime()));
    UIWindowToastLogin::Open(FilledText(hasAgreed ? TextId::PushAgreed : TextId::PushRefused,
                                        static_cast<int>(today.year()), static_cast<unsigned>(today.month()),
                                        static_cast<unsigned>(today.day())));
}

bool PushManager::MustAgreedPush() {
    return EqualIgnoringCase(Device::Get().Facts().country, "kr");
}

void PushManager::OnLanguageChanged() {
    // The former language isn't kept anywhere here, so the topics of all the listed languages are
    // left before the new one is joined. With the main switch off, none is joined again.
    UnsubscribeAll();
    SubscribeAll();
}

void PushManager::SubscribeAll() {
    if (!mService || !IsManage()) return;
    const DomainType domain = GameConfiguration::DomainType_Static();
    const std::string_view language = LocailManager::Instance()->GetCountryCode();
    mService->Subscribe(GetTopicAll(domain, language));
    // A player with "kr" or "jp" joins that language's topic alone; with another code he joins his
    // own and the universal one.
    if (language != "kr" && language != "jp") mService->Subscribe(GetTopicAll(domain, kUniversal));
    mService->Subscribe(TOPIC_AOS);
}

void PushManager::UnsubscribeAll() {
    if (!mService) return;
    // Goes through these domains rather than just the current one, so topics joined under another
    // of them are left as well.
    for (const DomainType domain : {DomainType::Dev, DomainType::Qa, DomainType::Production}) {
        mService->Unsubscribe(GetTopicAll(domain, kUniversal));
        for (const Language& language : kLanguages) mService->Unsubscribe(GetTopicAll(domain, language.countryCode));
    }
    mService->Unsubscribe(TOPIC_AOS);
    mService->Unsubscribe(TOPIC_IOS);
    CancelAll();
}

} // namespace game
