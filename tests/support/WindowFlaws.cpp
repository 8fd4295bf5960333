/*
 * Inspects the running, visible labels and buttons of a window and gives a line of text for each
 * flaw. What it measures is first brought into the units of the UI root, so that it can be
 * compared with the safe area, with other labels and with the topmost hit box at a point. Labels
 * are judged one by one, then in pairs, then the buttons, and last the window's sides. An empty
 * string from `FlawOf` means that it found nothing.
 */
#include "support/WindowFlaws.h"

#include "engine/device/Screen.h"
#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UIRoot.h"

namespace engine {
namespace {

constexpr float kLeastLetterSize = 24;
/// UI units that rounding, and the last swing of an animation, may cost.
constexpr float kSlack = 1;

Transform ToScreenUnits(const SceneObject& object) {
    return TransformBetween(object, UIRoot::Get().Object());
}

// Grows from one corner to the other, so that min stays below max even where the transform mirrors
// the area.
Rect InScreenUnits(const SceneObject& object, const Rect& area) {
    const Transform toUnits = ToScreenUnits(object);
    const Vec2 first = toUnits.Point(area.min);
    const Vec2 second = toUnits.Point(area.max);
    return Rect{first, first}.With({second, second});
}

bool Holds(const Rect& frame, const Rect& inner) {
    const Rect lenient{frame.min - Vec2{kSlack, kSlack}, frame.max + Vec2{kSlack, kSlack}};
    return lenient.Contains(inner.min) && lenient.Contains(inner.max);
}

/// What scrolls may lie anywhere, and be cut by its view.
bool Scrolls(const SceneObject& object) {
    return object.FindAbove<ScrollView>(Inactive::Skip);
}

std::string FlawOf(Label& label) {
    const TextLayout& layout = label.Layout();
    const std::string_view text = layout.PlainText();
    if (text.empty()) return label.Object().FindAbove<TextField>(Inactive::Skip) ? "" : "is empty";

    const std::string missing = Fonts::Get().ChainOf(label.Format().role).MissingLetters(text);
    if (!missing.empty()) return fmt::format("has no font for {}", missing);
    // The length of the transformed up vector is the scale on the screen: a font of 40 in an
    // object at half scale counts as 20 and is too small.
    const float size = layout.FontSize() * ToScreenUnits(label.Object()).up.Length();
    if (size < kLeastLetterSize - 0.1f) return fmt::format("\"{}\" has the size {:.1f}", text, size);

    const Rect letters = InScreenUnits(label.Object(), label.ShownBounds());
    const bool leavesScreen = !Scrolls(label.Object()) && !Holds(Screen::Get().SafeArea(), letters);
    if (leavesScreen || layout.LetterCount() < CountLetters(text)) return fmt::format("\"{}\" is cut off", text);
    return "";
}

const HitBox* TopmostAt(Vec2 screenUnits) {
    const UIRoot& root = UIRoot::Get();
    return TouchRouter::TopmostAt(root.GetCamera().WorldToScreen(root.Object().ToWorld().Point(screenUnits)));
}

std::string FlawOf(const Button& button) {
    const HitBox& box = button.GetHitBox();
    const Rect area = InScreenUnits(button.Object(), box.Area());
    const Rect safe = Screen::Get().SafeArea();
    // A target that covers the whole safe area, like a backdrop, may reach past it, so this comes
    // before the next test.
    if (Scrolls(button.Object()) || Holds(area, safe)) return "";
    if (!Holds(safe, area)) return "lies outside the safe area";
    if (TopmostAt(area.Center()) != &box) return ""; // It waits under a cover.

    // Every box reaches far enough by itself, so only a neighbour or a clip can make it too small.
    constexpr float kReach = HitBox::kLeastSize / 2 - kSlack;
    // Probes to either side of the centre, and above and below it. A hit on an object inside the
    // button counts as the button.
    for (const Vec2 step : {Vec2{-kReach, 0}, Vec2{kReach, 0}, Vec2{0, -kReach}, Vec2{0, kReach}}) {
        const HitBox* hit = TopmostAt(area.Center() + step);
        if (!hit || !hit->Object().IsWithin(button.Object()))
            return fmt::format("can't be hit over 88 units: \"{}\" is in the way",
                               hit ? hit->Object().Name() : "a clip");
    }
    return "";
}

/// A window that fills a screen of the usual shape must fill any.
bool IsOpenAtTheSides(const SceneObject& window) {
    const Vec2 half = Screen::Get().UISize() / 2 - Vec2{kSlack, kSlack};
    const auto stopsAlong = [&](float x) {
        return std::ranges::all_of(std::array{-0.9f, -0.3f, 0.3f, 0.9f}, [&](float y) {
            const HitBox* hit = TopmostAt({x, y * half.y});
            return hit && hit->Object().IsWithin(window);
        });
    };
    const float usual = kReferenceScreen.x / 2 - kSlack;
    // Only a window that stops touches at both edges of the reference width is expected to fill
    // the screen, so a small dialog passes. With a reference of 1080 those edges are probed at
    // -539 and 539.
    return stopsAlong(-usual) && stopsAlong(usual) && !(stopsAlong(-half.x) && stopsAlong(half.x));
}

// The object must be the window or lie within it, as the recursion ends there. A title in a panel
// of the window gives "panel/title".
std::string PathOf(const SceneObject& object, const SceneObject& window) {
    const SceneObject* parent = object.Parent();
    return &object == &window || parent == &window ? object.Name() : PathOf(*parent, window) + '/' + object.Name();
}

/// True where a cover lies between the two, such as that of a list that has opened.
bool ArePartedByCover(const SceneObject& first, const SceneObject& second, Vec2 place) {
    // The parent of the topmost box stands for the cover's layer. If just one of the two texts is
    // within it, the cover parts them; if both or neither are, they do lie on each other.
    const HitBox* hit = TopmostAt(place);
    const SceneObject* layer = hit ? hit->Object().Parent() : nullptr;
    return layer && first.IsWithin(*layer) != second.IsWithin(*layer);
}

/// By more than their edges.
bool LieOnEachOther(const Label& first, const Label& second) {
    const Rect one = InScreenUnits(first.Object(), first.ShownBounds());
    const Rect other = InScreenUnits(second.Object(), second.ShownBounds());
    // Where the two don't meet, a max falls below its min, the size turns negative and the
    // comparison below fails.
    const Rect shared{{std::max(one.min.x, other.min.x), std::max(one.min.y, other.min.y)},
                      {std::min(one.max.x, other.max.x), std::min(one.max.y, other.max.y)}};
    // A quarter of the lower text: heights of 40 and 60 may share up to 10 units.
    const float edge = std::min(one.Size().y, other.Size().y) / 4;
    return shared.Size().x > edge && shared.Size().y > edge &&
           !ArePartedByCover(first.Object(), second.Object(), shared.Center());
}

} // namespace

std::vector<std::string> FlawsOf(const SceneObject& window) {
    std::vector<std::string> flaws;
    const auto inspect = [&](auto& widget) {
        if (!widget.IsRunning() || widget.FinalAlpha() <= 0) return;
        const std::string flaw = FlawOf(widget);
        if (!flaw.empty()) flaws.push_back(fmt::format("{} {}", PathOf(widget.Object(), window), flaw));
    };
    window.ForEachBelow<Label>(Inactive::Skip, inspect);
    std::vector<const Label*> texts;
    window.ForEachBelow<Label>(Inactive::Skip, [&](const Label& text) {
        if (!text.IsRunning() || text.FinalAlpha() <= 0 || Scrolls(text.Object())) return;
        for (const Label* other : texts) {
            if (LieOnEachOther(text, *other))
                flaws.push_back(fmt::format("\"{}\" lies on \"{}\"", text.Text(), other->Text()));
        }
        // Added after the comparison, so that each pair is tested once and no text against itself.
        texts.push_back(&text);
    });
    window.ForEachBelow<Button>(Inactive::Skip, inspect);
    if (IsOpenAtTheSides(window)) flaws.emplace_back("lets touches through at its sides");
    return flaws;
}

} // namespace engine
