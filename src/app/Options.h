#pragma once

#include "engine/core/Files.h"

#include <map>
#include <optional>
#include <span>
#include <vector>

namespace app {

/// What the command line asks for. `Usage` explains each.
struct Options {
    bool help = false;
    bool gallery = false;
    std::string page;
    engine::Path level;
    std::optional<uint64_t> seed;
    int width = 1080;
    int height = 1920;
    engine::Path script;
    engine::Path record;
    engine::Path sheet;
    engine::Path player;
    std::map<std::string, std::string> deviceFacts;
    bool zips = false;
    bool developerTools = true;

    /// Later words overrule earlier ones.
    engine::Result<> Read(std::span<const std::string_view> words);
    /// Takes what a script's first line asks for, if that looks like `#! gallery --seed 7`.
    engine::Result<> ReadHeading(std::string_view script);
    /// The first line that makes a script begin as this play does.
    std::string Heading() const;
};

std::string Usage();

} // namespace app
