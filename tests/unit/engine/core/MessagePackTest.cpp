/*
 * Checks the MessagePack form of described records: exact bytes for integers and type tags, whole
 * records there and back, and a reason for each kind of bad input. PackedBox gathers the kinds of
 * field the format has to carry, while the small records after it show what happens to fields that
 * a description leaves out. The last test is about OrderedMap itself, the container behind one of
 * those fields.
 */
#include "engine/core/MessagePack.h"

#include "engine/core/Describe.h"
#include "engine/core/Json.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using namespace std::string_literals;
using testing::HasSubstr;

// With a single field its bytes are easy to write by hand: a map of one entry, the key "n", then
// the number.
struct PackedNumber {
    int64_t n = 7;
    DESCRIBED(PackedNumber);
    bool operator==(const PackedNumber&) const = default;
};

DESCRIBE(PackedNumber) {
    FIELD(n);
}

// Holds a list of its own type, so input can nest it to any depth, and inherits `n`, which is
// stored beside its own fields.
struct PackedBox : PackedNumber {
    std::string text = "box";
    bool open = false;
    uint8_t byte = 0;
    float weight = 0;
    std::vector<std::vector<int>> rows;
    std::vector<PackedBox> boxes;
    OrderedMap<int16_t, PackedNumber> ordered;
    std::map<std::string, int> sorted;
    std::optional<std::vector<int>> list;
    std::optional<PackedNumber> record;
    DESCRIBED(PackedBox, PackedNumber);
    bool operator==(const PackedBox&) const = default;
};

DESCRIBE(PackedBox) {
    FIELD(text);
    FIELD(open);
    FIELD(byte);
    FIELD(weight);
    FIELD(rows);
    FIELD(boxes);
    FIELD(ordered);
    FIELD(sorted);
    FIELD(list);
    FIELD(record);
}

std::string Repeated(std::string_view piece, size_t times) {
    std::string bytes;
    for (size_t i = 0; i < times; ++i) bytes += piece;
    return bytes;
}

TEST(MessagePack, IntegersTakeTheirShortestForm) {
    // The numbers stand where one form stops being enough: 127 and -32 fit in a single byte, 128
    // and -33 need a type byte in front. Literals with zero bytes carry the s suffix, since a
    // plain one would end at the first zero.
    const std::pair<int64_t, std::string> cases[] = {
        {127, "\x7F"},
        {128, "\xCC\x80"},
        {256, "\xCD\x01\x00"s},
        {65536, "\xCE\x00\x01\x00\x00"s},
        {INT64_MAX, "\xCF\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF"},
        {-32, "\xE0"},
        {-33, "\xD0\xDF"},
        {-129, "\xD1\xFF\x7F"},
        {-32769, "\xD2\xFF\xFF\x7F\xFF"},
        {INT64_MIN, "\xD3\x80\0\0\0\0\0\0\0"s},
    };
    for (const auto& [number, bytes] : cases) {
        EXPECT_EQ(ToMessagePack(PackedNumber{number}), "\x81\xA1n" + bytes) << number;
        EXPECT_EQ(FromMessagePack<PackedNumber>("\x81\xA1n" + bytes)->n, number);
    }
}

TEST(MessagePack, FilesNameEachRecordButNoMap) {
    PackedBox box;
    box.ordered[-5].n = 1;
    // The tag is one more entry in the record, which therefore grows from \x81 to \x82. The map
    // around it stays at one entry, and its number key is written as the text "-5".
    EXPECT_THAT(ToMessagePack(box, TypeTags::Write),
                HasSubstr("ordered\x81\xA2-5\x82\xA5_type\xACPackedNumber\xA1n\x01"));
    EXPECT_THAT(ToMessagePack(box), HasSubstr("ordered\x81\xA2-5\x81\xA1n\x01"));
}

TEST(MessagePack, AllKindsComeBackAsTheyWereAlsoThroughJson) {
    // Lengths on both sides of the points where the header grows: 15 to 16 for lists, 31 to 32 and
    // 255 to 256 for text, and 65536 for both.
    for (const size_t length : {0, 15, 16, 31, 32, 255, 256, 65536}) {
        PackedBox box{{-1}, std::string(length, 'x'), true, 200, 0.1f, {{}, std::vector<int>(length, 300)}, {{}}};
        // Keys out of numeric order, unlike what a sorted map would hold.
        box.ordered = {{9, {1}}, {-2, {2}}, {5, {3}}};
        box.sorted = {{"a", 1}};
        // An empty list that is present, which is not the same as no list and must not come back
        // as one.
        box.list.emplace();
        box.boxes[0].record = PackedNumber{4};
        EXPECT_TRUE(*FromMessagePack<PackedBox>(ToMessagePack(box)) == box) << length;
        EXPECT_TRUE(*FromMessagePack<PackedBox>(ToMessagePack(box, TypeTags::Write)) == box) << length;
        EXPECT_TRUE(*FromJson<std::vector<PackedBox>>(ToJson(std::vector{box}), "") == std::vector{box}) << length;
    }
}

