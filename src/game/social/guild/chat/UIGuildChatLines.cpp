/*
 * Lays out the chat as a column of cloned rows inside a scroll view. `Show` matches the given
 * lines against the rows it already has, keeps or clones rows, and lets `Stack` place them by
 * height. `Stack` tells the scroll view how far the column reaches and ends in `ShowRowsInView`,
 * which also runs when the clip region moves. Whether a row is active thus doubles as whether it
 * is in sight, which `ShowsNewest` reads, so callers must ask before they change the rows.
 */
#include "game/social/guild/chat/UIGuildChatLines.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/chat/UIScrollItemGuildChat.h"

namespace game {
namespace {

// `send` is left out on purpose of matching: a line whose `send` has changed keeps its row, and
// `SetInfo` then brings the button up to date.
bool IsSameLine(const GuildChatData& a, const GuildChatData& b) {
    return a.userKey == b.userKey && a.time == b.time && a.type == b.type && a.msg == b.msg;
}

} // namespace

DESCRIBE(UIGuildChatLines) {
    FIELD(mScrollView);
    FIELD(mUIScrollItemChatSystemMsg);
    FIELD(mUIScrollItemChatMeMsg);
    FIELD(mUIScrollItemChatMeHeart);
    FIELD(mUIScrollItemChatMeSuccess);
    FIELD(mUIScrollItemChatUserMsg);
    FIELD(mUIScrollItemChatUserHeart);
    FIELD(mUIScrollItemChatUserSuccess);
}

void UIGuildChatLines::OnCreated() {
    mScrollView->GetPanel().onClipMove = [this] { ShowRowsInView(); };
}

const UIGuildChatLines::Row& UIGuildChatLines::ModelFor(const GuildChatData& line) const {
    static const Row kNone;
    const bool isMine = line.userKey == GuildManager::MyKey();
    switch (GuildChatType{line.type}) {
    case GuildChatType::SYSTEM: return mUIScrollItemChatSystemMsg;
    case GuildChatType::MESSAGE: return isMine ? mUIScrollItemChatMeMsg : mUIScrollItemChatUserMsg;
    case GuildChatType::HEART: return isMine ? mUIScrollItemChatMeHeart : mUIScrollItemChatUserHeart;
    case GuildChatType::HEARTHELP: return isMine ? mUIScrollItemChatMeSuccess : mUIScrollItemChatUserSuccess;
    }
    return kNone;
}

UIScrollItemGuildChat& UIGuildChatLines::MakeRow(const UIScrollItemGuildChat& model) {
    SceneObject& copy = Clone(model.Object(), &mScrollView->Object(), [](SceneObject& row) { row.SetActive(false); });
    auto& row = copy.Get<UIScrollItemGuildChat>();
    row.onResized = [this] {
        // Must be read before `Stack`, which switches rows on and off by their new places.
        const bool follows = ShowsNewest();
        Stack();
        if (follows) ShowNewest();
    };
    return row;
}

void UIGuildChatLines::Show(std::span<const GuildChatData> lines) {
    const std::vector<Row> before = std::exchange(mRows, {});
    auto kept = before.begin();
    std::string_view lastName;
    for (const GuildChatData& line : lines) {
        const Row& model = ModelFor(line);
        if (model) {
            // The search starts at the first row not yet used, so lines must keep their order to
            // keep their rows. With rows A, B, C and lines B, C, D, A is destroyed, B and C are
            // reused, and D is cloned.
            const auto found =
                std::find_if(kept, before.end(), [&line](const Row& row) { return IsSameLine(row->Data(), line); });
            if (found != before.end()) {
                while (kept != found) (*kept++)->Object().Destroy();
                mRows.push_back(*kept++);
            } else {
                mRows.emplace_back(MakeRow(*model));
            }
            mRows.back()->SetInfo(line, line.name == lastName);
        }
        const bool isByMember = model && GuildChatType{line.type} != GuildChatType::SYSTEM;
        // A system line, or one without a model, breaks the run, so the next member's line shows
        // its head again.
        lastName = isByMember ? std::string_view(line.name) : "";
    }
    while (kept != before.end()) (*kept++)->Object().Destroy();
    Stack();
}

void UIGuildChatLines::Stack() {
    float top = 0;
    // Heights go downwards from 0: rows 80 and 50 high stand at 0 and -80, and `top` ends at -130.
    for (const Row& row : mRows) {
        row->Object().SetPosition({0, top});
        top -= row->Height();
    }
    const Rect view = mScrollView->GetPanel().ClipRegion();
    mScrollView->Reserve(Rect{{view.min.x, top}, {view.max.x, 0}});
    mScrollView->InvalidateBounds();
    ShowRowsInView();
}

void UIGuildChatLines::ShowRowsInView() {
    const Rect view = mScrollView->GetPanel().ClipRegion();
    for (const Row& row : mRows) {
        const float top = row->Object().Position().y;
        // A row partly in view counts. In a view from -300 to -100, a row at -80 that is 50 high
        // ends at -130 and is switched on.
        row->Object().SetActive(top > view.min.y && top - row->Height() < view.max.y);
    }
}

bool UIGuildChatLines::ShowsNewest() const {
    return mRows.empty() || mRows.back()->Object().IsActiveSelf();
}

void UIGuildChatLines::ShowNewest() {
    mScrollView->SetDragAmount({0, 1});
}

} // namespace game
