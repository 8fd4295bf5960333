#pragma once

#include "engine/text/FontChain.h"
#include "game/frame/Singleton.h"
#include "game/tables/Language.h"

namespace game {

/// The player's language: which text files the tables read, and which fonts the engine's roles are written in.
class LocailManager : public Singleton<LocailManager> {
public:
    enum class Choice { Remember, ForThisRun };
    enum class Announce { Yes, No };

    /// Takes the language that the player chose, or else the device's.
    void Initialize();
    /// Texts and fonts follow when they are next loaded.
    void ChangeLanguage(SystemLanguage type, Choice choice);

    SystemLanguage GetLanguageCode() const { return mLanguageType; }
    std::string_view GetCountryCode() const { return TargetLanguageTypeToCountryCode(mLanguageType); }
    std::string_view LanguageTypeToCountryCode() const { return GetCountryCode(); }
    static std::string_view TargetLanguageTypeToCountryCode(SystemLanguage type) {
        return LanguageOf(type).countryCode;
    }

    /// The one of ours that is nearest to the device's.
    static SystemLanguage GetLanguage();
    /// `Unknown` until the player has chosen.
    static SystemLanguage GetPrefsLanguageType();
    static void SetPrefsLanguageType(SystemLanguage type);

    /// For the start: opens the packages "tables" and "fonts", reads font.csv, and loads the fonts.
    void LoadResourceFont();
    /// Announcing raises `EventLangueChange`.
    void LoadFont(Announce announce);
    /// Null for one that is missing, and for a name with "none" in it, which leaves it to the fallback font.
    static Asset<Font> LoadFont(std::string_view fontName);

    static FontChain GetTitleFont();
    static FontChain GetDecriptionFont();
    static FontChain GetNumberFont();

private:
    SystemLanguage mLanguageType = SystemLanguage::Unknown;
};

} // namespace game
