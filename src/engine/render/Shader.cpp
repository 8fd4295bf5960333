/*
 * Splits a shader's text into code for the driver and the properties that materials can set. The
 * constructor passes uniform lines through `TakeProperty` and keeps the others as they are;
 * `Program` then compiles the result, at once where uploads are early, otherwise when first asked.
 * A faulty uniform is reported and the shader still comes into being, whereas a file that can't be
 * read makes `Load` fail.
 */
#include "engine/render/Shader.h"

#include "engine/core/Problem.h"
#include "engine/core/ValueTypes.h"
#include "engine/render/Graphics.h"
#include "engine/render/ShaderProgram.h"

namespace engine {
namespace {

constexpr std::string_view kFolder = "shaders/";
constexpr std::string_view kEnding = ".frag";

std::string FileOf(std::string_view name) {
    return fmt::format("{}{}{}", kFolder, name, kEnding);
}

std::string SuggestionFor(const Assets& assets, std::string_view name) {
    const std::vector<std::string> files = assets.List(kFolder, kEnding);
    // The plain shader has no file, so it is added by hand. The other names are views into
    // `files`: "shaders/Glow.frag" gives "Glow".
    std::vector<std::string_view> names{Shader::kPlain};
    for (const std::string_view file : files)
        names.push_back(file.substr(kFolder.size(), file.size() - kFolder.size() - kEnding.size()));
    return DidYouMean(name, names);
}

std::optional<Shader::Property::Type> TypeNamed(std::string_view word) {
    if (word == "float") return Shader::Property::Type::Number;
    if (word == "vec4") return Shader::Property::Type::Vector;
    if (word == "sampler2D") return Shader::Property::Type::Texture;
    return std::nullopt;
}

/// "1.5" or "vec4(0, 0, 1, 1)"
Result<> ReadInitial(Vec4& value, std::string_view text) {
    // Both ends are tested, so there are at least 6 characters to take away: 5 in front and the
    // bracket behind.
    if (text.starts_with("vec4(") && text.ends_with(')')) text = text.substr(5, text.size() - 6);
    return kValueType<Vec4>.parse(&value, text);
}

} // namespace

Result<Asset<Shader>> Shader::Load(Assets& assets, std::string_view name) {
    if (name == kPlain) return std::make_shared<Shader>();
    const Result<std::string> text = assets.Read(FileOf(name));
    if (!text) return Fail("there is no shader \"{}\".{}", name, SuggestionFor(assets, name));
    const auto shader = std::make_shared<Shader>(name, *text);
    if (Graphics::UploadsEarly()) shader->Program(); // Not in the midst of play.
    return Asset<Shader>(shader);
}

Shader::Shader() : Shader(kPlain, "vec4 Shade() { return Picture() * tint; }") {}

Shader::Shader(std::string_view name, std::string_view text) : mName(name) {
    int lineNumber = 0;
    for (const std::string_view line : Split(text, '\n')) {
        ++lineNumber;
        // Each line of the text yields exactly one line of code, so that the line numbers in a
        // driver's complaint fit the file.
        if (Trim(line).starts_with("uniform ")) mCode.append(TakeProperty(Trim(line), lineNumber)).append(";\n");
        else mCode.append(line).append("\n");
    }
    // Must come after the loop, as compiling needs the whole code and all properties.
    if (Graphics::UploadsEarly()) Program();
}

// Defined here, where `ShaderProgram` is a complete type; the header merely declares it, and
// `unique_ptr` couldn't delete it there.
Shader::~Shader() = default;

/// Answers the declaration without its initial value, which OpenGL ES doesn't allow.
std::string_view Shader::TakeProperty(std::string_view line, int lineNumber) {
    // For "uniform vec4 _Glow = vec4(1, 0, 0, 1); // Red" the declaration is "uniform vec4 _Glow
    // ". What follows the semicolon is dropped, and the caller adds a new one.
    const std::string_view statement = line.substr(0, line.find(';'));
    const size_t equals = statement.find('=');
    const std::string_view declaration = statement.substr(0, equals);
    std::vector<std::string_view> words = Split(declaration, ' ');
    // Repeated spaces leave empty words, which would spoil the count of three.
    std::erase(words, "");

    const std::optional<Property::Type> type = words.size() == 3 ? TypeNamed(words[1]) : std::nullopt;
    if (!type) {
        Report({FileOf(mName), lineNumber, "a uniform is one float, vec4 or sampler2D."});
        return declaration;
    }
    Property& property = mProperties.emplace_back(Property{std::string(words[2]), *type});
    if (equals != std::string_view::npos) {
        const Result<> read = ReadInitial(property.initial, Trim(statement.substr(equals + 1)));
        if (!read) Report({FileOf(mName), lineNumber, read.Reason()});
    }
    return declaration;
}

const Shader::Property* Shader::Find(std::string_view property) const {
    const auto found = std::ranges::find(mProperties, property, &Property::name);
    return found == mProperties.end() ? nullptr : &*found;
}

const ShaderProgram* Shader::Program() const {
    // Marked as compiled before the attempt, so a failure is remembered as null and not tried or
    // reported again.
    if (!std::exchange(mCompiled, true)) mProgram = ShaderProgram::Compile(FileOf(mName), mCode, mProperties);
    return mProgram.get();
}

} // namespace engine
