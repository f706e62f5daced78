# What ./run and ./check share: both source this file.
# It installs what is missing and builds, with a line for each long step.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd -P)
trap 'exit 130' INT  # whoever stops a build needn't read that it failed

packages=(
  g++ cmake ninja-build pkg-config mold
  libsdl2-dev libegl-dev libgles-dev libgl1-mesa-dri libopenal-dev libmpg123-dev libmp3lame-dev libglm-dev
  libfreetype-dev libutf8proc-dev libre2-dev libsimdjson-dev libturbojpeg0-dev libspng-dev libstb-dev
  libcurl4-openssl-dev libzip-dev zlib1g-dev libssl-dev ca-certificates
  fonts-open-sans fonts-dejavu-core libgtest-dev
)
benchmark_packages=(libbenchmark-dev libimgui-dev nlohmann-json3-dev)

Fail() {
  printf '%s\n' "$@" >&2
  exit 1
}

# One line that counts up, from what apt reports.
ShowProgress() {
  local kind percent text last=-1
  # apt finishes what it has begun to install.
  trap '[ "${text-}" != Installing ] || printf "\n  This stops as soon as the packages are installed\n"' INT
  while IFS=: read -r kind _ percent _; do
    case $kind in
      dlstatus) text=Downloading ;;
      pmstatus) text=Installing ;;
      *) continue ;;
    esac
    percent=${percent%%.*}
    if [ -t 1 ]; then
      printf '\r  %-11s %3d %%' $text "$percent"
    elif ((percent / 25 != last)); then
      last=$((percent / 25))
      echo "  $text $percent %"
    fi
  done
  if [ -t 1 ]; then echo; fi
}

InstallMissing() {  # packages…
  command -v dpkg-query >/dev/null || return 0  # not Debian: CMake names what it doesn't find
  local installed missing=() package
  installed=" $(dpkg-query -W -f '${db:Status-Status}=${Package} ' "$@" 2>/dev/null || true)"
  for package; do
    [[ $installed == *" installed=$package "* ]] || missing+=("$package")
  done
  ((${#missing[@]})) || return 0

  local as_root=()
  if ((EUID != 0)); then
    as_root=(sudo)
    { command -v sudo && sudo -v; } >/dev/null || Fail \
      "Some packages are missing, and only root may install them. Ask for these, then start again:" \
      "  apt-get install ${missing[*]}"
  fi
  echo "Installing ${#missing[@]} packages, once"
  # The progress has a pipe to itself, because packages that print into that one may fail.
  local log apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive
    sh -c 'apt-get -o DPkg::Lock::Timeout=300 -o APT::Status-Fd=3 "$@" 3>&1 >&2' sh)
  log=$(mktemp)
  trap "rm -f ${log@Q}" EXIT
  "${apt[@]}" update 2>"$log" >/dev/null || true  # old lists may do; if not, the next step says so
  "${apt[@]}" install -y --no-install-recommends "${missing[@]}" 2>"$log" </dev/null |
    ShowProgress || Fail "$(tail -n 15 "$log")" "" \
      "The packages could not be installed; the lines above say why. This step needs the network, once."
  rm -f "$log"
}

Build() {  # folder, CMake options…, then "--" and what to build
  local folder=$root/$1 options=() notInNames='[]#;"\*?|<>&^`'\' jobs locked
  shift
  while [ "$1" != -- ]; do options+=("$1"); shift; done
  shift
  [ -w "$root" ] || Fail "$root can't be written to. Copy it into a folder of your own and start there."
  [[ $root != *["$notInNames"]* ]] ||
    Fail "CMake can't build in $root. Rename the folder, so that its name has none of these: $notInNames"
  locked=$(find "$folder" ! -type l ! -writable -print -quit 2>/dev/null || true)
  [ -z "$locked" ] ||
    Fail "$(stat -c %U "$locked") built here before, and nobody else can change that. Remove it, then start again:" \
      "  sudo rm -rf ${folder@Q}"
  mkdir -p "$folder"
  # Two at work in one folder would break each other's files.
  exec {lock}<"$folder"
  if command -v flock >/dev/null && ! flock -n "$lock"; then
    echo "Another build is under way here. This one waits for it."
    flock "$lock" || true  # not everywhere can folders be locked
  fi
  # A build remembers where and for what it was made. After a move, or made in another way, it begins again.
  if ! grep -qsFx "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$folder/CMakeCache.txt" ||
    ! grep -qx "CMAKE_GENERATOR:INTERNAL=Ninja" "$folder/CMakeCache.txt"; then find "$folder/" -mindepth 1 -delete; fi
  # A compiler cache that can't be written refuses to compile.
  if command -v ccache >/dev/null; then
    CCACHE_RECACHE=1 ccache g++ -x c++ -c /dev/null -o "$folder/ccache_works.o" 2>/dev/null || export CCACHE_DISABLE=1
  fi
  [[ $root != *\$* ]] || options+=(-DCCACHE=OFF)  # it takes a $ for the start of a variable
  if ! grep -qs "^build $1:" "$folder/build.ninja"; then  # not yet, or without the packages for that
    echo "Preparing the build"
    cmake -S "$root" -B "$folder" -G Ninja "${options[@]}" >"$folder/cmake.log" 2>&1 ||
      Fail "$(tail -n 20 "$folder/cmake.log")" "" "The build can't be prepared; the lines above say what is missing."
  fi
  # The compiler takes up to a gigabyte for each file at work.
  jobs=$(awk -v cores="$(nproc)" '/MemAvailable/ { n = int($2 / 1e6); print n < 1 ? 1 : n < cores ? n : cores }' /proc/meminfo)
  NINJA_STATUS="  %p  " ninja -C "$folder" -j "${JOBS:-$jobs}" "$@" || Fail "" "The build failed; the lines above say why."
  exec {lock}<&-
}
