#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Text.h"
#include "engine/core/TypeInfo.h"
#include "engine/core/Xml.h"

namespace engine {

struct PlannedComponent {
    const TypeInfo* type = nullptr;
    const XmlElement* element = nullptr; ///< The last one that spoke of it.
    std::vector<const XmlAttribute*> fields;
};

struct PlannedBind {
    const XmlAttribute* attribute = nullptr;
    std::optional<size_t> component; ///< That of the element which says `bind`.
};

struct PlannedObject {
    std::string name;
    /// The root of a used template stays known to that template by the names it had there.
    std::vector<std::string> formerNames;
    /// It came with a `use`, so the using element may change it by name.
    bool inherited = false;
    std::vector<const XmlAttribute*> placing; ///< Position, layer and the like; the last of a name holds.
    std::vector<PlannedComponent> components;
    std::vector<PlannedBind> binds;
    std::vector<PlannedObject> children;
};

/// The first half of loading a template: its elements and those of all that it uses, merged into one tree.
class PrefabPlan {
public:
    PrefabPlan(const Assets& assets, std::string_view file, std::string_view text);

    const PlannedObject& Root() const { return mRoot; }
    /// Its root says `fragment="true"`: it is only ever used by others, who fill what it leaves open.
    bool IsFragment() const { return mFragment; }

private:
    void ApplyFile(const XmlElement& root, PlannedObject& object, int depth);
    void Apply(const XmlElement& element, PlannedObject& object, int depth);
    void ApplyUse(const XmlAttribute& use, PlannedObject& object, int depth);
    void ApplyChild(const XmlElement& element, PlannedObject& parent, int depth);
    bool HasRoomFor(const XmlElement& element, int depth);

    const Assets& mAssets;
    TextMap<std::optional<XmlElement>> mFiles; ///< By the name in `use`. The plan points into these.
    std::vector<std::string_view> mFilesInUse;
    int mElementCount = 0;
    bool mFragment = false;
    PlannedObject mRoot;
};

} // namespace engine
