#pragma once

#include "app/Options.h"

/// The tools' program, `loft-tools`: the game with scripts, bots, the gallery and a server in the same process.
namespace play {

using namespace engine;

/// What its command line asks for, beside what that of the players' program can. `Usage` explains each.
struct Options : app::Options {
    bool gallery = false;
    /// The gallery's page, or with `windows` the words that pick some.
    std::string page;
    bool simulator = false;
    Path tasks;
    Path logs;
    Path level;
    Path script;
    Path record;
    Path sheet;
    Path windows;
    /// The number of the stage that a new player has come to; 0 for none.
    int reached = 0;
    /// That player has yet to see the lessons from there on.
    bool lessons = false;
    /// It fetches its packages from the bundled server, as in a browser.
    bool asPage = false;
    /// In place of what was built; empty for that.
    Path madeContent;
    /// Unix seconds.
    std::optional<int64_t> date;

    static Options ForGallery(std::string_view page, int width = 1080, int height = 1920);

    /// Later words overrule earlier ones.
    Result<> Read(std::span<const std::string_view> words);
    /// Takes what a script's first line asks for, if that looks like `#! gallery --seed 7`.
    Result<> ReadHeading(std::string_view scriptText);
    /// The first line that makes a script begin as this play does.
    std::string Heading() const;

    /// Whether it is the game itself, from its splash on.
    bool IsWholeGame() const { return !gallery && !simulator && level.empty(); }

private:
    Result<> ReadOneOfOurs(std::string_view name, std::string_view value);
};

std::string Usage();

} // namespace play
