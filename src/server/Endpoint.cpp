/*
 * Keeps one table from event names to endpoints, which their constructors fill and `Find`
 * searches. It holds bare pointers, so an endpoint must outlive its use.
 */
#include "server/Endpoint.h"

namespace server {
namespace {

std::unordered_map<std::string_view, const Endpoint*>& Endpoints() {
    // Made at the first call, so it is there for endpoints that are constructed before `main`,
    // whatever the order of their files.
    static std::unordered_map<std::string_view, const Endpoint*> endpoints;
    return endpoints;
}

} // namespace

void Endpoint::Register(std::string_view eventName) const {
    const bool isFirst = Endpoints().emplace(eventName, this).second;
    ASSERT(isFirst);
}

const Endpoint* Endpoint::Find(std::string_view eventName) {
    const auto found = Endpoints().find(eventName);
    return found == Endpoints().end() ? nullptr : found->second;
}

} // namespace server
