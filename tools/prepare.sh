# Shared by ./play, ./check and bench/run: says what it does, installs what is missing, builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { printf '\033[1m%s\033[0m\n' "$*"; }
fail() { printf '%s\n' "$*" >&2; exit 1; }

install_missing() {
  local wanted missing=() p
  wanted=$(sed 's/#.*//' tools/packages.txt)
  for p in $wanted; do
    if [ "$p" = nodejs ] || [ "$p" = npm ]; then
      command -v "${p/nodejs/node}" >/dev/null && continue
    fi
    dpkg-query -W -f='${Status}' "$p" 2>/dev/null | grep -q 'ok installed' || missing+=("$p")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing: ${missing[*]}"
  command -v apt-get >/dev/null || fail "Tumbkin builds on Debian 12; there is no apt-get here to install: ${missing[*]}"
  local root=()
  [ "$(id -u)" = 0 ] || { command -v sudo >/dev/null || fail "Run this as root, or install sudo."; root=(sudo); }
  "${root[@]}" apt-get update -qq || fail "The package lists can't be fetched: is there a network?"
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}" >build-install.log 2>&1 ||
    { tail -n 20 build-install.log >&2; fail "Some packages could not be installed (build-install.log)."; }
  rm -f build-install.log
}

# build FOLDER "CMAKE OPTIONS" TARGET...
build() {
  local folder=build/$1 options=$2
  shift 2
  say "Building $*"
  mkdir -p "$folder"
  # shellcheck disable=SC2086
  cmake -G Ninja -S . -B "$folder" $options >"$folder/configure.log" 2>&1 || { tail -n 30 "$folder/configure.log" >&2; fail "The build can't be set up."; }
  ninja -C "$folder" "$@" || fail "The build failed: see above."
}
