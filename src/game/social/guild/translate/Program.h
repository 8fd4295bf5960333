#pragma once

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

namespace game {

/// Translates the lines of the guild's chat into the device's language. A web service does the work; what it has
/// answered is kept for 30 days, in a file. The settings that begin with `translate` say where the service is.
class Program {
public:
    /// Forgets which requests are running.
    static void InitTranslate();
    /// Whether the service takes another line now.
    static bool IsAvailableTranslate();
    /// Calls back with each translation in the answer, and not at all after a failure. An empty line isn't sent.
    static RoutineHandle RequestTranslate(std::string inputText, std::function<void(const std::string&)> callback);

    /// Empty if that line has none.
    static std::string GetTranslatedMsg(const std::string& originalMsg);
    /// The first translation of a line stays.
    static void SetTranslatedMsg(const std::string& originalMsg, std::string_view translated);

    // The chat loads the translations as it opens, and saves and forgets them as it closes.

    /// Those for another language than the device's don't count.
    static void LoadTranslatedMessage();
    static void SaveTranslatedMessage();
};

} // namespace game
