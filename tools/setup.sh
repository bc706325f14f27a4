# Shared by play, test, page and .ci/run: installs what is missing and builds one preset.

# install_missing [LIST...]
install_missing() {
  local wanted missing=() package
  wanted=$(cat "${@:-tools/packages.txt}" | grep -v '^#')
  ! grep -q '^VERSION_ID="13"' /etc/os-release || wanted=${wanted//-16/-19} # its own compiler
  # shellcheck disable=SC2086
  local installed
  installed=$(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii  *//p' || true)
  for package in $wanted; do
    grep -qxF "$package" <<<"$installed" || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  echo "Installing from Debian: ${missing[*]}" >&2
  local root=()
  if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null || { echo "This needs root, or sudo: apt-get install ${missing[*]}" >&2; return 1; }
    root=(sudo)
  fi
  "${root[@]}" apt-get update -qq >&2
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends "${missing[@]}" >&2
}

# build PRESET [TARGET...]
build() {
  local preset=$1 home
  shift
  home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null || true)
  # The folder may have been moved or copied since.
  [[ -f build/$preset/build.ninja && $home -ef . ]] || cmake --fresh --preset "$preset" >&2
  if [ -t 2 ]; then # a terminal shows on a single line how far it is
    cmake --build --preset "$preset" -- ${*:+"$@"} >&2
  else # ninja says even then that there was no work, which a timer would mail
    cmake --build --preset "$preset" -- --quiet ${*:+"$@"} | sed '/^ninja: no work to do\.$/d' >&2
  fi
}
