/*
 * Declares the film row as plain data with zero or empty defaults; DESCRIBED pairs it with the
 * field list in FilmRows.cpp.
 */
#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// A short animated film.
struct OvaTable {
    int index = 0;
    int16_t stageLock = 0;
    int name = 0;
    std::vector<int> actor;
    float mb_kr = 0;
    float mb_jp = 0;
    std::string thumbnail;
    std::string subtitles;
    std::vector<std::string> kr;
    std::vector<std::string> jp;

    DESCRIBED(OvaTable);
};

} // namespace game
