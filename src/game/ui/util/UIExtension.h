#pragma once

// Shortcuts on widgets that may be missing: given a null or destroyed one, each does nothing.

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Game.h"

#include <span>

namespace game {

void SetText(Ref<Label> label, std::string_view text);

/// Whether a picture keeps the size that it was given, or takes that of what it shows.
enum class Snap { No, Yes };
/// A `TexturePicture` keeps its texture.
void SetSprite(Ref<BasicPicture> picture, std::string_view name, Snap snap = Snap::No);
void SetTexture(Ref<TexturePicture> picture, Asset<Texture> texture);
void SetColor(Ref<Widget> widget, Color color);
void SetValue(Ref<ProgressBar> bar, float value);

/// Shows this one and hides the others; an index beyond the ends hides all.
void ShowGroupArrayObject(std::span<const Link<SceneObject>> groups, int index);

/// The callback becomes all that the button does, for as long as `owner` lives.
void OnClickEvent(Ref<Button> button, Referable& owner, std::function<void()> callback);
/// For a tap on the object's hit box, in the place of the callback given before.
void SetOnClickEvent(Ref<SceneObject> object, Referable& owner, std::function<void()> callback);

// A button that these disable lets touches through to what lies behind it.

/// The usual way: a button of the kit brings its own disabled look.
void SetButtonEnable_State(Ref<Button> button, bool enable);
/// It shows one of these two sprites, in full colour.
void SetButtonEnable_image(Ref<Button> button, bool enable, std::string_view active, std::string_view deactive);

enum class Greying { Pictures, None };
/// Disabling also greys the pictures on and below it, except those with the named sprites.
/// They stay grey when it is enabled again.
void SetButtonEnable(Ref<Button> button, bool enable, const std::vector<std::string_view>& notApplySprites = {},
                     Greying greying = Greying::Pictures);
void SetButtonEnable(Ref<SceneObject> object, bool enable, const std::vector<std::string_view>& notApplySprites = {},
                     Greying greying = Greying::Pictures);

} // namespace game
