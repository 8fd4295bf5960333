#pragma once

#include "engine/scene/SceneObject.h"

#include <string_view>

namespace gallery {

struct Page;

/// Shows one page at a time under a bar of their names.
class Gallery : public engine::Component {
    COMPONENT(Gallery, Component);

public:
    void Show(const Page& page);
    const Page& CurrentPage() const { return *mCurrent; }
    engine::SceneObject& Bar() const { return *mBar; }

private:
    void OnCreated() override;
    void Update() override;
    void BeforeDraw() override { FitScreen(); }

    void ShowByName(std::string_view name);
    void ShowChapter(std::string_view chapter);
    void Turn(int pages);
    void FitScreen();

    engine::Link<engine::SceneObject> mBar;
    engine::Link<class NameRow> mChapterNames;
    engine::Link<class NameRow> mPageNames;
    engine::Link<engine::SceneObject> mPageHolder;
    engine::Link<engine::SceneObject> mSky;

    const Page* mCurrent = nullptr;
};

/// Puts the gallery into the world; an unknown name opens its first page.
Gallery* Open(std::string_view pageName);

} // namespace gallery
