/*
 * Takes pictures of gallery pages by running a fresh session for each page and screen shape, one
 * after the other. `GallerySheet` lays them out with three pages, so nine pictures, in a row, and
 * the first failure ends the whole sheet.
 */
#include "play/GallerySheet.h"

#include "engine/scene/World.h"
#include "gallery/Gallery.h"
#include "gallery/Pages.h"
#include "play/Session.h"
#include "script/Player.h"

namespace play {

Result<std::vector<Image>> PicturesOfPage(std::string_view page, int height, uint64_t seed, PageBar bar) {
    constexpr float kSecondsToSettle = 2.5f;
    std::vector<Image> pictures;
    for (const ScreenShape& shape : kScreenShapes) {
        Options options = Options::ForGallery(page, shape.width / 2, shape.height / 2);
        options.seed = seed;
        const Session session(options);
        // Set before the wait, so that the page settles with its bar shown or hidden.
        World::Get().FindFirst<gallery::Gallery>(Inactive::Skip)->Bar().SetActive(bar == PageBar::Shown);
        player::Wait(kSecondsToSettle);
        const Result<Image> picture = player::TakePicture();
        if (!picture) return picture.Why();
        // Multiplies before it divides, to keep the shape in whole numbers: at height 640 the
        // phone becomes 360 wide, the long one 295, the tablet 480.
        pictures.push_back(picture->Resized(shape.width * height / shape.height, height));
    }
    return pictures;
}

Result<Image> GallerySheet(uint64_t seed) {
    constexpr int kPictureHeight = 640;
    constexpr size_t kPagesInRow = 3;
    std::vector<std::vector<Image>> rows;
    for (size_t index = 0; const gallery::Page& page : gallery::AllPages()) {
        const Result<std::vector<Image>> pictures = PicturesOfPage(page.name, kPictureHeight, seed, PageBar::Shown);
        if (!pictures) return pictures.Why();
        // Pages 0, 3, 6 and so on open a new row, so `rows.back()` exists from the first page on.
        if (index++ % kPagesInRow == 0) rows.emplace_back();
        rows.back().insert(rows.back().end(), pictures->begin(), pictures->end());
    }
    return player::Sheet(rows);
}

} // namespace play
