/*
 * Turns level files and drawings into a Level and checks both what is read and how a mistake is
 * reported. The JSON cases for members go through ReadWith, which wraps them in a level of two
 * cells; drawings are text in which a letter stands for a piece. A failure comes back as a Result
 * with a reason, and the tests look for the part of it that names the place or the value.
 */
#include "game/puzzle/board/level/LevelFile.h"

#include "support/DrawnLevel.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

/// A level of 2 x 1 cells with these further members. "~" stands for the prefix of a "$type".
Result<Level> ReadWith(std::string members) {
    for (size_t at; (at = members.find('~')) != members.npos;) members.replace(at, 1, kLevelRecordPrefix);
    // The members come last, so one that repeats "width", "height" or "id" takes the place of the
    // value before it, as the first cases of SaysWhereAFileIsWrong need.
    return ReadLevel(fmt::format(R"({{"id": 7, "width": 2, "height": 1, {}}})", members), "7.json");
}

TEST(LevelFile, ReadsEachFormAndKeepsTheOrderOfTheWeights) {
    // A colour may be a name or a number, "Key" and "Value" may stand in either order, and an
    // unknown member and a null list do no harm.
    const Result<Level> level = ReadWith(R"(
        "availableColors": ["Red", 0], "availableProbs": {"Red": 30, "Blue": 70}, "fromTheFuture": {"a": [1]},
        "tileLayers": {"Center": [null, {"x": 1, "anchorDir": 4, "$id": "1", "$type": "~ChainLockTile", "index": 9}]},
        "spawnerGroups": [{"Key": 2, "Value": [0, 1]}], "slopes": [{"Value": 2, "Key": 1}],
        "spawners": [{}, {"$type": "~RandomLevelSpawner", "subBlockIDs": [4, 5]}], "phases": null)");
    ASSERT_TRUE(level) << level.Reason();
    EXPECT_THAT(level->availableColors, ElementsAre(BlockColor::Red, BlockColor::Blue));
    // Red stays before Blue as in the file, though Blue is number 0.
    EXPECT_THAT(std::vector(level->availableProbs.begin(), level->availableProbs.end()),
                ElementsAre(Pair(BlockColor::Red, 30), Pair(BlockColor::Blue, 70)));
    EXPECT_FALSE(level->IsHole(0));
    EXPECT_EQ(level->GetTile(TileLayer::Center, 1)->As<ChainLockTile>()->anchorDir, 4);
    EXPECT_THAT(level->GetTileSpawnerGroups(1), ElementsAre(2));
    EXPECT_EQ(level->GetSlopeDir(1), BlockAnchor::Right);
    // An empty object makes a spawner with the default count of 10.
    EXPECT_EQ(level->spawners[0]->availableCount, 10);
    EXPECT_THAT(level->spawners[1]->As<RandomLevelSpawner>()->subBlockIDs, ElementsAre(4, 5));
}

