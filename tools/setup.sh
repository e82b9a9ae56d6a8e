# Sourced by ./play and ./check: installs what is missing, and builds.

top=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
jobs=${JOBS:-$(nproc)}

install_packages() {
  local wanted missing
  wanted=$(grep -vE '^(#|$)' "$top/packages.txt")
  missing=$(for package in $wanted; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || echo "$package"
  done)
  [ -z "$missing" ] && return 0
  echo "Installing:" $missing
  local as_root=
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || { echo "Please install these packages as root: $missing" >&2; return 1; }
    as_root=sudo
  fi
  $as_root apt-get update -qq
  DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# build FOLDER [cmake options...] -- [targets...]
build() {
  local folder=$1 options=() ; shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do options+=("$1"); shift; done
  [ $# -gt 0 ] && shift
  if [ ! -f "$folder/build.ninja" ]; then
    cmake -S "$top" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${options[@]}" >"$folder.log" 2>&1 ||
      { cat "$folder.log" >&2; return 1; }
    rm -f "$folder.log"
  fi
  cmake --build "$folder" -j "$jobs" ${1:+--target "$@"}
}
