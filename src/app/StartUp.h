#pragma once

#include "app/Options.h"
#include "engine/device/Window.h"
#include "engine/net/Transport.h"

// The start of the game in a new engine, step by step. main.cpp takes all steps; tools leave some out.
namespace app {

/// `options` takes over the size that the window has got.
engine::Result<std::unique_ptr<engine::Window>> OpenWindow(Options& options);

/// Applies what the options say about device and packages, and puts up the splash: enough for a first picture.
void PrepareDevice(const Options& options);
void ShowSplash();

/// `address` is HOST:PORT. Without this call the game is offline.
void UseServer(std::shared_ptr<engine::Transport> transport, std::string_view address);

/// Installs the desktop's stand-ins and initialises the managers, in their fixed order.
void StartManagers(const Options& options);
/// Adds the five scenes to `GameSceneManager`.
void AddScenes();

/// All the rest: the managers, the scenes, and the change to the first.
void StartUp(const Options& options);

} // namespace app
