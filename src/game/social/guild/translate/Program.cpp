/*
 * Has lines of chat translated over HTTP and remembers the results in a map, which all calls share
 * through the Translator singleton. RequestTranslate only sends: asking IsAvailableTranslate
 * first, and passing the result to SetTranslatedMsg, is up to the caller. Loading replaces the map
 * by what the file holds. Saving hands the map to the disk queue and empties it, so lookups find
 * nothing until translations are set or loaded again.
 */
#include "game/social/guild/translate/Program.h"

#include "engine/core/Describe.h"
#include "engine/core/DiskQueue.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/Singleton.h"
#include "game/frame/TimeManager.h"
#include "game/save/Settings.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

namespace game {
namespace {

namespace json = boost::json;

// With 2 requests running IsAvailableTranslate still says yes, with 3 no longer.
constexpr int kMostRequests = 3;
constexpr float kTimeOut = 10;
// In seconds: 30 days are 2,592,000.
constexpr int64_t kKeptFor = 30 * 24 * 60 * 60;

// An entry of the map and of the file. SaveTranslatedMessage writes these field names by hand, so
// a field renamed here must be renamed there too, or saved files can't be read back.
struct TranslatedMsg {
    std::string Msg;
    int64_t Time = 0; ///< When it was stored.

    DESCRIBED(TranslatedMsg);
};

DESCRIBE(TranslatedMsg) {
    FIELD(Msg);
    FIELD(Time);
}

using Translations = std::map<std::string, TranslatedMsg>;

struct Translator : Singleton<Translator> {
    Translations translations; ///< By the line as it was written.
    int requests = 0;
    RoutineOwner routines;
};

/// Counts as one running request.
class RunningRequest {
public:
    RunningRequest() { ++mRequests; }
    // Stops at zero because InitTranslate may reset the counter under running requests: with 2
    // running and a reset to 0, their ends leave 0 and not -2.
    ~RunningRequest() { mRequests = std::max(mRequests - 1, 0); }
    // A copy would subtract once more without having added.
    RunningRequest(const RunningRequest&) = delete;
    RunningRequest& operator=(const RunningRequest&) = delete;

private:
    int& mRequests = Translator::Instance()->requests;
};

Path CacheFile() {
    return Engine::Get().PlayerFolder() / "translator.json";
}

std::string DeviceLanguage() {
    return Device::Get().Facts().language;
}

// Copies nothing, so the result is valid only as long as the text is.
json::string_view View(std::string_view text) {
    return {text.data(), text.size()};
}

/// Null if it isn't there. The service may write its members' names in any case.
const json::value* Member(const json::value& object, std::string_view name) {
    // Whatever isn't an object has no members, so callers needn't test for it. The pointer
    // returned leads into the object and lasts no longer than it.
    if (!object.is_object()) return nullptr;
    for (const auto& [key, value] : object.get_object()) {
        if (EqualIgnoringCase({key.data(), key.size()}, name)) return &value;
    }
    return nullptr;
}

/// From `[{"translations": [{"text": "Hello", "to": "en"}]}]`; none if that is an error, or anything else.
std::vector<std::string> TextsIn(std::string_view answer) {
    std::vector<std::string> texts;
    json::error_code error;
    // With an error code the parser reports bad text instead of throwing. An empty body counts as
    // bad text too.
    const json::value results = json::parse(View(answer), error);
    // The search runs over the raw answer. Quotes inside a translated text are escaped there, so a
    // chat line that speaks of an "error": doesn't match.
    if (error || !results.is_array() || answer.find("\"error\":") != std::string_view::npos) return texts;
    for (const json::value& result : results.get_array()) {
        const json::value* translations = Member(result, "translations");
        // A result of another shape is passed over, and the rest are still read.
        if (!translations || !translations->is_array()) continue;
        for (const json::value& translation : translations->get_array()) {
            const json::value* text = Member(translation, "text");
            if (text && text->is_string()) texts.emplace_back(text->get_string());
        }
    }
    return texts;
}

HttpRequest RequestFor(std::string_view line) {
    const ContentsConfiguration& settings = Settings();
    // One line goes into each request: for Hi the body is [{"Text":"Hi"}]. Serializing also
    // escapes quotes and line breaks a player has typed.
    return {.url = settings.translateAddress + "/translate?api-version=3.0&to=" + DeviceLanguage(),
            .method = HttpMethod::Post,
            .body = json::serialize(json::array{json::object{{"Text", View(line)}}}),
            .headers = {"Content-Type: application/json", settings.translateKeyHeader + ": " + settings.translateKey,
                        settings.translateRegionHeader + ": " + settings.translateRegion},
            .timeout = kTimeOut};
}

// Takes its arguments by value: the coroutine goes on after the caller has returned, when
// references could be dangling.
Routine Translate(std::string line, std::function<void(const std::string&)> callback) {
    // Lives as long as the coroutine does, so the request still counts while the callbacks run.
    const RunningRequest counted;
    WebRequest request = Network::Get().Fetch(RequestFor(line));
    co_await Until([&request] { return request.IsDone(); });
    for (const std::string& text : TextsIn(request.Response().body)) callback(text);
}

} // namespace

void Program::InitTranslate() {
    Translator::Instance()->requests = 0;
}

bool Program::IsAvailableTranslate() {
    return Translator::Instance()->requests < kMostRequests;
}

RoutineHandle Program::RequestTranslate(std::string inputText, std::function<void(const std::string&)> callback) {
    if (inputText.empty()) return {};
    return Translator::Instance()->routines.Start(Translate(std::move(inputText), std::move(callback)));
}

std::string Program::GetTranslatedMsg(const std::string& originalMsg) {
    const Translations& translations = Translator::Instance()->translations;
    const auto found = translations.find(originalMsg);
    return found == translations.end() ? "" : found->second.Msg;
}

void Program::SetTranslatedMsg(const std::string& originalMsg, std::string_view translated) {
    // The same clock as in SaveTranslatedMessage, where the age is worked out from it.
    const int64_t now = TimeManager::ServerTime();
    Translator::Instance()->translations.try_emplace(originalMsg, TranslatedMsg{std::string(translated), now});
}

void Program::LoadTranslatedMessage() {
    Translations& translations = Translator::Instance()->translations;
    // Comes first, so that each early return below leaves an empty map and not the previous one.
    translations.clear();
    if (LocalPrefs::GetStringFromKey(LocalPrefs::PREFS_SAVE_CHAT_LANGUAGE) != DeviceLanguage()) return;
    const Result<std::string> text = ReadFile(CacheFile());
    if (!text) return;
    // A file that can't be read as translations leaves the map empty.
    if (Result<Translations> saved = FromJson<Translations>(*text, "")) translations = std::move(*saved);
}

void Program::SaveTranslatedMessage() {
    Translations& translations = Translator::Instance()->translations;
    // With nothing to write, the file and the language noted for it stay as they are.
    if (translations.empty()) return;
    const int64_t now = TimeManager::ServerTime();
    json::object kept;
    for (const auto& [line, translation] : translations) {
        // What was stored at 1,000,000 is left out from 3,592,000 on.
        if (now >= translation.Time + kKeptFor) continue;
        kept[View(line)] = {{"Msg", View(translation.Msg)}, {"Time", translation.Time}};
    }
    // The job owns its path and text, because it may run after the map has been emptied below.
    DiskQueue::Get().Add([file = CacheFile(), text = json::serialize(kept)] {
        Result<> written = WriteFile(file, text);
        std::error_code ignored;
        if (!written) std::filesystem::remove(file, ignored); // The old one may be in another language.
        return written;
    });
    // LoadTranslatedMessage compares this with the device's language before it reads the file.
    LocalPrefs::SetStringFromKey(LocalPrefs::PREFS_SAVE_CHAT_LANGUAGE, DeviceLanguage());
    translations.clear();
}

} // namespace game
