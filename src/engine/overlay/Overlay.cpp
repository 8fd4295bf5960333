/*
 * Runs Dear ImGui inside the engine: `LateUpdate` builds its frames, `Paint` turns the last of
 * them into quads, and `Intercept` picks out the input that belongs to it. Each run of the passes
 * records anew which areas are covered, which texts are shown and whether the keyboard is wanted;
 * input that arrives before the next run is judged by that record. The overlay counts y from the
 * top while input and painting count it from the bottom, so points cross over through `Flipped`.
 */
#include "engine/overlay/Overlay.h"

#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/overlay/Dear.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

constexpr float kTextHeight = 0.016f; ///< Of the screen's.
// Keeps a pass that asks for a repeat every time from holding up the tick for good.
constexpr int kMostPasses = 3;
// Dear ImGui's own way to say that there is no mouse.
const ImVec2 kNowhere{-FLT_MAX, -FLT_MAX};

/// Turns a screen point into one of the overlay, and back.
Vec2 Flipped(Vec2 point) {
    // It is its own inverse: on a screen 1000 high, 200 becomes 800 and 800 becomes 200.
    return {point.x, Screen::Get().Size().y - point.y};
}

void SetStyle(float em) {
    ImGuiStyle& style = ImGui::GetStyle();
    style.WindowRounding = 0.9f * em;
    style.FrameRounding = style.ScrollbarRounding = 0.7f * em;
    style.WindowPadding = {0.7f * em, 0.7f * em};
    style.ItemSpacing = {0.4f * em, 0.3f * em};
    style.FramePadding = {0, 0};
    // The default minimum would make the window around a small button larger than its area.
    style.WindowMinSize = {1, 1};
    style.WindowBorderSize = 0;
    style.ScrollbarSize = 0.5f * em;
    // Belongs with `ImFontAtlasFlags_NoBakedLines` in `OverlayFont`: the sheet has no line
    // textures to draw from.
    style.AntiAliasedLinesUseTex = false;

    style.Colors[ImGuiCol_Text] = ToDear(kOverlayCream);
    style.Colors[ImGuiCol_WindowBg] = ToDear(kOverlayPlum);
    // The mouse stays where the last touch ended, so a hover colour of its own would leave a
    // button lit after the tap.
    style.Colors[ImGuiCol_Button] = style.Colors[ImGuiCol_ButtonHovered] =
        ToDear(Lerp(kOverlayPlum, kOverlayCream, 0.15f));
    style.Colors[ImGuiCol_ButtonActive] = ToDear(kOverlayPlum);
    style.Colors[ImGuiCol_ScrollbarBg] = ToDear(kTransparent);
    for (const auto grab : {ImGuiCol_ScrollbarGrab, ImGuiCol_ScrollbarGrabHovered, ImGuiCol_ScrollbarGrabActive}) {
        style.Colors[grab] = ToDear(kOverlayCream.WithAlpha(0.4f));
    }
}

Vertex ToVertex(const ImDrawVert& vertex) {
    const ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
    return {Flipped(FromDear(vertex.pos)), FromDear(vertex.uv), Premultiplied({color.x, color.y, color.z, color.w})};
}

} // namespace

Overlay& Overlay::Open() {
    // The overlay outlives scenes, so the passes of a finished scene go by way of their owners, in
    // `LateUpdate`.
    if (!Exists()) SceneObject::Create("_Overlay").Add<Overlay>().Object().KeepAcrossScenes();
    return Get();
}

Overlay::Overlay() : mContext(ImGui::CreateContext()) {
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    io.DeltaTime = kTickSeconds;
    // Lets a long draw list keep 16-bit indices by giving each command a vertex offset, which
    // `Paint` adds.
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
}

Overlay::~Overlay() {
    ImGui::DestroyContext(mContext);
}

void Overlay::OnCreated() {
    Input::Get().SetInterceptor([this](const InputEvent& event) { return Intercept(event); });
    Graphics::Get().SetOverlay([this](Painter& painter) { Paint(painter); });
}

void Overlay::OnDestroyed() {
    // Both callbacks hold `this`, so they must go before the overlay does.
    Input::Get().SetInterceptor({});
    Graphics::Get().SetOverlay({});
}

