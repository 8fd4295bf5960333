#include "engine/render/Sprite.h"

#include "engine/core/Problem.h"
#include "engine/core/ValueTypes.h"

#include <pugixml.hpp>

namespace engine {
namespace {

/// What all atlases of a folder say of their sprites. No picture is read for it.
struct SpriteIndex {
    struct Entry {
        std::string image;
        Sprite sprite; ///< Without its texture.
    };

    static Result<Asset<SpriteIndex>> Load(Assets& assets, std::string_view folder);
    void ReadAtlas(const std::string& file, const std::string& text);

    TextMap<Entry> entries;
};

template <class T> bool Read(pugi::xml_node node, const char* attribute, T& value) {
    return static_cast<bool>(kValueType<T>.parse(&value, node.attribute(attribute).value()));
}

template <class T> bool ReadIfGiven(pugi::xml_node node, const char* attribute, T& value) {
    return !node.attribute(attribute) || Read(node, attribute, value);
}

std::optional<Sprite> ReadSprite(pugi::xml_node node) {
    Sprite sprite{node.attribute("name").value()};
    Vec2 page;
    Vec4 rect;
    if (!Read(node.parent(), "size", page) || !Read(node, "rect", rect) || !Read(node, "size", sprite.size) ||
        !ReadIfGiven(node, "pivot", sprite.pivot) || !ReadIfGiven(node, "border", sprite.border) ||
        std::min({page.x, page.y, sprite.size.x, sprite.size.y}) <= 0)
        return std::nullopt;
    sprite.uv = {Vec2{rect.x, rect.y + rect.w} / page, Vec2{rect.x + rect.z, rect.y} / page};
    return sprite;
}

Result<Asset<SpriteIndex>> SpriteIndex::Load(Assets& assets, std::string_view folder) {
    auto index = std::make_shared<SpriteIndex>();
    for (const std::string& file : assets.List(folder, ".atlas")) {
        if (const Result<std::string> text = assets.Read(file)) index->ReadAtlas(file, *text);
        else Report({file, 0, text.Reason()});
    }
    return index;
}

void SpriteIndex::ReadAtlas(const std::string& file, const std::string& text) {
    pugi::xml_document document;
    if (const auto parsed = document.load_buffer(text.data(), text.size()); !parsed)
        return Report({file, LineAt(text, parsed.offset), fmt::format("{}.", parsed.description())});

    for (const pugi::xml_node page : document.child("atlas").children("page")) {
        const std::string image = Path(file).replace_filename(page.attribute("image").value()).generic_string();
        for (const pugi::xml_node node : page.children("sprite")) {
            if (const std::optional<Sprite> sprite = ReadSprite(node)) entries[sprite->name] = {image, *sprite};
            else Report({file, LineAt(text, node.offset_debug()), "this sprite's numbers can't be read."});
        }
    }
}

} // namespace

Result<Asset<Sprite>> Sprite::Load(Assets& assets, std::string_view name) {
    Asset<SpriteIndex> index = assets.Load<SpriteIndex>("art");
    if (!index->entries.contains(name)) {
        // Its atlas may have been mounted since.
        assets.Forget<SpriteIndex>();
        index = assets.Load<SpriteIndex>("art");
    }
    const auto found = index->entries.find(name);
    if (found == index->entries.end()) {
        const auto names = std::views::keys(index->entries);
        return Fail("there is no sprite \"{}\".{}", name, DidYouMean(name, {names.begin(), names.end()}));
    }
    Result<Asset<Texture>> texture = assets.TryLoad<Texture>(found->second.image);
    if (!texture) return texture.Why();
    auto sprite = std::make_shared<Sprite>(found->second.sprite);
    sprite->texture = std::move(*texture);
    return sprite;
}

Rect Sprite::InnerUv() const {
    const Vec2 uvPerUnit = uv.Size() / size;
    return {uv.min + Vec2{border.x, border.y} * uvPerUnit, uv.max - Vec2{border.z, border.w} * uvPerUnit};
}

} // namespace engine
