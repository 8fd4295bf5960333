#pragma once

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

struct GuildBadgeTable;
class UIListView;

struct UIWindowGuild_BadgeListData {
    int badge = 0; ///< The present one.
    std::function<void(int badge)> onSelect;
};

/// All badges that a guild may bear. One tap chooses.
class UIWindowGuild_BadgeList : public UIBasePopup {
    COMPONENT(UIWindowGuild_BadgeList, UIBasePopup);

public:
    using Data = UIWindowGuild_BadgeListData;

    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    /// It stays until a badge is chosen, or its button closes it.
    bool OnKeyEscapeExcute() override { return true; }

private:
    void OnSelect(int badge);

    Link<UIListView> mInvenList;
    std::vector<RowRef<GuildBadgeTable>> mTableList;
    Data mData;
};

} // namespace game
