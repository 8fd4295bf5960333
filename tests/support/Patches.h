#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <map>

namespace server {
class Packages;
class Site;
} // namespace server

namespace game {

/// As `./serve publish` prepares one in this folder: the built-in tables and the server's own files, but these have
/// other texts. A further package is merely packed anew. Only a game with `--zips` can take it.
void PreparePatch(const Path& folder, const std::map<std::string, std::string>& files,
                  std::string_view furtherPackage = {});

/// Such a patch, as a server takes it that was just started. Without files it withdraws the former.
void Publish(const server::Packages& packages, const std::map<std::string, std::string>& files,
             std::string_view furtherPackage = {});

/// A file of content/ in which `words`, which it must hold, are others.
std::string Edited(const Path& file, std::string_view words, std::string_view others);

/// The server offers a patch with which a heart takes so many seconds.
void PublishHeartSeconds(server::Site& site, int seconds, std::string_view furtherPackage = {});

} // namespace game
