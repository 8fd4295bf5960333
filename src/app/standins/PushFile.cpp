/*
 * Keeps the joined topics and planned notifications in memory and writes them all to a text file
 * after a change. The file is never read back: each run starts empty, and its first write replaces
 * what the last run left.
 */
#include "app/standins/PushFile.h"

#include "engine/Engine.h"
#include "engine/core/Files.h"

#include <fstream>

namespace app {
namespace {

using namespace game;

class PushFile : public PushService {
public:
    void Subscribe(std::string_view topic) override {
        // Joining a topic twice changes nothing, so the file is left alone. Unsubscribe and Cancel
        // likewise write only if something was removed.
        if (mTopics.emplace(topic).second) Write();
    }
    void Unsubscribe(std::string_view topic) override {
        if (mTopics.erase(std::string(topic)) > 0) Write();
    }
    void Schedule(const LocalNotification& notification) override {
        // A second notification with the same id takes the place of the first.
        mNotifications[notification.id] = notification;
        Write();
    }
    void Cancel(int id) override {
        if (mNotifications.erase(id) > 0) Write();
    }
    void ClearBadge() override {}

private:
    /// A list that can't be written is lost, which no player should hear of.
    void Write() const {
        // Opening the file this way empties it, so every call must write both lists in full.
        std::ofstream file(mFile);
        for (const std::string& topic : mTopics) file << "topic " << topic << '\n';
        for (const auto& [id, each] : mNotifications)
            file << fmt::format("notification {} in {} s: {}\n", id, each.delay.count() / 1000, each.message);
    }

    Path mFile = Engine::Get().PlayerFolder() / "notifications.txt";
    std::set<std::string> mTopics;
    std::map<int, LocalNotification> mNotifications;
};

} // namespace

std::unique_ptr<game::PushService> MakePushFile() {
    return std::make_unique<PushFile>();
}

} // namespace app
