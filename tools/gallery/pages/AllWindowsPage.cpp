/*
 * Pairs the table of windows with the register of samples and shows the result as a list of
 * buttons. OnCreated builds the lines once, Fill dresses a row whenever the list view asks for it,
 * and Update switches between the list and the way back.
 */
#include "engine/core/Describe.h"
#include "gallery/WindowSamples.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIResource.h"

namespace gallery {

using namespace game;

/// Lists every window of the register with its samples; a tap opens one. The list steps aside while a window shows.
class AllWindowsPage : public Component {
    COMPONENT(AllWindowsPage, Component);

private:
    struct Line {
        UIResource::Entry entry;
        const WindowSample* sample; ///< Null for a window that is still to come.
    };

    void OnCreated() override {
        for (const UIResource::Entry& entry : UIResource::Entries()) {
            const std::vector<const WindowSample*> samples = WindowSamples::Of(entry.className);
            for (const WindowSample* sample : samples) mLines.push_back({entry, sample});
            if (samples.empty()) mLines.push_back({entry, nullptr});
        }
        // Lines with a sample come first; within both groups the order of the table stays.
        std::ranges::stable_partition(mLines, [](const Line& line) { return line.sample != nullptr; });
        mList->OnUpdateItem = [this](int index, SceneObject& row) { Fill(row.Get<Button>(), mLines[index]); };
        // The lines must be complete and in their final order by now, since the view gets their
        // number here and Fill finds them by index.
        mList->Init(static_cast<int>(mLines.size()));
    }

    void Update() override {
        // The test accepts any window, so this asks whether there is one at all.
        const bool showsWindow = UIManager::Instance()->FindTopUI([](UIBaseWindow&) { return true; });
        mSheet->SetActive(!showsWindow);
        mWayBack->SetActive(showsWindow);
    }

    void OnDeactivated() override {
        if (!Engine::Get().IsEnding()) Clear();
    }

    void Fill(Button& row, const Line& line) {
        const std::string title = line.sample ? line.sample->Title() : std::string(line.entry.className);
        row.GetLabel()->SetText(fmt::format("{}  {}", line.entry.id, title));
        // A line without a sample can't be tapped, which is why the click handler uses the pointer
        // unchecked.
        row.SetInteractable(line.sample);
        OnClickEvent(row, *this, [sample = line.sample] {
            // Goes first, because a sample's open counts on a new player and no other window.
            ClearSample();
            sample->open();
        });
    }

    void Clear() { ClearSample(); }

    Link<SceneObject> mSheet;
    Link<UIListView> mList;
    Link<SceneObject> mWayBack;
    std::vector<Line> mLines;
};

DESCRIBE(AllWindowsPage) {
    FIELD(mSheet);
    FIELD(mList);
    FIELD(mWayBack);
    OPERATION(Clear);
}

} // namespace gallery
