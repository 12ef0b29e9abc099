#!/usr/bin/env bash
# Writes build/compile_commands.json, where editors look for it, with a line for each single file. Nothing is built.
source "$(dirname "$0")/prepare.sh"
install_missing
forget_elsewhere build/editor
mkdir -p build
cmake -G Ninja -S . -B build/editor -DBY_THE_DOZEN=OFF -DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON \
  -DCMAKE_CXX_FLAGS="-include \"$PWD/src/common.h\"" >build/editor.log 2>&1 ||
  { tail -n 30 build/editor.log >&2; fail "The build can't be set up."; }
ln -sf editor/compile_commands.json build/compile_commands.json
say "build/compile_commands.json is ready."
