#!/usr/bin/env bash
# Brings the game's letters into a folder: tools/fonts.sh OUT. Without a network Debian's fonts stand in (src/app/fonts.cpp).
set -u
out=$1 scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT
mkdir -p "$out"
fetch() { # PACKAGE VERSION FILE...
  local package=$1 version=$2 file
  shift 2
  for file; do [ -s "$out/$file" ] || break; done
  [ -s "$out/$file" ] && return
  (cd "$scratch" && npm pack --silent "@fontsource/$package@$version" && tar xzf "fontsource-$package-$version.tgz") >"$scratch/log" 2>&1 ||
    { echo "The letters of $package can't be fetched; others stand in."; return; }
  for file; do cp "$scratch/package/files/$file" "$out/$file"; done
  cp "$scratch/package/LICENSE" "$out/$package-LICENSE.txt"
  rm -rf "$scratch/package"
}
fetch baloo-2 5.3.0 baloo-2-latin-800-normal.woff
fetch nunito 5.3.1 nunito-latin-600-normal.woff nunito-latin-900-normal.woff
