#pragma once

#include "engine/ui/Picture.h"
#include "engine/video/VideoWorker.h"

namespace engine {

class EffectSource;

/// A picture that moves and sounds: `player.Open(file); player.Play();`
/// It runs in real time, by the clock of its sound, and is closed when it ceases to run.
class VideoPlayer : public TexturePicture {
    COMPONENT(VideoPlayer, TexturePicture);

public:
    enum class State { Closed, Preparing, Prepared, Failed };

    /// What takes longer to open has failed.
    static constexpr float kPrepareSeconds = 10;

    VideoPlayer();
    ~VideoPlayer() override;

    /// Begins to prepare an MP4 file, paused at its start. Why it has failed stands in the log.
    void Open(const Path& file);
    /// Shows nothing any more, and lets go of the file.
    void Close();
    State GetState() const { return mState; }

    /// Also while it prepares: it then begins as soon as it can.
    void Play();
    void Pause();
    bool IsPaused() const { return mIsPaused; }
    void SetLooping(bool loops) { mLoops = loops; }
    void SetVolume(float volume);

    // Seconds and pixels; all are 0 until it is prepared.
    double Position() const { return mPosition; }
    double Length() const { return mFacts.length; }
    Vec2 VideoSize() const { return {static_cast<float>(mFacts.width), static_cast<float>(mFacts.height)}; }
    void Seek(double seconds);

    /// How many pictures were handed to the screen since `Open`.
    int ShownPictures() const { return mShownPictures; }

protected:
    void Update() override;
    void BeforeDraw() override;
    void OnDeactivated() override;

private:
    void Prepare();
    void GiveUp(std::string_view reason);
    void Advance();
    void StartSound();
    void StopSound();

    Path mFile;
    State mState = State::Closed;
    std::unique_ptr<VideoWorker> mWorker;
    Deadline mPrepareEnd;
    VideoFacts mFacts;

    bool mIsPaused = true;
    bool mLoops = false;
    float mVolume = 1;
    double mPosition = 0;
    Ref<EffectSource> mSound;

    bool mHasNewPicture = false; ///< It waits for the next drawing, so that each uploads one at most.
    std::shared_ptr<Texture> mTarget;
    int mShownPictures = 0;
};

} // namespace engine
