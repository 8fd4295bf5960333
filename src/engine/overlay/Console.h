#pragma once

#include "engine/core/Color.h"

#include <deque>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// Commands that a developer can type, and what they have answered. `ConsoleWindow` shows it.
class Console {
public:
    using Arguments = std::span<const std::string>;

    struct Command {
        std::string keyword; ///< One word; letter case doesn't count.
        std::string description;
        std::string usage;
        /// Answers with the text to print.
        std::function<std::string(Arguments)> callback;
    };

    struct Line {
        std::string text;
        std::optional<Color> color;
    };

    /// Replaces a command of the same keyword.
    void Register(Command command);
    void Unregister(std::string_view keyword);
    const std::vector<Command>& Commands() const { return mCommands; }
    /// How one command is used; for an empty keyword, the list of all.
    std::string Help(std::string_view keyword) const;

    /// Prints the line, runs the command that its first word names, and prints the answer.
    void Execute(std::string_view line);
    /// A line takes the colour of the "<color=#ff0000>" tag in which it begins. Only the newest lines are kept.
    void Print(std::string_view text);
    void Clear() { mLines.clear(); }
    const std::deque<Line>& Lines() const { return mLines; }
    /// How many lines were ever printed; a view compares it to learn of new ones.
    size_t PrintedCount() const { return mPrintedCount; }

private:
    const Command* Find(std::string_view keyword) const;
    std::string Unknown(std::string_view keyword) const;
    void Append(Line line);

    std::vector<Command> mCommands;
    std::deque<Line> mLines;
    size_t mPrintedCount = 0;
};

} // namespace engine
