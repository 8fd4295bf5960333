/*
 * Runs the gallery: Open() creates it, and Show() puts one page under the bar. Chosen names arrive
 * through ShowByName() and ShowChapter(), arrow keys through Update(), and both end in Turn(),
 * which plays a sound and calls Show(). mCurrent points into the table of AllPages(), and steps
 * are counted from it.
 */
#include "gallery/Gallery.h"

#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "gallery/NameRow.h"
#include "gallery/Pages.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"

namespace gallery {

using namespace engine;

DESCRIBE(Gallery) {
    FIELD(mBar);
    FIELD(mChapterNames);
    FIELD(mPageNames);
    FIELD(mPageHolder);
    FIELD(mSky);
    OPERATION(ShowByName);
    OPERATION(ShowChapter);
}

Gallery* Open(std::string_view pageName) {
    auto* gallery = Instantiate<Gallery>("gallery/gallery", &UIRoot::Get().Object());
    const Result<const Page*> page = FindPage(pageName);
    if (gallery) gallery->Show(page ? **page : AllPages().front());
    return gallery;
}

void Gallery::OnCreated() {
    FitScreen();
}

void Gallery::Show(const Page& page) {
    mCurrent = &page;
    // The old page, open windows and the indicator go first, so that nothing of them covers the
    // new page.
    mPageHolder->DestroyChildren();
    game::UIManager::Instance()->RemoveAllUI();
    game::UIIndicator::SetIndicator(false);
    Instantiate(page.templateName, mPageHolder.Get());

    std::vector<std::string_view> chapters;
    std::vector<std::string_view> pages;
    for (const Page& each : AllPages()) {
        // Only the last chapter is compared, so a chapter's pages must stand together in the
        // table.
        if (chapters.empty() || chapters.back() != each.chapter) chapters.push_back(each.chapter);
        if (each.chapter == page.chapter) pages.push_back(each.name);
    }
    mChapterNames->Show(chapters, page.chapter);
    mPageNames->Show(pages, page.name);
}

void Gallery::ShowByName(std::string_view name) {
    const Page& page = **FindPage(name);
    // Both pointers lie in one table, so their difference is the number of pages to turn.
    if (&page != mCurrent) Turn(static_cast<int>(&page - mCurrent));
}

void Gallery::ShowChapter(std::string_view chapter) {
    ShowByName(std::ranges::find(AllPages(), chapter, &Page::chapter)->name);
}

void Gallery::Turn(int pages) {
    const std::span<const Page> all = AllPages();
    Audio::Get().Play("ui/page");
    // Adding the size lets a step back wrap around: from the first of 24 pages, -1 gives (0 - 1 +
    // 24) % 24 = 23, the last.
    Show(all[(mCurrent - all.data() + pages + all.size()) % all.size()]);
}

void Gallery::Update() {
    const Input& input = Input::Get();
    if (input.IsTyping()) return;
    if (input.WentDown(Key::Right)) Turn(1);
    if (input.WentDown(Key::Left)) Turn(-1);
}

void Gallery::FitScreen() {
    mSky->Get<SpriteRenderer>().SetSize(Screen::Get().UISize());
}

} // namespace gallery