void Overlay::Add(Referable& owner, std::function<void()> pass) {
    mPasses.push_back({owner, std::move(pass)});
}

void Overlay::LateUpdate() {
    // Done before the passes run, never during them, since erasing could destroy a function that
    // is still running.
    std::erase_if(mPasses, [](const Pass& pass) { return !pass.owner; });
    const bool hadKeyboard = mHasKeyboard;
    for (int count = 0; count < kMostPasses; ++count) {
        RunPasses();
        // New letters reach the sheet only in the next run's `Prepare`, hence another pass. What
        // is still lacking after the last one waits for the next tick.
        if (!std::exchange(mRepeatPass, false) && !mFont.LacksLetters()) break;
    }
    // Read only while the overlay doesn't hold the keyboard, since afterwards `IsTyping` would
    // report the overlay's own wish. Once the keyboard is given up, the remembered state is
    // restored.
    if (!hadKeyboard) mGameWasTyping = Input::Get().IsTyping();
    Input::Get().SetTyping(mHasKeyboard || mGameWasTyping);
}

void Overlay::RunPasses() {
    const Vec2 screen = Screen::Get().Size();
    // Whole pixels keep letters sharp and spare a new sheet for tiny changes in size: a height of
    // 1170 gives 18.72, so 18.
    const float em = std::max(std::floor(kTextHeight * screen.y), 6.0f);
    // Must come before `NewFrame`, as the font atlas may not change within a frame.
    mFont.Prepare(em);
    SetStyle(em);
    ImGui::GetIO().DisplaySize = ToDear(screen);

    mCovered.clear();
    mNoted.clear();
    mNotedText.clear();
    mHasKeyboard = false;
    ImGui::NewFrame();
    for (size_t i = 0; i < mPasses.size(); ++i) { // NOLINT(modernize-loop-convert): the list may grow
        // Asked again, since an earlier pass may have destroyed this owner. A pass added meanwhile
        // runs in the same frame, and growing the deque at its end doesn't move the function that
        // is running.
        if (mPasses[i].owner) mPasses[i].run();
    }
    ImGui::Render();
    // Otherwise a repeated pass would get the same keys twice.
    mTyped.clear();
}

void Overlay::Label(Vec2 lowerLeft, std::string_view text) {
    text = Trim(text);
    const float em = ImGui::GetFontSize();
    const Vec2 padding{0.45f * em, 0.2f * em};
    const Vec2 size = FromDear(ImGui::CalcTextSize(text.data(), text.data() + text.size())) + padding * 2;
    const Rect area{lowerLeft - Vec2{0, size.y}, lowerLeft + Vec2{size.x, 0}};

    // Lies behind all panels. The area isn't added to `mCovered`, which is why touches go through.
    ImDrawList& list = *ImGui::GetBackgroundDrawList();
    list.AddRectFilled(ToDear(area.min), ToDear(area.max), ImGui::GetColorU32(ImGuiCol_Button),
                       ImGui::GetStyle().FrameRounding);
    list.AddText(ToDear(area.min + padding), ImGui::GetColorU32(ImGuiCol_Text), text.data(), text.data() + text.size());
    Note(text, area);
}

bool Overlay::Button(const Rect& area, const char* text) {
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::SetNextWindowBgAlpha(0);
    // The text also names the window, so two buttons in one pass need different texts.
    BeginPanel(text, area);
    const bool tapped = ImGui::Button(text, ImGui::GetWindowSize());
    ImGui::End();
    ImGui::PopStyleVar();
    Note(text, area);
    return tapped;
}

std::span<const InputEvent> Overlay::TakeKeyboard() {
    mHasKeyboard = true;
    // The view holds until the run ends and `mTyped` is cleared. Everyone who asks within a run
    // gets the same events.
    return mTyped;
}

void Overlay::BeginPanel(const char* id, const Rect& area) {
    ImGui::SetNextWindowPos(ToDear(area.min));
    ImGui::SetNextWindowSize(ToDear(area.Size()));
    ImGui::Begin(id, nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoScrollWithMouse);
    // From now on `Covers` claims touches that begin here.
    mCovered.push_back(area);
}

