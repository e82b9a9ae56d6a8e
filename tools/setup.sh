# Sourced by ./play and ./check: installs what is missing, and builds.

# The tree, whatever folder or link a script is started from.
top=$(dirname "$(dirname "$(realpath "${BASH_SOURCE[0]}")")")
jobs=${JOBS:-$(nproc)}

# These mean something else to the tools: CMake would write into another folder. Brackets are fine in pairs.
unfit='[][;#$"\*?|<>[:cntrl:]]'
if [[ $(sed 's/\[[^][]*]//g' <<<"$top") =~ $unfit ]]; then
  echo "Nothing can be built in a folder with ${BASH_REMATCH[0]} in its path. Please rename it: $top" >&2
  return 1
fi

missing_packages() {
  local wanted
  wanted=$(grep -vE '^(#|$)' "$top/packages.txt" | sort)
  # shellcheck disable=SC2086  # one word for each package, here and below
  comm -23 <(echo "$wanted") <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' $wanted 2>/dev/null |
    sed -n 's/^.i *//p' | sort -u)
}

install_packages() {
  local missing as_root=
  if ! command -v dpkg-query >/dev/null || ! command -v apt-get >/dev/null; then
    command -v clang++-19 >/dev/null && command -v ninja >/dev/null && return 0  # somebody has seen to it
    echo "This system has no apt: please install what packages.txt lists by its own means, and start again." >&2
    return 1
  fi
  missing=$(missing_packages)
  [ -z "$missing" ] && return 0
  if [ "$(id -u)" != 0 ]; then
    if ! command -v sudo >/dev/null || ! sudo -v; then
      echo "Please have these packages installed by somebody who may, and start again:" $missing >&2
      return 1
    fi
    as_root=sudo
  fi
  echo "Installing" $missing >&2
  # A broken source of somebody else's packages is no reason to stop: only what is missing in the end is.
  $as_root apt-get update -qq || true
  $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null || true
  missing=$(missing_packages)
  [ -z "$missing" ] || { echo "These packages could not be installed:" $missing >&2; return 1; }
}

# What ninja says, with its progress on a single line, and that only on a terminal.
show_progress() {
  local line step all left start=$SECONDS
  while IFS= read -r line; do
    case $line in
      \[*/*\]*)
        [ -t 2 ] || continue
        IFS='[/]' read -r _ step all _ <<<"$line"
        left=$(((SECONDS - start) * (all - step) / (step + 1)))
        printf '\r\033[KBuilding the game: %d%%, %d:%02d left' $((step * 100 / all)) $((left / 60)) $((left % 60)) >&2 ;;
      '-- '* | 'ninja: no work to do.' | 'ninja: Entering directory'*) ;;
      *) [ ! -t 2 ] || printf '\r\033[K' >&2; printf '%s\n' "$line" >&2 ;;
    esac
  done
  [ ! -t 2 ] || printf '\r\033[K' >&2
}

# build FOLDER [cmake options...] [-- targets...]: the folder counts from the top of the tree.
# Two builds of one folder would spoil each other's files: the second one waits.
build() {
  if ! mkdir -p "$top/$1" 2>/dev/null || [ ! -w "$top/$1" ]; then
    echo "$top can't be written to by $(id -un): please copy it to a folder of your own, and start there." >&2
    return 1
  fi
  (
    flock -n 9 || { echo "Waiting until another start of the game has built it" >&2; flock 9; }
    build_alone "$@"
  ) 9>"$top/$1/lock"
}

# The compiler cache gives up where it can't write, such as without a home. Then the game is built without it.
use_cache_or_not() {
  local folder
  for folder in cache_dir temporary_dir; do
    folder=$(ccache -k $folder 2>/dev/null) || return 0
    mkdir -p "$folder" 2>/dev/null && [ -w "$folder" ] || export CCACHE_DISABLE=1
  done
}

# What was unpacked while the clock was ahead would keep ninja waiting for that hour, and what was built then would
# count as newer than each change. The time is that of a file just written, since a network disk has a clock of its own.
mend_dates() {
  local now built
  echo >"$folder/build.log"
  now=$(stat -c %Y "$folder/build.log")
  built=$(find "$top" -name .git -prune -o -newermt "@$((now + 60))" \( -writable -o -user "$EUID" \) \
    -exec touch -h {} + -path '*/CMakeFiles/*' -printf . 2>/dev/null) || true  # some folder can't be read
  # If objects were built then, these remember their dates, too. One may be somebody else's.
  [ -z "$built" ] || rm -f "$top"/*/.ninja_log 2>/dev/null || true
}

build_alone() {
  local folder=$top/$1 options=() log
  shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do options+=("$1"); shift; done
  [ $# -gt 0 ] && shift
  # A tree that was moved, renamed or copied took its build along, which still speaks of the old place.
  if [ -f "$folder/CMakeCache.txt" ] && ! grep -qxF "CMAKE_CACHEFILE_DIR:INTERNAL=$folder" "$folder/CMakeCache.txt"; then
    rm -rf "$folder"/{CMakeCache.txt,CMakeFiles,build.ninja,.ninja_deps,.ninja_log}
  fi
  mend_dates
  if [ ! -f "$folder/build.ninja" ]; then
    echo "Building for the first time: this takes some minutes" >&2
    log=$folder/cmake.log
    cmake -S "$top" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${options[@]}" >"$log" 2>&1 ||
      { cat "$log" >&2; return 1; }
  fi
  use_cache_or_not
  log=$folder/build.log
  run_ninja "$@" && return
  # An update of the system has changed headers that were compiled ahead of the others.
  grep -q 'since the precompiled header' "$log" || return 1
  find "$folder" -name '*.pch' -delete
  run_ninja "$@"
}

run_ninja() (
  set -o pipefail
  ninja -C "$folder" -j "$jobs" "$@" 2>&1 | tee "$log" | show_progress
)
