/*
 * Checks that the town's tables fit its templates and each other. CheckTown leads and collects the
 * building and costume rows once: checks that compare rows get the whole list, the others one row
 * at a time. Templates are loaded as prefabs and looked into by reflection, with inactive parts
 * included. A template that doesn't load ends the checks that would look inside it, so one missing
 * file doesn't bring a string of further complaints.
 */
#include "engine/core/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/HitBox.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "inspect/ContentCheck.h"

#include <map>
#include <set>

namespace inspect {
namespace {

constexpr std::string_view kWorld = "themes/world/world";
constexpr std::string_view kBuildings = "themes/world/building/";
// A building's animator needs each of these among its controller's parameters.
constexpr std::array<std::string_view, 5> kTriggers{"Idle", "Sell", "Upgrade", "Spawn", "Move"};

/// The numbers of a list in config_account.csv or config_FE.csv.
std::vector<int> Numbers(const Sheets& sheets, std::string_view record, std::string_view setting) {
    std::vector<int> numbers;
    for (const Row& row : sheets.RowsOfType(record)) {
        for (const Cell& cell : row.Cells()) {
            if (cell.field->name != setting) continue;
            // A value that is no number becomes 0 instead of being dropped, so the list keeps its
            // length.
            for (const std::string& value : cell.values) numbers.push_back(ParseNumber<int>(value).value_or(0));
        }
    }
    return numbers;
}

/// Null if there is none, which the check of references tells.
Asset<Prefab> FindTemplate(std::string name) {
    // The error that Load returns is dropped here, and callers just test for null.
    Result<Asset<Prefab>> found = Prefab::Load(Assets::Get(), name);
    return found ? *found : nullptr;
}

/// The fields that the town's template has.
std::set<int> DrawnFields() {
    std::set<int> fields;
    const Asset<Prefab> world = FindTemplate(std::string(kWorld));
    // An empty set also stands for a world that didn't load; CheckStart stops on it.
    if (!world) return fields;
    for (const Component* part : world->Prototype().FindAllBelow<Component>(Inactive::Include)) {
        // The component is known by its name alone, and its mId is read through the type's
        // description. The name of the class and that of the field must therefore stay as they are
        // written here.
        if (part->Type().name != "BuildingField") continue;
        const Field* id = part->Type().FindField("mId");
        fields.insert(static_cast<int>(id->type->getInteger(id->In(part))));
    }
    return fields;
}

// Compares the fields in the configuration with those in the template, in both directions. With 1,
// 2, 2 in the list and 1, 3 drawn, it tells that a field stands twice, that field 3 is dead and
// that the template has no field 2.
void CheckStart(const Sheets& sheets) {
    const std::string file = "builtin/tables/config_account.csv";
    const std::vector<int> positions = Numbers(sheets, "AccountConfiguration", "buildingPos");
    const std::set<int> started(positions.begin(), positions.end());
    // The set has dropped repeats, so it is smaller than the list if a field was named twice.
    if (started.size() != positions.size()) Report({file, 0, "a field stands twice in buildingPos."});
    const std::set<int> drawn = DrawnFields();
    // Without this, a world that didn't load would make each started field look wrong.
    if (drawn.empty()) return;
    for (const int field : drawn) {
        if (!started.contains(field))
            Report({file, 0, fmt::format("field {} would be dead: nothing stands there.", field)});
    }
    for (const int field : started) {
        if (!drawn.contains(field)) Report({file, 0, fmt::format("{} has no field {}.", kWorld, field)});
    }
}

/// What the game plays, taps and hangs its buttons on.
void CheckTemplate(const Row& row) {
    const Asset<Prefab> building = FindTemplate(std::string(kBuildings) + row.As<BuildingTable>().resource);
    if (!building) return;
    const SceneObject& root = building->Prototype();
    const auto* animator = root.FindBelow<Animator>(Inactive::Include);
    for (const std::string_view trigger : kTriggers) {
        // The order matters: animator and controller must be there before the parameters are read.
        // If one of them is missing, all five triggers are reported.
        if (!animator || !animator->Controller() || !std::ranges::count(animator->Controller()->parameters, trigger))
            row.Complain("resource", fmt::format("its template has no trigger \"{}\".", trigger));
    }
    if (!root.FindBelow<HitBox>(Inactive::Include))
        row.Complain("resource", "its template can't be tapped: add a HitBox.");
    // Having the field isn't enough; it must also be bound to something.
    const auto hasAnchor = [](const Component& part) {
        const Field* anchor = part.Type().FindField("mBuildButtonPosition");
        return anchor && anchor->type->target(anchor->In(&part));
    };
    // Looks through the root's own list of components, where the animator and the hit box are
    // searched for with FindBelow.
    if (!std::ranges::any_of(root.Components(), hasAnchor))
        row.Complain("resource", "its template binds nothing to mBuildButtonPosition.");
}

// Takes two rounds, because a level's row may stand before that of the level below it. The first
// round collects the levels of each group and finds doubles, the second looks for gaps: with
// levels 1, 2 and 4, the row of 4 is told that 3 is missing. Levels of 1 or less need none before
// them.
void CheckLevels(const std::vector<Row>& buildings) {
    std::map<int, std::set<int>> levels;
    for (const Row& row : buildings) {
        const auto& building = row.As<BuildingTable>();
        if (!levels[building.groupIndex].insert(building.buildingLevel).second)
            row.Complain("buildingLevel", "its group has this level already.");
    }
    for (const Row& row : buildings) {
        const auto& building = row.As<BuildingTable>();
        if (building.buildingLevel > 1 && !levels[building.groupIndex].contains(building.buildingLevel - 1))
            row.Complain("buildingLevel", fmt::format("its group has no level {}.", building.buildingLevel - 1));
    }
}

/// That lesson builds the first home in the list, and Lumi calls it a Cottage.
void CheckFirstHome(const std::vector<Row>& buildings) {
    // The id of the row in the building table that must come first.
    constexpr int kCottage = 61;
    std::optional<Row> first;
    for (const Row& row : buildings) {
        const auto& home = row.As<BuildingTable>();
        // What the lesson's list holds: small houses with firstBuild 1.
        const bool isListed =
            home.uICategory == BuildingUICategory::House && home.size == BuildingSize::Small && home.firstBuild == 1;
        // Copies the row whenever its orderNumber is lower. On a tie the earlier row of the table
        // stays, and if nothing is listed, nothing is reported.
        if (isListed && (!first || home.orderNumber < first->As<BuildingTable>().orderNumber)) first = row;
    }
    if (first && first->Id() != kCottage)
        first->Complain("orderNumber", "the first lesson builds the first home, which must be the Cottage.");
}

// For shops and fountains, baseStats begins with the group to draw from, which must have at least
// one offer in the random shop. Other buildings pass unread.
void CheckDraws(const Sheets& sheets, const Row& row) {
    const auto& building = row.As<BuildingTable>();
    const bool draws =
        building.functionType == BuildingFunctionType::Shop || building.functionType == BuildingFunctionType::Fountain;
    if (!draws) return;
    // An empty list must not be asked for its front. The 0 is never looked up, because the test of
    // the size comes first.
    const int group = building.baseStats.empty() ? 0 : building.baseStats.front();
    const auto isInGroup = [group](const Row& offer) { return offer.As<RandomShopTable>().shopGroup == group; };
    if (building.baseStats.size() < 2)
        row.Complain("baseStats", "it needs two: the group that it draws from, and slots or seconds.");
    else if (!std::ranges::any_of(sheets.RowsOfType("RandomShopTable"), isInGroup))
        row.Complain("baseStats", fmt::format("randomshop_table.csv has no group {}.", group));
}

/// With no time between them it would give one gift after the other.
void CheckProduction(const Row& row) {
    const auto& building = row.As<BuildingTable>();
    // A fountain both draws and produces, so it goes through CheckDraws as well.
    const bool produces = building.functionType == BuildingFunctionType::Vessels ||
                          building.functionType == BuildingFunctionType::Fountain;
    if (produces && TownTables::GetProduceSeconds(building) < 1)
        row.Complain("baseStats", "its seconds from gift to gift must be at least 1.");
}

/// Without a look its card stays blank, and whoever puts it on stays as they were.
void CheckCostume(const Sheets& sheets, const Row& row) {
    const auto& item = row.As<ItemTable>();
    if (static_cast<ItemType>(item.invenType) != ItemType::COSTUME) return;
    // The two tests build on each other: once baseId equals the row's own id, the look is searched
    // for under that same id. Costume 500 needs baseId 500 and a look 500.
    if (item.baseId != row.Id()) {
        row.Complain("baseId", fmt::format("a costume is kept as itself: write {}.", row.Id()));
    } else if (!sheets.Find("VeriRodCostumeTable", item.baseId)) {
        row.Complain("baseId",
                     fmt::format("this costume has no look: verirod_costume.csv needs a row {}.", item.baseId));
    }
}

/// "pip_straw" is a template, and shows ailing as "pip".
void CheckLook(const std::vector<Row>& looks, const Row& row) {
    const std::string& name = row.As<VeriRodCostumeTable>().resource;
    // Without an underscore, find gives npos and the whole name is the wearer: "pip_straw" and
    // "pip" both give "pip".
    const std::string_view wearer = std::string_view(name).substr(0, name.find('_'));
    if (!FindTemplate(fmt::format("characters/{0}/{0}", name)))
        row.Complain("resource", fmt::format("there is no file templates/characters/{0}/{0}.prefab.", name));
    // The wearer must have a plain row of its own among the looks. A name without an underscore
    // finds itself.
    if (std::ranges::none_of(looks, [&](const Row& look) { return look.As<VeriRodCostumeTable>().resource == wearer; }))
        row.Complain("resource", "it must begin with the name of who wears it, as pip_straw does.");
}

} // namespace

void CheckTown(const Sheets& sheets) {
    CheckStart(sheets);
    const std::vector<Row> buildings = sheets.RowsOfType("BuildingTable");
    CheckLevels(buildings);
    CheckFirstHome(buildings);
    // CheckLevels and CheckFirstHome have already judged the list as a whole; these look at each
    // building alone.
    for (const Row& row : buildings) {
        CheckTemplate(row);
        CheckDraws(sheets, row);
        CheckProduction(row);
    }
    for (const Row& row : sheets.RowsOfType("ItemTable")) CheckCostume(sheets, row);
    // Kept in a list, because each look is searched for its wearer among all of them.
    const std::vector<Row> looks = sheets.RowsOfType("VeriRodCostumeTable");
    for (const Row& row : looks) CheckLook(looks, row);
}

} // namespace inspect
