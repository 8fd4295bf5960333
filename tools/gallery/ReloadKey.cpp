/*
 * Rereads the content while the gallery runs and reports its mistakes. Two triggers lead to the
 * same Reload: the key, asked for in each Update, and a routine that compares the newest edit time
 * of the templates twice a second. Reload loads and checks the content, shows the current page
 * again, and ends in either a short note or a panel that stays until Dismiss.
 */
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/device/Input.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "gallery/Gallery.h"
#include "game/packages/Folders.h"
#include "inspect/ContentCheck.h"
#include "play/StartContent.h"

#include <ranges>

namespace gallery {

using namespace engine;

namespace {

// One time stands for both folders, so the caller can't tell which file changed. Without a single
// template it is the lowest time there is.
std::filesystem::file_time_type NewestTemplateEdit() {
    namespace fs = std::filesystem;
    auto newest = fs::file_time_type::min();
    for (const char* folder : {"content/templates", "content/builtin/templates"}) {
        // With an error code nothing here throws: a folder that can't be read ends its loop, and a
        // file that has just vanished yields the lowest time, which std::max passes over.
        std::error_code gone; // An editor may be replacing a file just now.
        for (fs::recursive_directory_iterator file(game::ProjectFolder() / folder, gone), end; file != end;
             file.increment(gone)) {
            const Path ending = file->path().extension();
            if (ending == ".prefab" || ending == ".anim") newest = std::max(newest, file->last_write_time(gone));
        }
    }
    return newest;
}

} // namespace

/// F5 reads the content anew, opens the page again, and shows what is wrong until it is tapped.
/// In a window, saving a template does the same.
class ReloadKey : public Component {
    COMPONENT(ReloadKey, Component);

private:
    void OnActivated() override {
        if (Graphics::HasWindow()) StartRoutine(WatchTemplates());
    }

    void Update() override {
        if (Input::Get().WentDown(Key::Reload)) Reload();
    }

    Routine WatchTemplates() {
        // The first reading is only the mark to compare with, so starting the routine reloads
        // nothing.
        for (auto known = NewestTemplateEdit();;) {
            co_await Seconds(0.5f, Time::Real);
            const auto newest = NewestTemplateEdit();
            // The new time is stored before Reload runs, so one edit reloads once. Any difference
            // counts, even an older time, as when the newest file was deleted.
            if (std::exchange(known, newest) != newest) Reload();
        }
    }

    void Reload() {
        // The check says all that loading says, and more.
        const ProblemCollector saidTwice;
        play::StartContent::Instance()->Reload();
        const std::vector<Problem> problems = inspect::CheckContent();
        Gallery& gallery = *Object().FindAbove<Gallery>(Inactive::Skip);
        gallery.Show(gallery.CurrentPage());

        // A note from a reload less than 1.2 seconds ago would otherwise hide the new one too
        // early. A stopped routine no longer hides its own note, so the next line does.
        mSaying.Stop();
        mAllWell->SetActive(false);
        mMistakes->SetActive(!problems.empty());
        if (problems.empty()) mSaying = StartRoutine(SayAllIsWell());
        else ShowMistakes(problems);
    }

    Routine SayAllIsWell() {
        mAllWell->SetActive(true);
        co_await Seconds(1.2f, Time::Real);
        mAllWell->SetActive(false);
    }

    void ShowMistakes(const std::vector<Problem>& problems) {
        constexpr size_t kMostShown = 8;
        constexpr float kAbove = 170;
        constexpr float kBelow = 90;
        std::string lines;
        // The log gets every problem, the panel the first eight: of ten, two are found in the
        // terminal only.
        for (const Problem& problem : problems) Log(LogLevel::Warning, problem.ToString());
        for (const Problem& problem : problems | std::views::take(kMostShown)) lines += problem.ToString() + "\n\n";
        if (problems.size() > kMostShown) lines += "The terminal lists the others.";
        mTitle->SetText(problems.size() == 1 ? "1 mistake" : fmt::format("{} mistakes", problems.size()));
        mList->SetText(Trim(lines));

        auto& panel = mMistakes->Get<SpriteRenderer>();
        // Measured after SetText, as the height follows from the new text. Text 340 high makes a
        // panel of 170 + 340 + 90 = 600, and the title's parent moves to 300.
        const float height = kAbove + mList->MeasuredSize().y + kBelow;
        panel.SetSize({panel.Size().x, height});
        mTitle->Object().Parent()->SetPosition({0, height / 2});
    }

    void Dismiss() { mMistakes->SetActive(false); }

    Link<SceneObject> mAllWell;
    Link<SceneObject> mMistakes;
    Link<TextRenderer> mTitle;
    Link<TextRenderer> mList;
    RoutineHandle mSaying;
};

DESCRIBE(ReloadKey) {
    FIELD(mAllWell);
    FIELD(mMistakes);
    FIELD(mTitle);
    FIELD(mList);
    OPERATION(Dismiss);
}

} // namespace gallery
