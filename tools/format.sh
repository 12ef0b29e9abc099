#!/usr/bin/env bash
# Brings all code into the project's format; with --check it only names the places that differ.
cd "$(dirname "$0")/.." || exit 1
how=(-i)
[ "${1:-}" = --check ] && how=(--dry-run --Werror)
find src tests bench tools \( -name '*.cpp' -o -name '*.h' \) -print0 | xargs -0 -n 60 -P "$(nproc)" clang-format "${how[@]}" ||
  { echo "tools/format.sh brings these into the project's format." >&2; exit 1; }
