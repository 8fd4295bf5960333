/*
 * Finds sprites by their bare names. One index gathers the entries of all atlas files in "art"
 * from their XML alone; `Sprite::Load` looks a name up there and only then loads the texture of
 * its page. What it returns points into an `IndexedSprite`, so the index lives at least as long as
 * a sprite that came from it. `NamesIn` goes past the index and reads a single atlas.
 */
#include "engine/render/Sprite.h"

#include "engine/core/ValueTypes.h"
#include "engine/core/Xml.h"

#include <ranges>

namespace engine {
namespace {

/// What all atlases of a folder say of their sprites. No picture is read for it.
struct SpriteIndex {
    struct Entry {
        std::string image;
        Sprite sprite; ///< Without its texture.
    };

    static Result<Asset<SpriteIndex>> Load(Assets& assets, std::string_view folder);
    void Add(const XmlElement& atlas);

    TextMap<Entry> entries;
};

/// What is left out or can't be read leaves the value as it is.
template <class T> void Read(const XmlElement& element, std::string_view name, T& value) {
    const XmlAttribute* attribute = element.Find(name);
    if (!attribute) return;
    const Result<> read = kValueType<T>.parse(&value, attribute->value);
    if (!read) attribute->Complain("{}", read.Reason());
}

/// Whoever holds a sprite holds the index too: reading it anew takes most of a frame.
struct IndexedSprite {
    Sprite sprite;
    Asset<SpriteIndex> index;
};

Sprite ReadSprite(const XmlElement& element, Vec2 pageSize) {
    Sprite sprite;
    Vec4 rect;
    Read(element, "name", sprite.name);
    Read(element, "rect", rect);
    Read(element, "size", sprite.size);
    Read(element, "pivot", sprite.pivot);
    Read(element, "border", sprite.border);
    // The rect is x, y, width, height from the page's top left, so the sprite's lower left corner
    // is at y + height. The rect 10 20 30 40 on a page of 100 by 100 gives min (0.1, 0.6) and max
    // (0.4, 0.2).
    sprite.uv = {Vec2{rect.x, rect.y + rect.w} / pageSize, Vec2{rect.x + rect.z, rect.y} / pageSize};
    return sprite;
}

Result<Asset<SpriteIndex>> SpriteIndex::Load(Assets& assets, std::string_view folder) {
    auto index = std::make_shared<SpriteIndex>();
    for (const std::string& file : assets.List(folder, ".atlas")) {
        const Result<std::string> text = assets.Read(file);
        // A file that can't be read is reported and skipped; the others still fill the index.
        if (!text) Report({file, 0, text.Reason()});
        else if (const std::optional<XmlElement> atlas = ReadXml(*text, file)) index->Add(*atlas);
    }
    return index;
}

void SpriteIndex::Add(const XmlElement& atlas) {
    for (const XmlElement& page : atlas.children) {
        std::string image;
        Vec2 size;
        Read(page, "image", image);
        Read(page, "size", size);
        // The image is named relative to its atlas: "b.webp" in "art/a.atlas" becomes
        // "art/b.webp".
        const std::string path = Path(*page.file).replace_filename(image).generic_string();
        for (const XmlElement& element : page.children) {
            const Sprite sprite = ReadSprite(element, size);
            // `ReadSprite` and `InnerUv` divide by these sizes, so a sprite without them never
            // gets into the index. Of two sprites with the same name, the one read last stays.
            if (std::min({size.x, size.y, sprite.size.x, sprite.size.y}) > 0) entries[sprite.name] = {path, sprite};
            else element.Complain("a sprite and its page need a size.");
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
    // A copy, as the entry in the index is shared and has to stay without a texture.
    auto indexed = std::make_shared<IndexedSprite>(found->second.sprite, index);
    indexed->sprite.texture = std::move(*texture);
    // Shares ownership of the whole `IndexedSprite`, though it points only at the sprite in it.
    return Asset<Sprite>(indexed, &indexed->sprite);
}

std::vector<std::string> Sprite::NamesIn(Assets& assets, std::string_view atlas) {
    const std::string file = fmt::format("art/{}.atlas", atlas);
    const Result<std::string> text = assets.Read(file);
    const std::optional<XmlElement> pages = text ? ReadXml(*text, file) : std::nullopt;
    std::vector<std::string> names;
    if (!pages) return names;
    for (const XmlElement& page : pages->children) {
        // The string is added before it is read, so a sprite without a name leaves an empty one in
        // the list.
        for (const XmlElement& sprite : page.children) Read(sprite, "name", names.emplace_back());
    }
    return names;
}

Rect Sprite::InnerUv() const {
    // Negative in y for a sprite from an atlas, since v falls on the way up. So adding the bottom
    // border still moves inwards: 30 by 40 units with uv (0.1, 0.6) to (0.4, 0.2) and borders of
    // 10 give (0.2, 0.5) to (0.3, 0.3).
    const Vec2 uvPerUnit = uv.Size() / size;
    return {uv.min + Vec2{border.x, border.y} * uvPerUnit, uv.max - Vec2{border.z, border.w} * uvPerUnit};
}

} // namespace engine
