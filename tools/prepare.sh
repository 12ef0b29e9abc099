# Shared by ./play, ./check, tests/puppet and bench/run: says what it does, installs what is missing, builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { if [ -t 1 ]; then printf '\033[1m%s\033[0m\n' "$*"; else printf '%s\n' "$*"; fi; }
fail() { printf '%s\n' "$*" >&2; exit 1; }

# Turns apt's status lines into one line for every tenth of the way.
show_progress() {
  local kind percent now before=
  while IFS=: read -r kind _ percent _; do
    [[ $percent =~ ^[0-9]+ ]] || continue
    case $kind in
      dlstatus) now="fetching $((BASH_REMATCH / 10 * 10)) %" ;;
      pmstatus) now="installing $((BASH_REMATCH / 10 * 10)) %" ;;
      *) continue ;;
    esac
    [ "$now" = "$before" ] || echo "  $now"
    before=$now
  done
}

# install_missing [PACKAGE...]: those of tools/packages.txt, and these.
install_missing() {
  local needed=($(sed 's/#.*//' tools/packages.txt) "$@") there missing=() p
  if ! command -v apt-get >/dev/null; then
    say "There is no apt-get here: trying with what is installed. On Debian 12, what is needed has these names:"
    echo "${needed[*]}" | fold -s -w 100 | sed 's/^/  /'
    return
  fi
  there=$'\n'$(dpkg-query -W -f='${Package} ${db:Status-Status}\n')
  for p in "${needed[@]}"; do
    [[ $there == *$'\n'"$p installed"* ]] || missing+=("$p")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing what is missing, with apt-get:"
  echo "${missing[*]}" | fold -s -w 100 | sed 's/^/  /'
  local root=() log=build/install.log
  [ "$(id -u)" = 0 ] || { command -v sudo >/dev/null || fail "That takes root's rights: run this as root, or install sudo."; root=(sudo); }
  mkdir -p build
  "${root[@]}" true || fail "That takes the right to use sudo."
  "${root[@]}" apt-get update -qq || say "Not all package lists could be fetched: trying with those that are there."
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends -o APT::Status-Fd=1 "${missing[@]}" 2>&1 |
    tee "$log" | show_progress ||
    { grep -vE '^(dl|pm)status:' "$log" | tail -n 20 >&2; fail "Some packages could not be installed: is there a network? ($log)"; }
}

# As many compilers as there are processors, but no more than the memory holds at a gigabyte each.
compilers() { awk -v n="$(nproc)" '/^MemAvailable/ { g = int($2 / 1e6); print g < 1 ? 1 : g < n ? g : n }' /proc/meminfo; }

# A build folder holds only for the place where it was made, and where its programs can run: 126 and 127 say that a
# stick took the right to, or that the processor or the libraries are others. A power cut leaves them empty.
holds_here() {
  local program runs
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$1/CMakeCache.txt")" -ef . ] || return 1
  for program in "$1/tools/artkit/artkit" "$1/tumbkin"; do
    [ -e "$program" ] || continue
    [ -s "$program" ] || return 1
    runs=0
    "$program" --help >/dev/null 2>&1 || runs=$?
    [ "$runs" -lt 126 ] || return 1
  done
}

# One that came with a moved or copied project starts afresh.
forget_elsewhere() { [ ! -e "$1/CMakeCache.txt" ] || holds_here "$1" || rm -rf "$1"; }

# build FOLDER "CMAKE OPTIONS" TARGET...
# Warnings are errors only in the folder of ./check: what a newer compiler finds must not keep a player out.
build() {
  local folder=build/$1 options=$2 strict=CMAKE_COMPILE_WARNING_AS_ERROR:BOOL=OFF
  [ "$1" != check ] || strict=${strict%OFF}ON
  shift 2
  # CMake fails at these. An apostrophe only makes ninja forget the headers: each start takes all from ccache anew.
  [[ $PWD != *[\"#\;\\]* ]] || fail "The game can't be built where the path has one of \" # ; \\ in it. Please rename the folder: $PWD"
  forget_elsewhere "$folder"
  [ -e "$folder/.ninja_log" ] || say "Building for the first time: that takes a few minutes. From then on only what has changed is built."
  mkdir -p "$folder"
  # shellcheck disable=SC2086
  { [ -e "$folder/build.ninja" ] && grep -qx "$strict" "$folder/CMakeCache.txt"; } ||
    cmake -G Ninja -S . -B "$folder" $options "-D$strict" >"$folder/configure.log" 2>&1 ||
    { tail -n 30 "$folder/configure.log" >&2; fail "The build can't be set up."; }
  (cd "$folder" && NINJA_STATUS='  %p ' ninja -j "$(compilers)" "$@") || fail "The build failed: see above."
}
