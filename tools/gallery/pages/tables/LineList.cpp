/*
 * Fills a scrolling list with lines and lights one of them. LineList keeps the lines, and its
 * OnUpdateItem handler passes the line at an item's index to the ListLine on that item, which
 * draws it. Show therefore stores the new lines before it has the items refilled, and scrolls
 * last.
 */
#include "gallery/pages/tables/LineList.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace gallery {

using namespace engine;

// One item of the list. It can be filled again with another line, so Show sets texts, colours,
// picture and click anew whatever was there before.
class ListLine : public Button {
    COMPONENT(ListLine, Button);

public:
    enum class Look { Plain, Striped, Lit };

    void Show(const LineList::Line& line, Look look) {
        constexpr Color kInk = Color::Rgb(0x4b3450);
        constexpr Color kFaint = Color::Rgb(0x8a6a5c);
        constexpr Color kLink = Color::Rgb(0x8248d8);
        constexpr Color kWhiteInk = Color::Rgb(0xffffff);
        const bool isLit = look == Look::Lit;
        mPlate->SetEnabled(look != Look::Plain);
        mPlate->SetColor(isLit ? kLink : Color::Rgb(0xf8e7c8));
        mName->SetColor(isLit ? kWhiteInk : kInk);
        // White on a lit line; otherwise the link colour needs both something to click and a
        // template that marks links.
        mRemark->SetColor(isLit ? kWhiteInk : line.click && mMarksLinks ? kLink : kFaint);
        mName->SetText(line.name);
        ShowRemark(line.remark);
        mPicture->SetSprite(line.sprite);
        // Must follow ShowRemark, as it measures the shortened text. A remark printed 80 wide and
        // a picture 20 wide put the picture 100 to the right of the remark's position.
        mPicture->Object().SetPosition(mRemark->Object().Position() +
                                       Vec2{mRemark->PrintedSize().x + mPicture->Size().x, 0});
        onClick.Set(*this, line.click);
    }

private:
    void ShowRemark(std::string remark) {
        std::ranges::replace(remark, '\n', ' ');
        mRemark->SetText(remark);
        // Drops one letter at a time until the text fits with its dots: "Marmalade" becomes
        // "Marmalad...", then "Marmala...". Counting letters instead of bytes keeps letters of
        // several bytes whole.
        for (size_t letters = CountLetters(remark); letters > 0 && mRemark->PrintedSize().x > mRemarkWidth;) {
            mRemark->SetText(std::string(FirstLetters(remark, --letters)) + "...");
        }
    }

    Link<Picture> mPlate;
    Link<Label> mName;
    Link<Label> mRemark;
    Link<Picture> mPicture;
    float mRemarkWidth = 0;
    bool mMarksLinks = false;
};

DESCRIBE(ListLine) {
    FIELD(mPlate);
    FIELD(mName);
    FIELD(mRemark);
    FIELD(mPicture);
    type.Field("remarkWidth", &ListLine::mRemarkWidth);
    type.Field("marksLinks", &ListLine::mMarksLinks);
}

DESCRIBE(LineList) {}

void LineList::OnCreated() {
    // With no lit line mLit is empty and equals no index, so the stripes alone remain.
    OnUpdateItem = [this](size_t index, SceneObject& item) {
        using enum ListLine::Look;
        item.Get<ListLine>().Show(mLines[index], index == mLit ? Lit : index % 2 == 1 ? Striped : Plain);
    };
    Init(0);
}

void LineList::Show(std::vector<Line> lines, std::optional<size_t> lit) {
    mLines = std::move(lines);
    mLit = lit;
    SetItemCount(static_cast<int>(mLines.size()), game::Refill::Now);
    const int index = static_cast<int>(lit.value_or(0));
    if (!lit) ScrollFirstItemMovePos();
    else if (!IsInSight(index)) SetFocusImmediate(index - RowCount() / 3, game::CountFrom::Start);
}

bool LineList::IsInSight(int index) const {
    return GetScrollView()->View().Contains(GetIndexPos(index));
}

} // namespace gallery
