/*
 * Checks the drawn floor behind a board, from neighbour masks to the finished picture. A mask
 * selects a tile type, the tileset turns that type into atlas corners, and TileGridMesh lays out
 * one quad for each cell plus a rim one cell wide. The shader handle places the result in screen
 * pixels, and PuzzleBackground creates or drops the mesh as levels load and close. Mesh rows count
 * upwards while drawn levels count downwards, so the last drawn row is mesh row 0.
 */
#include "game/puzzle/board/spare/background/PuzzleBackground.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/spare/background/AtticUtil.h"
#include "game/puzzle/board/spare/background/TileGridMesh.h"
#include "script/Player.h"
#include "support/BoardTest.h"
#include "support/DrawnLevel.h"
#include "support/Pictures.h"

#include <set>

namespace game {
namespace {

using enum TileType;

// The mask's bits 2, 8, 16 and 64 are sides, and 1, 4, 32 and 128 are corners. In 16 + 128 + 4
// both corners touch the solid side 16, so the type stays that of 16 alone; 90 has all four sides
// and equals 255.
TEST(TileUtilTest, AMaskNamesItsRimAndCornersBesideASolidSideDoNotCount) {
    const std::pair<int, TileType> cases[] = {
        {16, WALL_1_L},
        {16 + 128 + 4, WALL_1_L},
        {24, WALL_2_V},
        {90, DOT},
        {255, DOT},
        {138, CIRCLE_CORNER_WALL_RB},
        {34, CIRCLE_CROSSING_WALL_1_2_B},
        {129, CIRCLE_CROSSING_2_2_LT},
        {165, CIRCLE_CROSSING_4},
        {88 + 1, END_B},
    };
    for (const auto& [mask, type] : cases) EXPECT_EQ(TileUtil::GetType(mask), type) << mask;

    std::set<TileType> rims;
    // Mask 0 is left out, as it has no solid neighbour. The other 255 masks collapse to 46 types,
    // DOT having the highest value.
    for (int mask = 1; mask < 256; ++mask) rims.insert(TileUtil::GetType(mask));
    EXPECT_EQ(rims.size(), 46);
    EXPECT_EQ(*rims.rbegin(), DOT);
}

TEST(TileUtilTest, ATableIsFilledCellByCellAndPrintedInColumns) {
    std::array<TileByte, 5> tiles{};
    EXPECT_EQ(TileUtil::SetupTilesComplex(tiles, 4, 3, 3, WALL_1_L), 6);
    EXPECT_EQ(tiles, (std::array<TileByte, 5>{0, 0, 24, 1, 9}));

    EXPECT_EQ(TileUtil::ToVariable(std::array<uint8_t, 3>{5, 50, 200}, "a"),
              "byte[] a = new byte[]\n{\n  5,  50, 200\n};");
    // Sixteen numbers fill a line, so the seventeenth starts a new one and ends without a comma.
    EXPECT_TRUE(TileUtil::ToVariable(std::array<uint8_t, 17>{}, "a").ends_with("  0,   0, \n  0\n};"));
}

class PuzzleBackgroundTest : public BoardTest {
protected:
    // The pixel figures in the tests rest on this size; half of 1920 pixels at 100 to the unit
    // gives the half height of 9.6.
    PuzzleBackgroundTest() { Screen::Get().Resize(1080, 1920); }

    TileGridMesh& MeshOf(TileGrid grid) const { return *TileGridMesh::CreateInstance(mTiles, std::move(grid), {}); }
    /// At 100 pixels to the world unit.
    static Camera& PixelCamera() {
        auto& camera = SceneObject::Create("camera").Add<Camera>();
        AtticUtil::SetupOrthographicSize(camera);
        return camera;
    }

