/*
 * Lists the texts on the screen with their middles, and finds one by its words. Running components
 * with something to show are sorted from bottom to top, then gathered for each camera, and the
 * overlay's words are added last. Reversing the whole list puts the overlay first and the topmost
 * texts of a camera before its lower ones. The search relies on this order, as it takes the first
 * match.
 */
#include "engine/text/ShownWords.h"

#include "engine/device/Screen.h"
#include "engine/overlay/Overlay.h"
#include "engine/render/Camera.h"
#include "engine/render/ClipArea.h"
#include "engine/scene/World.h"
#include "engine/text/ShowsText.h"

#include <algorithm>

namespace engine {
namespace {

void AddWordsSeenBy(const Camera& camera, const std::vector<Component*>& texts, std::vector<ShownWords>& words) {
    for (const Component* component : texts) {
        // A text on a layer that several cameras see is tested for each, and may be listed more
        // than once.
        if (!camera.Layers().Has(component->Object().GetLayer())) continue;
        const auto& text = dynamic_cast<const ShowsText&>(*component);
        const Vec2 inWorld = component->Object().ToWorld().Point(text.ShownBounds().Center());
        // Clipping is tested in world space, before the point is turned into a screen point.
        if (!ClipArea::Around(component->Object()).area.Contains(inWorld)) continue;
        const Vec2 middle = camera.WorldToScreen(inWorld);
        if (Rect{{}, Screen::Get().Size()}.Contains(middle)) words.push_back({std::string(text.ShownText()), middle});
    }
}

/// Keyboards have only the straight apostrophe.
std::string AsTyped(std::string text) {
    constexpr std::string_view kApostrophe = "’";
    // The search goes on from the replaced place, where a straight apostrophe now stands, so it
    // can't find the same one twice.
    for (size_t at = text.find(kApostrophe); at != text.npos; at = text.find(kApostrophe, at))
        text.replace(at, kApostrophe.size(), "'");
    return text;
}

} // namespace

std::vector<ShownWords> AllShownWords() {
    std::vector<Component*> texts = World::Get().FindAll<Component>(Inactive::Skip);
    // Leaves only components that show text, without which the casts to a reference further down
    // would throw.
    std::erase_if(texts, [](const Component* component) {
        const auto* text = dynamic_cast<const ShowsText*>(component);
        return !text || !component->IsRunning() || text->ShownText().empty();
    });
    // Texts with equal keys keep the order in which they were found, which the reversal at the end
    // turns round.
    std::ranges::stable_sort(
        texts, {}, [](const Component* text) { return dynamic_cast<const ShowsText&>(*text).ShownSortKey(); });

    std::vector<ShownWords> words;
    for (const Camera* camera : Camera::All()) AddWordsSeenBy(*camera, texts, words);
    if (Overlay::Exists()) std::ranges::copy(Overlay::Get().Words(), std::back_inserter(words));
    std::ranges::reverse(words);
    return words;
}

std::optional<Vec2> FindWords(std::string_view words) {
    std::vector<ShownWords> shown = AllShownWords();
    // Both sides are straightened, so it doesn't matter which of the two has the curled
    // apostrophe.
    for (ShownWords& each : shown) each.text = AsTyped(std::move(each.text));
    const std::string wanted = AsTyped(std::string(words));
    // An exact match goes first, wherever it lies: "Play" finds the text "Play" even if "Play
    // again" is drawn above it. Only without one does a part of a text count.
    auto found = std::ranges::find(shown, wanted, &ShownWords::text);
    if (found == shown.end()) {
        found = std::ranges::find_if(
            shown, [&wanted](const ShownWords& each) { return each.text.find(wanted) != std::string::npos; });
    }
    return found == shown.end() ? std::nullopt : std::optional(found->middle);
}

} // namespace engine
