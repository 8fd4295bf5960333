/*
 * Draws a fixed list of quads with plain OpenGL ES calls, and compares the time of a frame with
 * that of another renderer. The constructor builds the program and the vertex layout once; after
 * that `Upload` sends the vertices again and `Draw` paints them. All of it needs a current context
 * on the calling thread. `BestFrameRatio` takes both sides as functions and leaves the timing to
 * the bench helpers.
 */
#pragma once

#include "bench/Bench.h"
#include "engine/core/Assert.h"
#include "engine/render/Texture.h"
#include "engine/render/Vertex.h"

#include <GLES3/gl3.h>

#include <bit>

namespace engine {

/// The least that the driver needs to draw these quads: its own small shader, one buffer, one call.
class BareDriver {
public:
    BareDriver(std::vector<Vertex> vertices, Asset<Texture> texture)
        : mVertices(std::move(vertices)), mTexture(std::move(texture)) {
        // Dividing by 0.5625, which is 9/16, maps x from -0.5625 to 0.5625 onto the full width,
        // while y already runs from -1 to 1.
        Attach(GL_VERTEX_SHADER, "layout(location = 0) in vec2 p; layout(location = 1) in vec2 t;"
                                 "layout(location = 2) in vec4 c; out vec2 uv; out vec4 tint;"
                                 "void main() { gl_Position = vec4(p.x / 0.5625, p.y, 0, 1); uv = t; tint = c; }");
        Attach(GL_FRAGMENT_SHADER, "in vec2 uv; in vec4 tint; uniform sampler2D picture; out vec4 color;"
                                   "void main() { color = texture(picture, uv) * tint; }");
        glLinkProgram(mProgram.Id());

        std::vector<uint32_t> indices;
        // Four vertices make two triangles: the second quad gets 4, 5, 6 and 4, 6, 7.
        for (uint32_t first = 0; first < mVertices.size(); first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        // Bound first, because the layout records the index buffer and the attributes that are set
        // while it is bound.
        glBindVertexArray(mLayout.Id());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mIndices.Id());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::ssize(indices) * 4, indices.data(), GL_STATIC_DRAW);
        // Also leaves the vertex buffer bound, which the attribute pointers below take as their
        // source.
        Upload();
        glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), std::bit_cast<void*>(offsetof(Vertex, uv)));
        // Normalized, so a colour byte of 255 reaches the shader as 1.0.
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex),
                              std::bit_cast<void*>(offsetof(Vertex, color)));
        for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
    }

    void Upload() const {
        glBindBuffer(GL_ARRAY_BUFFER, mBuffer.Id());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(std::span(mVertices).size_bytes()), mVertices.data(),
                     GL_STREAM_DRAW);
    }

    void Draw() const {
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(mProgram.Id());
        glBindVertexArray(mLayout.Id());
        mTexture->Bind();
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(mVertices.size() / 4 * 6), GL_UNSIGNED_INT, nullptr);
        // Waits until the frame is done, or the driver could put off work until after the timed
        // call.
        glFinish();
        ASSERT(glGetError() == GL_NO_ERROR);
    }

private:
    void Attach(GLenum stage, const char* code) const {
        // The version must stand before all other code, so it goes in front as a piece of its own.
        const char* pieces[] = {"#version 300 es\nprecision highp float;\n", code};
        const GLuint shader = glCreateShader(stage);
        glShaderSource(shader, 2, pieces, nullptr);
        glCompileShader(shader);
        glAttachShader(mProgram.Id(), shader);
        // Only marks the shader: it lives on while it is attached to the program.
        glDeleteShader(shader);
    }

    std::vector<Vertex> mVertices;
    Asset<Texture> mTexture;
    GpuObject mProgram{GpuObject::Kind::Program};
    GpuObject mLayout{GpuObject::Kind::VertexArray};
    GpuObject mBuffer{GpuObject::Kind::Buffer};
    GpuObject mIndices{GpuObject::Kind::Buffer};
};

/// A change of shader costs a software driver more than all else, so each side has an untimed frame first.
inline double BestFrameRatio(const std::function<void()>& ours, const std::function<void()>& bare) {
    constexpr int kRounds = 200;
    return bench::BestRatio(
        kRounds,
        [&] {
            ours();
            return bench::Time(ours);
        },
        [&] {
            bare();
            return bench::Time(bare);
        });
}

} // namespace engine
