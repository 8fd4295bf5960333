#include "gallery/pages/tables/LineList.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Prefab.h"
#include "engine/text/TextRenderer.h"
#include "engine/text/Unicode.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"

namespace gallery {

using namespace engine;

class ListLine : public HitBox, public TouchListener {
    COMPONENT(ListLine, HitBox);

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
        mRemark->SetColor(isLit ? kWhiteInk : line.click && mMarksLinks ? kLink : kFaint);
        mName->SetText(line.name);
        ShowRemark(line.remark);
        mPicture->SetSprite(line.sprite);
        if (mPicture->GetSprite()) FitPicture();
    }

private:
    LineList& List() const { return *Object().FindAbove<LineList>(Inactive::Include); }

    void OnClick(const Touch&) override { List().Click(*this); }
    void OnWheel(float notches) override { List().ScrollBy(-3 * notches); }
    void OnDrag(const Touch& touch) override {
        List().ScrollBy(touch.delta.y / Screen::Get().PixelsPerUIUnit() / LineList::kLineHeight);
    }

    void ShowRemark(std::string remark) {
        std::ranges::replace(remark, '\n', ' ');
        mRemark->SetText(remark);
        for (size_t letters = CountLetters(remark); letters > 0 && mRemark->MeasuredSize().x > mRemarkWidth;) {
            mRemark->SetText(std::string(FirstLetters(remark, --letters)) + "...");
        }
    }

    /// It stands right behind the remark.
    void FitPicture() {
        constexpr float kSide = 52;
        mPicture->SetSize({});
        const Rect bounds = mPicture->LocalBounds();
        const float scale = kSide / std::max(bounds.Size().x, bounds.Size().y);
        const Vec2 middle = mRemark->Object().Position() + Vec2{mRemark->MeasuredSize().x + kSide, 0};
        mPicture->Object().SetScale(scale);
        mPicture->Object().SetPosition(middle - (bounds.min + bounds.max) * (scale / 2));
    }

    Link<SpriteRenderer> mPlate;
    Link<TextRenderer> mName;
    Link<TextRenderer> mRemark;
    Link<SpriteRenderer> mPicture;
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

DESCRIBE(LineList) {
    type.Field("line", &LineList::mLineTemplate);
    type.Field("lines", &LineList::mShownCount);
    FIELD(mThumb);
}

void LineList::OnCreated() {
    for (int i = 0; i < mShownCount && mLineTemplate; ++i) {
        ListLine* line = Instantiate<ListLine>(*mLineTemplate, &Object());
        if (!line) return;
        line->Object().SetPosition({0, -kLineHeight * static_cast<float>(i)});
        mShown.emplace_back(line);
    }
}

void LineList::Show(std::vector<Line> lines, std::optional<size_t> lit) {
    mLines = std::move(lines);
    mLit = lit;
    if (!lit) mScroll = 0;
    else if (*lit < First() || *lit >= First() + mShown.size())
        mScroll = static_cast<float>(*lit) - static_cast<float>(mShownCount) / 2;
    ScrollBy(0);
}

void LineList::ScrollBy(float lines) {
    const auto hidden = static_cast<float>(mLines.size() - std::min(mLines.size(), mShown.size()));
    mScroll = std::clamp(mScroll + lines, 0.0f, hidden);
    Refresh();

    mThumb->SetEnabled(hidden > 0);
    if (hidden == 0) return;
    const float track = kLineHeight * static_cast<float>(mShownCount);
    const float length =
        std::max(kLineHeight, track * static_cast<float>(mShownCount) / static_cast<float>(mLines.size()));
    mThumb->SetSize({mThumb->Size().x, length});
    mThumb->Object().SetPosition(
        {mThumb->Object().Position().x, (kLineHeight - length) / 2 - (track - length) * mScroll / hidden});
}

void LineList::Refresh() {
    using enum ListLine::Look;
    for (size_t index = First(); const Link<ListLine>& shown : mShown) {
        shown->Object().SetActive(index < mLines.size());
        if (index < mLines.size()) shown->Show(mLines[index], index == mLit ? Lit : index % 2 == 1 ? Striped : Plain);
        ++index;
    }
}

void LineList::Click(const ListLine& line) const {
    const auto place = std::ranges::find(mShown, &line, &Link<ListLine>::Get) - mShown.begin();
    // A copy, since the click may replace the lines.
    if (const std::function<void()> click = mLines[First() + place].click) click();
}

} // namespace gallery
