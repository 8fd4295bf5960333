# loft.js and loft.wasm. The browser's side of each seam stands beside it: what Speaker.js defines, Speaker.cpp calls.
file(GLOB_RECURSE scripts CONFIGURE_DEPENDS src/engine/*/browser/*.js src/app/browser/*.js)
add_program(loft src/app/browser/main.cpp engine game app)
set_target_properties(loft PROPERTIES SUFFIX .js LINK_DEPENDS "${scripts}")
list(TRANSFORM scripts PREPEND --pre-js=)
set(all-programs -fwasm-exceptions -sSTACK_SIZE=2MB -sINITIAL_MEMORY=32MB -sALLOW_MEMORY_GROWTH=1 -sMAXIMUM_MEMORY=512MB
    -sMIN_WEBGL_VERSION=2 -sMAX_WEBGL_VERSION=2)
target_link_options(loft PRIVATE ${all-programs} ${scripts} -Oz -sENVIRONMENT=web -sFORCE_FILESYSTEM=1
    -sEXPORTED_RUNTIME_METHODS=FS)

# For nodejs, on the machine's own files.
set(no-page ${PROJECT_SOURCE_DIR}/tests/phones/Stages.js)
set_target_properties(stages PROPERTIES SUFFIX .js LINK_DEPENDS ${no-page})
target_link_options(stages PRIVATE ${all-programs} --pre-js=${no-page} -O1 -sENVIRONMENT=node -sNODERAWFS=1)
