#include "game/ui/util/ClickLock.h"

#include "engine/scene/Component.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/DLogger.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/Singleton.h"

namespace game::UIUtils {
namespace {

class LockKeeper : public Singleton<LockKeeper> {
public:
    void Lock(Referable& holder) {
        Unlock();
        TouchRouter::Get().SetLocked(true);
        mHolder = holder;
        mWatch = mRoutines.Start(Watch());
    }

    void Unlock() {
        mWatch.Stop();
        TouchRouter::Get().SetLocked(false);
    }

    bool IsAbandoned() const { return mWatch.IsRunning() && !IsHolderThere(); }

private:
    bool IsHolderThere() const {
        const auto* component = dynamic_cast<const Component*>(mHolder.Get());
        return component ? component->IsRunning() : static_cast<bool>(mHolder);
    }

    Routine Watch() {
        co_await While([this] { return IsHolderThere(); });
        Unlock();
    }

    Ref<Referable> mHolder;
    RoutineHandle mWatch;
    RoutineOwner mRoutines;
};

} // namespace

void SetClickLock(bool isLock, Referable& caller, std::source_location where) {
    LockKeeper* keeper = LockKeeper::Instance();
    if (!keeper) return;
    if (!isLock) return keeper->Unlock();
    if (!GameConfiguration::IsProductionEnv()) DLogger::Log("The click lock is held by {0}", where.function_name());
    keeper->Lock(caller);
}

bool GetClickLock() {
    return TouchRouter::Get().IsLocked();
}

void OpenAbandonedClickLock() {
    if (LockKeeper::IsInstance() && LockKeeper::Instance()->IsAbandoned()) LockKeeper::Instance()->Unlock();
}

} // namespace game::UIUtils
