#pragma once

#include "engine/text/TextRenderer.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// The number on a piece that has a shield. It stands beside a `TextRenderer`.
class TileTextRenderer final : public Component {
    COMPONENT(TileTextRenderer, Component);

public:
    void InitShield(const Tile& tile, int shield);
    /// It pulses, and at 0 then hides.
    void UpdateShield(int shield);
    int GetShieldCount() const { return mShield; }

    /// Takes that of its piece, and is drawn above it.
    void SetSortingOrder(int orderOfPiece);
    int GetSortingOrder() const { return Text().Order(); }
    void SetSortingLayer(SortingLayer layer) { Text().SetSortingLayer(layer); }

private:
    void CheckTemplate(std::vector<std::string>& complaints) const override;
    TextRenderer& Text() const;
    void Show(int shield);

    int mShield = 0;
};

} // namespace game
