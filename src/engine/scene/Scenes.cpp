/*
 * Works off a queue of scene requests, one step per call of `Advance`: the front one's template is
 * asked for first, and a later call opens it and reports the outcome. A template that can't be had
 * skips the wait, and its request ends in the same call with `false`.
 */
#include "engine/scene/Scenes.h"

#include "engine/core/Assets.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"

namespace engine {

void Scenes::Load(std::string name, Mode mode, Done done) {
    mRequests.push_back({std::move(name), mode, std::move(done)});
}

void Scenes::Advance() {
    if (mRequests.empty()) return;
    if (Request& next = mRequests.front(); !next.prefab) {
        next.prefab = Assets::Get().Load<Prefab>("scenes/" + next.name);
        if (next.prefab) return;
    }
    // Out of the queue before anything runs, since `done` may call `Load`, which can move the
    // vector's elements.
    const Request request = std::move(mRequests.front());
    mRequests.erase(mRequests.begin());
    if (request.prefab) Open(request);
    if (request.done) request.done(request.prefab != nullptr);
}

void Scenes::Open(const Request& request) {
    if (request.mode == Mode::Single) {
        for (SceneObject& root : World::Get().Roots()) {
            if (!root.SurvivesSceneChange()) root.Destroy();
        }
        World::Get().Bury(); // The old scene has ended before the new one begins, and no picture lies between them.
        mCurrent = request.name;
    }
    std::unique_ptr<SceneObject> scene = request.prefab->MakeDetached(kDefaultLayer);
    if (scene->Components().Count() == 0) SceneObject::AdoptChildrenAsRoots(std::move(scene));
    else SceneObject::Adopt(std::move(scene), nullptr);
}

} // namespace engine
