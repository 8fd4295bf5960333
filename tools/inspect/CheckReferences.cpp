#include "engine/core/Assets.h"
#include "engine/text/Decode.h"
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

#include <map>

namespace inspect {
namespace {

/// What rows may name before it exists.
struct Later {
    std::string file;
    int line = 0;
    bool isNamed = false;
    bool exists = false;
};

using LaterList = std::map<std::pair<std::string, std::string>, Later>;

void ReadLater(const std::string& file, LaterList& list) {
    const Result<std::string> bytes = Assets::Get().Read(file);
    const std::string text = bytes ? DecodeText(*bytes).utf8 : "";
    for (int number = 0; const std::string_view line : Split(text, '\n')) {
        if (++number == 1 || Trim(line).empty()) continue;
        const std::vector<std::string_view> cells = Split(Trim(line), ',');
        if (cells.size() != 2) Report({file, number, "a line has two cells: kind and name."});
        else if (!list.emplace(std::pair(std::string(cells[0]), std::string(cells[1])), Later{file, number}).second) {
            Report({file, number, "this line stands twice."});
        }
    }
}

} // namespace

void CheckReferences(const Sheets& sheets) {
    LaterList later;
    for (const std::string& file : Assets::Get().List("later", ".csv")) ReadLater(file, later);
    for (const Reference& reference : AllReferences(sheets)) {
        const Result<> found = Verify(sheets, reference);
        if (const auto promised = later.find({reference.kind, reference.name}); promised != later.end()) {
            promised->second.isNamed = true;
            promised->second.exists = static_cast<bool>(found);
        } else if (!found) {
            reference.from.Complain(reference.field->name, found.Reason());
        }
    }
    for (const auto& [what, promise] : later) {
        if (promise.isNamed && !promise.exists) continue;
        Report({promise.file, promise.line,
                fmt::format("{} {} {}: take this line out.", what.first, what.second,
                            promise.exists ? "exists by now" : "is named by no row")});
    }
}

} // namespace inspect
