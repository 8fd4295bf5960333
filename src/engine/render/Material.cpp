/*
 * Builds a material from a file or from a bare shader name, and looks up its values by name. Both
 * ways of loading end in ReadAttribute, which sorts each name into the shader, the queue, the
 * offset or a property that the shader knows. Values sit in one list that the getters and setters
 * search, so a value that was never set falls back to a default at the time of reading.
 */
#include "engine/render/Material.h"

#include "engine/core/ValueTypes.h"
#include "engine/core/Xml.h"
#include "engine/render/Shader.h"

namespace engine {

Result<Asset<Material>> Material::Load(Assets& assets, std::string_view name) {
    auto material = std::make_shared<Material>();
    material->mName = name;
    const std::string file = fmt::format("materials/{}.material", name);
    // Without a file of that name, the name itself is parsed as the shader's, and a failure there
    // fails the whole load.
    const Result<> read =
        assets.Has(file) ? material->ReadFile(assets, file) : material->ReadAttribute(assets, "shader", name);
    if (!read) return read.Why();
    return material;
}

Result<> Material::ReadFile(Assets& assets, const std::string& file) {
    const Result<std::string> text = assets.Read(file);
    if (!text) return text.Why();
    const std::optional<XmlElement> root = ReadXml(*text, file);
    if (!root) return {};
    // Attributes take effect in their order: "shader" has to stand before the properties that only
    // this shader has, or Has refuses them. A bad attribute is reported and skipped, and the
    // others still count.
    for (const XmlAttribute& attribute : root->attributes) {
        const Result<> read = ReadAttribute(assets, attribute.name, attribute.value);
        if (!read) attribute.Complain("{}", read.Reason());
    }
    return {};
}

Result<> Material::ReadAttribute(Assets& assets, std::string_view name, std::string_view text) {
    if (name == "shader") return kValueType<Asset<Shader>>.parse(&mShader, text);
    if (name == "queue") return kValueType<int>.parse(&mQueue, text);
    if (name == "offset") return kValueType<Vec2>.parse(&mTextureOffset, text);
    if (!Has(name)) return Fail("the shader \"{}\" has no \"{}\".", ShaderName(), name);

    const Shader::Property* property = mShader ? mShader->Find(name) : nullptr;
    if (name == kMainTexture || (property && property->type == Shader::Property::Type::Texture)) {
        Result<Asset<Texture>> texture = assets.TryLoad<Texture>(text);
        if (!texture) return texture.Why();
        Set(name, std::move(*texture));
        return {};
    }
    Vec4 vector;
    Color color;
    // A leading '#' marks a colour, whose four floats are stored bit for bit as a vector; GetColor
    // turns them back the same way.
    const bool isColor = text.starts_with('#');
    Result<> read = isColor ? kValueType<Color>.parse(&color, text) : kValueType<Vec4>.parse(&vector, text);
    if (read) Set(name, isColor ? std::bit_cast<Vec4>(color) : vector);
    return read;
}

std::string_view Material::ShaderName() const {
    return mShader ? mShader->Name() : Shader::kPlain;
}

void Material::SetShader(std::string_view name) {
    mShader = Assets::Get().Load<Shader>(name);
}

bool Material::Has(std::string_view property) const {
    return property == kColor || property == kMainTexture || (mShader && mShader->Find(property));
}

Vec4 Material::Get(std::string_view property) const {
    if (const Value* value = FindValue(property)) return value->vector;
    if (property == kColor) return {1, 1, 1, 1};
    const Shader::Property* known = mShader ? mShader->Find(property) : nullptr;
    return known ? known->initial : Vec4{};
}

const Texture* Material::GetTexture(std::string_view property) const {
    const Value* value = FindValue(property);
    return value ? value->texture.get() : nullptr;
}

Color Material::GetColor() const {
    return std::bit_cast<Color>(Get(kColor));
}

const Material::Value* Material::FindValue(std::string_view property) const {
    const auto found = std::ranges::find(mValues, property, &Value::property);
    return found == mValues.end() ? nullptr : &*found;
}

Material::Value& Material::ValueFor(std::string_view property) {
    const auto found = std::ranges::find(mValues, property, &Value::property);
    // Adding may move the whole list, so a pointer from FindValue holds only until the next new
    // property.
    return found == mValues.end() ? mValues.emplace_back(Value{std::string(property)}) : *found;
}

} // namespace engine