void Overlay::Note(std::string_view text, const Rect& area) {
    mFont.Want(text);
    // Only lengths are kept, and `Words` cuts the joined text by them: "Win" and "Lose" become
    // "WinLose" with 3 and 4, so the second starts at 3.
    mNoted.push_back({text.size(), Flipped(area.Center())});
    mNotedText += text;
}

std::vector<ShownWords> Overlay::Words() const {
    std::vector<ShownWords> words;
    for (size_t start = 0; const Noted& noted : mNoted) {
        words.push_back({mNotedText.substr(start, noted.length), noted.middle});
        start += noted.length;
    }
    return words;
}

bool Overlay::Covers(Vec2 screenPoint) const {
    return std::ranges::any_of(mCovered, [&](const Rect& area) { return area.Contains(Flipped(screenPoint)); });
}

bool Overlay::Intercept(const InputEvent& event) {
    switch (event.kind) {
    case Kind::Press:
    case Kind::Move:
    case Kind::Release:
    case Kind::Cancel: return InterceptTouch(event);
    case Kind::Wheel:
        if (!Covers(event.position)) return false;
        // Dear ImGui scrolls the window under the mouse, so the mouse has to be moved there first.
        ImGui::GetIO().MousePos = ToDear(Flipped(event.position));
        ImGui::GetIO().MouseWheel += event.amount;
        return true;
    case Kind::Key:
    case Kind::Text:
    case Kind::Composition:
    case Kind::Line:
        if (mHasKeyboard) mTyped.push_back(event);
        return mHasKeyboard;
    case Kind::Pinch: return false;
    }
    return false;
}

bool Overlay::InterceptTouch(const InputEvent& event) {
    if (event.kind == Kind::Press) {
        // A number may come back without its earlier touch having been seen to end; a stale entry
        // would claim a touch that begins outside the panels.
        std::erase(mOwnTouches, event.touch);
        if (Covers(event.position)) mOwnTouches.push_back(event.touch);
    }
    const auto own = std::ranges::find(mOwnTouches, event.touch);
    // Where a touch began decides for its whole life: one from a panel stays ours when it leaves,
    // and one from the game stays the game's above a panel.
    if (own == mOwnTouches.end()) return false;

    const bool ends = event.kind == Kind::Release || event.kind == Kind::Cancel;
    if (own == mOwnTouches.begin()) {
        ImGuiIO& io = ImGui::GetIO();
        // A cancelled touch lets go away from every button, so it doesn't count as a tap.
        io.MousePos = event.kind == Kind::Cancel ? kNowhere : ToDear(Flipped(event.position));
        if (event.kind != Kind::Move) io.MouseDown[0] = !ends;
    }
    if (ends) mOwnTouches.erase(own);
    return true;
}

void Overlay::Paint(Painter& painter) {
    const ImDrawData* data = ImGui::GetDrawData();
    if (!data) return; // No tick has passed yet.
    // Counted, since the lists are an array in Debian 12's ImGui, and a vector of its own in 13's.
    for (int index = 0; index < data->CmdListsCount; ++index) {
        const ImDrawList* list = data->CmdLists[index];
        for (const ImDrawCmd& command : list->CmdBuffer) {
            const ImVec4 clip = command.ClipRect;
            // The clip holds left, top, right and bottom. Turning y over makes left and bottom the
            // lower corner.
            painter.SetClip({.area = {Flipped({clip.x, clip.w}), Flipped({clip.z, clip.y})}});

            // A triangle is a quad whose last two corners are one.
            const std::span<Vertex> corners = painter.Quads(command.ElemCount / 3, mFont.Sheet(), nullptr);
            for (size_t i = 0; i < corners.size(); ++i) {
                // Corners 0 to 7 read indices 0, 1, 2, 2, 3, 4, 5, 5: two triangles, each with its
                // last corner doubled.
                const size_t corner = command.IdxOffset + i / kQuadCorners * 3 + std::min<size_t>(i % kQuadCorners, 2);
                corners[i] = ToVertex(list->VtxBuffer.Data[command.VtxOffset + list->IdxBuffer.Data[corner]]);
            }
        }
    }
}

} // namespace engine
