/*
 * Builds a tree of scene objects from a plan, in passes over one list of what was made. First all
 * objects and components come into being, then fields are filled from their text, then binds are
 * applied, and last the links that are still empty are reported. The order matters: a link or call
 * may name any object of the tree, so all must exist before the first is looked up. A mistake is
 * reported at its attribute or element and the rest is still built.
 */
#include "engine/scene/PrefabBuilder.h"

#include "engine/core/FieldPath.h"
#include "engine/core/ValueTypes.h"
#include "engine/scene/Call.h"
#include "engine/scene/CallText.h"

namespace engine {
namespace {

// T follows from the setter and chooses the parser. If the text can't be read, the setter isn't
// called and the object keeps the value it had.
template <class T> void ReadInto(const XmlAttribute& attribute, SceneObject& object, void (SceneObject::*set)(T)) {
    T value{};
    if (const Result<> read = kValueType<T>.parse(&value, attribute.value)) (object.*set)(std::move(value));
    else attribute.Complain("{}: {}", attribute.name, read.Reason());
}

void Place(SceneObject& object, const XmlAttribute& attribute) {
    if (attribute.name == "pos") ReadInto(attribute, object, &SceneObject::SetPosition);
    else if (attribute.name == "rot") ReadInto(attribute, object, &SceneObject::SetRotation);
    else if (attribute.name == "scale") ReadInto<Vec2>(attribute, object, &SceneObject::SetScale);
    else if (attribute.name == "active") ReadInto(attribute, object, &SceneObject::SetActive);
    else if (attribute.name == "layer") ReadInto(attribute, object, &SceneObject::SetLayer);
    else ReadInto(attribute, object, &SceneObject::SetTag);
}

/// The components of an object and of its parents, nearest first.
std::vector<Component*> ComponentsFrom(const SceneObject& start, const Component* except) {
    std::vector<Component*> all;
    for (const SceneObject* object = &start; object; object = object->Parent()) {
        for (Component& component : object->Components()) {
            // The exception keeps a component from finding itself; null leaves none out.
            if (&component != except) all.push_back(&component);
        }
    }
    return all;
}

// The pointer to member chooses what is searched, the fields or the operations of each type, so
// one function serves both kinds of hint.
template <class Member>
std::string SimilarMember(std::string_view name, const std::vector<Component*>& components,
                          std::vector<Member> TypeInfo::* members) {
    std::vector<std::string_view> known;
    for (const Component* component : components) {
        for (const Member& member : component->Type().*members) known.push_back(member.name);
    }
    return DidYouMean(name, known);
}

/// To the preferred component, or else to whatever of the object fits.
bool BindLink(FieldValue link, SceneObject& object, Component* preferred) {
    // A bind that returns false means that the link doesn't take this type, so the next candidate
    // is tried.
    if (preferred && link.type->bind(link.value, preferred)) return true;
    for (Component& component : object.Components()) {
        if (link.type->bind(link.value, &component)) return true;
    }
    // Last comes the object itself, for links that point to an object rather than a component.
    return link.type->bind(link.value, &object);
}

// Declared ahead because the two overloads call each other: one goes through the fields of a type,
// the other into a single value.
void ListUnbound(const ValueType& type, void* value, const std::string& path, std::vector<std::string>& complaints);

void ListUnbound(const TypeInfo& type, void* owner, const std::string& path, std::vector<std::string>& complaints) {
    for (const Field& field : type.fields) {
        const ValueKind kind = field.type->kind;
        // An optional field is skipped with all that it holds, so links within an optional record
        // or list aren't reported either.
        if (field.optional || (kind != ValueKind::Link && kind != ValueKind::Record && kind != ValueKind::List))
            continue;
        ListUnbound(*field.type, field.In(owner), fmt::format("{}.{}", path, field.name), complaints);
    }
}

// The path grows on the way down. If the second link in the list `targets` of a Door is empty,
// "Door" becomes "Door.targets", then "Door.targets[1]", and that is what the complaint names. An
// empty list has nothing to complain of.
void ListUnbound(const ValueType& type, void* value, const std::string& path, std::vector<std::string>& complaints) {
    if (type.kind == ValueKind::Link && !type.target(value)) complaints.push_back("nothing is bound to " + path + ".");
    if (type.kind == ValueKind::Record) ListUnbound(type.record(), value, path, complaints);
    for (size_t i = 0; type.kind == ValueKind::List && i < type.count(value); ++i) {
        ListUnbound(*type.element, type.at(value, i), fmt::format("{}[{}]", path, i), complaints);
    }
}

// Keeps pointers into the plan, which must therefore outlive it. The constructor makes the tree;
// Finish does the rest and moves the result out, so it can be called only once.
class Builder {
public:
    explicit Builder(const PrefabPlan& plan) : mFragment(plan.IsFragment()) {
        mBuilt.root = MakeObject(plan.Root(), kDefaultLayer);
    }

