#pragma once

#include "engine/core/Asset.h"
#include "engine/scene/Call.h"
#include "engine/ui/Grid.h"

#include <string_view>
#include <vector>

namespace engine {
class Prefab;
}

namespace gallery {

/// A row of names to choose from, one of them lit. A click calls its operation with the name.
class NameRow : public engine::Grid {
    COMPONENT(NameRow, Grid);

public:
    void Show(const std::vector<std::string_view>& names, std::string_view lit);

private:
    void AddName(std::string_view name, const engine::Prefab& look);

    engine::Call mChoose;
    engine::Asset<engine::Prefab> mPlainName;
    engine::Asset<engine::Prefab> mLitName;
};

} // namespace gallery
