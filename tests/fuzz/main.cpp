// Hands damaged bytes to one of the game's readers, over and over, and looks for new ways through its code:
//
//     build/sanitize/fuzz                          lists the readers
//     build/sanitize/fuzz levels -max_total_time=60
//     build/sanitize/fuzz levels build/fuzz/levels-crash-1234   reads that file once
//
// What it has learnt stays in build/fuzz/. `./test soak` gives each reader a minute.

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "fuzz/Reader.h"
#include "game/packages/Folders.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

#include <cstdlib>

using namespace engine;

namespace {

std::optional<fuzz::Reader> chosen;

[[noreturn]] void ListReaders() {
    for (const fuzz::Reader& reader : fuzz::AllReaders()) fmt::print("{}\n", reader.name);
    std::exit(0);
}

void StartGameContent() {
    static const LogListener sSilence([](LogLevel, std::string_view) {}, LogListener::Terminal::Silenced);
    // It never ends, since the program's end would take the tables' memory away before it.
    EngineOptions options = HeadlessOptions();
    options.playerFolder = game::ProjectFolder() / "build/fuzz/player";
    static const Engine* const sEngine = new Engine(std::move(options));
    std::ignore = sEngine;
    play::StartContent::Instance()->Start();
}

} // namespace

/// The reader's name gives way to the folder of its examples.
extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
    const std::vector<fuzz::Reader> readers = fuzz::AllReaders();
    const auto found = std::ranges::find(readers, std::string_view(*argc > 1 ? (*argv)[1] : ""), &fuzz::Reader::name);
    if (found == readers.end()) ListReaders();
    chosen = *found;
    StartGameContent();

    const Path folder = game::ProjectFolder() / "build/fuzz" / found->name;
    for (int number = 0; const std::string& example : found->examples())
        std::ignore = WriteFile(folder / fmt::format("example{}", ++number), example);

    static std::vector<std::string> sWords(*argv, *argv + *argc);
    const bool readsOneFile = *argc > 2 && *(*argv)[2] != '-';
    if (readsOneFile) sWords.erase(sWords.begin() + 1);
    else sWords[1] = folder.string();
    sWords.push_back(fmt::format("-artifact_prefix={}-", folder.string()));
    sWords.insert(sWords.end(), {"-timeout=20", "-rss_limit_mb=3000", "-print_final_stats=1"});
    static std::vector<char*> sPointers;
    for (std::string& word : sWords) sPointers.push_back(word.data());
    *argc = static_cast<int>(sPointers.size());
    sPointers.push_back(nullptr);
    *argv = sPointers.data();
    return 0;
}

extern "C" size_t LLVMFuzzerMutate(uint8_t* bytes, size_t size, size_t mostBytes);

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* bytes, size_t size, size_t mostBytes, unsigned seed) {
    Random random(seed);
    if (random.Range(0, 2) == 0) return LLVMFuzzerMutate(bytes, size, mostBytes);
    const std::string changed = fuzz::WithAnotherWord({reinterpret_cast<const char*>(bytes), size}, random);
    return changed.copy(reinterpret_cast<char*>(bytes), mostBytes);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const ProblemCollector problems;
    chosen->read({reinterpret_cast<const char*>(bytes), size});
    return 0;
}
