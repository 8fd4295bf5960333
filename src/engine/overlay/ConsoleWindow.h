#pragma once

#include "engine/overlay/Console.h"
#include "engine/scene/Component.h"
#include "engine/text/LineEditor.h"

namespace engine {

/// A console on the overlay. While it is open it has the keyboard: Enter runs the line, Up and Down bring back
/// earlier ones, Tab goes through the keywords, and the back key closes it.
class ConsoleWindow : public Component {
public:
    Console& GetConsole() { return mConsole; }
    bool IsOpen() const { return mOpen; }
    void SetOpen(bool open) { mOpen = open; }

    void OnCreated() override;

private:
    void Show();
    void ShowOutput(float height);
    void ShowInputLine(float height);
    void Receive(const InputEvent& event);
    void Submit();
    void Recall(int step);
    void OfferNextKeyword();

    Console mConsole;
    bool mOpen = false;
    size_t mLinesSeen = 0;
    LineEditor mEditor;
    std::string mShownInput;
    std::vector<std::string> mHistory;
    int mRecalled = 0; ///< A place in the history; its size stands for the fresh line.
};

} // namespace engine
