#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct GuildData;
struct GuildRankData;

/// What rows and windows show of a guild: badge, name, members, points, language, and a lock if it chooses who joins.
/// A template may leave out what it has no room for.
class UIGuildSummary : public Component {
    COMPONENT(UIGuildSummary, Component);

public:
    void Show(const GuildData& guild);
    void Show(const GuildRankData& guild);
    static void ShowBadge(Picture& picture, int badge);
    /// "EN" of the guild's language.
    static std::string LanguageCode(int language);
    /// In its own words, like "Español".
    static std::string LanguageName(int language);

private:
    Link<Picture> mGuildBadge;
    Link<Label> mGuildName;
    Link<Label> mGuildMemberCount;
    Link<Label> mGuildScore;
    Link<Label> mLanguage;
    Link<Label> mMemo;
    Link<SceneObject> mLockIcon;
};

} // namespace game
