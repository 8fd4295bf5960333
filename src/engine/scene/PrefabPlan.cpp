/*
 * Merges the XML of one template and of those it uses into a single tree of planned objects,
 * without making any scene object. Each file is walked from its root: an element first takes over
 * the template it uses, then sets its name, lays its components and fields over what is there, and
 * goes on to its children. What comes later wins, so a using element overrides what it uses. The
 * tree holds pointers to elements and attributes that stay in mFiles, so it is good only as long
 * as the plan lives. Complaints don't end the merge.
 */
#include "engine/scene/PrefabPlan.h"

#include "engine/core/FieldPath.h"
#include "engine/core/Files.h"
#include "engine/scene/TemplateFile.h"

#include <fmt/format.h>

#include <algorithm>

namespace engine {
namespace {

// Counts child elements and uses over the whole plan. A file that is used repeatedly counts anew
// each time, which bounds small templates that multiply through nested uses.
constexpr int kMostElements = 10'000;
constexpr std::array<std::string_view, 6> kPlacingWords{"pos", "rot", "scale", "active", "layer", "tag"};
constexpr std::array<std::string_view, 3> kStructureWords{"name", "use", "fragment"};

bool IsOneOf(std::string_view word, const auto& words) {
    return std::ranges::find(words, word) != words.end();
}

// A described type without `make` exists but can't be built, hence the two different complaints.
// Null tells the caller to leave the element out.
const TypeInfo* ComponentTypeOf(const XmlElement& element) {
    const TypeInfo* type = FindType(element.name);
    if (type && type->make) return type;
    std::vector<std::string_view> known = TypeNames();
    known.insert(known.end(), {"Object", "also"});
    if (type) element.Complain("a template can't make a {}.", element.name);
    else element.Complain("there is no component \"{}\".{}", element.name, DidYouMean(element.name, known));
    return nullptr;
}

/// Lays one element, and those in its <also>, over the components that an object has so far.
class ComponentMerger {
public:
    // mTaken covers just the components present before this element. Those added while merging lie
    // past its end, so two elements of one type in the same <also> give two components rather than
    // one.
    explicit ComponentMerger(PlannedObject& object) : mObject(object), mTaken(object.components.size()) {}

    // Works in two passes: all components are claimed before any attribute is handed out, so an
    // attribute can reach a field of a component that stands further down in <also>.
    void Merge(const XmlElement& element) {
        std::vector<Claim> claims;
        AddClaim(element, claims);
        for (const XmlElement& child : element.children) {
            if (child.name != "also") continue;
            child.AllowOnly({});
            for (const XmlElement& further : child.children) {
                if (!further.children.empty()) further.Complain("a component in <also> has no children.");
                AddClaim(further, claims);
            }
        }
        for (const Claim& claim : claims) {
            for (const XmlAttribute& attribute : claim.element->attributes) {
                // Placing and structure words are passed over only on the main element. Inside
                // <also> they go to Take like others, which complains unless a component has such
                // a field.
                if (claim.element != &element || !IsForObject(attribute)) Take(attribute, claim);
            }
        }
        for (const XmlAttribute& attribute : element.attributes) {
            if (IsOneOf(attribute.name, kPlacingWords)) mObject.placing.push_back(&attribute);
        }
    }

private:
    struct Claim {
        const XmlElement* element;
        // An index, since adding further components may move the vector's contents; empty for
        // "Object", which claims no component.
        std::optional<size_t> component;
    };

    static bool IsForObject(const XmlAttribute& attribute) {
        return IsOneOf(attribute.name, kPlacingWords) || IsOneOf(attribute.name, kStructureWords);
    }

    void AddClaim(const XmlElement& element, std::vector<Claim>& claims) {
        if (element.name == "Object") claims.push_back({&element});
        else if (const TypeInfo* type = ComponentTypeOf(element)) claims.push_back({&element, PlaceOf(*type, element)});
    }

