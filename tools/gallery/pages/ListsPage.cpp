/*
 * Fills two list views through callbacks that receive an index and the object to show it on. The
 * cards come from a small table, while the ranking's rows are worked out from their index alone,
 * so 10,000 of them need no stored data. What must outlast a row, namely who has been waved at, is
 * kept in the page. A wave goes from the row's button to the page, which marks the index and
 * refreshes the ranking.
 */
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/frame/Format.h"
#include "game/ui/list/UIListView.h"

#include <bitset>

namespace gallery {

using namespace engine;
using namespace game;

namespace {

constexpr int kFriends = 10'000;
// An index from 0, so the row shows rank 4711.
constexpr int kMe = 4'710;

struct Place {
    std::string_view name;
    std::string_view sprite;
};

constexpr Place kPlaces[] = {
    {"Lumi's corner", "lumi"},       {"Gift attic", "icon_gift"},  {"Bram's bench", "bram"},
    {"Windy roof", "icon_pinwheel"}, {"Paint shed", "icon_brush"}, {"Rainbow room", "special_rainbow"},
    {"Workshop", "icon_hammer"},     {"Star window", "icon_star"},
};

constexpr std::string_view kFirstNames[] = {"Pip", "Mochi", "Juno", "Olive", "Tofu", "Hazel", "Momo"};
constexpr std::string_view kLastNames[] = {"Button", "Thimble", "Cotton", "Bobbin", "Patch"};
constexpr std::string_view kFaces[] = {"block_red",   "block_yellow", "block_blue",
                                       "block_green", "block_orange", "block_purple"};

// Wraps round the list, which must not be empty. Row 10 is "Olive Button": 10 % 7 = 3 and 10 % 5 =
// 0. As 7 and 5 share no factor, a name comes back only after 35 rows.
std::string_view InTurn(std::span<const std::string_view> words, int turn) {
    return words[static_cast<size_t>(turn) % words.size()];
}

} // namespace

/// Shrinks as it leaves the middle of its view.
class PlaceCard : public Component {
    COMPONENT(PlaceCard, Component);

public:
    void Show(int index) {
        mPicture->SetSprite(kPlaces[index].sprite);
        mName->SetText(kPlaces[index].name);
        mNumber->SetText(fmt::format("{} of {}", index + 1, std::size(kPlaces)));
    }

private:
    void LateUpdate() override {
        constexpr float kReach = 500;
        constexpr float kOuterScale = 0.84f;
        const float away = std::abs(Object().Position().x - mPanel->Outer()->ClipRegion().Center().x);
        // Full size in the middle, 0.92 at 250 units away, and 0.84 from 500 units on.
        Object().SetScale(Lerp(1.0f, kOuterScale, Clamp01(away / kReach)));
    }

    Link<Panel> mPanel;
    Link<Picture> mPicture;
    Link<Label> mName;
    Link<Label> mNumber;
};

DESCRIBE(PlaceCard) {
    FIELD(mPanel);
    FIELD(mPicture);
    FIELD(mName);
    FIELD(mNumber);
}

class RankRow : public Component {
    COMPONENT(RankRow, Component);

public:
    // Sets every part on each call, so that nothing stays from an index the row showed before.
    void Show(int index, bool waved, std::function<void()> onWave) {
        const bool me = index == kMe;
        mPlate->SetColor(me ? Color::Rgb(0xfff0a0) : kWhite);
        mRank->SetText(std::to_string(index + 1));
        mFace->SetSprite(InTurn(kFaces, index));
        mName->SetText(me ? "You" : fmt::format("{} {}", InTurn(kFirstNames, index), InTurn(kLastNames, index)));
        // Falls with the rank, from 70,000 in the first row to 7 in the last.
        mStars->SetText(Text::Format("{0:n0}", (kFriends - index) * 7));
        mWave->Object().SetActive(!me);
        mWave->SetInteractable(!waved);
        mWave->GetLabel()->SetText(waved ? "Sent" : "Wave");
        mOnWave = std::move(onWave);
    }

private:
    // The callback refreshes the ranking, which may call Show on this row and assign mOnWave while
    // the callback is still running. Moving it out first keeps it alive until it returns. It
    // leaves mOnWave empty, so Show has to supply a new one before the next wave.
    void Wave() { std::exchange(mOnWave, {})(); }

    Link<Picture> mPlate;
    Link<Label> mRank;
    Link<Picture> mFace;
    Link<Label> mName;
    Link<Label> mStars;
    Link<Button> mWave;
    std::function<void()> mOnWave;
};

DESCRIBE(RankRow) {
    FIELD(mPlate);
    FIELD(mRank);
    FIELD(mFace);
    FIELD(mName);
    FIELD(mStars);
    FIELD(mWave);
    OPERATION(Wave);
}

/// Pages that rest in the middle, and a ranking far too long to build whole.
class ListsPage : public Component {
    COMPONENT(ListsPage, Component);

private:
    void OnCreated() override {
        // Set before Init, so that any card Init fills already goes through it.
        mCards->OnUpdateItem = [](int index, SceneObject& card) { card.Get<PlaceCard>().Show(index); };
        mCards->Init(std::size(kPlaces));

        mRanking->OnUpdateItem = [this](int index, SceneObject& row) {
            row.Get<RankRow>().Show(index, mWaved[index], [this, index] { WaveTo(index); });
        };
        mRanking->Init(kFriends);
    }

    void WaveTo(int index) {
        mWaved[index] = true;
        mRanking->Refresh(KeepInBounds::No);
    }

    void SpringToFirst() { mRanking->SetFocus(0, 10); }
    // Starts two rows early, so that the player's row has neighbours above it.
    void JumpToMe() { mRanking->SetFocusImmediate(kMe - 2, CountFrom::Start); }
    void JumpToLast() { mRanking->SetFocusImmediate(0, CountFrom::End); }

    Link<UIListView> mCards;
    Link<UIListView> mRanking;
    std::bitset<kFriends> mWaved;
};

DESCRIBE(ListsPage) {
    FIELD(mCards);
    FIELD(mRanking);
    OPERATION(SpringToFirst);
    OPERATION(JumpToMe);
    OPERATION(JumpToLast);
}

} // namespace gallery
