#include "engine/core/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/MessagePackCodes.h"
#include "engine/render/ImageSize.h"
#include "engine/text/TextLayout.h"
#include "engine/web/WebPage.h"
#include "fuzz/Reader.h"
#include "game/frame/DomainInfo.h"
#include "game/frame/Encodings.h"
#include "game/net/WebAddresses.h"
#include "game/packages/Folders.h"
#include "game/protocol/ChallengeBodies.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/GuildBodies.h"
#include "game/protocol/MailBodies.h"
#include "game/protocol/ProduceBodies.h"
#include "game/protocol/RaidBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/protocol/ShopBodies.h"
#include "game/protocol/UserBodies.h"
#include "server/LocalServer.h"
#include "support/WirePlayer.h"

namespace fuzz {
namespace {

using namespace engine;
using namespace game;

/// Some value of this type, as MessagePack: every list, map and optional holds one.
std::string ExampleOf(const ValueType& type, int depth);

std::string ExampleOf(const TypeInfo& record, int depth = 0) {
    std::string bytes{static_cast<char>(message_pack::kMap.code16), 0, static_cast<char>(record.fields.size())};
    for (const Field& field : record.fields) {
        bytes += static_cast<char>(message_pack::kText8);
        bytes += static_cast<char>(field.name.size());
        bytes += field.name;
        bytes += ExampleOf(*field.type, depth + 1);
    }
    return bytes;
}

std::string ExampleOf(const ValueType& type, int depth) {
    constexpr int kDeepest = 6;
    const std::string nil(1, static_cast<char>(message_pack::kNil));
    if (depth > kDeepest) return nil;
    switch (type.kind) {
    case ValueKind::Bool: return std::string(1, static_cast<char>(message_pack::kTrue));
    case ValueKind::Integer:
    case ValueKind::Enum:
    case ValueKind::Real: return "\1";
    case ValueKind::Text:
        return "\xa1"
               "7";
    case ValueKind::List: return "\x91" + ExampleOf(*type.element, depth + 1);
    case ValueKind::Map:
        return "\x81\xa1"
               "7" +
               ExampleOf(*type.element, depth + 1);
    case ValueKind::Optional: return ExampleOf(*type.element, depth + 1);
    case ValueKind::Record: return ExampleOf(type.record(), depth);
    default: return nil;
    }
}

template <class Body> void ReadBody(std::string_view bytes) {
    const Result<Body> body = FromMessagePack<Body>(bytes);
    ASSERT(!body || FromMessagePack<Body>(ToMessagePack(*body)));
}

struct AnswerKind {
    const TypeInfo& type;
    void (*read)(std::string_view);
};

template <class... Bodies> std::vector<AnswerKind> KindsOf() {
    return {{Bodies::StaticType(), ReadBody<Bodies>}...};
}

const std::vector<AnswerKind>& AnswerKinds() {
    static const std::vector<AnswerKind> kinds =
        KindsOf<RSLoginPacketBody, RSCacheDownloadAllPacket, RSMailListPacketBody, RSMailOpenPacketBody,
                RSFriendAllPacketBody, RSGuildGetInfoPacketBody, RSGuildChatAllPacketBody, RSRaidListPacketBody,
                RSRaidRankListPacketBody, RSChallengeInfoBody, RSProduceCheckPacketBody, RSShopBuyOtherPacketBody,
                RSConnected, DomainInfo>();
    return kinds;
}

std::vector<std::string> Answers() {
    std::vector<std::string> answers;
    for (const AnswerKind& kind : AnswerKinds())
        answers.push_back(fmt::format("{}\n{}", kind.type.name, ExampleOf(kind.type)));
    return answers;
}

void ReadAnswer(std::string_view bytes) {
    const auto [name, body] = SplitAtFirstLine(bytes);
    for (const AnswerKind& kind : AnswerKinds()) {
        if (kind.type.name == name) kind.read(body);
    }
}

std::vector<std::string> Frames() {
    return {OpenFrame({.sid = "a"}),
            std::string(kPingFrame),
            std::string(kDisconnectFrame),
            EventFrame("RSConnected", ToMessagePack(RSConnected{.socketid = "a"})),
            EventFrame("RSKickPacket", PackAnswer({.code = 3, .syncId = "7"}, ToMessagePack(RSKickPacket{}))),
            EventFrame("RQBPushAgree", PackRequest({.userKey = 7}, "\x80"))};
}

void ReadFrame(std::string_view text) {
    const Result<Frame> frame = DecodeFrame(text);
    if (!frame) return;
    std::ignore = UnpackAnswer(frame->event.data);
    std::ignore = UnpackRequest(frame->event.data);
}

/// A player who sends the server whatever they like, under their own login.
void ServeRequest(std::string_view bytes) {
    static const std::shared_ptr<server::LocalServer> sServer =
        *server::LocalServer::Make({.content = ContentFolders()});
    static WirePlayer sPlayer("");
    static int sPlayerCount = 0;
    if (!sPlayer.link || sPlayer.isClosed) {
        sPlayer.Use(sServer->Connect(std::string(kSocketPath)));
        // The account may have been given up by then.
        while (sPlayer.LogIn().code != ResponseError::NONE) sPlayer.udid = fmt::format("fuzz{}", ++sPlayerCount);
    }
    const auto account = sServer->AccountOf(sPlayer.envelope.userKey);
    if (account) sPlayer.envelope.syncId = account->syncId;
    const auto [name, body] = SplitAtFirstLine(bytes);
    sPlayer.link->Send(EventFrame(
        name, name == RQLoginPacket::StaticType().name ? std::string(body) : PackRequest(sPlayer.envelope, body)));
    sPlayer.Receive<RSKickPacket>();
}

std::vector<std::string> Requests() {
    std::vector<std::string> requests;
    for (const std::string_view name : TypeNames()) {
        if (name.starts_with("RQ") && name.find("acket") != name.npos)
            requests.push_back(fmt::format("{}\n{}", name, ExampleOf(*FindType(name))));
    }
    return requests;
}

void ReadBase64(std::string_view text) {
    const std::optional<std::string> bytes = FromBase64(text);
    ASSERT(!bytes || FromBase64(ToBase64(*bytes)) == bytes);
    ASSERT(FromBase64(ToBase64(text)) == text);
}

void ReadDomainInfo(std::string_view text) {
    const Result<DomainInfo> info = FromJson<DomainInfo>(text, "info.json");
    ASSERT(!info || FromJson<DomainInfo>(ToJson(*info), "again.json"));
}

/// Names and letters of other players, as a label shows them.
void LayOutWords(std::string_view text) {
    TextLayout layout;
    for (const TextOverflow overflow : {TextOverflow::Shrink, TextOverflow::Clamp}) {
        layout.Update(
            text, {.box = {300, 90}, .overflow = overflow, .maxLines = 3, .markup = overflow == TextOverflow::Clamp});
        layout.CaretAt(layout.OffsetAt({50, 10}));
    }
}

std::vector<std::string> Pages() {
    std::vector<std::string> pages;
    for (const char* name : {"news", "currency", "commerce"})
        pages.push_back(*ReadFile(ProjectFolder() / fmt::format("content/site/{}.html", name)));
    return pages;
}

void ShowPage(std::string_view html) {
    const Result<std::unique_ptr<WebPage>> page = WebPage::From(html, {}, {360, 640});
    if (!page) return;
    (*page)->Draw(0, 300, kWhite);
    std::ignore = FullWebAddress((*page)->LinkAt({50, 50}), "http://here/news?a=1");
}

std::vector<std::string> Pictures() {
    Image image = Image::Filled(9, 5, {200, 100, 0, 255});
    const TemporaryFolder folder;
    std::ignore = image.SavePng(folder / "a.png");
    return {*ReadFile(folder / "a.png"), *Assets::Get().Read("images/boards/simple_1.webp")};
}

void ReadPicture(std::string_view bytes) {
    constexpr int kLongestSide = 4096; // The game looks at the size first, too.
    const std::optional<ImageSize> size = ImageSize::Of(bytes);
    if (!size || std::max(size->width, size->height) > kLongestSide) return;
    const Result<Image> image = Image::Decode(bytes);
    if (image) std::ignore = image->Resized(4, 4);
}

} // namespace

std::vector<Reader> WireReaders() {
    return {
        {"frames", Frames, ReadFrame},
        {"answers", Answers, ReadAnswer},
        {"requests", Requests, ServeRequest},
        {"base64", [] { return std::vector<std::string>{"", "bG9mdA==", "THVtaSdz"}; }, ReadBase64},
        {"json", [] { return std::vector{ToJson(DomainInfo{.service = "집", .versions = {{1, "1.0", "a"}}})}; },
         ReadDomainInfo},
        {"words",
         [] {
             return std::vector<std::string>{"Lumi & [ff0000]Bo[-]", "가나다 漢字\n🙂👩‍👩‍👧",
                                             "a\u0301\u200fאב"};
         },
         LayOutWords},
        {"pages", Pages, ShowPage},
        {"pictures", Pictures, ReadPicture},
    };
}

} // namespace fuzz
