/*
 * Plays a video as a small state machine that runs once a tick. `Open` hands the file to a worker,
 * `Update` polls it until its facts or the deadline arrive, and from then on moves the position
 * and asks the worker for the picture due there. `BeforeDraw` uploads that picture.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"

namespace engine {

DESCRIBE(VideoPlayer) {}

VideoPlayer::VideoPlayer() = default;

VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Open(const Path& file) {
    using enum VideoWorker::Patience;
    // Also pauses, so a `Play` meant for this file has to come after `Open`.
    Close();
    mFile = file;
    mWorker = VideoWorker::Open(file, Graphics::HasWindow() ? None : Waits);
    mPrepareEnd = Clock::Get().After(kPrepareSeconds, Time::Real);
    mState = State::Preparing;
}

void VideoPlayer::Close() {
    Pause();
    mState = State::Closed;
    mWorker.reset();
    mFacts = {};
    mPosition = 0;
    mHasNewPicture = false;
    mTarget.reset();
    mShownPictures = 0;
    SetTexture(nullptr);
}

void VideoPlayer::OnDeactivated() {
    Close();
    TexturePicture::OnDeactivated();
}

void VideoPlayer::Play() {
    if (std::exchange(mIsPaused, false)) StartSound();
}

void VideoPlayer::Pause() {
    mIsPaused = true;
    StopSound();
}

void VideoPlayer::SetVolume(float volume) {
    mVolume = volume;
    if (mSound) mSound->SetVolume(volume);
}

void VideoPlayer::Seek(double seconds) {
    if (mState != State::Prepared) return;
    // Works while paused too: `StartSound` then stays silent, and a later `Play` begins at this
    // position.
    mPosition = std::clamp(seconds, 0.0, Length());
    mWorker->Seek(mPosition);
    StartSound();
}

void VideoPlayer::Update() {
    if (mState == State::Preparing) Prepare();
    else if (mState == State::Prepared && !mIsPaused) Advance();
    // Reached while paused as well, so the first picture and the target of a seek appear without
    // `Play`.
    if (mState != State::Prepared) return;

    // At 30 pictures a second each falls due exactly on a tick, and rounding must not decide on which.
    constexpr double kSlack = kTickSeconds / 4;
    // The third picture after the start is due at 0.1 s; a position summed up to 0.09999999 still
    // gets it on this tick.
    if (mWorker->GoOn(mPosition + kSlack)) mHasNewPicture = true;
}

void VideoPlayer::Prepare() {
    const std::optional<Result<VideoFacts>> facts = mWorker->Facts();
    if (!facts) {
        if (Clock::Get().Reached(mPrepareEnd)) GiveUp("it takes too long to open.");
    } else if (!*facts) {
        GiveUp(facts->Reason());
    } else {
        mFacts = **facts;
        mState = State::Prepared;
        StartSound();
    }
}

void VideoPlayer::GiveUp(std::string_view reason) {
    LogWarning("The video {} can't be played: {}", mFile.filename().string(), reason);
    mState = State::Failed;
}

void VideoPlayer::Advance() {
    if (mSound) mSound->FollowSpeaker();
    // The sound leads where there is one, so that pictures can't drift from it; a silent video
    // counts ticks.
    mPosition = mSound ? mSound->Position() : mPosition + kTickSeconds;
    if (mPosition < Length()) return;
    if (mLoops) Seek(0);
    else mPosition = Length();
}

void VideoPlayer::StartSound() {
    StopSound();
    if (mIsPaused) return;
    mSound = Audio::Get().Play(mFacts.sound, {.volume = mVolume});
    if (mSound && mPosition > 0) mSound->Seek(mPosition);
}

void VideoPlayer::StopSound() {
    if (mSound) mSound->Stop();
}

void VideoPlayer::BeforeDraw() {
    if (!std::exchange(mHasNewPicture, false)) return;
    ++mShownPictures;
    // Made only now, since the size is known once the facts are there. `Close` drops it, as the
    // next video may have another size.
    if (!mTarget) {
        // A video is opaque, so it needs no premultiplying.
        mTarget = Texture::FromImage(Image::Filled(mFacts.width, mFacts.height, {}), Texture::Kind::Data);
        SetTexture(mTarget);
    }
    mWorker->Paint(*mTarget);
}

} // namespace engine
