/*
 * Turns recipes and scores into jobs for Make(): one for all effects, and one for each score. The
 * effects job first cooks the instruments in kit/ into a temporary folder, then plays them in the
 * other recipes. Each result lands below the output folder at its source's relative path.
 */
#include "content/sound/SoundStep.h"

#include "content/Make.h"
#include "content/sound/Recipe.h"
#include "content/sound/Score.h"

#include <algorithm>

namespace content {
namespace {

/// Where the sound of a source file goes. Its folder is made.
Path PlaceFor(const Path& source, const Path& sources, const Path& output) {
    Path place = output / source.lexically_relative(sources).replace_extension(".ogg");
    std::error_code soxWillSay;
    std::filesystem::create_directories(place.parent_path(), soxWillSay);
    return place;
}

Kit CookKit(const std::vector<Path>& recipes, const Path& folder) {
    Kit kit;
    // All names are in the map before the parallel work starts, which then only reads it.
    for (const Path& recipe : recipes) kit[recipe.stem()] = folder / recipe.filename().replace_extension(".wav");
    InParallel(recipes.size(), [&](size_t index) { CookInstrument(recipes[index], kit.at(recipes[index].stem())); });
    return kit;
}

/// All effects are one job: they share the kit, and take a second together.
std::vector<Path> CookEffects(const Path& sources, const Path& output) {
    const std::vector<Path> instruments = FilesBelow(sources / "kit", ".recipe");
    // Must outlive the effects, which read the wave files in it.
    const engine::TemporaryFolder kitFolder;
    Kit kit;
    if (!Succeeds([&] { kit = CookKit(instruments, kitFolder.Where()); })) return {};

    std::vector<Path> recipes;
    // set_difference() needs both lists in the same sorted order.
    std::ranges::set_difference(FilesBelow(sources, ".recipe"), instruments, std::back_inserter(recipes));
    std::vector<Path> effects;
    for (const Path& recipe : recipes) effects.push_back(PlaceFor(recipe, sources, output));
    InParallel(recipes.size(), [&](size_t index) { CookEffect(recipes[index], kit, effects[index]); });
    return effects;
}

} // namespace

void BuildSound(const Path& sources, const Path& output) {
    std::vector<Job> jobs{{"effects", FilesBelow(sources, ".recipe"), [&] { return CookEffects(sources, output); }}};
    for (const Path& score : FilesBelow(sources, ".abc")) {
        // The score is copied, as the loop variable is gone when the job runs. The paths are
        // references, so the jobs must run before BuildSound() returns.
        const auto record = [&, score] {
            const Path ogg = PlaceFor(score, sources, output);
            RecordScore(score, ogg);
            return std::vector{ogg};
        };
        jobs.push_back({score.lexically_relative(sources), {score}, record});
    }
    Make(output, jobs);
}

} // namespace content