TEST(MessagePack, SkipsUnknownKeysKeepsMissingOnesAndReadsNilAsEmpty) {
    // The unknown value is a list of three things that PackedBox never writes: raw bytes, an
    // extension, and a map whose key is a number. The reader has to know the length of each to
    // find the next key.
    const std::string unknown = "\xA1x\x93\xC4\x01z\xD5\x01zz\x81\x01\xCA\0\0\0\0"s;
    const Result<PackedBox> box = FromMessagePack<PackedBox>("\x83" + unknown + "\xA4text\xC0\xA4open\xC3");
    ASSERT_TRUE(box) << box.Reason();
    // Nil empties the text instead of leaving the default "box"; fields without a key keep their
    // defaults.
    EXPECT_TRUE(*box == (PackedBox{.text = "", .open = true}));
}

TEST(MessagePack, RefusesBadBytesAndNamesTheField) {
    // \x62 is the letter b, which would be read as one more hex digit if written plainly after an
    // escape. The list of 0xFFFFFFFF rows has nothing behind its header. The 65535 boxes are
    // complete, but each takes one byte of input and a whole PackedBox of memory. Deep nesting is
    // tried both in a skipped value and in boxes that are really built.
    const std::pair<std::string, std::string> cases[] = {
        {"", "cut short"},
        {"\xC0", "another type"},
        {"\x80\x80", "more bytes"},
        {"\x81\xA1n\xCD\x01", "PackedBox.n: it is cut short"},
        {"\x81\xA1n\xCF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF", ".n: "},
        {"\x81\xA4\x62yte\xFF", ".byte: it is out of range"},
        {"\x81\xA6record\x81\xA1n\xA0", ".record.n: it is of another type"},
        {"\x81\xA7ordered\x81\xA5"
         "99999\x80",
         "keys is unfit"},
        {"\x81\xA4rows\xDD\xFF\xFF\xFF\xFF", ".rows: it is cut short"},
        {"\x81\xA5\x62oxes\xDC\xFF\xFF" + Repeated("\x80", 0xFFFF), "too long"},
        {"\x81\xA1x" + Repeated("\x91", 1'000'000), "nested too deeply"},
        {Repeated("\x81\xA5\x62oxes\x91", 100'000), "nested too deeply"},
    };
    for (const auto& [bytes, reason] : cases) {
        const Result<PackedBox> box = FromMessagePack<PackedBox>(bytes);
        EXPECT_FALSE(box) << reason;
        EXPECT_THAT(box.Reason(), HasSubstr(reason));
    }
}

// Leaves `forgotten` out of its description on purpose, for the death test below.
struct Forgetful {
    int kept = 0;
    std::optional<int> forgotten;
    DESCRIBED(Forgetful);
};

DESCRIBE(Forgetful) {
    FIELD(kept);
}

// Its list stays empty in the test, so the check has to go by the type of the elements and not by
// any element written.
struct ForgetfulShelf {
    std::vector<Forgetful> none;
    DESCRIBED(ForgetfulShelf);
};

DESCRIBE(ForgetfulShelf) {
    FIELD(none);
}

// NOT_STORED says that a field is left out knowingly; the bytes are then those of the base alone.
struct Deliberate : PackedNumber {
    int scratch = 0;
    DESCRIBED(Deliberate, PackedNumber);
};

DESCRIBE(Deliberate) {
    NOT_STORED(scratch);
}

TEST(MessagePackDeathTest, AForgottenFieldStopsTheProgramEvenInAnEmptyList) {
    EXPECT_DEATH(ToMessagePack(ForgetfulShelf{}), "Forgetful is a plain record");
    EXPECT_EQ(ToMessagePack(Deliberate{}), ToMessagePack(PackedNumber{}));
}

TEST(OrderedMap, KeepsOrderAndAddressesAndItsCopyStandsAlone) {
    OrderedMap<int, int> map;
    // This address must outlive thousands of insertions and the erasing of most entries around it.
    const int* seventh = &map[7];
    for (int key = 3000; key > 0; --key) map[key] = key;
    // Leaves 7, 2, 1: the 7 was put in first, and the others came in falling order.
    map.EraseIf([](const auto& entry) { return entry.first > 2 && entry.first != 7; });
    EXPECT_EQ(map.Find(7), seventh);

    OrderedMap<int, int> copy = map;
    copy[2] = 0;
    EXPECT_TRUE(copy.Erase(7));
    EXPECT_TRUE(map == (OrderedMap<int, int>{{7, 7}, {2, 2}, {1, 1}}));
    EXPECT_TRUE(copy == (OrderedMap<int, int>{{2, 0}, {1, 1}}));
}

} // namespace
} // namespace engine
