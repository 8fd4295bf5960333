/*
 * Draws one chat line and sizes its bubble to the words. `SetInfo` fills the row and decides
 * whether a translation is wanted; `Update` asks for it as soon as the translator is available.
 * The answer passes through `ShowMessage` again and raises `onResized`, so that the owner can
 * restack the rows. `mTranslation` goes from None to Wanted to Asked and survives repeated calls
 * of `SetInfo`. The models differ in their parts, so the optional ones are tested before use.
 */
#include "game/social/guild/chat/UIScrollItemGuildChat.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/social/UIPlayerSummary.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/translate/Program.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/TimeTexts.h"

namespace game {
namespace {

constexpr float kRoomBelow = 26;
constexpr float kRoomBesideName = 14;
/// The server takes far fewer.
constexpr size_t kMostLetters = 300;

// Members' messages are plain words, cut to the limit. The other types carry a text's number,
// filled with a name: `sendName` for a heart that was given, `name` otherwise. If the number can't
// be read, the line is empty.
std::string MessageOf(const GuildChatData& line) {
    const std::string_view words = Trim(line.msg);
    const GuildChatType type{line.type};
    if (type == GuildChatType::MESSAGE) return std::string(FirstLetters(words, kMostLetters));
    const std::optional<int> text = ParseNumber<int>(words);
    const std::string& about = type == GuildChatType::HEARTHELP ? line.sendName : line.name;
    return text ? FilledText(*text, about) : "";
}

} // namespace

DESCRIBE(UIScrollItemGuildChat) {
    FIELD(mHead).Optional();
    FIELD(mName).Optional();
    FIELD(mTime).Optional();
    FIELD(mBubble);
    FIELD(mTail).Optional();
    FIELD(mMessage);
    FIELD(mHeartHelpButton).Optional();
    FIELD(mPadding);
    FIELD(mHeadHeight);
    OPERATION(OnButtonSendHeart);
}

void UIScrollItemGuildChat::SetInfo(const GuildChatData& data, bool continues) {
    mGuildChatData = data;
    if (mHead) {
        mHead->Object().SetActive(!continues);
        mHead->Show({.name = std::string(FirstLetters(data.name, kMostLetters)), .avatar = data.avatar});
        const int64_t age = GuildManager::SessionTime() - data.time;
        mTime->SetText(UIUtils::GetLastTime(age));
        // The time follows the printed name: a name 120 wide puts it 134 to the right of the
        // name's position.
        mTime->Object().SetPosition(mName->Object().Position() + Vec2(mName->PrintedSize().x + kRoomBesideName, 0));
    }
    if (mTail) mTail->SetActive(!continues);
    Vec2 place = mBubble->Object().Position();
    // Without a head the bubble moves up into its room; with one it starts `mHeadHeight` lower.
    // `Height` counts on this offset.
    place.y = continues ? 0 : -mHeadHeight;
    mBubble->Object().SetPosition(place);
    // `send` marks a request as already answered, so its button goes dead.
    if (mHeartHelpButton) mHeartHelpButton->SetInteractable(!data.send);

    const bool mayTranslate = GuildChatType{data.type} == GuildChatType::MESSAGE && Settings().translateOnOff > 0 &&
                              GuildManager::IsTranslateChat() && data.userKey != GuildManager::MyKey();
    const std::string message = MessageOf(data);
    const std::string translated = mayTranslate ? Program::GetTranslatedMsg(message) : "";
    // Each line is asked about once, however often the chat is drawn.
    if (!mayTranslate || !translated.empty()) mTranslation = Translation::None;
    else if (mTranslation == Translation::None) mTranslation = Translation::Wanted;
    // Until a translation arrives the original words are shown.
    ShowMessage(translated.empty() ? message : translated);
}

void UIScrollItemGuildChat::ShowMessage(std::string_view message) {
    mMessage->SetText(message);
    const Vec2 words = mMessage->PrintedSize();
    // `x` and `z` are the sides, `y` and `w` bottom and top. Words of 200 by 40 with a padding of
    // 10, 8, 10, 12 make a bubble of 220 by 60.
    mBubble->SetSize({words.x + mPadding.x + mPadding.z, words.y + mPadding.y + mPadding.w});
    const Rect bubble = mBubble->Area();
    // Placed by its left edge and its middle: with the bubble's top at 0, a top padding of 12 and
    // words 40 high, `y` is -32.
    mMessage->Object().SetPosition({bubble.min.x + mPadding.x, bubble.max.y - mPadding.w - words.y / 2});
}

float UIScrollItemGuildChat::Height() const {
    // The bubble's `y` is zero or negative, so subtracting it adds the head's room: 60 high at -40
    // gives 60 + 40 + 26 = 126.
    return mBubble->Size().y - mBubble->Object().Position().y + kRoomBelow;
}

void UIScrollItemGuildChat::Update() {
    if (mTranslation == Translation::Wanted && Program::IsAvailableTranslate()) RequestTranslate();
}

void UIScrollItemGuildChat::RequestTranslate() {
    // Marked before asking, so the next `Update` doesn't ask again. An empty answer leaves it so,
    // and the original words stay.
    mTranslation = Translation::Asked;
    const std::string message = MessageOf(mGuildChatData);
    Program::RequestTranslate(message, [row = Ref(this), message](const std::string& translated) {
        if (translated.empty()) return;
        // Stored even if the row is gone by now, so that a later row with the same message finds
        // it.
        Program::SetTranslatedMsg(message, translated);
        if (!row || !GuildManager::IsTranslateChat()) return;
        row->ShowMessage(translated);
        // Comes after `ShowMessage`, because the owner reads the new height from the resized
        // bubble.
        if (row->onResized) row->onResized();
    });
}

void UIScrollItemGuildChat::OnButtonSendHeart() {
    RequestGuildHeartHelp(mGuildChatData.userKey, mGuildChatData.time,
                          [asker = mGuildChatData.name](const auto& answer) {
                              if (!answer.success) return;
                              const std::string words = std::to_string(static_cast<int>(TextId::GuildHeartHelp));
                              // The thanks line is added locally and announced by the event, so it
                              // appears without waiting for the next look at the server.
                              GuildManager::Instance()->AddGuildChatData(
                                  GuildManager::CreateGuildChatData(GuildChatType::HEARTHELP, words, asker));
                              UIEvent::Invoke<EventGuildChatRefresh>();
                          });
}

} // namespace game
