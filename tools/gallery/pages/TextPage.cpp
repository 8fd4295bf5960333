#include "engine/core/Describe.h"
#include "engine/text/TextRenderer.h"
#include "engine/text/Unicode.h"
#include "engine/ui/TextField.h"

namespace gallery {

using namespace engine;

/// Counts the letters in its text field. A tap on a language writes its name there.
class TextPage : public Component {
    COMPONENT(TextPage, Component);

private:
    void OnFirstFrame() override {
        mField->onChange.Add(*this, [this] { Count(); });
        Count();
    }

    void Write(const std::string& words) {
        mField->SetText(words + " ");
        mField->Focus();
    }

    void Count() { mCount->SetText(fmt::format("{} / {}", CountLetters(mField->Text()), mField->Limit())); }

    Link<TextField> mField;
    Link<TextRenderer> mCount;
};

DESCRIBE(TextPage) {
    FIELD(mField);
    FIELD(mCount);
    OPERATION(Write);
}

} // namespace gallery