TEST(LevelFile, SaysWhereAFileIsWrong) {
    // Several numbers sit at an edge: with two cells, 2 is the first cell out of range, and the
    // shield and the amount are the smallest and the largest 32-bit number. The last case nests
    // lists 100,000 deep, which has to end in a reason and not in a full stack.
    const std::pair<std::string, const char*> cases[] = {
        {R"("width": 0)", "7.json: width is 0"},
        {R"("height": 1000000)", "height is 1000000"},
        {R"("width": "nine")", "7.json: width: this must be a whole number"},
        {R"("id": 99999999999)", "id: 99999999999 is out of range"},
        {R"("availableColors": ["Pink"])", "availableColors[0]"},
        {R"("availableColors": [77])", "must be a BlockColor"},
        {R"("availableProbs": {"Red": -1})", "a weight is -1"},
        {R"("tileLayers": {"Center": [null]})", "tileLayers.Center: the length is 1"},
        {R"("tileLayers": {"All": [null, null]})", "tileLayers.All"},
        {R"("tileLayers": {"Center": [null, {"x": 5}]})", "tileLayers.Center[1].x is 5"},
        {R"("tileLayers": {"Center": [{"$type": "~PatrolMobTile", "goalAnchor": 2}, null]})", "goalAnchor is 2"},
        {R"("tileLayers": {"Center": [{"shield": -2147483648}, null]})", "Center[0].shield is -2147483648"},
        {R"("goals": [{"$type": "~CollectBlockGoal", "amount": 2147483647}])", "an amount is 2147483647"},
        {R"("spawnerGroups": {"1": [0]})", "spawnerGroups: this must be a list"},
        {R"("spawnerGroups": [{"Key": 1, "Value": [2]}])", "spawnerGroups: a cell is 2"},
        {R"("triggerGroups": [{"Key": 0, "Value": []}])", "a key is 0"},
        {R"("phases": [{"anchorPos": 1}])", "phases[0].anchorPos is 1"},
        {R"("spawners": [{"availableCount": 1000000}])", "availableCount is 1000000"},
        {R"("spawners": [null])", "spawners[0]: this must be an object"},
        {R"("spawners": [{"$ref": "1"}])", "spawners[0].$ref"},
        {R"("goals": [{"amount": 3}])", "goals[0]: a Goal needs its \"$type\""},
        {R"("goals": [{"$type": "~ColorTile"}])", "is no kind of Goal"},
        {R"("phases": [{"$type": "~SpriteRenderer"}])", "is no kind of LevelPhase"},
        {"\"deep\": " + std::string(100'000, '['), "no JSON"},
    };
    for (const auto& [members, reason] : cases) {
        const Result<Level> level = ReadWith(members);
        EXPECT_THAT(level ? "it loads" : level.Reason(), HasSubstr(reason));
    }
}

TEST(LevelFile, TakesAByteOrderMark) {
    const std::string text = R"({"width": 3, "height": 1})";
    std::string wide = "\xFF\xFE";
    // The list adds the zero byte as a character of its own, so each letter becomes two bytes, the
    // low one first as the mark FF FE announces.
    for (const char letter : text) wide += {letter, '\0'};
    EXPECT_TRUE(ReadLevel("\xEF\xBB\xBF" + text, "utf8.json"));
    EXPECT_TRUE(ReadLevel(wide, "utf16.json"));
}

TEST(LevelDrawing, TakesWhatEditorsAdd) {
    const Result<Level> level = ReadLevelDrawing("\xEF\xBB\xBF.1.\t.c.\r\n...\t...\r\n");
    ASSERT_TRUE(level) << level.Reason();
    // The carriage return does not count as a cell. The tab parts the two drawings as spaces do,
    // and the second one goes to the Lower layer.
    EXPECT_EQ(level->width, 3);
    EXPECT_EQ(level->GetTile(TileLayer::Lower, 1)->index, 411);
}

TEST(LevelDrawing, BecomesAFileWithAllThatFollowsFromIt) {
    // The drawing is written out and read back, so the groups, goals and phases that follow from
    // it have to survive in the file.
    const Result<Level> level = ReadLevel(WriteLevel(DrawnLevel(R"(colors: red blue
                                                                   goals: crates, carpets, 12 red
                                                                   #Lr_   ..cc
                                                                   ====
                                                                   #121
                                                                   #.*.
                                                                   #...)")),
                                          "drawn.json");
    ASSERT_TRUE(level) << level.Reason();
    EXPECT_EQ(level->GetSlopeDir(1), BlockAnchor::Left);
    EXPECT_EQ(level->GetTile(TileLayer::Center, 2)->index, 105);
    EXPECT_TRUE(level->IsEmpty(TileLayer::Center, 3));
    EXPECT_EQ(level->GetTile(TileLayer::Lower, 3)->index, 411);
    EXPECT_TRUE(PuzzleLevelExtension::IsRandomTileColor(level->GetTile(TileLayer::Center, 1, 2)));

    std::vector<std::string> goals;
    for (const auto& goal : level->goals) goals.push_back(goal->ToString());
    // Crates are counted as pieces and not by their shields of 1, 2 and 1, so there are 3.
    EXPECT_THAT(goals, ElementsAre("Collect 3 401", "Collect 2 411", "Collect 12 105"));

    // The level is 4 wide, so its bottom row is cells 12 to 15: the fixed 12 goes to the pillars
    // and the other three to the spawners. The triggers are the cells beside the fixed one in the
    // row just below the line.
    EXPECT_EQ(level->spawnerGroups, (CellGroups{{1, {13, 14, 15}}}));
    EXPECT_EQ(level->pillarGroups, (CellGroups{{1, {12}}}));
    EXPECT_EQ(level->triggerGroups, (CellGroups{{1, {5, 6, 7}}}));
    EXPECT_EQ(level->GetSpawnerFromGroup(1)->availableCount, 11 + 2 * 3);
    EXPECT_EQ(level->GetPhaseData(1)->anchorPos, 2);
    // Cell 4 starts the first row below the line and cell 3 ends the row above it, so the lower
    // part is phase 1.
    EXPECT_EQ(level->GetPhaseStepID(4), 1);
    EXPECT_EQ(level->GetPhaseStepID(3), 2);
}

TEST(LevelDrawing, NamesTheLineOfAMistake) {
    // Blank lines and comment lines count too, so a reported number is the line in the text. The
    // letter "…" takes several bytes and still has to be named whole.
    const std::pair<const char*, const char*> cases[] = {
        {"...\n\n..", "7.level:3: \"..\" must be 3 cells wide"},
        {"// An idea.\n.%.", "7.level:2: \"%\" is no letter of a drawing"},
        {"…\n...", "7.level:1: \"…\" is no letter of a drawing"},
        {".c.", "\"c\" belongs into a drawing beside the first"},
        {"... .1.", "\"1\" belongs into the first drawing, not beside it"},
        {"...\nAA.", "7.level:2: \"A\" needs a line that explains it"},
        {"A: crate\n...", "7.level:1: no \"A\" is drawn"},
        {"goals: 5 red, flasks\n...", "7.level:1: no flask is drawn"},
        {"colors: red pruple", "\"pruple\" is no colour. Did you mean \"purple\"?"},
        {"goals: red", "\"red\" is no goal"},
        {"goals: cartes", "\"5000 points\". Did you mean \"crate\"?"},
        {"drops: 2 *, 3 r\n...", "7.level:1: \"3 r\" is no number of pieces"},
        {"...\ngoal: 2 red", "7.level:2: \"goal:\" means nothing here. Did you mean \"goals\"?"},
        {"A: create\nA..", "\"create\" is no piece. Did you mean \"crate\"?"},
        {"L: crate\nL..", "\"L\" is no capital that is still free"},
        {"...\nA: crate, 2 hits, to 1,0\nA..",
         "7.level:2: \"to 1,0\" means nothing here: see content/levels/README.md"},
        {"... ~.. +..", "\"+\" lies on another"},
        {"colors: red", "width is 0"},
    };
    for (const auto& [drawing, reason] : cases) {
        const Result<Level> level = ReadLevelDrawing(drawing, "7.level");
        EXPECT_THAT(level ? "it loads" : level.Reason(), HasSubstr(reason));
    }
}

} // namespace
} // namespace game
