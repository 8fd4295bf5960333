/*
 * Tries out assets that might otherwise fail only while someone plays. CheckAssets drops what Load
 * returns and counts on the loading itself to report a failure, while the fonts and the board's
 * tuning are reported here by hand. CheckShaders stands apart, since it needs an engine that can
 * draw, and returns its problems instead of leaving them to the caller's report.
 */
#include "engine/Engine.h"
#include "engine/core/Assets.h"
#include "engine/core/Json.h"
#include "engine/motion/AnimationController.h"
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/scene/Prefab.h"
#include "engine/text/Font.h"
#include "engine/text/WordLines.h"
#include "game/frame/GameConfiguration.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"
#include "inspect/ContentCheck.h"

namespace inspect {
namespace {

/// The game opens a font only when a letter needs it, which for a fallback may be never while we watch.
void CheckFontRoles() {
    const std::string file = "fonts/roles.txt";
    const Result<std::string> text = Assets::Get().Read(file);
    if (!text) return Report({file, 0, text.Reason()});
    for (const WordLine& line : ReadWordLines(*text)) {
        // The first word of a line is passed over and the others are loaded as fonts, so "a b c"
        // tries b and c. A line needs at least one word for subspan(1).
        for (const std::string& name : std::span(line.words).subspan(1)) {
            if (const auto font = Assets::Get().TryLoad<Font>(name); !font) Report({file, line.number, font.Reason()});
        }
    }
}

/// The game itself passes over a member that it doesn't know.
void CheckBoardTuning() {
    const std::string file = "builtin/puzzle_conf.json";
    const Result<std::string> text = Assets::Get().Read(file);
    // Unlike the font roles above, a tuning file that can't be read is passed over without a
    // report.
    if (!text) return;
    // Only a target for the reader: the values are thrown away, and just the problem counts.
    PuzzleConfiguration values;
    const auto problem = ReadJson(PuzzleConfiguration::StaticType(), &values, *text, file, UnknownMembers::Refuse);
    if (problem) Report(*problem);
}

} // namespace

void CheckAssets(const Sheets&) {
    Assets& assets = Assets::Get();
    for (const std::string_view folder : {"templates", "builtin"}) {
        for (const std::string& file : assets.List(folder, ".prefab")) assets.Load<Prefab>(file);
        for (const std::string& file : assets.List(folder, ".anim")) assets.Load<AnimationController>(file);
    }
    // Materials are loaded by bare name, not by path: "materials/glow.material" becomes "glow".
    for (const std::string& file : assets.List("materials", ".material"))
        assets.Load<Material>(Path(file).stem().string());
    CheckFontRoles();
    GameConfiguration::Load();
    CheckBoardTuning();
}

std::vector<Problem> CheckShaders() {
    // Has to exist before the first shader is loaded, to gather what is reported from then on.
    const ProblemCollector collector;
    // An empty list can thus also mean that no shader was tried.
    if (!Engine::Get().Draw()) return {};
    for (const std::string& file : Assets::Get().List("shaders", ".frag")) {
        if (const Asset<Shader> shader = Assets::Get().Load<Shader>(Path(file).stem().string())) shader->Program();
    }
    return collector.Problems();
}

} // namespace inspect
