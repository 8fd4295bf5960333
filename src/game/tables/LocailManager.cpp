/*
 * Settles the language of the run, passes its country code to the tables, and fills the engine's
 * three font roles from the language's row in the font table. A change of language touches neither
 * texts nor fonts by itself, so loading them has to follow it. The stored setting is separate from
 * mLanguageType, so a language can be used without being remembered.
 */
#include "game/tables/LocailManager.h"

#include "engine/device/Device.h"
#include "engine/text/Fonts.h"
#include "game/frame/DLogger.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/UIEvent.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TextRows.h"

namespace game {
namespace {

void SetRole(FontRole role, std::string_view fontName) {
    std::vector<std::string> names;
    // A font that can't be loaded leaves the role with an empty list, not with its former names.
    if (const Asset<Font> font = LocailManager::LoadFont(fontName)) names.emplace_back(font->Name());
    Fonts::Get().SetRole(role, std::move(names));
}

} // namespace

void LocailManager::Initialize() {
    const SystemLanguage chosen = GetPrefsLanguageType();
    const bool hasChosen = chosen != SystemLanguage::Unknown;
    // The device's language isn't stored, so the next start asks the device again until the player
    // has chosen.
    ChangeLanguage(hasChosen ? chosen : GetLanguage(), Choice::ForThisRun);
    DLogger::Log(hasChosen ? "found prefs language type [{0}]."
                           : "not found prefs language type setting from native [{0}].",
                 mLanguageType);
}

void LocailManager::ChangeLanguage(SystemLanguage type, Choice choice) {
    mLanguageType = type;
    if (choice == Choice::Remember) SetPrefsLanguageType(type);
    // Comes after mLanguageType is set, because GetCountryCode reads it.
    GameTableManager::Instance()->SetCountryCode(GetCountryCode());
}

SystemLanguage LocailManager::GetLanguage() {
    return NearestLanguage(Device::Get().Facts().language);
}

SystemLanguage LocailManager::GetPrefsLanguageType() {
    return SystemLanguage{
        LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_SETTING_LANGUAGE_TYPE, static_cast<int>(SystemLanguage::Unknown))};
}

void LocailManager::SetPrefsLanguageType(SystemLanguage type) {
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_LANGUAGE_TYPE, static_cast<int>(type));
}

// Each step needs the one before: the font rows come from the opened packages, and LoadFont takes
// the names of the fonts from those rows.
void LocailManager::LoadResourceFont() {
    AssetBundleManager::Instance()->LoadFileAssetBundle("tables");
    AssetBundleManager::Instance()->LoadFileAssetBundle("fonts");
    GameTableManager::Instance()->LoadLocalilFontTable();
    LoadFont(Announce::Yes);
}

void LocailManager::LoadFont(Announce announce) {
    // The row number comes from kLanguages: Japanese reads row 2. A type that isn't listed,
    // Unknown included, gets English's row 3.
    const auto row = TableStore::GetData<ResourceFontTable>(LanguageOf(mLanguageType).fontRow);
    SetRole(FontRole::Title, row->font_label);
    SetRole(FontRole::Description, row->font);
    SetRole(FontRole::Number, row->font_num);
    // Opening one takes half a frame: now, and not when a finger opens the first window that needs it.
    for (const FontRole role : {FontRole::Title, FontRole::Description, FontRole::Number})
        std::ignore = Fonts::Get().ChainOf(role).First();
    // Raised last, so that listeners who ask for a font get the new one.
    if (announce == Announce::Yes) UIEvent::Invoke<EventLangueChange>();
}

Asset<Font> LocailManager::LoadFont(std::string_view fontName) {
    if (fontName.find("none") != std::string_view::npos) return nullptr;
    return ResourcesManager::LoadBundle<Font>(fmt::format("fonts/{}", fontName));
}

FontChain LocailManager::GetTitleFont() {
    return Fonts::Get().ChainOf(FontRole::Title);
}

FontChain LocailManager::GetDecriptionFont() {
    return Fonts::Get().ChainOf(FontRole::Description);
}

FontChain LocailManager::GetNumberFont() {
    return Fonts::Get().ChainOf(FontRole::Number);
}

} // namespace game