    /// That of an inherited component of the same family, which becomes the more special of the two; else a new one.
    size_t PlaceOf(const TypeInfo& type, const XmlElement& element) {
        // If B derives from A, an inherited A becomes B when the element says B, and an inherited
        // B stays B when it says A. The fields gathered so far are kept either way.
        for (size_t i = 0; i < mTaken.size(); ++i) {
            PlannedComponent& known = mObject.components[i];
            if (mTaken[i] || !(type.DerivesFrom(*known.type) || known.type->DerivesFrom(type))) continue;
            if (type.DerivesFrom(*known.type)) known.type = &type;
            known.element = &element;
            mTaken[i] = true;
            return i;
        }
        mObject.components.push_back({&type, &element});
        return mObject.components.size() - 1;
    }

    void Take(const XmlAttribute& attribute, const Claim& claim) {
        // Binds add up, whereas a field replaces its earlier value.
        if (attribute.name == "bind") return mObject.binds.push_back({&attribute, claim.component});
        if (PlannedComponent* owner = OwnerOf(FirstFieldOf(attribute.name), claim)) {
            // Compares the full attribute name, so "size" replaces an earlier "size" but leaves an
            // earlier "size.x" in the list.
            std::erase_if(owner->fields, [&](const XmlAttribute* old) { return old->name == attribute.name; });
            return owner->fields.push_back(&attribute);
        }
        std::vector<std::string_view> known{"name", "use", "bind"};
        known.insert(known.end(), kPlacingWords.begin(), kPlacingWords.end());
        std::erase(known, attribute.name); // They are not for <also>.
        for (const PlannedComponent& component : mObject.components) {
            for (const Field& field : component.type->fields) known.push_back(field.name);
        }
        attribute.Complain("{} has no field \"{}\".{}", claim.element->name, attribute.name,
                           DidYouMean(attribute.name, known));
    }

    /// The element's own component, or else the first other one of the object that has the field.
    PlannedComponent* OwnerOf(std::string_view field, const Claim& claim) {
        const auto has = [field](const PlannedComponent& each) { return each.type->FindField(field) != nullptr; };
        if (claim.component && has(mObject.components[*claim.component])) return &mObject.components[*claim.component];
        const auto found = std::ranges::find_if(mObject.components, has);
        return found == mObject.components.end() ? nullptr : &*found;
    }

