/*
 * Keeps a tree in which parents own their children, and keeps what follows from the tree in step
 * with it: membership in the world, the active state and the world transform. Roots hang under the
 * world's top object. Changes to the active state first set the flags of a whole subtree and
 * collect its components on a shared stack, then run their hooks. World transforms are worked out
 * on demand, except on objects with watchers, which are brought up to date at once. Destroying
 * marks a subtree and queues its top object with the world.
 */
#include "engine/scene/SceneObject.h"

#include "engine/scene/World.h"

#include <algorithm>

namespace engine {

// Visits parents before children and iterates mChildren directly, so a visitor must not add or
// remove children along the way.
template <class Visit> void SceneObject::Walk(Visit&& visit) {
    visit(*this);
    for (const auto& child : mChildren) child->Walk(visit);
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    std::unique_ptr<SceneObject> object = MakeDetached(std::move(name));
    // Set before Adopt, so that the first hooks already see the layer.
    if (parent) object->mLayer = parent->mLayer;
    return Adopt(std::move(object), parent);
}

std::unique_ptr<SceneObject> SceneObject::MakeDetached(std::string name) {
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    SceneObject& adopted = *object;
    SceneObject& home = parent ? *parent : World::Get().Top();
    // The whole tree must be flagged before Receive, since UpdateActive does nothing for an object
    // outside the world.
    if (home.mInWorld) adopted.Walk([](SceneObject& each) { each.mInWorld = true; });
    home.Receive(std::move(object));
    return adopted;
}

void SceneObject::AdoptChildrenAsRoots(std::unique_ptr<SceneObject> holder) {
    World& world = World::Get();
    // Does the work of Receive by hand, because that would run each child's hooks before the next
    // child is in. Here all roots share one stretch of the stack, from this index on.
    const size_t first = world.mTouched.size();
    for (std::unique_ptr<SceneObject>& child : holder->mChildren) {
        SceneObject& root = *world.Top().mChildren.emplace_back(std::move(child));
        root.mParent = &world.Top();
        root.Walk([](SceneObject& each) { each.mInWorld = true; });
        root.MarkMoved();
        root.SpreadActive(world.mTouched);
    }
    RunHooksOfTouched(first);
}

// The transform is marked before hooks can run, so they see the new place. A child that arrives
// under a destroyed parent is destroyed with it.
void SceneObject::Receive(std::unique_ptr<SceneObject> child) {
    SceneObject& received = *mChildren.emplace_back(std::move(child));
    received.mParent = this;
    received.MarkMoved();
    if (mDestroyed) received.Destroy();
    else received.UpdateActive();
}

// Needs a parent. The caller becomes the owner, and mParent still names the old parent, which
// SetSiblingIndex relies on.
std::unique_ptr<SceneObject> SceneObject::TakeFromParent() {
    auto& siblings = mParent->mChildren;
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void SceneObject::Destroy() {
    // A second call does nothing, which also keeps an object from being queued twice.
    if (std::exchange(mDestroyed, true)) return;
    // Deactivation hooks run here, before Withdraw below makes references to the objects test as
    // gone.
    UpdateActive();
    Walk([](SceneObject& each) {
        each.mDestroyed = true;
        each.Withdraw();
        for (const auto& component : each.mComponents) {
            component->mDestroyed = true;
            component->Withdraw();
        }
    });
    if (mInWorld) World::Get().mDoomedObjects.push_back(this);
}

void SceneObject::DestroyChildren() {
    for (SceneObject& child : Children()) child.Destroy();
}

void SceneObject::EndLife() {
    // Comes first, so that deactivation hooks still run in the old life. Objects below keep their
    // own switches for the next one.
    SetActive(false);
    Walk([](SceneObject& each) {
        each.BeginNewLife();
        for (const auto& component : each.mComponents) component->BeginNewLife();
    });
}

void SceneObject::SetLayer(Layer layer) {
    if (std::exchange(mLayer, layer) == layer) return;
    if (mInWorld) ++World::Get().mRearrangements;
    // Watchers hear of a new layer through OnMoved, too.
    TellWatchers();
}

void SceneObject::SetLayerWithDescendants(Layer layer) {
    Walk([layer](SceneObject& each) { each.SetLayer(layer); });
}

void SceneObject::SetActive(bool active) {
    if (std::exchange(mActiveSelf, active) != active) UpdateActive();
}

// All flags change before the first hook runs, and all creation hooks run before the first activation hook.
void SceneObject::UpdateActive() {
    // A detached object just keeps its switch until it is adopted. This check also protects
    // SpreadActive, which reads mParent, from a detached root that has none.
    if (!mInWorld) return;
    // A stack, since hooks activate further objects.
    std::vector<Component*>& touched = World::Get().mTouched;
    const size_t first = touched.size();
    SpreadActive(touched);
    RunHooksOfTouched(first);
}

void SceneObject::RunHooksOfTouched(size_t first) {
    std::vector<Component*>& touched = World::Get().mTouched;
    // The end is fixed and elements are reached by index, as hooks may push onto the same vector.
    // With 3 entries here, a nested change that adds 2 works on 3 and 4, then cuts back to 3.
    const size_t last = touched.size();
    for (size_t i = first; i < last; ++i) touched[i]->CreateIfDue();
    for (size_t i = first; i < last; ++i) touched[i]->UpdateRunning();
    touched.resize(first);
}

void SceneObject::SpreadActive(std::vector<Component*>& touched) {
    const bool active = mActiveSelf && !mDestroyed && mParent->mActive;
    // If this object's state stays the same, so does all below it. A child switched off by itself
    // is thus passed over, with its subtree, when its parent is activated. The flag is set before
    // the children are visited, because they read it.
    if (std::exchange(mActive, active) == active) return;
    for (const auto& component : mComponents) touched.push_back(component.get());
    for (const auto& child : mChildren) child->SpreadActive(touched);
}

SceneObject& SceneObject::Root() {
    return Parent() ? Parent()->Root() : *this;
}

void SceneObject::SetParent(SceneObject* parent, Placement placement) {
    if (mDestroyed) return;
    SceneObject& home = parent ? *parent : World::Get().Top();
    // Moving between the world and a detached tree is not allowed, nor is putting an object below
    // itself. A detached root has no parent and goes through Adopt.
    ASSERT(mParent && home.mInWorld == mInWorld && !home.IsWithin(*this));

    if (placement == Placement::Reset) {
        mPosition = {};
        mRotation = 0;
        mScale = {1, 1};
    } else if (placement == Placement::KeepWorld && home.ToWorld().Determinant() != 0) {
        mPosition = home.ToWorld().Inverse().Point(WorldPosition());
        mRotation = WorldRotation() - home.WorldRotation();
        mScale = WorldScale() / home.WorldScale();
    }
    if (mInWorld) ++World::Get().mRearrangements;
    home.Receive(TakeFromParent());
}

bool SceneObject::IsWithin(const SceneObject& ancestor) const {
    return this == &ancestor || (mParent && mParent->IsWithin(ancestor));
}

void SceneObject::SetSiblingIndex(int index) {
    if (!mParent) return;
    if (mInWorld) ++World::Get().mRearrangements;
    std::unique_ptr<SceneObject> self = TakeFromParent();
    auto& siblings = mParent->mChildren;
    // The object is already out, so the index counts the others: moving a to 1 in a, b, c finds c
    // and gives b, a, c. A null follower matches nothing, which puts the object last.
    const SceneObject* follower = mParent->Children().At(std::max(index, 0));
    siblings.insert(std::ranges::find(siblings, follower, &std::unique_ptr<SceneObject>::get), std::move(self));
}

SceneObject* SceneObject::FindChild(std::string_view path, Depth depth) const {
    const size_t slash = path.find('/');
    for (SceneObject& child : Children()) {
        if (child.mName != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return &child;
        // The rest of a path must match direct children. If it fails, the search goes on to the
        // next sibling of the same name.
        if (SceneObject* found = child.FindChild(path.substr(slash + 1), Depth::Children)) return found;
    }
    if (depth == Depth::Children) return nullptr;
    for (const SceneObject& child : Children()) {
        if (SceneObject* found = child.FindChild(path, depth)) return found;
    }
    return nullptr;
}

// The sum isn't wrapped: 300 under 90 gives 390.
float SceneObject::WorldRotation() const {
    return mRotation + (mParent ? mParent->WorldRotation() : 0);
}

Vec2 SceneObject::WorldScale() const {
    return mParent ? mScale * mParent->WorldScale() : mScale;
}

void SceneObject::SetWorldPosition(Vec2 position) {
    SetPosition(mParent ? mParent->ToWorld().Inverse().Point(position) : position);
}

void SceneObject::SetWorldRotation(float degrees) {
    SetRotation(degrees - (mParent ? mParent->WorldRotation() : 0));
}

void SceneObject::MarkMoved() {
    // May stop here because all below a stale object is stale already.
    if (std::exchange(mStale, true)) return;
    for (const auto& child : mChildren) child->MarkMoved();
    TellWatchers();
}

void SceneObject::TellWatchers() {
    if (mWatchers == 0) return;
    // Clears the stale mark even if no component listens right now. If it stayed, the next
    // MarkMoved would return early and the watchers would miss that move.
    ToWorld();
    for (const auto& component : mComponents) {
        if (component->mRunning && component->Hears(Hook::Moved)) component->OnMoved();
    }
}

void SceneObject::CountWatcher(int change) {
    mWatchers += change;
    // A new watcher on a stale object would not hear of the next move, so the transform is brought
    // up to date here.
    ToWorld();
}

void SceneObject::UpdateToWorld() const {
    // Asking the parent brings all stale ancestors up to date as well, so nothing fresh is left
    // below something stale.
    mToWorld = mParent ? mParent->ToWorld() * ToParent() : ToParent();
    mStale = false;
}

Component& SceneObject::Add(const TypeInfo& type) {
    ASSERT(type.make);
    // The cast is unchecked, so the type must describe a Component.
    return Attach(std::unique_ptr<Component>(static_cast<Component*>(type.make().release())));
}

Component& SceneObject::Attach(std::unique_ptr<Component> component) {
    Component& attached = *mComponents.emplace_back(std::move(component));
    // Set before the hooks below, which may need the object. Creation comes before running, as in
    // RunHooksOfTouched.
    attached.mObject = this;
    if (mDestroyed) {
        attached.mDestroyed = true;
        attached.Withdraw();
    }
    attached.CreateIfDue();
    attached.UpdateRunning();
    return attached;
}

bool SceneObject::Send(std::string_view operation, const Argument& argument) {
    bool received = false;
    for (Component& component : Components()) {
        if (const Operation* found = component.Type().FindOperation(operation)) {
            found->call(component, argument);
            received = true;
        }
    }
    return received;
}

void SceneObject::Broadcast(std::string_view operation, const Argument& argument) {
    std::vector<SceneObject*> receivers; // Listed first, since a receiver may change the family.
    Walk([&](SceneObject& each) { receivers.push_back(&each); });
    for (SceneObject* receiver : receivers) {
        // Checked at each one's turn, so a receiver that an earlier one deactivated gets nothing.
        if (receiver->mActive) receiver->Send(operation, argument);
    }
}

} // namespace engine
