#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/core/Result.h"

#include <vector>

namespace engine {

class ShaderProgram;

/// Gives each pixel its colour. content/shaders/README.md tells how to write one.
class Shader {
public:
    /// A uniform that materials can set.
    struct Property {
        enum class Type { Number, Vector, Texture };

        std::string name;
        Type type = Type::Number;
        Vec4 initial;
    };

    static constexpr std::string_view kPlain = "Plain";

    /// "shaders/<name>.frag"; the plain one needs no file.
    static Result<Asset<Shader>> Load(Assets& assets, std::string_view name);

    /// Makes the plain shader.
    Shader();
    Shader(std::string_view name, std::string_view text);
    ~Shader();

    std::string_view Name() const { return mName; }
    const std::vector<Property>& Properties() const { return mProperties; }
    const Property* Find(std::string_view property) const;

    /// For the driver: compiles it on first use. Null if that fails, which is reported once.
    const ShaderProgram* Program() const;

private:
    std::string_view TakeProperty(std::string_view line, int lineNumber);

    std::string mName;
    std::string mCode;
    std::vector<Property> mProperties;
    mutable bool mCompiled = false;
    mutable std::unique_ptr<ShaderProgram> mProgram;
};

} // namespace engine
