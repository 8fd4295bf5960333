# The standard headers, parsed once for all parts.
file(CONFIGURE OUTPUT precompiled.cpp CONTENT "")
add_library(precompiled OBJECT ${PROJECT_BINARY_DIR}/precompiled.cpp)
target_link_libraries(precompiled PRIVATE libraries)
target_precompile_headers(precompiled PRIVATE
    <algorithm> <array> <charconv> <cmath> <coroutine> <filesystem> <functional> <map> <memory> <optional> <ranges>
    <set> <span> <sstream> <string> <unordered_map> <unordered_set> <variant> <vector> <fmt/format.h> ${HEADERS_OF_TESTS})
