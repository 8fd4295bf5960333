// What servers, patches and disks bring may be damaged. Each reader of that gets what it knows with random damage, and
// must answer without a crash or a hang. The seed is fixed; `./test fuzz` searches on from there. The same for tables
// stands in game/tables/csv/CsvMistakesTest.cpp.

#include "engine/core/Log.h"
#include "fuzz/Reader.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using namespace std::string_view_literals;

constexpr int kRounds = __has_feature(address_sanitizer) ? 2000 : 600;

class Fuzz : public EngineTest, public testing::WithParamInterface<fuzz::Reader> {
protected:
    size_t Below(size_t limit) { return limit == 0 ? 0 : mRandom.Next() % limit; }

    std::string Damaged(std::string bytes) {
        constexpr std::array kPieces{"\""sv, ","sv,  "|"sv, "\n"sv,  "\r"sv,       "{"sv,
                                     "}"sv,  "["sv,  "("sv, "<"sv,   "/>"sv,       "#"sv,
                                     "\\"sv, "\0"sv, "/"sv, "../"sv, "\xFF\xFE"sv, "\xFF\xFF\xFF\x7F"sv};
        for (size_t blows = 1 + Below(4); blows > 0; --blows) {
            const size_t at = Below(bytes.size());
            const std::string_view piece = kPieces[Below(kPieces.size())];
            switch (Below(7)) {
            case 0: bytes.replace(at, 1, 1, static_cast<char>(mRandom.Next())); break;
            case 1: bytes.replace(at, piece.size(), piece); break;
            case 2: bytes.insert(at, piece); break;
            case 3: bytes.erase(at, Below(20)); break;
            case 4: bytes.insert(at, bytes.substr(Below(bytes.size()), Below(200))); break;
            case 5: bytes = fuzz::WithAnotherWord(std::move(bytes), mRandom); break;
            default: bytes.resize(Below(4) == 0 ? at : bytes.size());
            }
        }
        return bytes;
    }

private:
    Random mRandom{7};
};

TEST_P(Fuzz, BearsDamage) {
    play::StartContent::Instance()->Start();
    const std::vector<std::string> examples = GetParam().examples();
    const LogListener silence([](LogLevel, std::string_view) {}, LogListener::Terminal::Silenced);
    for (int round = 0; round < kRounds; ++round) {
        const ProblemCollector problems;
        GetParam().read(Damaged(examples[Below(examples.size())]));
    }
}

INSTANTIATE_TEST_SUITE_P(Readers, Fuzz, testing::ValuesIn(fuzz::AllReaders()),
                         [](const auto& test) { return std::string(test.param.name); });

} // namespace
} // namespace engine
