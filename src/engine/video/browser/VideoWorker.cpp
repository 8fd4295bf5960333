/*
 * Lets the browser decode the video, and reaches it through small JavaScript functions around the
 * page's `PageFilms`. A film is known here by a number, which `OpenFilm` gives and `CloseFilm`
 * takes back. `Facts` polls its state and, once it is open, fetches size, length and sound; `GoOn`
 * and `Paint` then pass straight through to the page.
 */
#include "engine/video/VideoWorker.h"

#include "engine/audio/AudioClip.h"
#include "engine/render/Texture.h"

#include <emscripten/em_js.h>

namespace engine {
namespace {

constexpr int kSampleRate = 44100;

// clang-format off
EM_JS(int, OpenFilm, (const char* bytes, size_t size, int sampleRate), {
    return PageFilms.open(HEAPU8.slice(bytes, bytes + size), sampleRate);
});
/// 0: being opened, 1: open, 2: failed.
EM_JS(int, FilmState, (int film), { return PageFilms.films.get(film).state; });
EM_JS(int, FilmWidth, (int film), { return PageFilms.films.get(film).element.videoWidth; });
EM_JS(int, FilmHeight, (int film), { return PageFilms.films.get(film).element.videoHeight; });
EM_JS(double, FilmLength, (int film), { return PageFilms.films.get(film).element.duration; });
EM_JS(bool, HasFilmSound, (int film), { return PageFilms.films.get(film).sound !== null; });
EM_JS(void, TakeFilmSound, (int film, int16_t* to, size_t count), {
    PageFilms.takeSound(film, HEAP16.subarray(to / 2, to / 2 + count));
});
EM_JS(bool, GoOnWithFilm, (int film, double seconds), { return PageFilms.goOn(film, seconds); });
EM_JS(void, UploadFilmPicture, (int film), { PageFilms.upload(film); });
EM_JS(void, CloseFilm, (int film), { PageFilms.close(film); });
// clang-format on

class PageWorker final : public VideoWorker {
public:
    PageWorker(std::string name, const std::string& bytes)
        : mName(std::move(name)), mFilm(OpenFilm(bytes.data(), bytes.size(), kSampleRate)) {}
    ~PageWorker() override { CloseFilm(mFilm); }

    std::optional<Result<VideoFacts>> Facts() override;
    bool GoOn(double seconds) override { return GoOnWithFilm(mFilm, seconds); }
    void Paint(Texture& target) override {
        // The upload is told only the film, so the target has to be bound before it.
        target.Bind();
        UploadFilmPicture(mFilm);
    }
    void Seek(double) override {} // `GoOn` follows any jump.

private:
    std::string mName;
    int mFilm;
};

// Never waits. Once the film is open, each call copies the whole sound again, so ask only until
// there is an answer, as `VideoPlayer` does.
std::optional<Result<VideoFacts>> PageWorker::Facts() {
    const int state = FilmState(mFilm);
    if (state == 0) return std::nullopt;
    if (state == 2) return Fail("this browser can't play it.");
    VideoFacts facts{FilmWidth(mFilm), FilmHeight(mFilm), FilmLength(mFilm)};
    // Also turns away a length that the browser gives as NaN or infinity, before it could set the
    // size of the sample buffer.
    if (!facts.IsPlayable()) return Fail("it is empty or too large.");
    if (HasFilmSound(mFilm)) {
        // Rounded up to whole samples: 2.5 s make 110250.
        std::vector<int16_t> samples(static_cast<size_t>(std::ceil(facts.length * kSampleRate)));
        TakeFilmSound(mFilm, samples.data(), samples.size());
        facts.sound = AudioClip::FromSamples(mName, std::move(samples), kSampleRate);
    }
    return facts;
}

} // namespace

std::unique_ptr<VideoWorker> VideoWorker::Open(const Path& file, Patience) {
    const Result<std::string> bytes = ReadFile(file);
    return std::make_unique<PageWorker>(file.filename(), bytes ? *bytes : "");
}

} // namespace engine
