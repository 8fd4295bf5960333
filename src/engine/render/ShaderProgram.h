#pragma once

#include "engine/render/GpuObject.h"
#include "engine/render/Shader.h"

#include <span>

namespace engine {

/// A shader in the driver, with the places of its uniforms.
class ShaderProgram {
public:
    /// The uniforms of the code around every shader; ShaderProgram.cpp declares them.
    enum Common { Axes, Shift, Tint, PixelToWorld, ClipEdges, ClipSlopes, Seconds, CommonCount };

    /// Null if the code has mistakes, which are reported as standing in `file`.
    static std::unique_ptr<ShaderProgram> Compile(const std::string& file, const std::string& code,
                                                  std::span<const Shader::Property> properties);

    unsigned Id() const { return mProgram.Id(); }
    int Place(Common uniform) const { return mPlaces[uniform]; }
    int PlaceOfProperty(size_t index) const { return mPlaces[CommonCount + index]; }

private:
    GpuObject mProgram{GpuObject::Kind::Program};
    std::vector<int> mPlaces;
};

} // namespace engine
