/*
 * Shows a help row either as a film or as an endless slideshow. Show first clears what the
 * previous page left behind. A film row then hands its first file name to the video player, while
 * any other row makes a template below mStage for each file name and gives the slides found there
 * to Slideshow.
 */
#include "game/tutorial/help/HelpPage.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/video/VideoPlayer.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/help/HelpSlide.h"
#include "game/ui/util/UIExtension.h"
#include "game/video/MoviePlayerManager.h"

namespace game {
namespace {

constexpr int16_t kFilmPage = 1;

} // namespace

DESCRIBE(HelpPage) {
    FIELD(mDesc);
    FIELD(mStage);
    FIELD(mSkillVideo);
}

void HelpPage::Show(const TutorialPageTable& page) {
    // The running slideshow refers to slides that the next line destroys, so it has to stop first.
    StopAllRoutines();
    mStage->Object().DestroyChildren();
    SetText(mDesc, TextTables::GetText(page.desc));

    mSkillVideo->Close();
    if (page.type == kFilmPage) {
        if (!page.fileName.empty()) MoviePlayerManager::BundlePlayVideo(*mSkillVideo, page.fileName.front());
        return;
    }

    std::vector<Ref<HelpSlide>> slides;
    for (const std::string& name : page.fileName) {
        const auto* file = name.empty() ? nullptr : Instantiate<HelpSlides>("ui/help/" + name, &mStage->Object());
        if (!file) continue;
        for (HelpSlide* slide : file->Object().FindAllBelow<HelpSlide>(Inactive::Include)) {
            slide->Draw(*file, mStage->Size());
            slide->Object().SetActive(false);
            slides.emplace_back(slide);
        }
    }
    // Slideshow indexes the list at once and takes a remainder by its size, so it must not start
    // with an empty one.
    if (!slides.empty()) StartRoutine(Slideshow(std::move(slides)));
}

Routine HelpPage::Slideshow(std::vector<Ref<HelpSlide>> slides) {
    for (size_t shown = 0;; shown = (shown + 1) % slides.size()) {
        slides[shown]->Object().SetActive(true);
        co_await Seconds(slides[shown]->Seconds(), Time::Real);
        slides[shown]->Object().SetActive(false);
    }
}

} // namespace game
