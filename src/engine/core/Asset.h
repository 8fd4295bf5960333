#pragma once

#include <memory>

namespace engine {

class Assets;

/// Loaded content: a shared value that lives while somebody holds it. A kind of asset is a class with
///     static Result<Asset<T>> Load(Assets& assets, std::string_view name);
///     std::string_view Name() const;
template <class T> using Asset = std::shared_ptr<const T>;

} // namespace engine
