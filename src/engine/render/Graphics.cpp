/*
 * Leads a picture from the sorted renderers to the framebuffer. `Draw` starts the driver if need
 * be, binds the target and then, camera by camera, lets `Paint` fill the one shared painter and
 * submits it before the next camera reuses it. `DrawPicture` takes the same path once, into a
 * framebuffer of its own. The driver needs a current context, so that is seen to before anything
 * else.
 */
#include "engine/render/Graphics.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/ClipArea.h"
#include "engine/render/DrawGroup.h"
#include "engine/render/Driver.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr Color kBlack{0, 0, 0, 1};

void Unpremultiply(Image& image) {
    for (Pixel& pixel : image.pixels) {
        const auto straight = [alpha = pixel.a](uint8_t value) {
            // Rounded to the nearest: 64 at alpha 128 becomes 128. Added light can leave a colour
            // above its alpha, such as 200 at 100, which would give 510 and is held at 255.
            return static_cast<uint8_t>(std::min(255, (value * 255 + alpha / 2) / alpha));
        };
        // Clear pixels are left alone, as there is no alpha to divide by.
        if (pixel.a > 0) pixel = {straight(pixel.r), straight(pixel.g), straight(pixel.b), pixel.a};
    }
}

/// How many of the first entries are drawn together: those of one group, layer and clip area.
size_t RunLength(std::span<const DrawOrder::Entry> entries) {
    const DrawOrder::Entry& first = entries.front();
    if (!first.group) return 1;
    const auto differs = [&first](const DrawOrder::Entry& entry) {
        return entry.group != first.group || entry.layer != first.layer || entry.clip != first.clip;
    };
    // The first entry never differs from itself, so a run has at least one entry and the loop in
    // `Paint` always moves on.
    return static_cast<size_t>(std::ranges::find_if(entries, differs) - entries.begin());
}

} // namespace

Graphics::Graphics(Target target)
    : mTarget(target),
      mUploadsEarly(target == Target::Window),
      mScreen(target == Target::Window ? Framebuffer::Kind::Window : Framebuffer::Kind::Memory) {}

Graphics::~Graphics() = default;

Result<> Graphics::StartDriver() {
    if (mTarget == Target::Offscreen) {
        if (Result<> current = UseOffscreenContext(); !current) return current;
    }
    // The driver creates its textures and buffers as it is constructed, so the context must be
    // current by now.
    if (!mDriver) mDriver = std::make_unique<Driver>();
    return {};
}

Result<> Graphics::StartDriverEarly() {
    Result<> started = StartDriver();
    // Set only if the driver has started, since early uploads would have no context otherwise.
    mUploadsEarly = static_cast<bool>(started);
    return started;
}

Result<> Graphics::Draw() {
    const Screen& screen = Screen::Get();
    if (Result<> started = StartDriver(); !started) return started;
    if (Result<> bound = mScreen.Bind(screen.Width(), screen.Height()); !bound) return bound;
    mDriver->Begin(screen.Width(), screen.Height());
    mDrawCalls = 0;

    const std::span<Camera* const> cameras = mOrder.Cameras();
    const std::span<const DrawOrder::Entry> renderers = mOrder.Renderers();
    // If the lowest camera brings no background, nothing else would remove what the framebuffer
    // held before.
    if (cameras.empty() || !cameras.front()->Background()) mDriver->Clear(kBlack);
    for (const Camera* camera : cameras) {
        if (const std::optional<Color> background = camera->Background()) mDriver->Clear(background->WithAlpha(1));
        Paint(renderers, camera->View(), camera->Layers());
        mDrawCalls += mDriver->Submit(mPainter);
    }
    if (mOverlay) {
        // The view is as large as the screen, so one unit of the overlay is one pixel.
        mPainter.Begin({{}, screen.Size()});
        mOverlay(mPainter);
        mDrawCalls += mDriver->Submit(mPainter);
    }
    return {};
}

void Graphics::Paint(std::span<const DrawOrder::Entry> renderers, const Rect& view, LayerMask layers) {
    mPainter.Begin(view);
    const ClipArea* area = nullptr;
    Clip clip;
    while (!renderers.empty()) {
        const std::span<const DrawOrder::Entry> run = renderers.first(RunLength(renderers));
        renderers = renderers.subspan(run.size());
        const DrawOrder::Entry& entry = run.front();
        if (!layers.Has(entry.layer)) continue;
        // `InWorld` climbs through all outer areas, so the clip is worked out again only when the
        // area changes. Runs of hidden layers are skipped before this and leave `area` as it was.
        if (std::exchange(area, entry.clip) != entry.clip) clip = area ? area->InWorld() : Clip();
        if (mPainter.GetClip() != clip) mPainter.SetClip(clip);
        if (entry.group) entry.group->DrawRun(mPainter, run);
        else entry.renderer->Draw(mPainter);
    }
}

Image Graphics::ReadPicture() const {
    return mScreen.Read();
}

Result<Image> Graphics::DrawPicture(const Rect& view, LayerMask layers, int width, int height) {
    if (const Result<> started = StartDriver(); !started) return started.Why();
    // Runs before the renderers are asked for, so that whatever the hook changes in the scene is
    // in the picture.
    World::Get().Run(Hook::BeforeDraw);
    Framebuffer picture(Framebuffer::Kind::Memory);
    if (const Result<> bound = picture.Bind(width, height); !bound) return bound.Why();
    mDriver->Begin(width, height);
    mDriver->Clear(kTransparent);
    Paint(mOrder.Renderers(), view, layers);
    mDriver->Submit(mPainter);
    Image image = picture.Read();
    // The driver leaves premultiplied colours, whereas the image handed out has straight ones.
    Unpremultiply(image);
    return image;
}

} // namespace engine
