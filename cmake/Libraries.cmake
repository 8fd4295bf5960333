# All of these are Debian packages; tools/setup/packages.txt names them.
find_package(PkgConfig REQUIRED)
# Asked anew each time: CMake misremembers the flags of Debian 13's libcurl, and all would be compiled again.
unset(__pkg_config_checked_GAME CACHE)
pkg_check_modules(GAME REQUIRED IMPORTED_TARGET
    box2d egl fmt freetype2 glesv2 harfbuzz imgui libcrypto libcurl libunibreak libutf8proc libwebp physfs pugixml sdl2 SDL2_mixer stb vorbisfile)
pkg_check_modules(CONTENT REQUIRED IMPORTED_TARGET librsvg-2.0 harfbuzz-subset libebur128)
# Only their headers are needed: src/engine/video/desktop/Libav.h loads these when the first video is opened.
pkg_check_modules(VIDEO REQUIRED libavcodec libavformat libavutil libswresample libswscale)
pkg_check_modules(SERVER REQUIRED IMPORTED_TARGET sqlite3)
pkg_check_modules(TESTS REQUIRED IMPORTED_TARGET gmock gtest ogg)

add_library(libraries INTERFACE)
target_include_directories(libraries INTERFACE src tools tests)
target_include_directories(libraries SYSTEM INTERFACE ${CONTENT_INCLUDE_DIRS})
target_link_libraries(libraries INTERFACE PkgConfig::GAME boost_json litehtml gumbo)

add_library(content-libraries INTERFACE)
target_link_libraries(content-libraries INTERFACE ${CONTENT_LINK_LIBRARIES})
add_library(server-libraries INTERFACE)
target_link_libraries(server-libraries INTERFACE ${SERVER_LINK_LIBRARIES})
add_library(test-libraries INTERFACE)
target_link_libraries(test-libraries INTERFACE ${TESTS_LINK_LIBRARIES})
set(HEADERS_OF_TESTS <gtest/gtest.h>)
