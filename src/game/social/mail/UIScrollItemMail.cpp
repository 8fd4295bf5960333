/*
 * Fills a letter's row from the save and reports a tap on it. The row remembers the position, not
 * the mail, so it has to be filled again whenever the saved list is sorted or gets shorter, as
 * UIWindowMail does.
 */
#include "game/social/mail/UIScrollItemMail.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/frame/Format.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/MailBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace game {
namespace {

std::string TitleOf(const Mail& mail) {
    // Title 0 stands for no text in the tables: the letter's own content is the title then.
    if (mail.title == 0) return mail.content;
    const std::string_view title = TextTables::GetText(mail.title);
    // Only the challenge's title has mail.gm put into it. Others are shown as the table has them.
    return mail.title == Settings().challengeTitleString ? Text::Format(title, mail.gm) : std::string(title);
}

std::string GoodsOf(const Mail& mail) {
    const auto item = TableStore::GetNullableData<ItemTable>(mail.itemId);
    // An item the table doesn't know leaves the description empty.
    if (!item) return "";
    return FilledText(TextId::MailItem, TextTables::GetText(item->name), UIUtils::GetCountComma(mail.quantity));
}

} // namespace

DESCRIBE(UIScrollItemMail) {
    FIELD(mTitle);
    FIELD(mDesc);
    FIELD(mCount);
    FIELD(mRemainTime);
    FIELD(mTimeTag);
    FIELD(mStandardItem);
    FIELD(mInvitation);
    OPERATION(OnRecive);
}

void UIScrollItemMail::SetInfo(int index, std::function<void(int)> reciveCallBack) {
    mIndex = index;
    mReciveCallBack = std::move(reciveCallBack);

    const Mail mail = CachingManager::Instance()->GetMail(index);
    mStandardItem->SetItem(mail.itemId);
    mTitle->SetText(TitleOf(mail));
    mDesc->SetText(GoodsOf(mail));
    mCount->SetText(UIUtils::GetCountComma(mail.quantity));
    const bool isInvitation = MailType{mail.type} == MailType::INVITE_GUILD;
    mInvitation->SetActive(isInvitation);
    // Switched both ways on each filling, as the same row may have shown an invitation before.
    mDesc->Object().SetActive(!isInvitation);
    mCount->Object().SetActive(!isInvitation);
    // A mail whose expiry is kMailNeverExpires or later has no time tag, though its label is still
    // set below.
    mTimeTag->SetActive(mail.expire < kMailNeverExpires);
    mRemainTime->SetText(UIUtils::GetRemainTime(mail.expire - TimeManager::Now(), false));
}

void UIScrollItemMail::OnRecive() {
    if (mReciveCallBack) mReciveCallBack(mIndex);
}

} // namespace game
