/*
 * Declares the ranking row for a single player, which adds a player summary and a region to the
 * shared row.
 */
#pragma once

#include "game/social/raid/UIScrollItemGuildRankBase.h"

namespace game {

class UIPlayerSummary;
struct UserRankData;

class UIScrollItemGuildRankIndividual : public UIScrollItemGuildRankBase {
    COMPONENT(UIScrollItemGuildRankIndividual, UIScrollItemGuildRankBase);

public:
    void SetInfo(const UserRankData& player, OnDetail onDetail);

private:
    Link<UIPlayerSummary> mPlayer;
    Link<Label> mRegionLabel;
};

} // namespace game
