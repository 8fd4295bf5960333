/*
 * Listens for real, twice, and collects the lines that are announced. With no page to offer there
 * is a hint and no address; once index.html exists, the address appears.
 */
#include "server/Listener.h"
#include "game/packages/Folders.h"

#include <gmock/gmock.h>

#include <csignal>

namespace server {
namespace {

using testing::HasSubstr;

TEST(ListenerTest, PhonesAreToldAnAddressOnlyIfTheGameIsThere) {
    const TemporaryFolder folder;
    const auto now = [] { return int64_t{1234}; };
    Result<Store> store = Store::Open(folder.Where());
    LiveCatalogue catalogue = *LiveCatalogue::Load(ContentFolders(), folder.Where());
    Server server(*store, catalogue, {.now = now});
    Site site(ContentFolders(), folder.Where(), now);
    // The folder is named before it has a page, so the second call must look again.
    site.OfferGame(folder / "page");

    // It has said all by the time that it sees the signal.
    const auto announce = [&] {
        std::string said;
        // Port 0 lets the system pick a free one, so the address is checked only up to its port.
        const Result<> served = Listen({.port = 0, .invitesPhones = true}, server, site, [&](std::string_view line) {
            said += line;
            raise(SIGTERM);
        });
        EXPECT_TRUE(served);
        return said;
    };
    EXPECT_THAT(announce(), AllOf(HasSubstr("./serve --phones"), Not(HasSubstr("http:"))));
    ASSERT_TRUE(WriteFile(folder / "page/index.html", "<!DOCTYPE html>"));
    EXPECT_THAT(announce(), HasSubstr("http://127.0.0.1:"));
}

} // namespace
} // namespace server
