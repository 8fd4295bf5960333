/*
 * Shows a guild with its terms and joined members, and sends the player's request to join. `Ask`
 * fetches the data and opens the window with the answer's body, which `SetInfo` copies, since the
 * confirm button needs it later. `OnClickConfirm` first lets `Obstacle` check the terms, then
 * sends one request, with `mJoinRequestId` barring repeats.
 */
#include "game/social/guild/find/UIGuildInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/IfStillHere.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/social/guild/members/UIScrollItemGuildMember.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIGuildInfoPopup) {
    FIELD(mGuild);
    FIELD(mJoinTypeLabel);
    FIELD(mJoinStageLabel);
    FIELD(mMemberListView);
    FIELD(mButton);
    OPERATION(OnClickConfirm);
}

void UIGuildInfoPopup::Ask(int64_t guildId) {
    const auto open = IfStillHere([](const auto& answer) {
        if (answer.success) UIManager::Instance()->OpenModalWindow<UIGuildInfoPopup>(*answer.body);
    });
    RequestGuildGetInfo(guildId, open);
}

void UIGuildInfoPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* info = data.As<RSGuildGetInfoPacketBody>();
    // An answer can succeed and still hold no guild; the window then closes before anything is
    // drawn.
    if (!info || !info->departmentData) return Close();

    mGuildData = *info->departmentData;
    mJoinRequestId = 0;
    mGuild->Show(mGuildData);
    mJoinTypeLabel->SetText(TextTables::GetText(mGuildData.joinType > 0 ? TextId::GuildByApproval : TextId::GuildOpen));
    mJoinStageLabel->SetText(mGuildData.joinLv > 0 ? UIUtils::GetCountComma(mGuildData.joinLv) : "-");
    mButton->SetActive(!GuildManager::Instance()->IsGuildJoined());

    std::vector<GuildMemberData> members = info->members;
    // The answer may also list people who haven't joined, such as applicants; they are dropped
    // from the copy.
    std::erase_if(members, [](const auto& member) { return GuildJoinState{member.state} != GuildJoinState::JOINED; });
    // Most points first, and equals keep the order they came in: 30, 50, 30 becomes 50, 30, 30.
    std::ranges::stable_sort(members, std::greater(), &GuildMemberData::point);
    ShowGuildMembers(*mMemberListView, std::move(members), mGuildData.leader);
}

/// Why the player can't join; none if they can.
std::optional<TextId> UIGuildInfoPopup::Obstacle() const {
    // The first reason found is the one told, so a pending application hides the others. A best
    // stage of 120 fails a `joinLv` of 150, while 150 itself passes.
    if (GuildManager::Instance()->IsJoinWait()) return TextId::GuildApplicationPending;
    if (CachingManager::Instance()->GetBestStageNormalNum() < mGuildData.joinLv) return TextId::GuildStageTooLow;
    if (mGuildData.memberCnt >= Settings().teamMemberLimit) return TextId::GuildFull;
    return std::nullopt;
}

void UIGuildInfoPopup::OnClickConfirm() {
    if (const std::optional<TextId> obstacle = Obstacle()) {
        UIWindowToast::Open(*obstacle);
        return;
    }
    // Ignores further taps once a request for this guild is out.
    if (mJoinRequestId == mGuildData.id) return;
    const auto onAnswer = [window = Ref(this)](const auto& answer) {
        if (!window) return;
        if (answer.success) window->Close();
        else if (answer.code == ResponseError::NO_ANSWER) window->mJoinRequestId = 0;
    };
    if (RequestGuildRequest(mGuildData.id, onAnswer) == Sent::Yes) mJoinRequestId = mGuildData.id;
}

} // namespace game