    PlannedObject& mObject;
    std::vector<bool> mTaken; ///< For each inherited component.
};

// Leaves the object itself unmarked; ApplyUse decides about that one.
void MarkChildrenInherited(PlannedObject& object) {
    for (PlannedObject& child : object.children) {
        child.inherited = true;
        MarkChildrenInherited(child);
    }
}

struct Found {
    PlannedObject* object = nullptr;
    int levels = 0;
};

/// By name or path, at any depth; children are tried before grandchildren.
Found FindInherited(PlannedObject& parent, std::string_view path, int levels) {
    // With "a/b" from level 1, "a" is found at level 1 and "b" at level 2. The rest of a path is
    // searched at any depth too, so "a/b" also finds a "b" further below "a". Children that are
    // not inherited are skipped with all below them.
    const size_t slash = path.find('/');
    for (PlannedObject& child : parent.children) {
        if (!child.inherited || child.name != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return {&child, levels};
        if (const Found found = FindInherited(child, path.substr(slash + 1), levels + 1); found.object) return found;
    }
    for (PlannedObject& child : parent.children) {
        if (!child.inherited) continue;
        if (const Found found = FindInherited(child, path, levels + 1); found.object) return found;
    }
    return {};
}

} // namespace

PrefabPlan::PrefabPlan(const Assets& assets, std::string_view file, std::string_view text) : mAssets(assets) {
    const std::optional<XmlElement>& root = mFiles[std::string(file)] = ReadXml(text, std::string(file));
    // Without a readable root the plan is one empty object named after the file.
    if (!root) {
        mRoot.name = Path(file).stem();
        return;
    }
    const XmlAttribute* fragment = root->Find("fragment");
    mFragment = fragment && fragment->value == "true";
    ApplyFile(*root, mRoot, 1);
}

void PrefabPlan::ApplyFile(const XmlElement& root, PlannedObject& object, int depth) {
    mFilesInUse.emplace_back(*root.file);
    Apply(root, object, depth);
    mFilesInUse.pop_back();
    // Comes after Apply because a `use` on the root brings the used template's name along; a root
    // without a name of its own takes its file's instead.
    if (!root.Find("name")) object.name = Path(*root.file).stem();
}

void PrefabPlan::Apply(const XmlElement& element, PlannedObject& object, int depth) {
    // Must come first, since ApplyUse replaces the whole object and would wipe out anything laid
    // on it before.
    if (const XmlAttribute* use = element.Find("use"); use && HasRoomFor(element, depth)) ApplyUse(*use, object, depth);
    // For an inherited object the name is what found it, perhaps a path like "a/b", so it doesn't
    // rename.
    if (const XmlAttribute* name = element.Find("name"); name && !object.inherited) object.name = name->value;
    ComponentMerger(object).Merge(element);
    for (const XmlElement& child : element.children) {
        if (child.name != "also") ApplyChild(child, object, depth);
    }
}

void PrefabPlan::ApplyUse(const XmlAttribute& use, PlannedObject& object, int depth) {
    // A file that was read but not parsed stays in the map as an empty entry, so later uses don't
    // read it again and leave the object as it is.
    if (!mFiles.contains(use.value)) {
        Result<TemplateFile> file = ReadTemplateFile(mAssets, use.value, ".prefab");
        if (!file) return use.Complain("{}", file.Reason());
        mFiles[use.value] = ReadXml(file->text, std::move(file->path));
    }
    // This reference is held while nested uses add entries, so the map must not move its values
    // when it grows.
    const std::optional<XmlElement>& root = mFiles[use.value];
    if (!root) return;
    // The list holds only files still being applied: A using B using A is caught, while two
    // siblings using the same B are fine.
    if (IsOneOf(*root->file, mFilesInUse)) {
        return use.Complain("templates use each other in a circle: {} > {}.", fmt::join(mFilesInUse, " > "),
                            *root->file);
    }

    // It is planned by itself, so that its children change nothing that the object has already.
    PlannedObject used;
    ApplyFile(*root, used, depth + 1);
    MarkChildrenInherited(used);
    // Nested uses have put their names in before, so the innermost template's name comes first.
    used.formerNames.push_back(used.name);
    // An inherited object that gets a `use` keeps its name and remains findable. Its placing goes
    // behind the template's, so it wins. Its binds lose their component index, because the
    // components they pointed to are replaced.
    if (object.inherited) {
        used.name = object.name;
        used.inherited = true;
        used.placing.insert(used.placing.end(), object.placing.begin(), object.placing.end());
        for (const PlannedBind& bind : object.binds) used.binds.push_back({bind.attribute});
    }
    object = std::move(used);
}

void PrefabPlan::ApplyChild(const XmlElement& element, PlannedObject& parent, int depth) {
    const XmlAttribute* name = element.Find("name");
    const Found known = name ? FindInherited(parent, name->value, 1) : Found{};
    // A path may skip levels: from depth 3, "arm/hand" found two levels down is at depth 5. A new
    // child counts as one level.
    const int childDepth = depth + std::max(known.levels, 1);
    if (!HasRoomFor(element, childDepth)) return;
    // Paths can only change inherited objects; a plain unknown name makes a new child instead.
    if (!known.object && name && name->value.find('/') != std::string::npos) {
        return name->Complain("there is no \"{}\" to change.", name->value);
    }
    // The reference into the children stays good during the call, as Apply changes only what is
    // below this child.
    Apply(element, known.object ? *known.object : parent.children.emplace_back(element.name), childDepth);
}

bool PrefabPlan::HasRoomFor(const XmlElement& element, int depth) {
    // The count keeps rising past the limit, so everything after is refused but only element
    // 10,001 complains.
    if (++mElementCount > kMostElements) {
        if (mElementCount == kMostElements + 1) element.Complain("more than {} elements are too many.", kMostElements);
        return false;
    }
    if (depth > kDeepestXml) element.Complain("more than {} levels are too deep.", kDeepestXml);
    return depth <= kDeepestXml;
}

} // namespace engine
