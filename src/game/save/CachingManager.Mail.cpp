#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace game {

std::vector<Mail>& CachingManager::GetMailList() {
    return mGameCache->mailCache.mails;
}

void CachingManager::SetMailList(std::vector<Mail> mails) {
    GetMailList() = std::move(mails);
}

void CachingManager::AddMail(const Mail& mail) {
    GetMailList().push_back(mail);
}

void CachingManager::RemoveMail(int64_t mailId) {
    std::vector<Mail>& mails = GetMailList();
    if (const auto found = std::ranges::find(mails, mailId, &Mail::id); found != mails.end()) mails.erase(found);
}

Mail CachingManager::GetMail(int position) const {
    const std::vector<Mail>& mails = mGameCache->mailCache.mails;
    return position >= 0 && position < std::ssize(mails) ? mails[position] : Mail();
}

Mail CachingManager::GetMailFindIndex(int64_t mailId) const {
    const std::vector<Mail>& mails = mGameCache->mailCache.mails;
    const auto found = std::ranges::find(mails, mailId, &Mail::id);
    return found != mails.end() ? *found : Mail();
}

} // namespace game
