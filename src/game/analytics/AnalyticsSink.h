#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace game {

/// One parameter of an analytics event: `{"StageID", 10007}`, `{"Main", "Win"}`.
struct LogData {
    LogData(std::string_view key, std::integral auto number) : name(key), value(static_cast<int64_t>(number)) {}
    LogData(std::string_view key, double number) : name(key), value(number) {}
    LogData(std::string_view key, std::string_view text) : name(key), value(std::string(text)) {}

    std::string name;
    std::variant<int64_t, double, std::string> value;
};

using LogParameters = std::vector<LogData>;

/// The analytics service. `LogManager::Install` takes one.
class AnalyticsSink {
public:
    virtual ~AnalyticsSink() = default;
    virtual void LogEvent(std::string_view name, const LogParameters& parameters) = 0;
};

} // namespace game
