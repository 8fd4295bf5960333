/*
 * Checks the line of text that FpsLogger shows: each step passes a frame time to Update, lets a
 * frame run and reads the first words shown.
 */
#include "game/frame/developer/FpsLogger.h"

#include "engine/text/ShownWords.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using FpsLoggerTest = EngineTest;

TEST_F(FpsLoggerTest, ShowsASmoothedRateAndWhatItsSourcesAdd) {
    FpsLogger logger;
    logger.AddSource([](std::string& line) { line += "connect:Close "; });
    const auto lineAfter = [&](float deltaTime) {
        logger.Update(deltaTime);
        Tick();
        return AllShownWords().at(0).text;
    };
    EXPECT_EQ(lineAfter(0), "0 fps \r\nconnect:Close");
    EXPECT_EQ(lineAfter(0.01f), "100 fps \r\nconnect:Close");
    // 50 fps means 0.02 s, a tenth of the way from 0.01 to 0.11.
    EXPECT_EQ(lineAfter(0.11f), "50 fps \r\nconnect:Close");
    EXPECT_EQ(lineAfter(-1), "50 fps \r\nconnect:Close");
}

} // namespace
} // namespace game
