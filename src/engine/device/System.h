#pragma once

#include "engine/core/Result.h"

#include <cstdint>
#include <string>

namespace engine {

struct DeviceFacts;

// What `Device` asks of the real system.

/// Fills in all but the id and the app's version.
void AskSystem(DeviceFacts& facts);

std::string SystemClipboard();
void SetSystemClipboard(const std::string& text);
/// Hands it to another app; a desktop has none for that, so there it goes to the clipboard.
void ShareWithSystem(const std::string& text);
/// An http or https address.
Result<> OpenInSystemBrowser(const std::string& address);
/// False where a program isn't brought up to date by being started anew.
bool StartLatestOfSystem();

struct HeapFacts {
    int64_t reservedBytes = 0;
    int64_t usedBytes = 0;
    int64_t freeBytes = 0; ///< Reserved, and not used.
};

HeapFacts AskHeap();

} // namespace engine
