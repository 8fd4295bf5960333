/*
 * Reads and writes lists of tasks as JSON, and the config that stands beside them. Most fields go
 * through the generic FromJson and ToJson, but the patterns are a list of variants, so they are
 * handled by hand: each carries a "$type" that picks its alternative. Reading goes from
 * ReadTaskFile through ReadTask to ReadPattern, and the first failure on the way ends it. Writing
 * goes through TextOf, which splices the patterns into the finished text of the other fields.
 */
#include "simulator/tasks/TaskFile.h"

#include "engine/core/Json.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

namespace simulator {
namespace {

namespace json = boost::json;

constexpr const char* kSettings = "CurrentProperty";
constexpr const char* kPatterns = "mAIPatternSetData";
constexpr const char* kType = "$type";

template <size_t kKind = 0> Result<AIPatternSetData> ReadPattern(std::string_view type, const json::value& from) {
    // Each call tries one alternative of the variant and hands on to the next. The test must be
    // made at compile time, since there is no alternative at the index past the last.
    if constexpr (kKind == std::variant_size_v<AIPatternSetData>) {
        return Fail("\"{}\" is no \"$type\" of a pattern.", type);
    } else {
        using Pattern = std::variant_alternative_t<kKind, AIPatternSetData>;
        if (type != Pattern::StaticType().name) return ReadPattern<kKind + 1>(type, from);
        const Result<Pattern> pattern = FromJson<Pattern>(json::serialize(from), type);
        if (!pattern) return pattern.Why();
        return AIPatternSetData(*pattern);
    }
}

const json::value* MemberOf(const json::value& value, const char* name) {
    return value.is_object() ? value.get_object().if_contains(name) : nullptr;
}

Result<PuzzleSimulateProperty> ReadTask(const json::value& from) {
    // "$type" may be left out, and TextOf writes none for a task; only a wrong one is refused.
    if (const json::value* type = MemberOf(from, kType); type && *type != "PuzzleSimulateTask")
        return Fail("{} is no \"$type\" of a task.", json::serialize(*type));
    const json::value* settings = MemberOf(from, kSettings);
    if (!settings) return Fail("it has no \"{}\".", kSettings);
    Result<PuzzleSimulateProperty> task = FromJson<PuzzleSimulateProperty>(json::serialize(*settings), kSettings);
    if (task && task->mStageStepRange.empty()) return Fail("\"mStageStepRange\" names no stage.");
    const json::value* patterns = MemberOf(*settings, kPatterns);
    // This also passes on a failed read, so the code below may use the task freely. Null counts as
    // no patterns.
    if (!task || !patterns || patterns->is_null()) return task;
    if (!patterns->is_array()) return Fail("\"{}\" must be a list.", kPatterns);
    for (const json::value& each : patterns->get_array()) {
        const json::value* type = MemberOf(each, kType);
        const Result<AIPatternSetData> pattern =
            ReadPattern(type && type->is_string() ? type->get_string().c_str() : "", each);
        if (!pattern) return pattern.Why();
        task->mAIPatternSetData.push_back(*pattern);
    }
    return task;
}

/// The indented text of a record, with one more member at its end.
std::string WithMember(std::string record, std::string_view name, std::string_view value) {
    // Cuts the closing brace and the blanks before it, so the record must be the text of an
    // object. {"a": 1} becomes {"a": 1 and then takes a comma; {} becomes { and takes none.
    record.erase(record.find_last_not_of(" \n", record.rfind('}') - 1) + 1);
    return fmt::format("{}{}\n  \"{}\": {}\n}}", record, record.ends_with('{') ? "" : ",", name, value);
}

std::string TextOf(const PuzzleSimulateProperty& task) {
    std::vector<std::string> patterns;
    const auto write = []<class Pattern>(const Pattern& pattern) {
        // The type goes in under its StaticType() name, the same one that ReadPattern compares
        // with.
        return WithMember(ToJson(pattern), kType, fmt::format("\"{}\"", Pattern::StaticType().name));
    };
    for (const AIPatternSetData& pattern : task.mAIPatternSetData) patterns.push_back(std::visit(write, pattern));
    const std::string settings = WithMember(ToJson(task), kPatterns, fmt::format("[{}]", fmt::join(patterns, ", ")));
    return fmt::format("{{\"{}\": {}}}", kSettings, settings);
}

Path ConfigFileOf(const Path& taskFile) {
    std::string name = taskFile.stem().string();
    // "daily_task" becomes "daily", and so "daily_conf.json". A stem without the ending is kept
    // whole: "daily.json" leads to that same file.
    if (name.ends_with("_task")) name.erase(name.rfind('_'));
    return taskFile.parent_path() / (name + "_conf.json");
}

} // namespace

Result<std::vector<PuzzleSimulateProperty>> ReadTaskFile(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    if (!text) return text.Why();
    json::error_code error;
    const json::value list = json::parse(*text, error);
    if (error || !list.is_array()) return Fail("{}: this is no JSON list of tasks.", file.string());

    std::vector<PuzzleSimulateProperty> tasks;
    for (const json::value& each : list.get_array()) {
        const Result<PuzzleSimulateProperty> task = ReadTask(each);
        // Only tasks that were read are counted, so size() + 1 is the place of the failing one,
        // starting from 1. One bad task fails the whole file.
        if (!task) return Fail("{}, task {}: {}", file.string(), tasks.size() + 1, task.Reason());
        tasks.push_back(*task);
    }
    return tasks;
}

Result<> WriteTaskFile(const Path& file, std::span<const PuzzleSimulateProperty> tasks) {
    std::vector<std::string> texts;
    for (const PuzzleSimulateProperty& task : tasks) texts.push_back(TextOf(task));
    return WriteFile(file, fmt::format("[\n{}\n]\n", fmt::join(texts, ",\n")));
}

Result<> ReadConfigBeside(const Path& taskFile, PuzzleSimulatorConfig& config) {
    const Path file = ConfigFileOf(taskFile);
    // With the error code, exists() reports trouble by returning false instead of throwing; that
    // too counts as having no config.
    if (std::error_code missing; !std::filesystem::exists(file, missing)) return {};
    const Result<std::string> text = ReadFile(file);
    const Result<PuzzleSimulatorConfig> read =
        text ? FromJson<PuzzleSimulatorConfig>(*text, file.string()) : text.Why();
    if (!read) return read.Why();
    // Assigned only once all of it was read, so a failure leaves the caller's config untouched.
    config = *read;
    return {};
}

Result<> WriteConfigBeside(const Path& taskFile, const PuzzleSimulatorConfig& config) {
    return WriteFile(ConfigFileOf(taskFile), ToJson(config));
}

} // namespace simulator
