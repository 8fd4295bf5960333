#include "game/ui/util/ClickLock.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/Singleton.h"

namespace game::UIUtils {
namespace {

struct LockKeeper : Singleton<LockKeeper> {
    RoutineOwner watch;
};

bool IsThere(Ref<Referable> holder) {
    const auto* component = dynamic_cast<const Component*>(holder.Get());
    return component ? component->IsRunning() : static_cast<bool>(holder);
}

Routine OpenWhenGone(Ref<Referable> holder) {
    co_await While([holder] { return IsThere(holder); });
    TouchRouter::Get().SetLocked(false);
}

} // namespace

void SetClickLock(bool isLock, Referable& caller, std::source_location where) {
    LockKeeper* keeper = LockKeeper::Instance();
    if (!keeper) return;
    keeper->watch.StopAll();
    TouchRouter::Get().SetLocked(isLock);
    if (!isLock) return;
    if (!GameConfiguration::IsProductionEnv()) LogInfo("The click lock is held by {}", where.function_name());
    keeper->watch.Start(OpenWhenGone(caller));
}

bool GetClickLock() {
    return TouchRouter::Get().IsLocked();
}

} // namespace game::UIUtils
