/*
 * Pins the wire format on both sides: text frames are decoded and encoded, then binary answers are
 * packed and unpacked. The frame tests compare kind and payload, or expect a refusal; the packet
 * test compares exact bytes and the error state of an answer.
 */
#include "game/protocol/Frames.h"

#include "game/protocol/Packets.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::string_literals;
using Kind = Frame::Kind;

TEST(Frames, AreReadAsOtherServersWriteThem) {
    // The payload is base64 inside a JSON string, so escapes are undone first: \/w== becomes /w==,
    // which is the single byte FF. AP8= gives the bytes 00 FF, hence the s suffix, without which
    // the literal would end at its zero byte.
    const std::tuple<std::string, Kind, std::string> cases[] = {
        {R"(42["Ab","AP8="])", Kind::Event, "\0\xFF"s},
        {R"(42/chat,17[ "Ab" , "\/w==" ])", Kind::Event, "\xFF"},
        {R"(42["Ab"])", Kind::Event, ""},
        {R"(0{"sid":"s","upgrades":[],"pingInterval":2.5e4,"pingTimeout":1})", Kind::Open, ""},
        {"1", Kind::Close, ""},
        {"2probe", Kind::Ping, ""},
        {"41", Kind::Disconnect, ""},
        {"40", Kind::Ignored, ""},
        {"42/chat", Kind::Ignored, ""},
        {R"(43["Ab","AP8="])", Kind::Ignored, ""},
    };
    for (const auto& [text, kind, data] : cases) {
        const Result<Frame> frame = DecodeFrame(text);
        ASSERT_TRUE(frame) << text;
        EXPECT_EQ(frame->kind, kind) << text;
        EXPECT_EQ(frame->event.data, data) << text;
    }
    EXPECT_EQ(EventFrame("Ab", "\0\xFF"s), R"(42["Ab","AP8="])");
}

TEST(Frames, BadOnesAreRefused) {
    // The last text opens a million arrays and closes none; the decoder has to return a failure
    // instead of running out of stack.
    for (const std::string& text :
         {""s, "hello"s, R"(0{"sid":"s"})"s, R"(0{"sid":"s","pingInterval":0e400,"pingTimeout":1})"s, "42[]"s,
          R"(42[1,"AA=="])"s, R"(42["A","AA==","AA=="])"s, R"(42["A",{}])"s, R"(42["A\n","AA=="])"s,
          R"(42["A","AA="])"s, R"(42["A","A=AA"])"s, R"(42["A","===="])"s, R"(42["A","    AA=="])"s,
          R"(42["A","A!AA"])"s, "42" + std::string(1'000'000, '[')}) {
        EXPECT_FALSE(DecodeFrame(text)) << text.substr(0, 40);
    }
}

TEST(Packets, TheBodyIsAMemberOfTheEnvelopeAndNilIsNoBody) {
    // The literals are split because a hex escape takes in every hex digit that follows: \xA4
    // would swallow the b of body.
    EXPECT_EQ(PackAnswer({0, "7"}, "\x80"), "\x83\xA4"
                                            "code\0\xA6syncId\xA1"
                                            "7\xA4"
                                            "body\x80"s);
    // Here the body comes before the code and syncId is absent, so members are found by key, not
    // by place. The body comes back still packed.
    EXPECT_EQ(UnpackAnswer("\x82\xA4"
                           "body\x81\xA1x\x90\xA4"
                           "code\x05")
                  ->body,
              "\x81\xA1x\x90");
    EXPECT_FALSE(UnpackAnswer(PackAnswer({}, "\x80"))->IsError());
    // An empty map is a body, while an empty string leaves the answer without one and makes it an
    // error.
    EXPECT_TRUE(UnpackAnswer(PackAnswer({}, ""))->IsError());
}

} // namespace
} // namespace game
