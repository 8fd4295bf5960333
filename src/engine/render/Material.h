#pragma once

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// How something is drawn: a shader, and values for it by name.
class Material {
public:
    /// "materials/<name>.material", or just the name of a shader: "Plain", "Grey", "Burn", "Additive".
    static Result<Asset<Material>> Load(Assets& assets, std::string_view name);

    std::string_view Name() const;
    std::string_view ShaderName() const;
    void SetShader(std::string_view name);

    bool Has(std::string_view property) const;
    Vec4 Get(std::string_view property) const;
    void Set(std::string_view property, float number);
    void Set(std::string_view property, Vec4 vector);
    void Set(std::string_view property, Asset<Texture> texture);

    /// Decides among renderers of equal sorting layer and order; the higher is drawn later.
    int Queue() const;
    void SetQueue(int queue);
};

} // namespace engine