    BuiltPrefab Finish() {
        for (const Made& made : mMade) ForEachComponent(made, &Builder::FillFields);
        // Binds come after the fields, so where both set the same link, the bind has the last
        // word.
        for (const Made& made : mMade) {
            for (const PlannedBind& bind : made.plan->binds) Bind(bind, *made.object);
        }
        // Only now has each link had both its chances to be filled.
        for (const Made& made : mMade) ForEachComponent(made, &Builder::Check);
        return std::move(mBuilt);
    }

private:
    struct Made {
        const PlannedObject* plan;
        SceneObject* object;
    };

    std::unique_ptr<SceneObject> MakeObject(const PlannedObject& plan, Layer layer) {
        std::unique_ptr<SceneObject> object = SceneObject::MakeDetached(plan.name);
        mMade.push_back({&plan, object.get()});
        // The inherited layer goes in before the attributes, so that the object's own one replaces
        // it. The children below are then given whichever of the two holds.
        object->SetLayer(layer);
        for (const XmlAttribute* attribute : plan.placing) {
            Place(*object, *attribute);
            if (attribute->name == "layer") mBuilt.withOwnLayer.push_back(object.get());
        }
        for (const PlannedComponent& component : plan.components) object->Add(*component.type);
        for (const PlannedObject& child : plan.children) {
            SceneObject::Adopt(MakeObject(child, object->GetLayer()), object.get());
        }
        return object;
    }

    // Pairs components with their plans by position alone. This holds only while the object has
    // exactly the planned components in the order in which MakeObject added them; Bind counts on
    // the same order.
    void ForEachComponent(const Made& made, void (Builder::*step)(const PlannedComponent&, Component&) const) const {
        size_t index = 0;
        for (Component& component : made.object->Components()) (this->*step)(made.plan->components[index++], component);
    }

    void FillFields(const PlannedComponent& plan, Component& component) const {
        for (const XmlAttribute* attribute : plan.fields) {
            const Result<FieldValue> field = FollowPath(component.Type(), &component, attribute->name);
            // A path that leads nowhere and a text that doesn't fit end in the same complaint, and
            // the next attribute is still tried.
            const Result<> filled = field ? Fill(*field, attribute->value, component) : field.Why();
            if (!filled) attribute->Complain("{}: {}", attribute->name, filled.Reason());
        }
    }

    // Links and calls, alone or in a list, are dealt with first, because they need the owner's
    // surroundings to find their target. All other types can be read from the text alone.
    Result<> Fill(FieldValue field, std::string_view text, Component& owner) const {
        const ValueType& type = *field.type;
        if (type.kind == ValueKind::Link) return FillLink(field, Trim(text), owner.Object());
        if (type.kind == ValueKind::Call) return FillCall(*static_cast<Call*>(field.value), Trim(text), owner);
        if (type.element && (type.element->kind == ValueKind::Link || type.element->kind == ValueKind::Call)) {
            return FillEach(field, text, owner);
        }
        if (!type.parse) return Fail("a {} can't be written as text.", type.name);
        return type.parse(field.value, text);
    }

    Result<> FillEach(FieldValue list, std::string_view text, Component& owner) const {
        // Links may be parted by commas, "#a,#b", or by semicolons. Calls are parted by semicolons
        // only, since an argument may contain a comma: "Say(a,b);Close" is two calls.
        const bool commasPart = list.type->element->kind == ValueKind::Link && text.find(';') == std::string_view::npos;
        const std::vector<std::string_view> entries = Split(text, commasPart ? ',' : ';');
        // The list gets its full length first, so that each entry can be filled in place.
        if (!list.type->resize(list.value, entries.size())) return Fail("\"{}\" has too many entries.", text);
        for (size_t i = 0; i < entries.size(); ++i) {
            const FieldValue entry{list.type->element, list.type->at(list.value, i)};
            // The first bad entry ends the work; those before it stay filled and those after it
            // stay as resize left them.
            if (Result<> filled = Fill(entry, entries[i], owner); !filled) return filled;
        }
        return {};
    }

    Result<> FillLink(FieldValue link, std::string_view text, SceneObject& from) const {
        // An empty text is no mistake here. If no bind fills the link later, Check reports it,
        // unless it is optional.
        if (text.empty()) return {};
        if (!text.starts_with('#')) return Fail("write \"#{}\" to point to an object.", text);
        SceneObject* target = FindNearest(text.substr(1), from);
        if (!target) return LeftOpen(NoObjectCalled(text.substr(1)));
        if (!BindLink(link, *target, nullptr)) return Fail("\"{}\" has no component that fits.", text);
        return {};
    }

