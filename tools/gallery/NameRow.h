#pragma once

#include "engine/core/Asset.h"
#include "engine/scene/Call.h"

#include <string_view>
#include <vector>

namespace engine {
class Prefab;
}

namespace gallery {

/// A row of names to choose from, one of them lit. A click calls its operation with the name.
class NameRow : public engine::Component {
    COMPONENT(NameRow, Component);

public:
    void Show(const std::vector<std::string_view>& names, std::string_view lit);
    void Choose(std::string_view name) const;

private:
    engine::Call mCall;
    engine::Asset<engine::Prefab> mPlainName;
    engine::Asset<engine::Prefab> mLitName;
};

} // namespace gallery
