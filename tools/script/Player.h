#pragma once

// The hands and eyes of a player who isn't there. Scripts and tests play the running engine through these;
// each lets the ticks pass that it needs. Positions are screen points.

#include "engine/device/Input.h"
#include "engine/render/Image.h"

namespace engine::player {

void Wait(float seconds);
/// One event, and the tick in which it counts.
void Do(InputEvent event);
/// It is held for at least one tick.
void Tap(Vec2 point, float heldSeconds = 0);
void Drag(Vec2 from, Vec2 to, float seconds);
Result<> TapWords(std::string_view words);

enum class Words { Shown, Gone };
/// Fails after ten seconds, and says what stands on the screen instead.
Result<> WaitForWords(std::string_view words, Words state);

Result<Image> TakePicture();
/// Twelve frames on one sheet, from now to so many seconds later.
Result<Image> TakeFilm(float seconds);
/// Pictures of one height in rows, with a margin around each.
Image Sheet(const std::vector<std::vector<Image>>& rows);
Result<> Save(const Result<Image>& picture, const Path& file);

void Quit();
bool HasQuit();

} // namespace engine::player
