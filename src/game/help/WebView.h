#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class OneOf;
class WebPage;
} // namespace engine

namespace game {

class UIListView;

/// Fetches a web page and shows it as a list of strips, so that only what is in sight is drawn.
/// A link to the same host takes the page's place; any other goes to the browser.
class WebView : public Component {
    COMPONENT(WebView, Component);

public:
    /// In the order of the children of `mStates`.
    enum class State { Loading, Shown, Failed };

    /// Takes a full address.
    void Load(std::string address);
    State GetState() const;
    /// `point` counts from the page's top left.
    void FollowLinkAt(Vec2 point);

    void OnDeactivated() override;

private:
    Routine Fetch();
    void Show(std::shared_ptr<const WebPage> page);
    void Reload() { Load(mAddress); }

    Link<UIListView> mStrips;
    Link<OneOf> mStates;
    Link<Label> mTitle;

    std::string mAddress;
    std::shared_ptr<const WebPage> mPage;
    RoutineHandle mFetching;
};

/// One row of a `WebView`'s list.
class WebViewStrip : public Component, public TouchListener {
    COMPONENT(WebViewStrip, Component);

public:
    void Show(const WebPage& page, int index);

private:
    void OnClick(const Touch& touch) override;

    int mTop = 0;
};

} // namespace game
