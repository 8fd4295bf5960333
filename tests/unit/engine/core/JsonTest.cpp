/*
 * Checks how described records are written as JSON and read back. One test sends a full record
 * there and back, one reads sparse text over the defaults, and one goes through mistakes and the
 * reasons given for them. Unknown members are passed over unless the caller asks for
 * UnknownMembers::Refuse, which is what lets a misspelt name be reported.
 */
#include "engine/core/Json.h"

#include "engine/core/Describe.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

NAMED_ENUM(Flavour, Plain, Sweet, Sour);

struct JsonSweet {
    Flavour flavour = Flavour::Plain;
    // A short ends at 32767, so the 40000 in the table of mistakes is a whole number that does not
    // fit.
    short count = 3;
    DESCRIBED(JsonSweet);
    bool operator==(const JsonSweet&) const = default;
};

DESCRIBE(JsonSweet) {
    FIELD(flavour);
    FIELD(count);
}

// The label and the prices start out filled, so a test can tell a default that was kept from one
// that was replaced, emptied or added to.
struct JsonJar {
    std::string label = "jar";
    bool open = false;
    float weight = 0;
    int64_t sealed = 0;
    Vec2 place;
    std::array<int, 2> size{};
    std::vector<int> prices{1, 2, 3};
    std::vector<JsonSweet> sweets;
    DESCRIBED(JsonJar);
    bool operator==(const JsonJar&) const = default;
};

DESCRIBE(JsonJar) {
    FIELD(label);
    FIELD(open);
    FIELD(weight);
    FIELD(sealed);
    FIELD(place);
    FIELD(size);
    FIELD(prices);
    FIELD(sweets);
}

TEST(Json, ReadsWhatItWrote) {
    // Each value is an awkward one: text with quotes, a line break and a backslash, the smallest
    // 64-bit number, an enum value without a name, and an empty list that must replace the default
    // 1, 2, 3.
    const JsonJar jar{"사탕 \"é\"\n\\", true,   0.1f, INT64_MIN,
                      {1.5f, -2},       {4, 5}, {},   {{Flavour::Sour, -7}, {Flavour{9}, 0}}};
    const Result<JsonJar> read = FromJson<JsonJar>(ToJson(jar), "jar.json", UnknownMembers::Refuse);
    ASSERT_TRUE(read) << read.Reason();
    EXPECT_EQ(*read, jar);
}

TEST(Json, KeepsDefaultsAndPassesOverWhatItDoesNotKnow) {
    // The text opens with a UTF-8 byte order mark. "Label" differs in case and so is unknown, the
    // "label" inside "new" must not leak out, and null leaves "jar" in place. In a list, null
    // still makes an element, with its defaults.
    const auto jar = FromJson<JsonJar>("\xEF\xBB\xBF"
                                       R"({"Label": "no", "new": [{"label": "no"}], "weight": 2,
        "label": null, "prices": [9], "sweets": [null, {"flavour": 1}]} )",
                                       "jar.json");
    ASSERT_TRUE(jar) << jar.Reason();
    EXPECT_EQ(*jar, (JsonJar{.weight = 2, .prices = {9}, .sweets = {{}, {Flavour::Sweet}}}));
}

TEST(Json, NamesTheLineAndMemberOfAMistake) {
    // Each reason is only a part of the message. 1e39 is valid JSON but beyond the largest float,
    // about 3.4e38. Paths count list elements from 0, lines from 1.
    const std::pair<std::string, const char*> cases[] = {
        {"", "jar.json:1: this is no JSON"},
        {"[]", "jar.json:1: this must be an object."},
        {"{}\n{}", "jar.json:2: this is no JSON"},
        {"{\n\"open\": true,\n}", "jar.json:3: this is no JSON"},
        {"{\"label\": \"\xFF\"}", "this is no JSON"},
        {"{\n\n\"open\": 1}", "jar.json:3: open: this must be true or false."},
        {R"({"sealed": 1.5})", "sealed: this must be a whole number."},
        {R"({"sealed": "1"})", "sealed: this must be a whole number."},
        {R"({"weight": 1e39})", "weight: 1e+39 is out of range."},
        {R"({"weight": 0e400})", "nan is out of range."},
        {R"({"size": [1, 2, 3]})", "size[2]: the list is too long."},
        {R"({"prices": {}})", "prices: this must be a list."},
        {R"({"place": {"z": 1}})", "place.z: there is no such member."},
        {R"({"sweets": [{}, {"count": 40000}]})", "sweets[1].count: 40000 is out of range."},
        {R"({"sweets": [{"flavour": "Suor"}]})", "Did you mean \"Sour\"?"},
        {R"({"lable": ""})", "lable: there is no such member. Did you mean \"label\"?"},
    };
    for (const auto& [text, reason] : cases) {
        EXPECT_THAT(FromJson<JsonJar>(text, "jar.json", UnknownMembers::Refuse).Reason(), testing::HasSubstr(reason));
    }
    // The brackets stand under an unknown member, so the limit on depth has to hold for values
    // that are merely skipped.
    EXPECT_THAT(FromJson<JsonJar>("{\"new\":" + std::string(100000, '['), "").Reason(), testing::HasSubstr("too deep"));
}

} // namespace
} // namespace engine