    /// "Open(2)" goes to the nearest component that has the operation, "#door.Open(2)" to one of that object.
    Result<> FillCall(Call& call, std::string_view text, Component& owner) const {
        if (text.empty()) return {};
        // The owner is left out, so a component's call without a target never goes to itself.
        if (!text.starts_with('#')) return Connect(call, text, ComponentsFrom(owner.Object(), &owner));

        const size_t dot = std::min(text.find('.'), text.size() - 1);
        // In "#door.Open(2)" the dot is at 5, so the name is the 4 characters from 1, "door", and
        // the call begins at 6.
        const std::string_view name = text.substr(1, dot - 1);
        const SceneObject* target = FindNearest(name, owner.Object());
        if (!target) return LeftOpen(NoObjectCalled(name));
        std::vector<Component*> receivers;
        for (Component& component : target->Components()) receivers.push_back(&component);
        return Connect(call, text.substr(dot + 1), receivers);
    }

    Result<> Connect(Call& call, std::string_view text, const std::vector<Component*>& receivers) const {
        const Result<CallText> written = CallText::Parse(text);
        if (!written) return written.Why();
        for (Component* receiver : receivers) {
            const Operation* operation = receiver->Type().FindOperation(written->operation);
            if (!operation) continue;
            const Result<Argument> argument = written->ArgumentFor(*operation);
            // The first receiver that has the operation decides. If the argument doesn't suit it,
            // the search ends here, even if one further away would take it.
            if (!argument) return argument.Why();
            call = {receiver, operation, *argument};
            return {};
        }
        return LeftOpen(Fail("nobody has an operation \"{}\".{}", written->operation,
                             SimilarMember(written->operation, receivers, &TypeInfo::operations)));
    }

    // A bind works the other way round from a link: the element names the members that shall point
    // to it, and they belong to other components of its object or of the parents. Written on a
    // component, it prefers that component as the target.
    void Bind(const PlannedBind& bind, SceneObject& object) const {
        Component* own = bind.component ? object.Components().At(static_cast<int>(*bind.component)) : nullptr;
        for (const std::string_view path : Split(bind.attribute->value, ',')) {
            const Result<> bound = BindMember(Trim(path), object, own);
            if (!bound) bind.attribute->Complain("bind: {}", bound.Reason());
        }
    }

    Result<> BindMember(std::string_view path, SceneObject& object, Component* own) const {
        // Only the first field of the path chooses the holder, the nearest component that has it;
        // the rest of the path is then followed within that one.
        const std::string_view name = FirstFieldOf(path);
        const std::vector<Component*> above = ComponentsFrom(object, own);
        const auto holder =
            std::ranges::find_if(above, [name](Component* each) { return each->Type().FindField(name); });
        if (holder == above.end()) {
            return LeftOpen(Fail("nobody has a member \"{}\".{}", name, SimilarMember(name, above, &TypeInfo::fields)));
        }
        const Result<FieldValue> member = FollowPath((*holder)->Type(), *holder, path);
        if (!member) return member.Why();
        if (member->type->kind != ValueKind::Link) return Fail("{} is a {}, not a link.", path, member->type->name);
        if (!BindLink(*member, object, own)) return Fail("\"{}\" has no component that fits {}.", object.Name(), path);
        return {};
    }

    void Check(const PlannedComponent& plan, Component& component) const {
        // In a fragment empty links are allowed, and CheckTemplate may count on filled ones, so
        // neither check is made.
        if (mFragment) return;
        std::vector<std::string> complaints;
        ListUnbound(*plan.type, &component, std::string(plan.type->name), complaints);
        component.CheckTemplate(complaints);
        for (const std::string& complaint : complaints) plan.element->Complain("{}", complaint);
    }

    /// Looks below `from`, then below its parent and so on, so that a used template finds its own parts first.
    SceneObject* FindNearest(std::string_view name, SceneObject& from) const {
        for (SceneObject* object = &from; object; object = object->Parent()) {
            // Everything below is searched before the object's own name is compared, so a child
            // wins over a parent of the same name.
            if (SceneObject* below = object->FindChild(name, Depth::Descendants)) return below;
            // The result of find is used without a test: each object on the way up was made by
            // MakeObject, which has noted it in mMade.
            const PlannedObject& plan = *std::ranges::find(mMade, object, &Made::object)->plan;
            if (plan.name == name || std::ranges::count(plan.formerNames, name) > 0) return object;
        }
        return nullptr;
    }

    Failure NoObjectCalled(std::string_view name) const {
        std::vector<std::string_view> known;
        for (const Made& made : mMade) known.push_back(made.plan->name);
        return Fail("there is no object \"{}\".{}", name, DidYouMean(name, known));
    }

    /// What the user of a fragment may yet supply is no mistake of the fragment.
    Result<> LeftOpen(Failure failure) const { return mFragment ? Result<>() : std::move(failure); }

    bool mFragment;
    BuiltPrefab mBuilt;
    // The objects belong to the tree under mBuilt.root; adopting a child moves its pointer, not
    // the object, so these addresses stay valid.
    std::vector<Made> mMade;
};

} // namespace

BuiltPrefab BuildPrefab(const PrefabPlan& plan) {
    return Builder(plan).Finish();
}

} // namespace engine
