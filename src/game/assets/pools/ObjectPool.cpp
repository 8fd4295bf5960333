/*
 * Lends copies of a template from a stack of idle ones, and makes a new one when the stack has
 * none. Each copy carries a marker with a link to its pool, through which a returned copy reaches
 * TakeBack. The stack holds links, so a copy destroyed elsewhere leaves a null entry, which
 * GetObject skips.
 */
#include "game/assets/pools/ObjectPool.h"

#include "engine/core/Describe.h"
#include "game/assets/pools/PooledObject.h"

namespace game {

DESCRIBE(ObjectPoolBase) {
    FIELD(mInitialSize);
    FIELD(mPoolTemplate);
}

DESCRIBE(ObjectPool) {}

bool ObjectPoolBase::Initialize() {
    if (!mPoolTemplate) return false;
    // A size of 0 makes no copies now but keeps the earlier limit, 5 by default, for those that
    // come back.
    if (mInitialSize > 0) mLimitSize = mInitialSize;
    AddObject(mInitialSize);
    return true;
}

void ObjectPoolBase::AddObject(int count) {
    for (int made = 0; made < count && mPoolTemplate; ++made) mPoolStack.emplace_back(CreateInstance());
}

SceneObject* ObjectPoolBase::CreateInstance() {
    if (!mPoolTemplate) return nullptr;
    return &Instantiate(*mPoolTemplate, &Object(), [this](SceneObject& copy) {
        copy.GetOrAdd<PooledObject>().pool = this;
        copy.SetPosition({});
        copy.SetScale(1);
        copy.SetActive(false);
    });
}

SceneObject* ObjectPoolBase::GetObject(const Prepare& prepare) {
    SceneObject* copy = nullptr;
    // The pop runs after each look, so it takes the copy found off the stack as well as the null
    // entries before it.
    for (; !copy && !mPoolStack.empty(); mPoolStack.pop_back()) copy = mPoolStack.back().Get();
    if (!copy) copy = CreateInstance();
    if (!copy) return nullptr;
    if (prepare) prepare(*copy);
    copy->SetActive(true);
    return copy;
}

void ObjectPoolBase::ReturnObject(Ref<SceneObject> object) {
    PuzzlePoolExtension::ReturnOrDestroy(object);
}

bool ObjectPoolBase::IsIdle(const SceneObject& copy) const {
    return !copy.IsActiveSelf() && std::ranges::any_of(mPoolStack, [&](auto idle) { return idle == &copy; });
}

bool ObjectPoolBase::TakeBack(SceneObject& copy) {
    // A copy returned twice must not be stacked twice, or two users would be given the same one.
    if (IsIdle(copy)) return true;
    if (GetPoolCount() >= mLimitSize) return false;
    if (copy.Parent() != &Object()) copy.SetParent(&Object(), Placement::KeepLocal);
    copy.SetPosition({});
    copy.SetRotation(0);
    copy.SetScale(1);
    mPoolStack.emplace_back(copy);
    return true;
}

void ObjectPoolBase::Reset() {
    PuzzlePoolExtension::ReturnPooledChildren(Object());
}

void ObjectPoolBase::Clear(Template what) {
    // This comes first, so that copies in use land on the stack and are destroyed with the idle
    // ones.
    Reset();
    for (const Link<SceneObject> idle : std::exchange(mPoolStack, {})) {
        if (idle) idle->Destroy();
    }
    if (what == Template::Drop) mPoolTemplate = nullptr;
}

bool ObjectPool::Initialize(int poolSize, Asset<Prefab> poolTemplate) {
    mInitialSize = poolSize;
    mPoolTemplate = std::move(poolTemplate);
    return Initialize();
}

} // namespace game
