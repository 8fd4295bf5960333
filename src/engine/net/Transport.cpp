#include "engine/net/Transport.h"

#include "engine/net/HttpSink.h"

namespace engine {
namespace {

struct Finished final : HttpTransfer {
    Finished(HttpResponse outcome, uint64_t size) : response(std::move(outcome)), bytes(size) {}

    std::optional<HttpResponse> Poll() override { return std::move(response); }
    uint64_t ReceivedBytes() const override { return bytes; }

    HttpResponse response;
    uint64_t bytes;
};

struct Refused final : SocketLink {
    void Send(std::string) override {}
    // Gives `Closed` once, and nothing on later calls.
    std::optional<SocketEvent> Next() override { return std::exchange(event, std::nullopt); }

    std::optional<SocketEvent> event = SocketEvent{SocketEvent::Kind::Closed, "there is no connection"};
};

} // namespace

std::vector<std::string> AllHeaders(const HttpRequest& request) {
    std::vector<std::string> headers = request.headers;
    if (!request.language.empty()) headers.push_back("Accept-Language: " + request.language);
    return headers;
}

std::unique_ptr<HttpTransfer> FinishedTransfer(HttpResponse response) {
    // Taken first, because the move below may empty the body before an argument beside it is read.
    const uint64_t size = response.body.size();
    return std::make_unique<Finished>(std::move(response), size);
}

std::unique_ptr<HttpTransfer> AnsweredTransfer(const HttpRequest& request, std::string_view body) {
    HttpSink sink(request);
    // The result can be dropped: the sink remembers a refusal and `Finish` reports it.
    sink.Take(request.method == HttpMethod::Head ? "" : body);
    return std::make_unique<Finished>(sink.Finish(HttpError::None, 200), body.size());
}

std::unique_ptr<SocketLink> RefusedLink() {
    return std::make_unique<Refused>();
}

} // namespace engine
