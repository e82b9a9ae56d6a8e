# Sourced by ./play and ./check: installs what is missing, and builds.

top=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
jobs=${JOBS:-$(nproc)}

install_packages() {
  local wanted missing as_root=
  wanted=$(grep -vE '^(#|$)' "$top/packages.txt" | sort)
  # shellcheck disable=SC2086  # one word for each package, here and below
  missing=$(comm -23 <(echo "$wanted") <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' $wanted 2>/dev/null |
    sed -n 's/^ii *//p' | sort -u))
  [ -z "$missing" ] && return 0
  echo "Installing" $missing >&2
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || { echo "Please install these packages as root:" $missing >&2; return 1; }
    as_root=sudo
  fi
  $as_root apt-get update -qq
  $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# What ninja says, with its progress on a single line, and that only on a terminal.
show_progress() {
  local line
  while IFS= read -r line; do
    case $line in
      \[*/*\]*) [ ! -t 2 ] || printf '\r\033[KBuilding %s' "${line%%]*}]" >&2 ;;
      '-- '* | 'ninja: no work to do.' | 'ninja: Entering directory'*) ;;
      *) [ ! -t 2 ] || printf '\r\033[K' >&2; printf '%s\n' "$line" >&2 ;;
    esac
  done
  [ ! -t 2 ] || printf '\r\033[K' >&2
}

# build FOLDER [cmake options...] [-- targets...]: the folder counts from the top of the tree.
# Two builds of one folder would spoil each other's files: the second one waits.
build() {
  mkdir -p "$top/$1"
  (flock 9 && build_alone "$@") 9>"$top/$1/lock"
}

build_alone() {
  local folder=$top/$1 options=() log
  shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do options+=("$1"); shift; done
  [ $# -gt 0 ] && shift
  if [ ! -f "$folder/build.ninja" ]; then
    echo "Building for the first time: this takes some minutes" >&2
    log=$folder/cmake.log
    cmake -S "$top" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${options[@]}" >"$log" 2>&1 ||
      { cat "$log" >&2; return 1; }
  fi
  ninja -C "$folder" -j "$jobs" "$@" 2>&1 | show_progress
  return "${PIPESTATUS[0]}"
}
