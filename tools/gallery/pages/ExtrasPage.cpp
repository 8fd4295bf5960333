/*
 * Puts game widgets and effects on one page: item slots with a marker on the chosen one, badge
 * buttons, a counted progress bar, pooled effects and a language switch. Creation remembers the
 * current language, builds the slots and adds the effect pools; from then on clicks on slots and
 * the operations in the description drive the page. Turning the language changes the shared locale
 * manager, so deactivation puts the remembered language back.
 */
#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Toggle.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/frame/Motion.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/ObjectHelpers.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/widgets/UICustomLabel.h"
#include "game/ui/widgets/UIProgressBarWithCount.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace gallery {

using namespace game;

namespace {

constexpr int kChoiceSound = 20003;
constexpr int kFullProgress = 10;
// In the order of kLanguages, because TurnLanguage uses one index for both.
constexpr std::array<std::string_view, kLanguages.size()> kLanguageNames{"English",  "한국어",  "日本語",   "简体中文",
                                                                         "繁體中文", "Español", "Português"};

// LanguageOf has to return a reference into kLanguages itself, since the place is a pointer
// difference; a copy would make it meaningless.
size_t PlaceOf(SystemLanguage type) {
    return &LanguageOf(type) - kLanguages.data();
}

// Does nothing when the language is already in force, as with TurnLanguage(0) at creation. Neither
// the table reload nor the font load is told the language, so ChangeLanguage comes first.
void Speak(SystemLanguage type) {
    LocailManager* locale = LocailManager::Instance();
    if (!locale || locale->GetLanguageCode() == type) return;
    locale->ChangeLanguage(type, LocailManager::Choice::ForThisRun);
    GameTableManager::Instance()->ReloadTextTable();
    locale->LoadFont(LocailManager::Announce::Yes);
}

} // namespace

/// The widgets that the game adds to the toolkit, and its effects.
class ExtrasPage : public Component {
    COMPONENT(ExtrasPage, Component);

private:
    void OnCreated() override {
        mPlayersLanguage = LocailManager::Instance()->GetLanguageCode();
        TurnLanguage(0);
        MakeSlots();
        mProgress->Init(mShown, kFullProgress);
        for (const int effect : mEffects) EffectManager::Instance()->AddPool(effect, &Object());
    }

    void OnDeactivated() override {
        // Speak gets its managers through Instance(), so this asks first whether they may be made.
        if (MayMakeManagers()) Speak(mPlayersLanguage);
    }

    void Read(int badge) { mBadges[badge]->SetAlarm(false); }

    void BringNews() {
        for (const auto& badge : mBadges) badge->SetAlarm(true);
    }

    void SwitchConnection() {
        for (const auto& badge : mBadges) badge->SetOffline(!mOnline->IsOn());
    }

    void MakeSlots() {
        for (const int item : mItems) {
            UIStandardItem* slot = UIUtils::CreateItem(mSlots->Object());
            if (!slot) return;
            slot->SetItem(item);
            slot->Object().Add<HitBox>();
            // The click comes after the loop has ended, so the item is captured by value and the
            // slot by its own address.
            SetOnClickEvent(slot->Object(), *this, [this, item, object = &slot->Object()] {
                SoundManager::PlaySound(kChoiceSound);
                motion::Swell(*object->Children().At(0));
                Choose(*object, item);
            });
        }
        // Choose copies a slot's world position to the marker, so the grid is laid out first.
        mSlots->Reposition();
        if (!mItems.empty()) Choose(*mSlots->Object().Children().At(0), mItems.front());
    }

    void Choose(const SceneObject& slot, int item) {
        const RowRef<ItemTable> row = TableStore::GetData<ItemTable>(item);
        mChosen->SetWorldPosition(slot.WorldPosition());
        mItemName->SetStringKey(row->name);
        mItemDescription->SetStringKey(row->desc);
    }

    void TurnLanguage(int step) {
        const size_t now = PlaceOf(LocailManager::Instance()->GetLanguageCode());
        // Adding the size keeps a backward step from falling below zero: with seven languages,
        // step -1 from place 0 gives (0 + 7 - 1) % 7 = 6, and step 1 from place 6 gives 0.
        const size_t next = (now + kLanguages.size() + step) % kLanguages.size();
        Speak(kLanguages[next].type);
        mLanguageName->SetText(kLanguageNames[next]);
    }

    void ShowEffect(int index) {
        SceneObject* effect = EffectManager::Instance()->GetPoolOrInstanceObject(index, &Object());
        if (effect && Button::Current()) effect->SetWorldPosition(Button::Current()->Object().WorldPosition());
        VibrationManager::TriggerLightImpact();
        // Runs from 1 to 10 and never shows 0: 4 becomes 5, and 10 becomes 10 % 10 + 1 = 1.
        mShown = mShown % kFullProgress + 1;
        mProgress->Set(mShown, Notify::No);
    }

    std::vector<int> mItems;
    std::vector<int> mEffects;
    std::vector<Link<UICustomBadgeButton>> mBadges;
    Link<Toggle> mOnline;
    Link<Grid> mSlots;
    Link<SceneObject> mChosen;
    Link<UICustomLabel> mItemName;
    Link<UICustomLabel> mItemDescription;
    Link<Label> mLanguageName;
    Link<UIChangeProgressBar> mProgress;

    SystemLanguage mPlayersLanguage = SystemLanguage::English;
    int mShown = 4;
};

DESCRIBE(ExtrasPage) {
    type.Field("items", &ExtrasPage::mItems);
    type.Field("effects", &ExtrasPage::mEffects);
    FIELD(mBadges);
    FIELD(mOnline);
    FIELD(mSlots);
    FIELD(mChosen);
    FIELD(mItemName);
    FIELD(mItemDescription);
    FIELD(mLanguageName);
    FIELD(mProgress);
    OPERATION(Read);
    OPERATION(BringNews);
    OPERATION(SwitchConnection);
    OPERATION(TurnLanguage);
    OPERATION(ShowEffect);
}

} // namespace gallery
