# The libraries of the game in a browser, from the sources that tools/phones/sources.sh fetches. Only what the game uses
# is compiled, and without the libraries' own build systems.
set(SOURCES ${PROJECT_SOURCE_DIR}/build/phones-tools/sources)
enable_language(C)
add_library(libraries INTERFACE)
target_include_directories(libraries INTERFACE src)

# add_library_of(NAME SOURCE...): with HEADERS FOLDER..., which the game sees too, and DEFINES, which it doesn't.
function(add_library_of name)
    cmake_parse_arguments(PARSE_ARGV 1 part "" "" "HEADERS;DEFINES")
    add_library(${name} STATIC ${part_UNPARSED_ARGUMENTS})
    target_include_directories(${name} SYSTEM PUBLIC ${part_HEADERS})
    target_compile_definitions(${name} PRIVATE ${part_DEFINES})
    target_compile_options(${name} PRIVATE -w)
    target_link_libraries(libraries INTERFACE ${name})
endfunction()

file(GLOB box2d ${SOURCES}/box2d/src/*/*.cpp)
add_library_of(box2d ${box2d} HEADERS ${SOURCES}/box2d/include)
target_include_directories(box2d PRIVATE ${SOURCES}/box2d/src)

add_library_of(fmt ${SOURCES}/fmtlib/src/format.cc HEADERS ${SOURCES}/fmtlib/include)

set(letters ${SOURCES}/freetype/src)
file(GLOB freetype-base ${letters}/base/ft*.c)
list(FILTER freetype-base EXCLUDE REGEX "/ftmac\\.c$|/ftver\\.c$")
add_library_of(freetype ${freetype-base} ${letters}/autofit/autofit.c ${letters}/bdf/bdf.c ${letters}/bzip2/ftbzip2.c
    ${letters}/cache/ftcache.c ${letters}/cff/cff.c ${letters}/cid/type1cid.c ${letters}/gzip/ftgzip.c
    ${letters}/lzw/ftlzw.c ${letters}/pcf/pcf.c ${letters}/pfr/pfr.c ${letters}/psaux/psaux.c
    ${letters}/pshinter/pshinter.c ${letters}/psnames/psnames.c ${letters}/raster/raster.c ${letters}/sdf/sdf.c
    ${letters}/sfnt/sfnt.c ${letters}/smooth/smooth.c ${letters}/svg/svg.c ${letters}/truetype/truetype.c
    ${letters}/type1/type1.c ${letters}/type42/type42.c ${letters}/winfonts/winfnt.c
    HEADERS ${SOURCES}/freetype/include DEFINES FT2_BUILD_LIBRARY)

add_library_of(harfbuzz ${SOURCES}/harfbuzz/src/harfbuzz.cc HEADERS ${SOURCES}/harfbuzz/src DEFINES HB_NO_MT)

file(GLOB imgui ${SOURCES}/imgui/imgui*.cpp)
list(FILTER imgui EXCLUDE REGEX "/imgui_demo\\.cpp$")
add_library_of(imgui ${imgui} HEADERS ${SOURCES}/imgui)

file(GLOB gumbo ${SOURCES}/gumbo/*.c)
add_library_of(gumbo ${gumbo} HEADERS ${SOURCES}/gumbo)

file(GLOB litehtml ${SOURCES}/litehtml/*.cpp)
add_library_of(litehtml ${litehtml} HEADERS ${SOURCES})
target_include_directories(litehtml PRIVATE ${SOURCES}/litehtml ${SOURCES}/gumbo)

file(GLOB physfs ${SOURCES}/physfs/*.c)
add_library_of(physfs ${physfs} HEADERS ${SOURCES}/physfs
    DEFINES PHYSFS_SUPPORTS_DEFAULT=0 PHYSFS_SUPPORTS_ZIP=1 PHYSFS_NO_CDROM_SUPPORT=1)

add_library_of(pugixml ${SOURCES}/pugixml/src/pugixml.cpp HEADERS ${SOURCES}/pugixml/src)

file(GLOB unibreak ${SOURCES}/libunibreak/src/*.c)
list(FILTER unibreak EXCLUDE REGEX "/tests\\.c$")
add_library_of(unibreak ${unibreak} HEADERS ${SOURCES}/libunibreak/src)

add_library_of(utf8proc ${SOURCES}/utf8proc/utf8proc.c HEADERS ${SOURCES}/utf8proc)
target_compile_definitions(utf8proc PUBLIC UTF8PROC_STATIC)

# This header is the only thing that libogg's own build makes.
set(headers ${CMAKE_CURRENT_BINARY_DIR}/headers)
file(CONFIGURE OUTPUT headers/ogg/config_types.h CONTENT "#include <stdint.h>
typedef int16_t ogg_int16_t;\ntypedef uint16_t ogg_uint16_t;\ntypedef int32_t ogg_int32_t;
typedef uint32_t ogg_uint32_t;\ntypedef int64_t ogg_int64_t;\ntypedef uint64_t ogg_uint64_t;\n")
file(GLOB vorbis ${SOURCES}/libvorbis/lib/*.c)
list(FILTER vorbis EXCLUDE REGEX "/(psytune|tone|barkmel|vorbisenc)\\.c$")
add_library_of(vorbis ${vorbis} ${SOURCES}/libogg/src/bitwise.c ${SOURCES}/libogg/src/framing.c
    HEADERS ${SOURCES}/libvorbis/include ${SOURCES}/libogg/include ${headers})

# Headers alone, the same for every machine: those that the desktop build has installed.
foreach(headers-alone boost fast_float)
    file(CREATE_LINK /usr/include/${headers-alone} ${headers}/${headers-alone} SYMBOLIC)
endforeach()
file(CONFIGURE OUTPUT json.cpp CONTENT "#include <boost/json/src.hpp>\n")
add_library_of(boost-json ${CMAKE_CURRENT_BINARY_DIR}/json.cpp HEADERS ${headers})
file(CONFIGURE OUTPUT stb.c CONTENT "#define STB_IMAGE_IMPLEMENTATION\n#include <stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION\n#include <stb_image_write.h>\n")
add_library_of(stb ${CMAKE_CURRENT_BINARY_DIR}/stb.c HEADERS /usr/include/stb)

file(GLOB tomcrypt ${SOURCES}/libtomcrypt/src/misc/crypt/*.c ${SOURCES}/libtomcrypt/src/misc/*.c
    ${SOURCES}/libtomcrypt/src/mac/hmac/*.c)
add_library_of(tomcrypt ${tomcrypt} ${SOURCES}/libtomcrypt/src/hashes/sha2/sha256.c
    ${SOURCES}/libtomcrypt/src/hashes/helper/hash_memory.c
    HEADERS ${SOURCES}/libtomcrypt/src/headers DEFINES LTC_SOURCE)
