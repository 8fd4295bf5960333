/*
 * Fetches a page and then the files that it names, lays it out, and gives it to a list whose
 * strips each draw one slice. `Load` starts the routine `Fetch`, which calls `Show` with the page,
 * or with null on failure, and then lives on to lay the page out again when the fonts change. A
 * tap goes from its strip to `FollowLinkAt`, which loads the next page here or opens the browser.
 * While `mPage` is null there is nothing to draw or to follow.
 */
#include "game/help/WebView.h"

#include "engine/core/Describe.h"
#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "engine/render/Texture.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "engine/web/WebPage.h"
#include "game/assets/SoundManager.h"
#include "game/net/WebAddresses.h"
#include "game/tables/LocailManager.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {
namespace {

constexpr uint64_t kLargestPage = 256 << 10;
constexpr float kPageSeconds = 10;
// A page's pictures and style sheets. It is shown without those that fail.
constexpr size_t kMostFiles = 16;
constexpr uint64_t kLargestFile = 2 << 20;
constexpr float kFileSeconds = 5;

constexpr int kStripHeight = 128;
constexpr Color kPaper = Color::Rgb(0xfffefa);

// Starts the requests without waiting for them, so that they run side by side. A name that gives
// no address doesn't count towards the limit. Names come in the order of the set, so the last ones
// in sorted order are left out.
std::map<std::string, WebRequest> FetchFiles(const std::set<std::string>& names, std::string_view pageAddress) {
    std::map<std::string, WebRequest> requests;
    for (const std::string& name : names) {
        const std::optional<std::string> address = FullWebAddress(name, pageAddress);
        if (address && requests.size() < kMostFiles)
            requests.emplace(
                name, Network::Get().Fetch({.url = *address, .timeout = kFileSeconds, .maxBytes = kLargestFile}));
    }
    return requests;
}

} // namespace

DESCRIBE(WebView) {
    FIELD(mStrips);
    FIELD(mStates);
    FIELD(mTitle);
    OPERATION(Reload);
}

void WebView::Load(std::string address) {
    mAddress = std::move(address);
    // Stopped first, or the old routine could still show its page in place of the new one.
    mFetching.Stop();
    mPage.reset();
    mStates->Show(static_cast<int>(State::Loading));
    mFetching = StartRoutine(Fetch());
}

WebView::State WebView::GetState() const {
    return static_cast<State>(mStates->Shown());
}

Routine WebView::Fetch() {
    const Language& language = LanguageOf(LocailManager::Instance()->GetLanguageCode());
    WebRequest request = Network::Get().Fetch(
        {.url = mAddress, .language = std::string(language.tag), .timeout = kPageSeconds, .maxBytes = kLargestPage});
    co_await Until([&request] { return request.IsDone(); });
    if (request.Response().IsError()) co_return Show(nullptr);

    const std::string& html = request.Response().body;
    const Vec2 viewSize = mStrips->Object().Get<Widget>().Size();
    const Result<std::set<std::string>> names = WebPage::FilesNamedIn(html, viewSize);
    if (!names) co_return Show(nullptr);

    WebPage::Files files;
    for (auto& [name, fileRequest] : FetchFiles(*names, mAddress)) {
        co_await Until([&fileRequest] { return fileRequest.IsDone(); });
        files[name] = std::move(fileRequest.Response().body);
    }
    // Goes on after the page is shown: `html` and `files` are kept, so a new layout needs no
    // second fetch.
    for (;;) {
        // Read before the layout, so that fonts which arrive during it still count as a change in
        // the wait below.
        const uint32_t fonts = Fonts::Get().Revision();
        Result<std::unique_ptr<WebPage>> page = WebPage::From(html, files, viewSize);
        co_await Frames(2); // Until the next picture, since a long page takes one to lay out and one to draw.
        Show(page ? std::move(*page) : nullptr);
        co_await While([fonts] { return Fonts::Get().Revision() == fonts; }); // They may bring letters that it lacks.
    }
}

void WebView::Show(std::shared_ptr<const WebPage> page) {
    // `Load` has cleared `mPage`, so the first layout finds null here and starts the list afresh.
    // A later one from the same `Fetch` finds the page before it.
    const bool isLaidOutAnew = std::exchange(mPage, std::move(page)) != nullptr;
    mStates->Show(static_cast<int>(mPage ? State::Shown : State::Failed));
    if (!mPage) return;

    if (!mPage->Title().empty()) mTitle->SetText(mPage->Title());
    // Looks at `mPage` when it is called, so the strips always draw the latest layout.
    mStrips->OnUpdateItem = [this](int index, SceneObject& strip) {
        if (mPage) strip.Get<WebViewStrip>().Show(*mPage, index);
    };
    // Rounds up, so that the last bit of the page gets a strip too: a height of 300 gives (300 +
    // 127) / 128 = 3.
    const int stripCount = (mPage->Height() + kStripHeight - 1) / kStripHeight;
    if (isLaidOutAnew) mStrips->SetItemCount(stripCount, Refill::Now); // The reader stays where they are.
    else mStrips->Init(stripCount);
}

void WebView::FollowLinkAt(Vec2 point) {
    const std::optional<std::string> address = mPage ? FullWebAddress(mPage->LinkAt(point), mAddress) : std::nullopt;
    if (!address) return;
    SoundManager::PlaySound(kClickSound);
    // The port counts as well: the same host at another port opens in the browser.
    if (Address::Of(*address).HostAndPort() == Address::Of(mAddress).HostAndPort()) Load(*address);
    else OpenInBrowser(*address);
}

// `mAddress` is kept, so `Reload` can still fetch the page again.
void WebView::OnDeactivated() {
    mFetching.Stop();
    mPage.reset();
}

DESCRIBE(WebViewStrip) {}

void WebViewStrip::Show(const WebPage& page, int index) {
    // Kept for `OnClick`, which needs to know where on the page the strip begins: index 3 starts
    // at 384.
    mTop = index * kStripHeight;
    Object().Get<TexturePicture>().SetTexture(Texture::FromImage(page.Draw(mTop, kStripHeight, kPaper)));
}

// The strip's y grows upwards but the page's downwards, so the tap is measured from the strip's
// upper edge. With `mTop` 256 and `area.max.y` 64, a tap at y 54 lies at 256 + 64 - 54 = 266.
void WebViewStrip::OnClick(const Touch& touch) {
    const Rect area = Object().Get<TexturePicture>().Area();
    const Vec2 point = TouchRouter::PointIn(Object(), touch.position);
    if (auto* view = Object().FindAbove<WebView>(Inactive::Skip))
        view->FollowLinkAt({point.x - area.min.x, static_cast<float>(mTop) + area.max.y - point.y});
}

} // namespace game
