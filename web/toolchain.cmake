# Compiles for a page with the game's own compiler; emscripten only links. web/tools.sh brings both.
set(PAGE ON)
set(PAGE_TOOLS $ENV{PAGE_TOOLS} CACHE PATH "The folder with emscripten and the sources of the libraries")
set(CMAKE_SYSTEM_NAME Generic)
set(CMAKE_TRY_COMPILE_TARGET_TYPE STATIC_LIBRARY)
set(CMAKE_TRY_COMPILE_PLATFORM_VARIABLES PAGE_TOOLS)
set(CMAKE_SYSROOT ${PAGE_TOOLS}/cache/sysroot)
set(CMAKE_AR llvm-ar-16)
set(CMAKE_RANLIB llvm-ranlib-16)
foreach(language C CXX)
  # Whoever opens the page waits for the program, and for his browser to compile what it calls: small is fast.
  set(CMAKE_${language}_FLAGS_RELEASE "-Os -DNDEBUG" CACHE STRING "" FORCE)
  set(CMAKE_${language}_COMPILER_TARGET wasm32-unknown-emscripten)
  set(CMAKE_${language}_FLAGS_INIT "-fwasm-exceptions -fvisibility=default -fno-threadsafe-statics \
-D__EMSCRIPTEN_major__=3 -D__EMSCRIPTEN_minor__=1 -D__EMSCRIPTEN_tiny__=6 -Dunix -D__unix -D__unix__ \
-mllvm -combiner-global-alias-analysis=false -mllvm -disable-lsr -isystem ${CMAKE_SYSROOT}/include/compat")
  set(CMAKE_${language}_LINK_EXECUTABLE
    "${PAGE_TOOLS}/bin/em++ <LINK_FLAGS> <OBJECTS> -o <TARGET> <LINK_LIBRARIES>")
endforeach()
