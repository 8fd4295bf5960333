/*
 * Puts the chosen entry's caption on the button and tells the listeners, even when the choice
 * stays the same.
 */
#include "simulator/screens/ChoiceList.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"

namespace simulator {

DESCRIBE(ChoiceList) {
    FIELD(mCaption);
    OPERATION(Next);
}

void ChoiceList::Show(size_t entry) {
    if (mEntries.empty()) return;
    // Of 3 entries, index 3 wraps to 0, both after the last and for a value that Select can't
    // find.
    mChosen = entry % mEntries.size();
    mCaption->SetText(mEntries[mChosen].first);
    onChange.Tell();
}

} // namespace simulator
