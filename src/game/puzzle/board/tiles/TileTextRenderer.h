#pragma once

#include "engine/text/TextRenderer.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// The number on a piece that has a shield. It stands beside a `TextRenderer`.
class TileTextRenderer final : public Component {
    COMPONENT(TileTextRenderer, Component);

public:
    void InitShield(const Tile& tile, int shield);
    enum class AtZero { Hides, Stays };
    /// Shows the new number with a pulse. A 0 hides only when its pulse is over.
    void UpdateShield(int shield, AtZero atZero = AtZero::Hides);
    int GetShieldCount() const { return mShield; }

    /// `AbovePiece` takes the order as that of the piece, over which the number is drawn.
    enum class Order { AbovePiece, Exactly };
    void SetSortingOrder(int order, Order how = Order::AbovePiece);
    int GetSortingOrder() const { return Text().Order(); }
    void SetSortingLayer(SortingLayer layer) { Text().SetSortingLayer(layer); }

private:
    void CheckTemplate(std::vector<std::string>& complaints) const override;
    TextRenderer& Text() const;
    void Show(int shield);

    int mShield = 0;
};

} // namespace game
