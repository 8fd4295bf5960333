/*
 * Holds the client's picture of the player's guild: membership, recommended guilds and chat.
 * Setters take over what they are given and put it in order, and the other methods lean on that
 * order: members by points, chat lines by time. Nothing here sends a request. Changes to the chat
 * that can alter the guild badge raise EventGuildBadgeRefresh, and a logout clears the whole
 * picture through Forget. The time of the last look at the chat is kept on the device, not in
 * these fields.
 */
#include "game/social/guild/GuildManager.h"

#include "game/frame/Collections.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"

namespace game {
namespace {

constexpr size_t kMostRecommendations = 20;

template <class Members> auto* Find(Members& members, int64_t userKey) {
    // Gives null for an unknown key. The pointer is into the vector, so it must not be kept over
    // an insertion, a removal or a sort.
    const auto found = std::ranges::find(members, userKey, &GuildMemberData::userKey);
    return found == members.end() ? nullptr : &*found;
}

std::string LastLookKey() {
    // The player's key is part of it, so two accounts on one device keep separate times.
    return LocalPrefs::GetKey("{0}{1}", LocalPrefs::PREFS_LAST_RECIEVE_CHAT_TIME, GuildManager::MyKey());
}

} // namespace

GuildManager::GuildManager() {
    UIEvent::AddEvent<EventLoggedOut, &GuildManager::Forget>(*this);
}

int64_t GuildManager::SessionTime() {
    return TimeManager::ServerTime();
}

int64_t GuildManager::MyKey() {
    const int64_t key = LoginState::Current().userKey;
    // Without a login the key from the save serves, so the player's own chat lines are still
    // recognised.
    return key != 0 ? key : CachingManager::Instance()->TableCache().userKey;
}

void GuildManager::Forget() {
    // Also used alone, it clears just what hangs on the guild; recommendations and the ranking
    // lists go here.
    ClearMyGuildData();
    mRecommendGuildDatasAll.clear();
    mRecommendGuildDatas.clear();
    mGuildRankList.clear();
    mUserRankList.clear();
    mMyRankData = {};
}

void GuildManager::SetMyGuildData(GuildData guild, GuildJoinState state) {
    mMyGuildData = std::move(guild);
    mGuildJoinState = state;
}

void GuildManager::ClearMyGuildData() {
    SetMyGuildData({}, GuildJoinState::NONE);
    mMyGuildMemberDatas.clear();
    mGuildChatDatas.clear();
    mHeartHelpCoolTime = 0;
    mSeasonBossId = 0;
    mRaidBossList.clear();
    mMyGuildRankData.reset();
}

bool GuildManager::IsGuildContentOpen() {
    // The limit itself counts: with teamStart at 50, a best stage of 50 opens the guilds and 49
    // doesn't.
    return Settings().teamStart <= CachingManager::Instance()->GetBestStageNormal();
}

int GuildManager::GetGuildJoinMinLv() {
    return CachingManager::ConvertStageNum(Settings().teamStart);
}

bool GuildManager::IsMyGuildLeader() const {
    return IsMyGuildLeader(MyKey());
}

void GuildManager::SetMyGuildMemberDatas(std::vector<GuildMemberData> members) {
    mMyGuildMemberDatas = std::move(members);
    std::ranges::stable_sort(mMyGuildMemberDatas, std::greater(), &GuildMemberData::point);
}

void GuildManager::AddMyGuildMemberData(GuildMemberData member) {
    // For a member already listed, the old entry stays as it is.
    if (Find(mMyGuildMemberDatas, member.userKey)) return;
    mMyGuildMemberDatas.push_back(std::move(member));
    // Sorts the newcomer in by points. The parameter is taken by value, so the vector is moved out
    // before it is assigned back.
    SetMyGuildMemberDatas(std::move(mMyGuildMemberDatas));
}

void GuildManager::RemoveMyGuildMemberData(int64_t userKey) {
    std::erase_if(mMyGuildMemberDatas, [=](const GuildMemberData& member) { return member.userKey == userKey; });
}

void GuildManager::ChangeMyGuildMemberState(int64_t userKey, GuildJoinState state) {
    if (GuildMemberData* member = Find(mMyGuildMemberDatas, userKey)) member->state = static_cast<int16_t>(state);
}

const GuildMemberData* GuildManager::GetMyGuildMemberData(int64_t userKey) const {
    return Find(mMyGuildMemberDatas, userKey);
}

std::vector<GuildMemberData> GuildManager::MembersIn(GuildJoinState state) const {
    std::vector<GuildMemberData> members;
    // Copies, still in the order of points. Changing them doesn't reach the guild's own list.
    std::ranges::copy_if(mMyGuildMemberDatas, std::back_inserter(members),
                         [=](const GuildMemberData& member) { return GuildJoinState{member.state} == state; });
    return members;
}

bool GuildManager::IsExistMyGuildJoinWaitMember() const {
    return IsGuildContentOpen() && IsMyGuildLeader() && !GetMyGuildJoinWaitMemberDatas().empty();
}

void GuildManager::SetMyGuildMemberMarking(int64_t userKey, bool isMark) {
    if (GuildMemberData* member = Find(mMyGuildMemberDatas, userKey)) member->isMark = isMark;
}

void GuildManager::ClearMyGuildMarkingMember() {
    for (GuildMemberData& member : mMyGuildMemberDatas) member.isMark = false;
}

std::vector<int64_t> GuildManager::GetMyGuildMarkingMember() const {
    std::vector<int64_t> marked;
    for (const GuildMemberData& member : mMyGuildMemberDatas)
        if (member.isMark) marked.push_back(member.userKey);
    return marked;
}

void GuildManager::SetRecommendGuildDatas(std::vector<GuildData> guilds) {
    mRecommendGuildDatasAll = std::move(guilds);
    // Taking out the player's own guild touches both lists, but the selection on show isn't
    // refilled here: ShuffleRecommendGuildData has to follow for the new guilds to appear.
    RemoveRecommendGuildData(MyGuildID());
}

void GuildManager::RemoveRecommendGuildData(int64_t guildId) {
    for (auto* guilds : {&mRecommendGuildDatasAll, &mRecommendGuildDatas})
        std::erase_if(*guilds, [=](const GuildData& guild) { return guild.id == guildId; });
}

void GuildManager::ShuffleRecommendGuildData() {
    std::vector<GuildData>& all = mRecommendGuildDatasAll;
    if (all.empty()) return;
    ShuffleRandom(all);
    // Of 50 guilds the first 20 after the shuffle are taken, of 7 all 7. They are then shown with
    // the smallest first.
    mRecommendGuildDatas.assign(all.begin(), all.begin() + std::min(all.size(), kMostRecommendations));
    std::ranges::stable_sort(mRecommendGuildDatas, {}, &GuildData::memberCnt);
}

void GuildManager::SetGuildChatData(std::optional<std::vector<GuildChatData>> messages,
                                    std::optional<std::vector<GuildChatData>> hearts) {
    // A missing part differs from an empty one. With both missing the chat stays; with one
    // missing, the other alone replaces it; two empty ones clear it.
    if (!messages && !hearts) return;
    mGuildChatDatas = std::move(messages).value_or(std::vector<GuildChatData>());
    if (hearts) std::ranges::move(*hearts, std::back_inserter(mGuildChatDatas));
    // The loop below relies on this order, as the last heart request wins: own ones at 1000 and
    // 5000 with a cool time of 3600 give 8600.
    std::ranges::stable_sort(mGuildChatDatas, {}, &GuildChatData::time);
    for (const GuildChatData& line : mGuildChatDatas) {
        if (line.userKey == MyKey() && GuildChatType{line.type} == GuildChatType::HEART)
            mHeartHelpCoolTime = line.time + Settings().teamHeartCoolTime;
    }
    UIEvent::Invoke<EventGuildBadgeRefresh>();
}

void GuildManager::AddGuildChatData(GuildChatData line) {
    // Keeps the order by time that IsNewGuildChat needs. A line with an equal time goes behind: 20
    // added to 10, 20, 20, 30 lands before the 30.
    const auto place = std::ranges::upper_bound(mGuildChatDatas, line.time, {}, &GuildChatData::time);
    mGuildChatDatas.insert(place, std::move(line));
}

GuildChatData GuildManager::CreateGuildChatData(GuildChatType type, std::string msg, std::string sendName) {
    const CachingManager& save = *CachingManager::Instance();
    // Just builds the line; it is in the chat once AddGuildChatData gets it.
    return {.userKey = MyKey(),
            .name = save.GetUserName(),
            .msg = std::move(msg),
            .type = static_cast<int>(type),
            .time = SessionTime(),
            .avatar = static_cast<int16_t>(save.GetStandByAvatar()),
            .sendName = std::move(sendName)};
}

void GuildManager::ChangeGuildChatHeartHelp(int64_t userKey, int64_t time) {
    // A request is told apart by its sender and time together.
    const auto isAsked = [=](const GuildChatData& line) { return line.userKey == userKey && line.time == time; };
    const auto found = std::ranges::find_if(mGuildChatDatas, isAsked);
    if (found != mGuildChatDatas.end()) found->send = true;
}

bool GuildManager::IsNewGuildChat() const {
    // The last line is the newest. Without a saved look the time counts as 0, so a chat with lines
    // is new.
    return !mGuildChatDatas.empty() && LocalPrefs::GetLongFromKey(LastLookKey(), 0) < mGuildChatDatas.back().time;
}

void GuildManager::SaveLastChatTime() {
    // Leaves a later saved time alone, and spares the badges an event when nothing was new.
    if (!IsNewGuildChat()) return;
    LocalPrefs::SetLongFromKey(LastLookKey(), mGuildChatDatas.back().time);
    UIEvent::Invoke<EventGuildBadgeRefresh>();
}

bool GuildManager::IsTranslateChat() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_GUILDCHAT_TRANSLATE, true);
}

void GuildManager::SetTranslateChat(bool isTranslate) {
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_GUILDCHAT_TRANSLATE, isTranslate);
}

} // namespace game
