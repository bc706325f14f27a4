# What differs when the game is built as a page: WebAssembly, WebGL 2, Web Audio.

# The libraries, from Debian's sources, as far as the game needs them.
set(sources ${PAGE_TOOLS}/sources)
file(GLOB libraryFiles ${sources}/libsdl2/src/*.c ${sources}/libsdl2/src/libm/*.c ${sources}/zlib/*.c)
list(FILTER libraryFiles EXCLUDE REGEX "/gz[a-z]+\\.c$")
foreach(part atomic audio audio/disk audio/dummy audio/emscripten cpuinfo events file filesystem/emscripten haptic
    haptic/dummy joystick joystick/emscripten loadso/dlopen locale locale/emscripten misc misc/emscripten power
    power/emscripten render render/software sensor sensor/dummy stdlib thread thread/generic timer timer/unix video
    video/emscripten video/dummy video/yuv2rgb)
  file(GLOB files ${sources}/libsdl2/src/${part}/*.c)
  list(APPEND libraryFiles ${files})
endforeach()
foreach(file base/ftsystem base/ftinit base/ftdebug base/ftbase base/ftbbox base/ftglyph base/ftbitmap base/ftmm
    truetype/truetype cff/cff psaux/psaux psnames/psnames pshinter/pshinter sfnt/sfnt smooth/smooth gzip/ftgzip)
  list(APPEND libraryFiles ${sources}/freetype/src/${file}.c)
  set_source_files_properties(${sources}/freetype/src/${file}.c PROPERTIES
    COMPILE_FLAGS "-mllvm -enable-emscripten-sjlj") # it jumps out of errors
endforeach()
foreach(file aes md5 sha256 platform_util)
  list(APPEND libraryFiles ${sources}/mbedtls/library/${file}.c)
endforeach()
add_library(libraries STATIC ${libraryFiles} ${CMAKE_SOURCE_DIR}/web/libraries/libraries.c
  ${CMAKE_SOURCE_DIR}/web/libraries/gl_functions.c ${CMAKE_SOURCE_DIR}/web/libraries/read_numbers.c
  ${sources}/harfbuzz/src/harfbuzz.cc ${sources}/pugixml/src/pugixml.cpp ${sources}/fmtlib/src/format.cc)
target_compile_options(libraries PRIVATE -w)
target_compile_definitions(libraries PRIVATE FT2_BUILD_LIBRARY FT_CONFIG_OPTION_SYSTEM_ZLIB
  FT_CONFIG_MODULES_H="${CMAKE_SOURCE_DIR}/web/libraries/freetype_modules.h")
target_include_directories(libraries SYSTEM PUBLIC ${CMAKE_SOURCE_DIR}/web/libraries ${sources}/headers
  ${sources}/libsdl2/include ${sources}/zlib ${sources}/freetype/include ${sources}/harfbuzz/src ${sources}/pugixml/src
  ${sources}/fmtlib/include ${sources}/mbedtls/include ${CMAKE_SYSROOT}/include/AL)
add_library(PkgConfig::Libraries ALIAS libraries)
add_library(Threads::Threads INTERFACE IMPORTED) # a page has one

# A page is built whole and seldom, so that it pays to read these once, too, and to work out their templates.
function(read_more_headers target)
  target_include_directories(${target} PRIVATE src)
  target_precompile_headers(${target} PRIVATE <charconv> <random>)
  foreach(header engine/data/json engine/data/date_json engine/ui/text engine/ui/painter engine/ui/registry
      engine/base/log engine/ui/touch engine/scene/world core/session core/save/game_save_model
      economy/player/player economy/balance/balance_of)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src/${header}.h)
  endforeach()
endfunction()
add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-fpch-instantiate-templates>)

# Small is slow where every frame passes: there, what is called is put in place after all.
function(speed_up room)
  if(room MATCHES "^(engine|production)$")
    target_compile_options(${room} PRIVATE "SHELL:-mllvm -inline-threshold=225")
  endif()
endfunction()

# Where a file below src/ has a counterpart below web/, the page takes that one.
function(use_page_files list)
  set(files ${${list}})
  file(GLOB_RECURSE own CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/web ${CMAKE_SOURCE_DIR}/web/*.cpp)
  foreach(file ${own})
    if("${CMAKE_SOURCE_DIR}/src/${file}" IN_LIST files)
      list(REMOVE_ITEM files ${CMAKE_SOURCE_DIR}/src/${file})
      list(APPEND files ${CMAKE_SOURCE_DIR}/web/${file})
    endif()
  endforeach()
  set(${list} ${files} PARENT_SCOPE)
endfunction()

set(CMAKE_NINJA_FORCE_RESPONSE_FILE ON)
function(make_page program)
  target_sources(${program} PRIVATE web/start.cpp)
  set_target_properties(${program} PROPERTIES SUFFIX .js)
  target_link_options(${program} PRIVATE -O2 -fwasm-exceptions -Wl,--wrap=strtod,--wrap=strtof -lopenal
    -sMIN_WEBGL_VERSION=2 -sMAX_WEBGL_VERSION=2 -sGL_SUPPORT_AUTOMATIC_ENABLE_EXTENSIONS=0 -sENVIRONMENT=web
    -sALLOW_MEMORY_GROWTH -sINITIAL_MEMORY=96MB -sFORCE_FILESYSTEM -sEXPORTED_FUNCTIONS=_main,_malloc,_free
    -sEXPORTED_RUNTIME_METHODS=ccall)
endfunction()
