/*
 * Appends each event as one line of text to a log in the player's folder. LogEvent measures and
 * opens the file anew for each event, so nothing but its name and limit is kept in between.
 */
#include "app/standins/AnalyticsFile.h"

#include "engine/Engine.h"
#include "game/frame/TimeManager.h"

#include <fstream>

namespace app {
namespace {

using namespace game;

std::string LineOf(std::string_view name, const LogParameters& parameters) {
    std::string line = fmt::format("{} {}", TimeManager::GetLogDate(), name);
    for (const LogData& parameter : parameters)
        std::visit([&](const auto& value) { line += fmt::format(" {}={}", parameter.name, value); }, parameter.value);
    // A line break inside a value becomes a blank, which keeps one event on one line.
    std::ranges::replace(line, '\n', ' ');
    return line + '\n';
}

class AnalyticsFile : public AnalyticsSink {
public:
    AnalyticsFile(std::string name, size_t limit) : mName(std::move(name)), mLimit(limit) {}

    /// An event that can't be written is lost, which no player should hear of.
    void LogEvent(std::string_view name, const LogParameters& parameters) override {
        const std::string line = LineOf(name, parameters);
        const Path file = mFolder / (mName + ".log");
        std::error_code error;
        const uintmax_t size = std::filesystem::file_size(file, error);
        // A missing file gives an error here, and creating the folder then replaces that error
        // with its own outcome. With a limit of 1000, a file of 980 bytes and a line of 30, the
        // file is renamed first and the line starts a new one. If either step fails, nothing is
        // written.
        if (error) std::filesystem::create_directories(mFolder, error);
        else if (size + line.size() > mLimit) std::filesystem::rename(file, mFolder / (mName + ".old.log"), error);
        if (!error) std::ofstream(file, std::ios::app) << line;
    }

private:
    Path mFolder = Engine::Get().PlayerFolder();
    std::string mName;
    size_t mLimit;
};

} // namespace

std::unique_ptr<game::AnalyticsSink> MakeAnalyticsFile(std::string name, size_t limit) {
    return std::make_unique<AnalyticsFile>(std::move(name), limit);
}

} // namespace app