    std::shared_ptr<const Tileset> mTiles = std::make_shared<SimpleTileset>("simple_1");
};

TEST_F(PuzzleBackgroundTest, TheWorldIsMeasuredInPixels) {
    const Camera& camera = PixelCamera();
    Input::Get().Push({InputEvent::Kind::Move, {30, 0}});
    // The pushed mouse move is read only after a tick. Its y of 0 comes back as 1920, since MouseY
    // counts from the opposite edge.
    Tick();
    const std::tuple<std::string_view, float, float> cases[] = {
        {"half height", camera.HalfHeight(), 9.6f},
        {"to the right", AtticUtil::GetPixelX(camera, -1), 100},
        {"downwards", AtticUtil::GetPixelY(camera, 1), 100},
        {"pixel width", AtticUtil::GetScaleW(), 2.0f / 1080},
        {"pixel height", AtticUtil::GetScaleH(), 2.0f / 1920},
        {"mouse x", AtticUtil::MouseX(), 30},
        {"mouse y", AtticUtil::MouseY(), 1920},
    };
    for (const auto& [what, value, expected] : cases) EXPECT_FLOAT_EQ(value, expected) << what;
}

TEST_F(PuzzleBackgroundTest, TheAtlasIsCutInsideItsMargins) {
    const auto pixelsOf = [this](int turns, int corner) {
        // Corners are fractions of the texture, so multiplying by its 264 pixels gives figures
        // that can be checked by eye.
        return mTiles->CornersOf(TileUtil::GetTile(1, 0, turns))[corner] * 264;
    };
    const struct {
        int turns;
        int corner;
        Vec2 pixels;
    } cases[] = {{0, 0, {68, 262}}, {0, 2, {130, 200}}, {1, 0, {68, 200}}, {2, 0, {130, 200}}, {3, 0, {130, 262}}};
    // Cells are 66 pixels apart with a margin of 2 on each side, leaving 62. Column 1 therefore
    // spans 68 to 130, and the top row spans 262 down to 200; each quarter turn moves corner 0 to
    // the next of these points.
    for (const auto& [turns, corner, pixels] : cases) {
        EXPECT_LT(Distance(pixelsOf(turns, corner), pixels), 0.01f) << turns << " turns, corner " << corner;
    }
    EXPECT_EQ(std::pair(mTiles->TileW(), mTiles->StepY()), std::pair(62, 66));
    EXPECT_EQ(mTiles->GetEmpty(WALL_1_T), 66);
    EXPECT_EQ(mTiles->GetEmpty(DOT), 16);
}

TEST_F(PuzzleBackgroundTest, ABadAtlasIsLoggedAndStillUsable) {
    std::vector<std::string> lines;
    const LogListener listener([&lines](LogLevel, std::string_view line) { lines.emplace_back(line); });
    // Nine columns give 264 / 9 = 29 whole pixels, and two margins of 2 leave 25.
    EXPECT_EQ(Tileset("simple_1", 9, 4, 2).TileW(), 25);
    EXPECT_EQ(lines.size(), 3);
    EXPECT_EQ(SimpleTileset("nowhere").CornersOf(66)[2], (Vec2{0, 1}));
    EXPECT_EQ(lines.back(), "cant find tileset texture: nowhere");
}

TEST_F(PuzzleBackgroundTest, AFullGridIsChequeredAndRingedAndHolesLeaveFacesEmpty) {
    TileGridMesh& mesh = MeshOf(TileGrid(9, 10, true));
    // The rim makes 9 by 10 into 11 by 12, which is 132 quads of four corners.
    EXPECT_EQ(mesh.GetMesh().Vertices().size(), 528);
    EXPECT_EQ(mesh.GetMesh().Vertices().back().position, (Vec2{9, 11}));
    const std::pair<Cell, TileType> cases[] = {
        {{2, 4}, NORMAL_1},
        {{2, 3}, NORMAL_2},
        {{-1, 3}, WALL_1_R},
        {{9, 3}, WALL_1_L},
        {{3, -1}, WALL_1_B},
        {{3, 10}, WALL_1_T},
        {{-1, -1}, CIRCLE_CROSSING_1_RB},
        {{9, -1}, CIRCLE_CROSSING_1_LB},
        {{-1, 10}, CIRCLE_CROSSING_1_RT},
        {{9, 10}, CIRCLE_CROSSING_1_LT},
    };
    for (const auto& [cell, type] : cases) {
        EXPECT_EQ(mesh.TileAt(cell.x, cell.y), mTiles->GetEmpty(type)) << cell.x << ", " << cell.y;
    }

    // Only the lower left cell is filled now. The used range shrinks to that cell and its ring,
    // but the mesh keeps 5 by 5 quads.
    mesh.SetGrid(FloorOf(DrawnLevel("###\n###\n.##")));
    EXPECT_FALSE(mesh.TileAt(2, 0));
    EXPECT_EQ(mesh.UsedCells(), (CellRange{-1, -1, 1, 1}));
    EXPECT_EQ(mesh.GetMesh().QuadCount(), 25);
    // Quad 9 lies outside the used range, so its corners all fall on the origin and it covers no
    // area.
    EXPECT_EQ(mesh.GetMesh().Vertices()[9 * kQuadCorners + 2].position, Vec2{});
}

TEST_F(PuzzleBackgroundTest, TheHandleFollowsTheObjectAcrossTheScreen) {
    TileGridMesh& mesh = MeshOf(TileGrid(2, 2, true));
    TileGridShader& handle = mesh.Handle();
    handle.SetOffset({10.9f, -0.5f});
    handle.UpdateTransform(PixelCamera(), {1.005f, -2.005f});
    Material material;
    handle.UpdateShader(material);
    // Offset and position are cut to whole pixels before they are added: 10 + 100 is 110 in x,
    // where cutting the sum of 111.4 would give 111.
    EXPECT_EQ(material.Get("m_Offset"), (Vec4{110, 199, 0, 0}));
    // Counted from the offset 110 in tiles of 62 pixels, 173 is 63 pixels on and gives tile 1. At
    // 60 the distance is -50, less than a whole tile, and gives 0.
    EXPECT_EQ(std::vector({mesh.GetTileX(60), mesh.GetTileX(173), mesh.GetTileY(130)}), std::vector({0, 1, -1}));

    // The rim reaches from 62 pixels before the object to 186 behind it.
    for (const auto& [pixels, isVisible] : {std::pair(-197, false), {-195, true}, {1131, true}, {1133, false}}) {
        // The x offset of 10 set above still applies. At -197 the right end is at -197 + 10 + 186
        // = -1, just off the screen; at 1131 the left end is at 1131 + 10 - 62 = 1079, the last
        // pixel column.
        handle.UpdateTransform(PixelCamera(), {static_cast<float>(pixels) / 100, 0});
        EXPECT_EQ(handle.IsVisible(mesh.UsedCells()), isVisible) << pixels;
    }
}

TEST_F(PuzzleBackgroundTest, TheFloorLiesUnderTheBoardsCellsUntilTheLevelCloses) {
    Begin("#..\n...");
    auto& background = Board().Object().Add<PuzzleBackground>();
    background.OnLoadedLevel();
    // Loading a level builds no mesh until the current background has been initialized with the
    // board.
    EXPECT_FALSE(background.GridMesh());

    CurrentBackground(Board())->Initialize(Board());
    background.OnLoadedLevel();
    const Ref<TileGridMesh> first = background.GridMesh();
    background.OnLoadedLevel();
    // A second load replaces the mesh, and the reference to the old one becomes empty.
    EXPECT_FALSE(first);
    const Vec2 lowerLeft = background.GridMesh()->Object().ToWorld().Bounds(Rect{{0, 0}, {1, 1}}).Center();
    EXPECT_LT(Distance(lowerLeft, Grid().GetTilePos({0, 1})), 0.001f);
    background.OnClosedLevel();
    EXPECT_FALSE(background.GridMesh());
}

TEST_F(PuzzleBackgroundTest, ItsRimFollowsHolesOfEveryShape) {
    constexpr float kCell = 110.5f / 600;
    Screen::Get().Resize(440, 440);
    // Leaves the camera created below as the one that takes the picture.
    PuzzleCamera::SetActiveCamera(false);
    TileGridMesh& mesh = MeshOf(FloorOf(DrawnLevel(R"(##....#.#
                                                      #..#..###
                                                      ......#.#
                                                      .###.....
                                                      .#.#.###.
                                                      .###.###.
                                                      ..#..###.
                                                      ..#......
                                                      .........)")));
    mesh.Object().SetScale(kCell);
    // The floor is nine cells square, so moving it back by 4.5 scaled cells centres it on the
    // origin.
    mesh.Object().SetPosition(Vec2{-4.5f, -4.5f} * kCell);
    SceneObject::Create("camera").Add<Camera>().SetBackground(Color());
    EXPECT_TRUE(LooksAsApproved(*player::TakePicture(), "board_background"));
}

} // namespace
} // namespace game
