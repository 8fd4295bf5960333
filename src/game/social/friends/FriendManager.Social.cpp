/*
 * Fetches the social network's friends, keeps them in memory, and matches them with the game's
 * friends by their network id. The JSON is read into the `Graph` types, whose nesting follows that
 * of the answer, and then flattened into `mListFacebookFriend`. Pictures are added to that list
 * later, by id.
 */
#include "game/social/friends/FriendManager.h"
#include "engine/core/Describe.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/account/AuthProvider.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace game {

// The network's answer.

struct GraphPicture {
    std::string url;
    DESCRIBED(GraphPicture);
};
struct GraphPictureData {
    GraphPicture data;
    DESCRIBED(GraphPictureData);
};
struct GraphFriend {
    // The id comes as text, and is turned into a number when the list is read.
    std::string id;
    std::string name;
    GraphPictureData picture;
    DESCRIBED(GraphFriend);
};
struct GraphFriends {
    std::vector<GraphFriend> data;
    DESCRIBED(GraphFriends);
};

DESCRIBE(GraphPicture) {
    FIELD(url);
}
DESCRIBE(GraphPictureData) {
    FIELD(data);
}
DESCRIBE(GraphFriend) {
    FIELD(id);
    FIELD(name);
    FIELD(picture);
}
DESCRIBE(GraphFriends) {
    FIELD(data);
}

void FriendManager::GetFacebookFriends(std::function<void(bool)> callBack) {
    SignInServices::Current().ListFriends([callBack = std::move(callBack)](std::string_view json) {
        // The manager is looked up when the answer comes, not captured, because it may be gone by
        // then; the caller then hears false.
        FriendManager* friends = Instance();
        callBack(friends && friends->ReadFacebookFriends(json));
    });
}

bool FriendManager::ReadFacebookFriends(std::string_view json) {
    const Result<GraphFriends> answer = FromJson<GraphFriends>(json, "friends.json");
    // An unreadable answer leaves the earlier list in place, since clearing comes after this.
    if (!answer) return false;
    mListFacebookFriend.clear();
    for (const GraphFriend& each : answer->data) {
        // An id that is no number becomes 0 and is skipped. 0 has to stay out, because it marks
        // friends made in the game.
        const int64_t id = ParseNumber<int64_t>(each.id).value_or(0);
        if (id > 0) mListFacebookFriend.push_back({id, each.name, each.picture.data.url, nullptr});
    }
    return true;
}

std::vector<FacebookFriendData> FriendManager::GetFacebookFriend() const {
    // Filters a copy, so the full list remains for lookups by id.
    std::vector<FacebookFriendData> strangers = mListFacebookFriend;
    std::erase_if(strangers, [this](const FacebookFriendData& each) {
        return IsMyFacebookFriend(each.userId) ||
               std::ranges::count(ListInvite(), each.userId, &FriendData::facebook) > 0;
    });
    return strangers;
}

const FacebookFriendData* FriendManager::GetFacebookFriendUserData(int64_t userId) const {
    // The pointer leads into the list, so it holds only until the list is next read or cleared.
    const auto found = std::ranges::find(mListFacebookFriend, userId, &FacebookFriendData::userId);
    return found == mListFacebookFriend.end() ? nullptr : &*found;
}

void FriendManager::SetFacebookFriendTexture(int64_t userId, std::shared_ptr<Texture> texture) {
    const auto found = std::ranges::find(mListFacebookFriend, userId, &FacebookFriendData::userId);
    // An id that has left the list in the meantime is ignored.
    if (found != mListFacebookFriend.end()) found->texture = std::move(texture);
}

bool FriendManager::IsMyFacebookFriend(int64_t userId) const {
    return std::ranges::count(ListFriend(), userId, &FriendData::facebook) > 0;
}

} // namespace game
