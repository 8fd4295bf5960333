#pragma once

#include "engine/core/TypeInfo.h"
#include "game/tables/RowRef.h"

#include <span>

namespace game {

struct iUIPrefab;

/// The register of windows: which row of uiprefab.csv names the template of which class.
namespace UIResource {

struct Entry {
    int id;
    std::string_view className;
};

/// By ascending id.
std::span<const Entry> Entries();
/// Of exactly this class: a subclass needs its own line. Null for one that has none.
RowRef<iUIPrefab> GetPrefabData(const TypeInfo& windowClass);
/// Null for an id that no class of the program has.
const TypeInfo* GetResourceType(int id);

} // namespace UIResource
} // namespace game
