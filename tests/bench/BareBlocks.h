/*
 * Builds a board's fixed parts as static boxes in a Box2D world and lets blocks be dropped in,
 * stepped and removed. The constructor lays floor, walls and closed cells; `AddBlock` and `Remove`
 * then change the moving bodies between calls of `Tick`. The world owns each body, so a block's
 * pointer is dead after `Remove`.
 */
#pragma once

#include "game/puzzle/board/Currents.h"

#include <box2d/box2d.h>

namespace game {

/// A board's bodies in Box2D alone, to measure against. A metre is a cell; the top left cell lies at the origin.
class BareBlocks {
public:
    enum class Sleep { Off, On };

    BareBlocks(const FlowGrid& grid, Sleep sleep) {
        mWorld.SetAllowSleeping(sleep == Sleep::On);
        const auto width = static_cast<float>(grid.width);
        const auto height = static_cast<float>(grid.height);
        // Rows go towards negative y while gravity pulls towards positive y, so blocks come to
        // rest here, at y 0.5, the edge of row 0.
        AddBox({(width - 1) / 2, 1}, {width / 2 + 1, 0.5f});
        // The walls' inner sides lie at -0.5 and width - 0.5. With height 9 they reach from y 0.5
        // to -26.5, three boards high, so blocks can wait beyond the last row.
        for (const float x : {-1.0f, width}) AddBox({x, 0.5f - height * 1.5f}, {0.5f, height * 1.5f});
        for (int cell = 0; cell < grid.Count(); ++cell) {
            const b2Vec2 middle{static_cast<float>(grid.ColumnOf(cell)), static_cast<float>(-grid.RowOf(cell))};
            if (!grid.IsOpen(cell)) AddBox(middle, {0.48f, 0.48f});
        }
    }

    b2Body* AddBlock(b2Vec2 position) {
        constexpr float x = 0.47f;
        constexpr float y = 0.4925f;
        constexpr float cut = 0.2f;
        const b2Vec2 corners[] = {{x, cut - y},  {x, y - cut},  {x - cut, y},  {cut - x, y},
                                  {-x, y - cut}, {-x, cut - y}, {cut - x, -y}, {x - cut, -y}};
        b2PolygonShape octagon;
        octagon.Set(corners, 8);
        b2BodyDef body;
        body.type = b2_dynamicBody;
        body.position = position;
        body.fixedRotation = true;
        body.linearDamping = 2;
        return Add(body, octagon);
    }
    void Remove(b2Body* block) { mWorld.DestroyBody(block); }

    void Tick() {
        for (int half = 0; half < 2; ++half) mWorld.Step(1.0f / 120, 4, 1);
    }

private:
    void AddBox(b2Vec2 middle, b2Vec2 half) {
        b2PolygonShape box;
        box.SetAsBox(half.x, half.y, middle, 0);
        Add({}, box);
    }

    b2Body* Add(const b2BodyDef& definition, const b2Shape& shape) {
        b2FixtureDef fixture;
        fixture.shape = &shape;
        fixture.density = 1;
        fixture.friction = 0;
        b2Body* body = mWorld.CreateBody(&definition);
        body->CreateFixture(&fixture);
        return body;
    }

    b2World mWorld{{0, 25}};
};

} // namespace game
