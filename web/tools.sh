# Brings what makes the page: Debian's emscripten with the compiler that the game is written for and that compiler's
# C++ library, and the game's libraries from Debian's sources. Takes some minutes, once; kept in ~/.cache.

export PAGE_TOOLS=$HOME/.cache/cobaltline-page-1 # a change of this file or of web/patches/ counts it up

source_of() { # PACKAGE[=VERSION] FOLDER [WHAT...]
  local archive
  (cd "$PAGE_TOOLS/download" && apt-get -qq -o Dir::Etc::sourcelist=/dev/null -o Dir::Etc::sourceparts="$PAGE_TOOLS/apt" \
    -o Dir::State::lists="$PAGE_TOOLS/lists" -o APT::Sandbox::User="$(id -un)" source --download-only "$1") >&2
  archive=$(ls "$PAGE_TOOLS/download/${1%%=*}"_*.orig.tar.*[!c])
  mkdir -p "$PAGE_TOOLS/sources/$2"
  tar -C "$PAGE_TOOLS/sources/$2" --strip-components=1 -xf "$archive" --wildcards "${@:3}"
}

make_page_tools() {
  [ ! -f "$PAGE_TOOLS/ready" ] || return 0
  echo "Making the tools for pages in $PAGE_TOOLS" >&2
  rm -rf "$PAGE_TOOLS"
  mkdir -p "$PAGE_TOOLS"/{apt,lists/partial,download,bin,sources/headers}
  # Debian's addresses as this machine knows them, asked for sources.
  sed -n 's/^deb /deb-src /p' /etc/apt/sources.list 2>/dev/null >"$PAGE_TOOLS/apt/debian.list" || true
  local file
  for file in /etc/apt/sources.list.d/*debian*.sources; do
    [ ! -f "$file" ] || sed 's/^Types:.*/Types: deb-src/' "$file" >"$PAGE_TOOLS/apt/$(basename "$file")"
  done
  apt-get -qq -o Dir::Etc::sourcelist=/dev/null -o Dir::Etc::sourceparts="$PAGE_TOOLS/apt" \
    -o Dir::State::lists="$PAGE_TOOLS/lists" -o APT::Sandbox::User="$(id -un)" update >&2
  source_of llvm-toolchain-16 llvm '*/libcxx/include/*' '*/libcxx/src/*'
  source_of libsdl2 libsdl2
  source_of freetype freetype
  source_of harfbuzz harfbuzz '*/src/*'
  source_of fmtlib fmtlib
  source_of pugixml pugixml
  source_of mbedtls mbedtls
  source_of zlib=1:1.2.13.dfsg-1 zlib # the source of the newer one isn't there
  rm -r "$PAGE_TOOLS/download" "$PAGE_TOOLS/lists"
  ln -sfn /usr/include/glm /usr/include/rapidjson /usr/include/stb/stb_{image,image_write,vorbis}.h \
    "$PAGE_TOOLS/sources/headers"

  cp -r /usr/share/emscripten "$PAGE_TOOLS/emscripten"
  rm -r "$PAGE_TOOLS/emscripten/cache"
  patch -s -d "$PAGE_TOOLS/emscripten" -p1 <web/patches/emscripten.patch
  local library=$PAGE_TOOLS/emscripten/system/lib/libcxx
  rm -r "$library"/{include,src}
  mv "$PAGE_TOOLS"/sources/llvm/libcxx/{include,src} "$library"
  rm -r "$library"/src/{support/{ibm,solaris,win32},experimental}
  patch -s -d "$library/include" -p1 <web/patches/libcxx.patch
  cp web/patches/libcxx_config_site "$library/include/__config_site"
  cat >"$PAGE_TOOLS/config" <<END
EMSCRIPTEN_ROOT = '$PAGE_TOOLS/emscripten'
CACHE = '$PAGE_TOOLS/cache'
LLVM_ROOT = '/usr/lib/llvm-16/bin'
BINARYEN_ROOT = '/usr'
NODE_JS = '/usr/bin/node'
LLVM_ADD_VERSION = CLANG_ADD_VERSION = ''
END
  cat >"$PAGE_TOOLS/bin/em++" <<END
#!/bin/sh
export NODE_PATH=/usr/share/nodejs EM_CONFIG=$PAGE_TOOLS/config
exec /usr/bin/python3 $PAGE_TOOLS/emscripten/em++.py "\$@"
END
  chmod +x "$PAGE_TOOLS/bin/em++"
  # Lays out the C library, takes what Debian has compiled of it, and compiles the C++ library.
  cat >"$PAGE_TOOLS/first.cpp" <<END
#include <filesystem>
extern "C" int Start(int, char**) __asm__("main");
int Start(int, char**)
{
    try {
        return std::filesystem::exists("/first");
    } catch (...) {
        return 1;
    }
}
END
  "$PAGE_TOOLS/bin/em++" -c "$PAGE_TOOLS/first.cpp" -o "$PAGE_TOOLS/first.o"
  local compiled=$PAGE_TOOLS/cache/sysroot/lib/wasm32-emscripten
  mkdir -p "$compiled"
  cp /usr/share/emscripten/cache/sysroot/lib/wasm32-emscripten/*.* "$compiled"
  rm "$compiled"/libc++* "$compiled"/libunwind*
  "$PAGE_TOOLS/bin/em++" -fwasm-exceptions "$PAGE_TOOLS/first.cpp" -o "$PAGE_TOOLS/first.js" >&2
  touch "$PAGE_TOOLS/ready"
}
