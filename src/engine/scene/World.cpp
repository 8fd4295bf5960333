/*
 * Keeps all objects below one unseen top object and calls the hooks of their components. Each
 * recurring hook has its own list, which `Enlist` fills, `Delist` punches gaps into and `Run`
 * walks by index. What is destroyed waits in the doomed lists until `Bury` has called the farewell
 * hooks, taken it out of its owner and freed it.
 */
#include "engine/scene/World.h"

#include <algorithm>

namespace engine {
namespace {

// `Run` indexes this and `mLists` by the value of `Hook`, so the order must be that of the enum.
constexpr std::array kHookMethods{&Component::FixedUpdate, &Component::Update, &Component::LateUpdate,
                                  &Component::BeforeDraw};

SceneObject* FindActiveWithTag(Survivors<SceneObject> objects, std::string_view tag) {
    for (SceneObject& object : objects) {
        // An inactive object hides all that is below it, too.
        if (!object.IsActive()) continue;
        if (object.Tag() == tag) return &object;
        if (SceneObject* found = FindActiveWithTag(object.Children(), tag)) return found;
    }
    return nullptr;
}

} // namespace

World::World() : mTop(SceneObject::MakeDetached("")) {
    mTop->mInWorld = true;
    mTop->mActive = true;
}

World::~World() {
    Clear();
}

SceneObject* World::FindRoot(std::string_view name) const {
    for (SceneObject& root : Roots()) {
        if (root.Name() == name) return &root;
    }
    return nullptr;
}

SceneObject* World::FindWithTag(std::string_view tag) const {
    return FindActiveWithTag(Roots(), tag);
}

void World::Enlist(Component& component) {
    if (component.mStage != Component::Stage::PastFirstFrame) mBeforeFirstFrame.emplace_back(component);
    for (size_t hook = 0; hook < mLists.size(); ++hook) {
        if (!component.mHears[hook]) continue;
        component.mPlaceInWorld[hook] = static_cast<uint32_t>(mLists[hook].components.size());
        mLists[hook].components.push_back(&component);
    }
}

void World::Delist(Component& component) {
    for (size_t hook = 0; hook < mLists.size(); ++hook) {
        if (!component.mHears[hook]) continue;
        // Erasing would shift the rest under a `Run` that is walking the list, and one component
        // would miss its turn.
        mLists[hook].components[component.mPlaceInWorld[hook]] = nullptr;
        ++mLists[hook].gaps;
    }
}

// Renumbers what is left, as `Delist` finds a component by its place: of {A, null, C}, C moves
// from 2 to 1. No `Run` may be under way, for its index and count would no longer fit.
void World::CloseGaps(size_t hook) {
    if (std::exchange(mLists[hook].gaps, 0) == 0) return;
    std::erase(mLists[hook].components, nullptr);
    for (uint32_t place = 0; Component * component : mLists[hook].components) component->mPlaceInWorld[hook] = place++;
}

void World::RunFirstFrames() {
    for (size_t i = 0; i < mBeforeFirstFrame.size(); ++i) { // NOLINT(modernize-loop-convert): the list may grow
        Component* component = mBeforeFirstFrame[i].Get();
        // A component that was enlisted twice before its first frame is listed twice. The stage,
        // set before the call, lets only one entry through.
        if (!component || !component->mRunning || component->mStage == Component::Stage::PastFirstFrame) continue;
        component->mStage = Component::Stage::PastFirstFrame;
        component->OnFirstFrame();
    }
    mBeforeFirstFrame.clear();
}

void World::Run(Hook hook) {
    if (hook != Hook::BeforeDraw) RunFirstFrames(); // Whether pictures are drawn must not change the game.
    const auto index = static_cast<size_t>(hook);
    const std::vector<Component*>& components = mLists[index].components;
    // Those that begin to run meanwhile wait for the next round.
    for (size_t i = 0, count = components.size(); i < count; ++i) {
        // Null if it was delisted, perhaps by a hook earlier in this very round.
        if (Component* component = components[i]) (component->*kHookMethods[index])();
    }
}

void World::Tell(void (Component::*hook)()) {
    for (Component* component : FindAll<Component>(Inactive::Skip)) {
        // An earlier hook in this loop may have destroyed it, so this is checked right before each
        // call.
        if (!component->mDestroyed && component->mStage != Component::Stage::New) (component->*hook)();
    }
}

void World::SayFarewell(Component& component) {
    // Resetting the stage keeps `OnDestroyed` to one call, even if a component is doomed both by
    // itself and with its object. One that is still `New` gets none.
    if (std::exchange(component.mStage, Component::Stage::New) != Component::Stage::New) component.OnDestroyed();
}

// Gathers the whole subtree first, parents before children, so that hooks can't disturb the walk.
// Each pass ends before the next begins: no component withdraws until all have said farewell.
void World::SayFarewell(SceneObject& object) {
    std::vector<SceneObject*> objects{&object};
    std::vector<Component*> components;
    for (size_t i = 0; i < objects.size(); ++i) {
        for (const auto& component : objects[i]->mComponents) components.push_back(component.get());
        for (const auto& child : objects[i]->mChildren) objects.push_back(child.get());
    }
    for (SceneObject* each : objects) each->Reappear();
    for (Component* each : components) each->Reappear();
    for (Component* each : components) SayFarewell(*each);
    for (SceneObject* each : objects) each->Withdraw();
    for (Component* each : components) each->Withdraw();
}

void World::Bury() {
    // First all hooks, which may destroy more; only then is anything freed.
    for (size_t objects = 0, components = 0;
         objects < mDoomedObjects.size() || components < mDoomedComponents.size();) {
        if (components < mDoomedComponents.size()) SayFarewell(*mDoomedComponents[components++]);
        else SayFarewell(*mDoomedObjects[objects++]);
    }

    // Holds everything until the end of the function, so that destructors run only after the
    // doomed lists are empty and the gaps closed.
    std::vector<std::unique_ptr<Referable>> remains;
    for (Component* component : mDoomedComponents) {
        auto& siblings = component->mObject->mComponents;
        const auto place = std::ranges::find(siblings, component, &std::unique_ptr<Component>::get);
        remains.push_back(std::move(*place));
        siblings.erase(place);
    }
    for (SceneObject* object : mDoomedObjects) remains.push_back(object->TakeFromParent());
    mDoomedComponents.clear();
    mDoomedObjects.clear();
    for (size_t hook = 0; hook < mLists.size(); ++hook) CloseGaps(hook);
}

void World::Clear() {
    // One root at a time, so that the older ones are still there while a newer one says farewell.
    // Roots that hooks add meanwhile go as well.
    while (!mTop->mChildren.empty()) {
        mTop->mChildren.back()->Destroy();
        Bury();
    }
}

} // namespace engine
