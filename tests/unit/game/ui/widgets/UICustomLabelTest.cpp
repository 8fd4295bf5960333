/*
 * Checks when a label takes its text from the text table and when it keeps what it has. Speak
 * switches the language for the whole game, and the labels are expected to follow without being
 * touched by the test.
 */
#include "game/ui/widgets/UICustomLabel.h"

#include "engine/ui/Button.h"
#include "game/tables/LocailManager.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

class UICustomLabelTest : public WidgetTest {
protected:
    static void Speak(SystemLanguage language) {
        // The order matters: the table is read again for the new language before LoadFont
        // announces the change, or labels that answer the announcement would pick up the old
        // words.
        LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::ForThisRun);
        Tables().ReloadTextTable();
        LocailManager::Instance()->LoadFont(LocailManager::Announce::Yes);
    }

    static constexpr std::string_view kJustNow = R"(<UICustomLabel StringKey="1008013" mFontType="Description"/>)";
};

TEST_F(UICustomLabelTest, FollowsTheLanguageAlsoWhileHidden) {
    auto& label = Make<UICustomLabel>(kJustNow);
    const auto& authored = Make<UICustomLabel>(R"(<UICustomLabel text="Lumi"/>)");
    EXPECT_EQ(label.Text(), "Just now");
    EXPECT_EQ(label.Format().role, FontRole::Description);
    label.Object().SetActive(false);
    Speak(SystemLanguage::Japanese);
    EXPECT_EQ(label.Text(), "たった今");
    EXPECT_EQ(authored.Text(), "Lumi");
}

TEST_F(UICustomLabelTest, CatchesUpAndListensAgainAfterAStayInAPool) {
    auto& label = Make<UICustomLabel>(kJustNow);
    label.Object().EndLife();
    Speak(SystemLanguage::Japanese);
    // The label missed the switch while its life was ended, so it has to look the text up on
    // waking. The next Speak proves that it listens again.
    label.Object().SetActive(true);
    EXPECT_EQ(label.Text(), "たった今");
    Speak(SystemLanguage::English);
    EXPECT_EQ(label.Text(), "Just now");
}

TEST_F(UICustomLabelTest, WhatCodeHasWrittenSurvivesBeingHidden) {
    auto& label = Make<UICustomLabel>(kJustNow);
    label.SetText("3m ago");
    label.Object().SetActive(false);
    label.Object().SetActive(true);
    // Giving the label the key it already has must not bring the table's text back.
    label.SetStringKey(1008013);
    EXPECT_EQ(label.Text(), "3m ago");
}

TEST_F(UICustomLabelTest, AButtonOfTheKitTakesATextId) {
    const auto& button = Make<Button>(R"(<Button use="common/button_blue" text="?">
        <Label name="text" StringKey="100000078"/></Button>)");
    EXPECT_EQ(button.GetLabel()->Text(), "Cancel");
}

} // namespace
} // namespace game
