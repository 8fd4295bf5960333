/*
 * Compiles and links a shader's code into an OpenGL program and looks up where its uniforms are.
 * The shared vertex code places the corners; the fragment stage is a header, the prelude, whose
 * `main` calls `Shade`, and then the shader's own code. `Compile` goes through `Attach` for both
 * stages and then `Link`, and the first that fails reports the driver's complaint and ends it with
 * null. All of this needs a current OpenGL context.
 */
#include "engine/render/ShaderProgram.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <GLES3/gl3.h>

#include <array>
#include <cstdio>

namespace engine {
namespace {

// `Compile` looks these up in this order, so a name's index here is also its index in `mPlaces`;
// the shader's properties follow from `CommonCount` on.
constexpr std::array<const char*, ShaderProgram::CommonCount> kCommonNames{
    "uAxes", "uShift", "uTint", "uPixelToWorld", "uClipEdges", "uClipSlopes", "seconds"};

// `uAxes` holds where the x axis (xy) and the y axis (zw) go, so one vec4 carries rotation, scale
// and mirroring. The fixed locations must match those the vertex data is bound to.
constexpr const char* kVertexCode = R"(
layout(location = 0) in vec2 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColor;
uniform vec4 uAxes;
uniform vec4 uShift; // xy moves the position, zw the texture.
uniform vec4 uTint;
out vec2 uv;
out vec4 tint;

void main() {
    gl_Position = vec4(uAxes.xy * aPosition.x + uAxes.zw * aPosition.y + uShift.xy, 0.0, 1.0);
    uv = aUv + uShift.zw;
    tint = aColor * uTint;
}
)";

// Stands before the code of every shader file. content/shaders/README.md describes it.
constexpr const char* kPrelude = R"(
in vec2 uv;
in vec4 tint;
uniform sampler2D _MainTex;
uniform float seconds;
uniform vec4 uPixelToWorld;
uniform vec4 uClipEdges;
uniform vec4 uClipSlopes;
out vec4 oColor;

// The mipmap goes by the less squeezed direction, or the narrowed middle of a nine-patch would blur.
// Half a level towards the larger one is crisp, and still calm.
vec4 Picture() {
    vec2 texel = uv * vec2(textureSize(_MainTex, 0));
    vec2 across = dFdx(texel), down = dFdy(texel);
    return textureLod(_MainTex, uv, 0.5 * log2(max(min(dot(across, across), dot(down, down)), 1.0)) - 0.5);
}
vec2 WorldPosition() { return gl_FragCoord.xy * uPixelToWorld.xy + uPixelToWorld.zw; }
float Brightness(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
vec4 Shade();

void main() {
    vec4 inside = clamp((gl_FragCoord.xyxy - uClipEdges) * uClipSlopes, 0.0, 1.0);
    oColor = Shade() * (min(inside.x, inside.z) * min(inside.y, inside.w));
}
#line 1
)";

// Has to be the first piece of each stage, since GLSL wants `#version` before all else. OpenGL ES
// gives floats in a fragment shader no default precision, so it is stated here.
const char* Header() {
    const std::string_view version = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    return version.starts_with("OpenGL ES") ? "#version 300 es\nprecision highp float;\n" : "#version 330 core\n";
}

/// Drivers begin a complaint with "0:12(5): ", "0(12) : " or "ERROR: 0:12: ".
int LineIn(const std::string& complaint) {
    // Reads from the first 0 and skips the ':' or '(' after it: "ERROR: 0:12: " gives 12. Without
    // a 0, `find` answers `npos`, which `min` turns into the end of the text; nothing is read
    // there and the answer is 0.
    int line = 0;
    const size_t digit = std::min(complaint.find('0'), complaint.size());
    return std::sscanf(complaint.c_str() + digit, "0%*[:(]%d", &line) == 1 ? line : 0;
}

/// Only the first complaint: the others mostly follow from it.
void ReportLog(const std::string& file, GLuint object, decltype(&glGetShaderInfoLog) getLog) {
    // A longer log is cut off by the driver, which still ends it with a zero. Programs and shaders
    // have log functions of the same signature, so one parameter serves both.
    std::array<char, 1024> log{};
    getLog(object, log.size(), nullptr, log.data());
    const std::string_view all = Trim(log.data());
    const std::string first(all.substr(0, all.find('\n')));
    Report({file, LineIn(first), first});
}

bool Attach(GLuint program, GLenum stage, std::initializer_list<const char*> pieces, const std::string& file) {
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, static_cast<GLsizei>(pieces.size()), pieces.begin(), nullptr);
    glCompileShader(shader);
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) glAttachShader(program, shader);
    else ReportLog(file, shader, glGetShaderInfoLog);
    // An attached shader is merely marked by this and lives on as long as the program holds it;
    // one that failed goes at once, which is why its log is read before.
    glDeleteShader(shader);
    return compiled;
}

bool Link(GLuint program, const std::string& file) {
    glLinkProgram(program);
    GLint linked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) ReportLog(file, program, glGetProgramInfoLog);
    return linked;
}

} // namespace

std::unique_ptr<ShaderProgram> ShaderProgram::Compile(const std::string& file, const std::string& code,
                                                      std::span<const Shader::Property> properties) {
    auto program = std::make_unique<ShaderProgram>();
    const GLuint id = program->Id();
    if (!Attach(id, GL_VERTEX_SHADER, {Header(), kVertexCode}, file) ||
        !Attach(id, GL_FRAGMENT_SHADER, {Header(), kPrelude, code.c_str()}, file) || !Link(id, file))
        return nullptr;
    // A uniform that the code doesn't use has the location -1. It is kept all the same, or the
    // indices after it would shift; OpenGL ignores values set at -1.
    for (const char* name : kCommonNames) program->mPlaces.push_back(glGetUniformLocation(id, name));
    for (const Shader::Property& property : properties)
        program->mPlaces.push_back(glGetUniformLocation(id, property.name.c_str()));
    return program;
}

} // namespace engine
