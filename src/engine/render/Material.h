#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

class Shader;

/// How something is drawn: a shader, and values for it by name. Made without arguments, it is plain.
class Material {
public:
    static constexpr int kUsualQueue = 3000;
    /// Every shader has it: it tints what is drawn.
    static constexpr std::string_view kColor = "_Color";
    /// Every shader has it: it is drawn by a renderer that has no texture of its own.
    static constexpr std::string_view kMainTexture = "_MainTex";

    /// "materials/<name>.material", or just the name of a shader: "Plain", "Grey", "Burn", "Additive".
    static Result<Asset<Material>> Load(Assets& assets, std::string_view name);

    std::string_view Name() const { return mName; }
    /// Null for the plain one.
    const Shader* GetShader() const { return mShader.get(); }
    std::string_view ShaderName() const;
    /// The values stay. An unknown name is reported once, and draws plain.
    void SetShader(std::string_view name);

    /// Whether its shader knows the property. One that it doesn't know may be set all the same.
    bool Has(std::string_view property) const;
    /// What was set, or else the shader's initial value. A number is in x.
    Vec4 Get(std::string_view property) const;
    const Texture* GetTexture(std::string_view property) const;
    void Set(std::string_view property, float number) { Set(property, Vec4{number, number, number, number}); }
    void Set(std::string_view property, Vec4 vector) { ValueFor(property).vector = vector; }
    void Set(std::string_view property, Asset<Texture> texture) { ValueFor(property).texture = std::move(texture); }

    /// The same as the property "_Color".
    Color GetColor() const;
    void SetColor(Color color) { Set(kColor, Vec4{color.r, color.g, color.b, color.a}); }

    /// In sizes of the texture, y upwards. With an offset the texture repeats, so it should be no atlas.
    Vec2 TextureOffset() const { return mTextureOffset; }
    void SetTextureOffset(Vec2 offset) { mTextureOffset = offset; }

    /// Decides among renderers of equal sorting layer and order; the higher is drawn later. From 0 to 8191.
    int Queue() const { return mQueue; }
    void SetQueue(int queue) { mQueue = queue; }

private:
    struct Value {
        std::string property;
        Vec4 vector;
        Asset<Texture> texture;
    };

    const Value* FindValue(std::string_view property) const;
    Value& ValueFor(std::string_view property);
    Result<> ReadAttribute(Assets& assets, std::string_view name, std::string_view text);
    Result<> ReadFile(Assets& assets, const std::string& file);

    int mQueue = kUsualQueue;
    Asset<Shader> mShader;
    Vec2 mTextureOffset;
    std::vector<Value> mValues;
    std::string mName;
};

} // namespace engine
