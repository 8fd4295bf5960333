/*
 * Turns the JSON text of a level into a `Level`. `LoadLevelFile` fetches the text for `ReadLevel`,
 * which parses it, sends the members through `ReadLevelMember` to the `Read` overloads, and lets
 * `ValidateLevel` check the numbers last. Records are made by `MakeLevelRecord` and then filled by
 * name from their type's description, down to single values in `ReadPlain`. A failure ends the
 * reading at once, and on its way up each list and object puts its piece of the path before the
 * reason.
 */
#include "game/puzzle/board/level/LevelFile.h"
#include "engine/core/ValueTypes.h"
#include "engine/text/Decode.h"
#include "game/packages/ResourceUtils.h"
#include "game/packages/ResourcesManager.h"

#include <boost/json/parse.hpp>

namespace game {
namespace {

namespace json = boost::json;

// 4 * 2^20 = 4194304 bytes, checked before the text is decoded and parsed.
constexpr size_t kLongestFile = 4 << 20;
/// Keeps the search for a key that came twice short.
constexpr size_t kMostMapEntries = 4096;

// The fold compares `name` with the described name of each class in turn. If none matches, the
// pointer stays null.
template <class... Class> std::shared_ptr<LevelRecord> MakeOneOf(std::string_view name) {
    std::shared_ptr<LevelRecord> record;
    ((name == Class::StaticType().name ? void(record = std::make_shared<Class>()) : void()), ...);
    return record;
}

/// Puts the name of the place before a failure's reason.
Result<> At(std::string_view place, const Result<>& done) {
    if (done) return done;
    // A reason that begins with a piece of path is joined without a colon: "[3]" and ".x: this
    // must be a whole number." give "[3].x: this must be a whole number."
    const bool hasPlace = done.Reason().starts_with('.') || done.Reason().starts_with('[');
    return Fail("{}{}{}", place, hasPlace ? "" : ": ", done.Reason());
}

template <class ReadOne> Result<> ReadEach(const json::value& from, ReadOne readOne) {
    if (!from.is_array()) return Fail("this must be a list.");
    for (size_t i = 0; i < from.get_array().size(); ++i) {
        if (const Result<> done = readOne(from.get_array()[i]); !done) return At(fmt::format("[{}]", i), done);
    }
    return {};
}

/// Members that are null count as absent.
template <class ReadOne> Result<> ReadMembers(const json::value& from, ReadOne readOne) {
    if (!from.is_object()) return Fail("this must be an object.");
    for (const json::key_value_pair& member : from.get_object()) {
        if (member.value().is_null()) continue;
        const std::string_view name = member.key();
        if (const Result<> done = readOne(name, member.value()); !done) return At(fmt::format(".{}", name), done);
    }
    return {};
}

// `value` must point at an object of the very type that `type` describes, since it is written
// through an untyped pointer.
Result<> ReadPlain(const json::value& from, const ValueType& type, void* value) {
    switch (type.kind) {
    case ValueKind::Bool:
        if (!from.is_bool()) return Fail("this must be true or false.");
        type.setInteger(value, from.get_bool());
        return {};
    case ValueKind::Integer:
        // The parser keeps a number with a fraction or an exponent as a double, so 3.0 is refused
        // just like 3.5.
        if (!from.is_int64()) return Fail("this must be a whole number.");
        if (!type.setInteger(value, from.get_int64())) return Fail("{} is out of range.", from.get_int64());
        return {};
    case ValueKind::Enum:
        if (from.is_string()) return type.parse(value, from.get_string());
        // An enum may also come as its number. It is stored first and then printed, because an
        // empty name shows that no enumerator has this number.
        if (from.is_int64() && type.setInteger(value, from.get_int64()) && !type.print(value).empty()) return {};
        return Fail("this must be a {}.", type.enumeration().Name());
    case ValueKind::List:
        return ReadEach(from, [&](const json::value& element) {
            // The count before the resize is the index of the new slot: with two elements, `last`
            // is 2 and the list grows to 3.
            const size_t last = type.count(value);
            type.resize(value, last + 1);
            return ReadPlain(element, *type.element, type.at(value, last));
        });
    default: return from.is_string() ? type.parse(value, from.get_string()) : Fail("this must be a text.");
    }
}

Result<> ReadField(const TypeInfo& type, void* record, std::string_view name, const json::value& from) {
    // Without this line "$ref" would be passed over like any unknown name and leave a record full
    // of defaults. "$type" does come through here and is passed over, as it has been used by then.
    if (name == "$ref") return Fail("a record can't stand for another one.");
    const Field* field = type.FindField(name);
    return field ? ReadPlain(from, *field->type, field->In(record)) : Result<>();
}

// These overloads are in an unnamed namespace, where argument-dependent lookup doesn't find them.
// A template therefore sees only those declared above it, so values must come before the
// containers that hold them.
template <class T> Result<> Read(const json::value& from, T& value) {
    return ReadPlain(from, kValueType<T>, &value);
}

template <class T> Result<> Read(const json::value& from, std::shared_ptr<T>& record) {
    // Null stands for an empty cell and is allowed for tiles only. The lists of goals, spawners
    // and phases thus hold no null pointers, which the validator relies on.
    if (std::same_as<T, LevelTile> && from.is_null()) return {};
    if (!from.is_object()) return Fail("this must be an object.");

    const std::string_view declared = T::StaticType().name;
    if (const json::value* named = from.get_object().if_contains("$type")) {
        const std::string_view name = named->is_string() ? std::string_view(named->get_string()) : "";
        // The cast gives null for a known class of the wrong family, such as a tile among the
        // phases. That and a missing prefix both end in the failure below.
        if (name.starts_with(kLevelRecordPrefix))
            record = std::dynamic_pointer_cast<T>(MakeLevelRecord(name.substr(kLevelRecordPrefix.size())));
        if (!record) return Fail("\"{:.80}\" is no kind of {}.", name, declared);
    } else {
        // Without "$type" the list's own class is made, which works only if `MakeLevelRecord`
        // knows it, as it does `LevelTile`.
        record = std::dynamic_pointer_cast<T>(MakeLevelRecord(declared));
        if (!record) return Fail("a {} needs its \"$type\".", declared);
    }
    return ReadMembers(from, [&](std::string_view name, const json::value& member) {
        return ReadField(record->Type(), record.get(), name, member);
    });
}

template <class T> Result<> Read(const json::value& from, std::vector<std::shared_ptr<T>>& records) {
    // The slot is added before it is read, so a null tile still takes its place and the index
    // stays the number of the cell.
    return ReadEach(from, [&](const json::value& element) { return Read(element, records.emplace_back()); });
}

/// {"Red": 30, "Blue": 70}
template <NamedEnum Key, class Value> Result<> Read(const json::value& from, OrderedMap<Key, Value>& map) {
    return ReadMembers(from, [&](std::string_view name, const json::value& member) -> Result<> {
        const std::optional<Key> key = ParseEnum<Key>(name);
        return key ? Read(member, map[*key]) : Fail("this is no {}.", EnumOf<Key>().Name());
    });
}

/// [{"Key": 1, "Value": ...}]
template <class Value> Result<> Read(const json::value& from, OrderedMap<int, Value>& map) {
    return ReadEach(from, [&](const json::value& entry) -> Result<> {
        const json::object* pair = entry.if_object();
        if (!pair || !pair->contains("Key") || !pair->contains("Value"))
            return Fail("this must be an object with \"Key\" and \"Value\".");
        int key = 0;
        if (Result<> done = At(".Key", Read(pair->at("Key"), key)); !done) return done;
        // `map[key]` would hand back the earlier entry, so a repeated key has to be caught first.
        if (map.contains(key)) return Fail("the key {} came before.", key);
        if (map.size() == kMostMapEntries) return Fail("the list is too long.");
        return At(".Value", Read(pair->at("Value"), map[key]));
    });
}

// A collection that `Level` doesn't describe as a field needs a line here and one in `WriteLevel`.
// Otherwise `ReadField` skips its name without a failure.
Result<> ReadLevelMember(Level& level, std::string_view name, const json::value& from) {
    if (name == "tileLayers") return Read(from, level.tileLayers);
    if (name == "spawnerGroups") return Read(from, level.spawnerGroups);
    if (name == "triggerGroups") return Read(from, level.triggerGroups);
    if (name == "trainRailGroups") return Read(from, level.trainRailGroups);
    if (name == "pillarGroups") return Read(from, level.pillarGroups);
    if (name == "slopes") return Read(from, level.slopes);
    if (name == "availableProbs") return Read(from, level.availableProbs);
    if (name == "goals") return Read(from, level.goals);
    if (name == "spawners") return Read(from, level.spawners);
    if (name == "phases") return Read(from, level.phases);
    return ReadField(Level::StaticType(), &level, name, from);
}

} // namespace

// `WriteLevel` takes its defaults from here too, so a class missing from this list can be neither
// read nor written.
std::shared_ptr<LevelRecord> MakeLevelRecord(std::string_view className) {
    return MakeOneOf<LevelTile, ColorTile, SpecialTile, RainbowTile, PartitionTile, HoleTile, ObstacleTile,
                     PatrolMobTile, ChainHolderTile, ChainLockTile, StateChangeTile, TrainHeadTile, TrainRailTile,
                     CollectTile, //
                     LevelSpawner, DynamicLevelSpawner, ColorLevelSpawner, AssignmentLevelSpawner, ClimbLevelSpawner,
                     RandomLevelSpawner, ProliferationLevelSpawner, TrainRailLevelSpawner, //
                     LevelPhase, NormalLevelPhase, TriggerLevelPhase,                      //
                     ReachScoreGoal, CollectBlockGoal, CollectColorBlockGoal, CollectSpecialBlockGoal,
                     CollectRainbowBlockGoal, CollectObstacleBlockGoal, DestroyAllProliferationGoal>(className);
}

Result<Level> ReadLevel(std::string_view text, std::string_view file) {
    if (text.size() > kLongestFile) return Fail("{}: the file is too long for a level.", file);
    json::error_code error;
    const json::value root = json::parse(DecodeText(std::string(text)).utf8, error);
    if (error) return Fail("{}: this is no JSON: {}.", file, error.message());

    Level level;
    Result<> done = ReadMembers(
        root, [&](std::string_view name, const json::value& member) { return ReadLevelMember(level, name, member); });
    // This waits for the whole object, because the limits for cells depend on width and height,
    // which may come after the layers in the text.
    if (done) done = ValidateLevel(level);
    // Cuts the dot that a path begins with: ".goals[0]: ..." becomes "FILE: goals[0]: ...".
    if (!done) return Fail("{}: {}", file, done.Reason().substr(done.Reason().starts_with('.') ? 1 : 0));
    return level;
}

Result<Level> LoadLevelFile(int id) {
    const std::string path = ResourceUtils::GetLevelDataPath(fmt::format("{}.json", id));
    const std::optional<std::string> text = ResourcesManager::LoadText(path, Origin::Package);
    if (!text) return Fail("{}: there is no such file.", path);
    return ReadLevel(*text, path);
}

} // namespace game
