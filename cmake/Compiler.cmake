if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "This game needs clang 19: g++ 12 destroys temporaries twice in common forms of co_await, "
                        "which corrupts the heap. ./play and ./test install and choose the right compiler.")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(MADE_CONTENT ${PROJECT_SOURCE_DIR}/build/content)

# Without contraction, our own single precision gives the same digits on every processor. Libraries may be built with it.
add_compile_options(-ffp-contract=off -Xclang -fno-pch-timestamp)
add_compile_options(-Wall -Wextra -Wcomma -Werror -Wno-missing-field-initializers -Wno-missing-designated-field-initializers)
# Debian's std::stable_sort calls a function that its own library has deprecated.
add_compile_options(-Wno-deprecated-declarations)
if(NOT EMSCRIPTEN)
    add_link_options(-fuse-ld=lld-19)
endif()
