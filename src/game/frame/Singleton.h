#pragma once

#include "engine/Engine.h"
#include "engine/core/Ref.h"
#include "game/frame/Game.h"

namespace game {

/// Managers live only as long as an engine does, and none begins while that ends.
inline bool MayMakeManagers() {
    return Engine::Exists() && !Engine::Get().IsEnding();
}

/// The base of a manager that needs no hooks: `class SkillManager : public Singleton<SkillManager>`.
/// Managers of both kinds end at quit, the newest first, so each outlives those that asked for it as they began.
template <class T> class Singleton : public Referable {
public:
    /// Made on first use. Null once it has ended: check in destructors, `OnDeactivated` and `OnDestroyed`.
    static T* Instance() {
        if (!sInstance && MayMakeManagers()) {
            T* made = new T;
            Engine::Get().AtQuit([made] { delete made; });
        }
        return static_cast<T*>(sInstance);
    }
    /// Unlike `Instance`, this never makes the manager.
    static bool IsInstance() { return sInstance != nullptr; }

protected:
    Singleton() {
        ASSERT(!sInstance);
        sInstance = this;
    }
    ~Singleton() override { sInstance = nullptr; }

private:
    static inline Singleton* sInstance = nullptr;
};

} // namespace game
