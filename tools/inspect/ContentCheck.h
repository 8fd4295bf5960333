#pragma once

#include "engine/core/Problem.h"
#include "inspect/Sheets.h"

namespace inspect {

/// All mistakes in the content that the engine sees, each once, by file and line. Opens the packages.
std::vector<Problem> CheckContent();

/// What the graphics driver finds in the shaders; nothing without a driver. It draws, so call it between ticks.
std::vector<Problem> CheckShaders();

// The checks. Each reports `Problem`s; a new one needs its line in ContentCheck.cpp.

/// Tables that are missing, that nothing reads, or whose ids the game would look for elsewhere.
void CheckFiles(const Sheets& sheets);
/// Whatever a cell names exists.
void CheckReferences(const Sheets& sheets);
/// Numbers are as large as their descriptions ask, and the settings that the game needs are there.
void CheckBounds(const Sheets& sheets);
/// Cells that depend on each other agree: lists that come in pairs, a skill's targets.
void CheckRows(const Sheets& sheets);
/// The stages lead from the first to the last that opens, and so do those of each week's challenge.
void CheckStages(const Sheets& sheets);
/// All languages have the same texts, with the same places to fill, in letters that their fonts have.
void CheckTexts(const Sheets& sheets);
/// Each group can be popped, and has its hint pictures; each block says what hits it.
void CheckBlocks(const Sheets& sheets);
/// Each level loads, and holds none of the traps of LevelTraps.h.
void CheckLevels(const Sheets& sheets);
/// A lesson's steps and figures exist, and the level of a lesson on the board holds what that lesson lights up.
void CheckLessons(const Sheets& sheets);
/// Each offer can be sold as its row says, and no chain of purchases and sales gives back more than it cost.
void CheckShop(const Sheets& sheets);
/// Each field of the town has something on it at the start; each building can be tapped, played and upgraded; each
/// costume has a look.
void CheckTown(const Sheets& sheets);
/// Each quest can be done, and the quilts' rewards belong to their lines.
void CheckQuests(const Sheets& sheets);
/// The tables of the timed events hold what their windows look for, and their draws are fair.
void CheckEvents(const Sheets& sheets);
/// The daily gifts form a ring, the pass counts its medals rightly, each rank of the challenge has a prize, and no
/// prize is a costume.
void CheckGifts(const Sheets& sheets);
/// Templates, animations, materials, the fonts of each role and the two configuration files load.
void CheckAssets(const Sheets& sheets);
/// For the blocks that the lobby's windows show, as goals or tasks: their icons are among what it loads.
void CheckIconForLobby(const Sheets& sheets, int block);
/// The files in server/ load, and the texts, items and pictures that they name exist.
void CheckServer(const Sheets& sheets);

} // namespace inspect
