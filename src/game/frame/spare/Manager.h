#pragma once

#include "game/frame/Singleton.h"

namespace game {

/// The moments of a manager's life, for an owner that wants to drive several alike.
class IManager {
public:
    virtual void Update() {}
    virtual void DrawOverlay() {}
    virtual void OnSceneLoaded() {}
    virtual void OnAdditiveSceneLoaded() {}
    virtual void OnSceneUnloaded() {}
    virtual void OnPause() {}
    virtual void OnResume() {}
    virtual void OnQuit() {}
    virtual void OnDestroy() {}

protected:
    ~IManager() = default;
};

template <class T> class Manager : public Singleton<T>, public IManager {};

} // namespace game
