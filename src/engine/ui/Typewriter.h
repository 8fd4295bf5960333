#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Listeners.h"

namespace engine {

/// Lets the letters of its object's label appear one by one, in real time, from when it begins to run.
class Typewriter : public Component {
    COMPONENT(Typewriter, Component); // Fields: speed. Operations: Restart, Finish.

public:
    bool IsTyping() const { return mTyping; }
    /// Hides the label's text and begins to type it. Call it after setting a new text.
    void Restart();
    /// Shows all at once, and tells of that inside this call, if it is typing.
    void Finish();

    Listeners<> onFinished;

protected:
    void OnActivated() override { Restart(); }
    void OnDeactivated() override;
    void Update() override;
    void CheckTemplate(std::vector<std::string>& complaints) const override;

private:
    void ShowLetters(size_t count) const;

    float mSpeed = 30; ///< Letters a second.
    bool mTyping = false;
    float mLetters = 0;
};

} // namespace engine
