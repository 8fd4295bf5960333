#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/protocol/GuildBodies.h"

#include <span>

namespace engine {
class ScrollView;
}

namespace game {

class UIScrollItemGuildChat;

/// The bubbles of the guild's chat, one below the other. Whoever changes the lines has them shown anew: each line that
/// was there keeps its bubble.
class UIGuildChatLines : public Component {
    COMPONENT(UIGuildChatLines, Component);

public:
    void Show(std::span<const GuildChatData> lines);
    /// Whether the last line is in sight.
    bool ShowsNewest() const;
    /// Scrolls to the end.
    void ShowNewest();

protected:
    void OnCreated() override;

private:
    using Row = Link<UIScrollItemGuildChat>;

    const Row& ModelFor(const GuildChatData& line) const;
    UIScrollItemGuildChat& MakeRow(const UIScrollItemGuildChat& model);
    void Stack();
    /// Only these are switched on, so that a long chat scrolls like a short one.
    void ShowRowsInView();

    Link<ScrollView> mScrollView;
    // The models stand in the template, switched off.
    Row mUIScrollItemChatSystemMsg;
    Row mUIScrollItemChatMeMsg;
    Row mUIScrollItemChatMeHeart;
    Row mUIScrollItemChatMeSuccess;
    Row mUIScrollItemChatUserMsg;
    Row mUIScrollItemChatUserHeart;
    Row mUIScrollItemChatUserSuccess;

    std::vector<Row> mRows; ///< From the top.
};

} // namespace game
