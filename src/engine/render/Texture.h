#pragma once

#include "engine/core/Asset.h"
#include "engine/render/Image.h"

namespace engine {

/// A picture that can be drawn. Its size is plain data; nothing is decoded or uploaded in play without a screen.
class Texture {
public:
    /// By its path: "art/blocks.png".
    static Result<Asset<Texture>> Load(Assets& assets, std::string_view path);
    static std::shared_ptr<Texture> FromImage(Image image);
    ~Texture();

    std::string_view Name() const;
    int Width() const;
    int Height() const;
    /// Replaces the pixels from x, y (top left) on.
    void Update(const Image& part, int x, int y);
};

} // namespace engine
