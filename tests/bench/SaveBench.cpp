/*
 * Measures how fast a long save is encoded and how long the game's thread is held up by writing
 * it. Encoding is compared with building and printing a Boost.JSON tree. Writing goes through one
 * SaveWriter to a real disk in a temporary folder, first in the background, then awaited, then
 * awaited with two files. The writer's failures are checked at the end, for all three.
 */
#include "bench/Bench.h"
#include "engine/core/DiskQueue.h"
#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveWriter.h"

#include <boost/json/serialize.hpp>
#include <boost/json/value.hpp>

#include <chrono>

namespace game {
namespace {

// Ids run from 10,001 to 13,000. They are counted in an int16_t, so this must stay below 22,767,
// or the loop's condition would hold for every id and it wouldn't end.
constexpr int16_t kStages = 3000;
constexpr double kFrameMilliseconds = 1000.0 / 60;

GamePlayFile LongSave() {
    GamePlayFile save;
    for (int16_t id = 10001; id <= 10000 + kStages; ++id) save.stageClearDataCache.StageClearDatas[id] = {id, 3};
    return save;
}

/// Only the stages, which are nearly all of such a save.
std::string ThroughJsonValue(const GamePlayFile& save) {
    boost::json::object stages;
    for (const auto& [id, stage] : save.stageClearDataCache.StageClearDatas) {
        boost::json::object& entry = stages[std::to_string(id)].emplace_object();
        entry["_type"] = "StageClearData";
        entry["id"] = stage.id;
        entry["grade"] = stage.grade;
    }
    return boost::json::serialize(stages);
}

/// By the clock on the wall, since a flush waits and doesn't work. Nine of ten are faster than the answer.
double SlowMilliseconds(SaveWriter& writer, const std::function<void()>& write) {
    std::array<double, 50> times;
    for (double& time : times) {
        const auto start = std::chrono::steady_clock::now();
        write();
        time = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        // After the clock has stopped, so a background write isn't counted, but is finished before
        // the next one starts.
        writer.Wait();
    }
    std::ranges::sort(times);
    // Index 45 of 50 sorted times.
    return times[times.size() * 9 / 10];
}

BENCH(save) {
    const GamePlayFile save = LongSave();
    std::string bytes;
    const auto ours = [&] { return bench::Time([&] { bytes = EncodeSave(save); }); };
    const auto json = [&] { return bench::Time([&] { bytes = ThroughJsonValue(save); }); };
    // The ratio is our time to the other's, so 0.2 means five times as fast.
    bench::AtLeast("save/times-as-fast-as-json", 1 / bench::BestRatio(50, ours, json), 5);

    // The queue and the folder are declared before the writer, so they outlive it.
    const DiskQueue queue(DiskQueue::Pace::Background);
    const TemporaryFolder folder;
    SaveWriter writer(SaveFolder(RealDisk(folder.Where())), [] {});
    // The save is encoded within the timed call, so the limits cover encoding as well as handing
    // over or flushing.
    const auto soon = [&] { writer.WriteSoon({.play = EncodeSave(save)}); };
    const auto now = [&] { writer.WriteNow({.play = EncodeSave(save)}); };
    const auto both = [&] { writer.WriteNow({.play = EncodeSave(save), .table = EncodeSave<GameTableFile>(save)}); };
    // A quarter of a frame is about 4.2 ms; the awaited limits below are 50 and 100 ms.
    bench::AtMost("save/ms-of-a-write-in-the-background", SlowMilliseconds(writer, soon), kFrameMilliseconds / 4);
    bench::AtMost("save/ms-of-an-awaited-flush", SlowMilliseconds(writer, now), 3 * kFrameMilliseconds);
    bench::AtMost("save/ms-of-flushing-both-files", SlowMilliseconds(writer, both), 6 * kFrameMilliseconds);
    ASSERT(writer.TakeFailures().empty());
}

} // namespace
} // namespace game
