/*
 * Keeps one component alive across scenes that saves on pause and quit, refreshes dated things on
 * a new day and deals with failed saves. A failed write first leads to one more try a second
 * later, and `mIsTryingAgain` marks that try, so that its failure opens the dialog. The player's
 * confirmation there starts another write, and a failure of that goes through the same steps
 * again.
 */
#include "app/Watchman.h"

#include "engine/motion/Timers.h"
#include "engine/scene/SceneObject.h"
#include "game/analytics/LogManager.h"
#include "game/frame/SystemManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/ShopBadges.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace app {

using namespace game;

namespace {

bool IsInGame(GameSceneType scene) {
    return scene == GameSceneType::LobbyScene || scene == GameSceneType::StageScene;
}

// Unknown free space counts as enough, while exactly the limit counts as short.
bool IsShortOfSpace() {
    const std::optional<int64_t> megabytes = SystemManager::GetFreeSpace();
    return megabytes && *megabytes <= Settings().checkDisk;
}

void WriteSaveNow() {
    if (!CachingManager::IsInstance()) return;
    CachingManager::Instance()->WriteDirtyCaching();
    // Waits for the writes to end, since the process may be gone soon after a pause or a quit.
    // `TryWritingAgain` relies on the wait too.
    CachingManager::Instance()->WaitForWrites();
}

class Watchman final : public Component {
public:
    void OnCreated() override {
        UIEvent::AddEvent<EventSaveUnreadable, &Watchman::OnSaveUnreadable>(*this);
        UIEvent::AddEvent<EventSaveWriteFailed, &Watchman::OnWriteFailed>(*this);
        TimeManager::Instance()->AddTimeEvent<EventTimeDayChange, &Watchman::ExpiryDateEvent>(*this);
    }

    void Update() override { CheckUpdateShopBadge(); }

    void OnApplicationPause() override {
        mIsPause = true;
        WriteSaveNow(); // A phone may end a paused game without a word.
    }

    void OnApplicationResume() override { mIsPause = false; }

    void OnApplicationQuit() override {
        // Comes before the returns below, so that each quit saves, whether it is reported or not.
        WriteSaveNow();
        // An end during a pause is ordinary on a phone, so it isn't reported.
        if (mIsPause || !GameSceneManager::IsPlaying()) return;
        const GameSceneType scene = GameSceneManager::Instance()->GetCurSceneType();
        // The login scene, for example, counts as starting and sends C02. Lobby and stage send
        // C01, and so does having no scene yet.
        const bool wasStarting = scene != GameSceneType::None && !IsInGame(scene);
        LogManager::Send(wasStarting ? "C02_startcrash_report" : "C01_crash_report",
                         {{"Scene", std::string(EnumName(scene))}});
    }

private:
    void ExpiryDateEvent() {
        // Before the lobby a new day is passed over: neither the dated data nor the badges are
        // refreshed then.
        if (!IsInGame(GameSceneManager::Instance()->GetCurSceneType())) return;
        CachingManager::Instance()->ExpireDataRefresh();
        ShopAllBadgeRefrsh();
        UIEvent::Invoke<EventLobbyAllBadge>();
    }

    void OnSaveUnreadable() {
        UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::ButtonOne, TextId::SaveUnreadable);
    }

    /// With room to spare a failure may be a hiccup, and only one that comes again is worth a dialog.
    void OnWriteFailed() {
        constexpr float kSecondsToSecondTry = 1;
        if (mIsTryingAgain || IsShortOfSpace()) OpenCacheWriteFailPopup();
        else if (!mSecondTry.IsPending())
            mSecondTry = CallLater(*this, kSecondsToSecondTry, Time::Real, [this] { TryWritingAgain(); });
    }

    void TryWritingAgain() {
        // The flag is up only during this call. It works because `WriteSaveNow` waits: a failure
        // reported before it returns goes straight to the dialog.
        mIsTryingAgain = true;
        WriteSaveNow();
        mIsTryingAgain = false;
    }

    void OpenCacheWriteFailPopup() {
        // Also true while the dialog is open, so repeated failures don't stack dialogs.
        if (std::exchange(mIsOpenCacheWriteFailPopup, true)) return;
        // Closed by its corner, it stays away for the rest of the run.
        const auto onAnswer = [self = Ref<Watchman>(*this)](DialogButtonClickType click) {
            if (!self || click != DialogButtonClickType::Confirm) return;
            // Cleared before the write, so that if this one fails too the dialog can open again.
            self->mIsOpenCacheWriteFailPopup = false;
            CachingManager::Instance()->DirtyCaching();
            CachingManager::Instance()->WriteDirtyCaching();
        };
        UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::EdgeAndButtonOne, TextId::SaveFailed, onAnswer);
    }

    bool mIsPause = false;
    Timer mSecondTry;
    bool mIsTryingAgain = false;
    bool mIsOpenCacheWriteFailPopup = false;
};

} // namespace

void StartWatchman() {
    SceneObject::Create("_Watchman").Add<Watchman>().Object().KeepAcrossScenes();
}

} // namespace app
