#!/usr/bin/env bash
# Brings all code into the project's format; with --check it only names the places that differ.
source "$(dirname "$0")/prepare.sh"
command -v clang-format >/dev/null || install_missing clang-format
made=14  # another one lays some lines out differently
there=$(clang-format --version | grep -oE '[0-9]+' | head -n 1)
[ "$there" = "$made" ] || { say "The format is that of clang-format $made, and this is $there: the code is left as it is."; exit 0; }
how=(-i)
[ "${1:-}" = --check ] && how=(--dry-run --Werror)
find src tests bench tools \( -name '*.cpp' -o -name '*.h' \) -print0 | xargs -0 -n 60 -P "$(nproc)" clang-format "${how[@]}" ||
  fail "tools/format.sh brings these into the project's format."
