/*
 * Writes a `Level` as JSON text that `ReadLevel` takes back. `WriteLevel` fills one object, first
 * with the level's described fields and then with its collections, which the `Write` overloads
 * turn into lists and objects. Records pass through `WriteFields`, which leaves out what equals a
 * fresh record, since the reader starts from the same defaults.
 */
#include "game/puzzle/board/level/LevelFile.h"
#include "engine/core/ValueTypes.h"

#include <boost/json/serialize.hpp>

namespace game {
namespace {

namespace json = boost::json;

json::value WritePlain(const ValueType& type, const void* value) {
    switch (type.kind) {
    case ValueKind::Bool: return type.getInteger(value) != 0;
    case ValueKind::Integer: return type.getInteger(value);
    case ValueKind::List: {
        json::array list;
        for (size_t i = 0; i < type.count(value); ++i)
            list.push_back(WritePlain(*type.element, type.at(const_cast<void*>(value), i)));
        return list;
    }
    // Enums end here as well and are written by name, which `ReadPlain` parses back.
    default: return json::string(type.print(value));
    }
}

// `record` and `defaults` must both be of the class that `type` describes, because the same fields
// are looked up in both.
void WriteFields(json::object& to, const TypeInfo& type, const void* record, const void* defaults) {
    for (const Field& field : type.fields) {
        json::value value = WritePlain(*field.type, field.In(record));
        if (value != WritePlain(*field.type, field.In(defaults))) to[field.name] = std::move(value);
    }
}

template <class T> json::value Write(const T& value) {
    return WritePlain(kValueType<T>, &value);
}

template <class T> json::value Write(const std::vector<std::shared_ptr<T>>& records) {
    json::array list;
    for (const std::shared_ptr<T>& record : records) {
        // A missing tile stays in the list as null, or the tiles after it would move to other
        // cells.
        json::value& written = list.emplace_back(nullptr);
        if (!record) continue;
        const TypeInfo& type = record->Type();
        written.emplace_object()["$type"] = fmt::format("{}{}", kLevelRecordPrefix, type.name);
        // The fresh record is a temporary that lives until the call ends, so its raw pointer holds
        // that long.
        WriteFields(written.get_object(), type, record.get(), MakeLevelRecord(type.name).get());
    }
    return list;
}

template <NamedEnum Key, class Value> json::value Write(const OrderedMap<Key, Value>& map) {
    json::object object;
    for (const auto& [key, value] : map) object[EnumName(key)] = Write(value);
    return object;
}

// JSON keys are texts, so numbered entries become a list of pairs.
template <class Value> json::value Write(const OrderedMap<int, Value>& map) {
    json::array list;
    for (const auto& [key, value] : map) list.push_back(json::object{{"Key", key}, {"Value", Write(value)}});
    return list;
}

} // namespace

std::string WriteLevel(const Level& level) {
    json::object root;
    const Level defaults;
    WriteFields(root, Level::StaticType(), &level, &defaults);
    const auto add = [&](std::string_view name, const auto& collection) {
        if (!collection.empty()) root[name] = Write(collection);
    };
    add("availableProbs", level.availableProbs);
    add("goals", level.goals);
    add("spawners", level.spawners);
    add("phases", level.phases);
    add("spawnerGroups", level.spawnerGroups);
    add("triggerGroups", level.triggerGroups);
    add("trainRailGroups", level.trainRailGroups);
    add("pillarGroups", level.pillarGroups);
    add("slopes", level.slopes);
    add("tileLayers", level.tileLayers);
    return json::serialize(root) + '\n';
}

} // namespace game
