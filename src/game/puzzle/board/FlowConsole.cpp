/*
 * Lets a developer read and change a flow's numbers while it runs. The registered callback keeps a
 * reference to the tuning and hands it, with the typed words, to `Tune`. That function finds the
 * fields through the type's description, so no field name is spelled out here.
 */
#include "game/puzzle/board/FlowConsole.h"

#include "engine/core/Text.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/puzzle/board/Flow.h"

namespace game::FlowConsole {
namespace {

constexpr const char* kKeyword = "flow";
constexpr float kGreatest = 200;

std::string Tune(FlowTuning& tuning, Console::Arguments arguments) {
    const TypeInfo& type = FlowTuning::StaticType();
    std::string answer;
    if (!arguments.empty()) {
        const Field* field = type.FindField(arguments[0]);
        const std::optional<float> value = arguments.size() == 2 ? ParseNumber<float>(arguments[1]) : std::nullopt;
        // `flow damping 3` writes the field. A name without a number, a third word, an unknown
        // name or 201 changes nothing and gives the hint.
        if (field && value && *value >= 0 && *value <= kGreatest) field->type->setReal(field->In(&tuning), *value);
        else answer = fmt::format("Give one of these names, and a number from 0 to {}.\n", kGreatest);
    }
    // The list follows every call, so a change is answered with the new value.
    for (const Field& field : type.fields) {
        answer += fmt::format("{} {}  ", field.name, field.type->print(field.In(&tuning)));
    }
    return answer;
}

} // namespace

void RegisterCommands(FlowTuning& tuning) {
    if (!ConsoleManager::IsInstance()) return;
    ConsoleManager::Instance()->Initialize().Register({
        .keyword = kKeyword,
        .description = "Shows or changes how blocks float.",
        .usage = "flow [NAME NUMBER]",
        .callback = [&tuning](Console::Arguments arguments) { return Tune(tuning, arguments); },
    });
}

void UnRegisterCommands() {
    ConsoleManager::Unregister(kKeyword);
}

} // namespace game::FlowConsole
