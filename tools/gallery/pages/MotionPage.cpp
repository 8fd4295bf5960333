/*
 * Shows motion helpers at work on a page: curve cards that play in turn, a dancer driven by an
 * animator, an exploding bomb, a row of blocks and coins that fly to a purse. Activation starts
 * the cards and the row; the rest waits for operations. Longer effects are chained with Then or
 * spread over time by a routine. Gold is kept twice, as the true total and as the number on the
 * label, so that counting can lag behind.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Clone.h"
#include "engine/text/TextRenderer.h"
#include "gallery/pages/CurveCard.h"
#include "game/frame/Motion.h"

namespace gallery {

using namespace engine;
namespace motion = game::motion;

/// The game's curves on blocks, an animation controller with states and events, trails, particles and a shake.
class MotionPage : public Component {
    COMPONENT(MotionPage, Component);

private:
    void OnActivated() override {
        StartRoutine(PlayCardsInTurn());
        ShowRow();
    }

    Routine PlayCardsInTurn() {
        co_await Seconds(1.5f);
        // The condition also keeps the remainder below from dividing by zero when there are no
        // cards.
        for (size_t turn = 0; !mCards.empty(); ++turn) {
            mCards[turn % mCards.size()]->Play();
            co_await Seconds(0.8f);
        }
    }

    void Hop() { mLumi->SetTrigger("Hop"); }
    // The animator's flag is read as a number, where 0 means not dancing.
    void ToggleDance() { mLumi->SetBool("dancing", mLumi->GetInteger("dancing") == 0); }

    // Her animation calls the next four.

    void ShowState() {
        for (SceneObject& chip : mChips->Children()) {
            // A chip's name does double duty as the animator state it stands for and as its label,
            // so the two must match.
            const bool lit = mLumi->IsIn(chip.Name());
            auto& text = *chip.FindBelow<TextRenderer>(Inactive::Include);
            text.SetText(chip.Name());
            text.SetColor(lit ? kWhite : Color::Rgb(0x8a6a5c));
            chip.Get<SpriteRenderer>().SetColor(Color::Rgb(lit ? 0x8248d8 : 0xf5dcb6));
            if (lit) motion::Land(chip);
        }
    }

    void RaiseDust() { Play(*mDust, "Event: dust rises."); }
    void ThrowConfetti() { Play(*mConfetti, "Event: confetti flies."); }
    void PlaySound(std::string_view sound) { Audio::Get().Play(sound); }

    void Play(ParticleSystem& particles, std::string_view news) {
        particles.Play();
        mLastEvent->SetText(news);
    }

    void Explode() {
        motion::Pop(*mBomb).Then([this] {
            // Hidden at once, because the tween waits 0.6 s before it grows the bomb back over 0.3
            // s.
            mBomb->SetScale(0);
            TweenScale(*mBomb, {1, 1}, 0.3f).After(0.6f).With(Ease::BackOut);
            mBlast->Play();
            PlaySound("play/bomb_big");
            ShakeCamera(motion::kGreatestShake);
        });
    }

    // Takes the shake by value, so scaling it leaves the caller's constant alone. Only cameras
    // that draw this object's layer are shaken.
    void ShakeCamera(Shake shake) const {
        shake.strength *= Object().WorldScale().x; // The cameras stand in the world, not among UI units.
        for (Camera* camera : Camera::All()) {
            if (camera->Layers().Has(Object().GetLayer())) TweenShake(camera->Object(), shake);
        }
    }

    void ShowRow() {
        int index = 0;
        for (SceneObject& block : mRow->Children()) motion::Appear(block, index++, mRow->Children().Count());
    }

    void Reward() {
        motion::Swell(*mGift);
        StartRoutine(SendCoins());
    }

    // Sends five coins, 0.08 s apart, worth 250 together. Each pays in when it lands, not when it
    // leaves, so AddGold may be called while an earlier count is still running.
    Routine SendCoins() {
        constexpr int kCoins = 5;
        constexpr int kWorth = 50;
        for (int i = 0; i < kCoins; ++i) {
            SceneObject& coin = Clone(*mCoin, mCoin->Parent(), [](SceneObject& copy) { copy.SetActive(true); });
            // The capture refers to the clone itself, not to the loop's variable, so it holds
            // after the loop has moved on.
            motion::FlyTo(coin, *mPurse).Then([this, &coin] {
                coin.Destroy();
                PlaySound("ui/coin");
                AddGold(kWorth);
            });
            co_await Seconds(0.08f);
        }
    }

    void AddGold(int amount) {
        mGold += amount;
        // Two counts must not write to the same label. The new one starts from the number now
        // shown: if 20 of 50 is on the label when the next coin lands, it runs from 20 to 100
        // without a jump.
        mCounting.Kill();
        mCounting = motion::CountUp(mGoldText->Object(), mGoldShown, mGold, [this](int gold) {
            mGoldShown = gold;
            mGoldText->SetText(std::to_string(gold));
        });
    }

    std::vector<Link<CurveCard>> mCards;
    Link<Animator> mLumi;
    Link<ParticleSystem> mDust;
    Link<ParticleSystem> mConfetti;
    Link<SceneObject> mChips;
    Link<TextRenderer> mLastEvent;
    Link<SceneObject> mBomb;
    Link<ParticleSystem> mBlast;
    Link<SceneObject> mRow;
    Link<SceneObject> mGift;
    Link<SceneObject> mCoin;
    Link<SceneObject> mPurse;
    Link<TextRenderer> mGoldText;

    int mGold = 0;
    int mGoldShown = 0;
    Tween mCounting;
};

DESCRIBE(MotionPage) {
    FIELD(mCards);
    FIELD(mLumi);
    FIELD(mDust);
    FIELD(mConfetti);
    FIELD(mChips);
    FIELD(mLastEvent);
    FIELD(mBomb);
    FIELD(mBlast);
    FIELD(mRow);
    FIELD(mGift);
    FIELD(mCoin);
    FIELD(mPurse);
    FIELD(mGoldText);
    OPERATION(Hop);
    OPERATION(ToggleDance);
    OPERATION(ShowState);
    OPERATION(RaiseDust);
    OPERATION(ThrowConfetti);
    OPERATION(PlaySound);
    OPERATION(Explode);
    OPERATION(ShowRow);
    OPERATION(Reward);
}

} // namespace gallery
