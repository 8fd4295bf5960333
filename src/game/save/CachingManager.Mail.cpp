/*
 * Holds the mails last received and the ids of those already opened. SetMailList replaces the
 * whole list but leaves out opened mails, so that a late answer doesn't bring them back. The ids
 * are optional: while there is no such list, no mail counts as opened and AddOpenedMail adds
 * nothing.
 */
#include "game/save/CachingManager.h"
#include "game/frame/Collections.h"
#include "game/protocol/MailBodies.h"
#include "game/save/SaveFiles.h"

namespace game {

std::vector<Mail>& CachingManager::GetMailList() {
    return mGameCache->mailCache.mails;
}

void CachingManager::SetMailList(std::vector<Mail> mails) {
    // An answer may be older than what was opened since.
    std::erase_if(mails, [this](const Mail& mail) { return HasOpenedMail(mail.id); });
    GetMailList() = std::move(mails);
}

// The binary search needs the ids in ascending order, which is why AddOpenedMail uses
// InsertSorted.
bool CachingManager::HasOpenedMail(int64_t mailId) const {
    return mGameCache->openedMails && std::ranges::binary_search(*mGameCache->openedMails, mailId);
}

void CachingManager::AddOpenedMail(int64_t mailId) {
    if (mGameCache->openedMails && !HasOpenedMail(mailId)) InsertSorted(*mGameCache->openedMails, mailId);
}

// A mail counts as bought if its expire is kMailNeverExpires. The filter works on a copy, so the
// list in the save stays whole.
std::vector<Mail> CachingManager::BoughtMails() const {
    std::vector<Mail> bought = mGameCache->mailCache.mails;
    std::erase_if(bought, [](const Mail& mail) { return mail.expire != kMailNeverExpires; });
    return bought;
}

void CachingManager::AddMail(const Mail& mail) {
    GetMailList().push_back(mail);
}

void CachingManager::RemoveMail(int64_t mailId) {
    std::vector<Mail>& mails = GetMailList();
    if (const auto found = std::ranges::find(mails, mailId, &Mail::id); found != mails.end()) mails.erase(found);
}

// A position outside the list gives a default Mail, so callers have to tell that from a real one.
Mail CachingManager::GetMail(int position) const {
    const std::vector<Mail>& mails = mGameCache->mailCache.mails;
    return position >= 0 && position < std::ssize(mails) ? mails[position] : Mail();
}

// Searches by the mail's id, not by its place in the list as GetMail does.
Mail CachingManager::GetMailFindIndex(int64_t mailId) const {
    const std::vector<Mail>& mails = mGameCache->mailCache.mails;
    const auto found = std::ranges::find(mails, mailId, &Mail::id);
    return found != mails.end() ? *found : Mail();
}

} // namespace game
