#!/usr/bin/env bash
# Each folder of src/ includes only itself and the floors below it, and no includes run in a circle.
cd "$(dirname "$0")/.." || exit 1
floors=$(sed -n 's/^set(FLOORS \(.*\))/\1/p' CMakeLists.txt)
grep -rn --include='*.h' --include='*.cpp' '^#include "' src | awk -v floors="$floors" '
  BEGIN { n = split(floors, f, " "); for (i = 1; i <= n; i++) rank[f[i]] = i }
  {
    split($0, part, ":"); file = part[1]; sub(/^src\//, "", file)
    match($0, /"[^"]+"/); to = substr($0, RSTART + 1, RLENGTH - 2)
    from = file; sub(/\/.*/, "", from); target = to; sub(/\/.*/, "", target)
    if ((from in rank) && (target in rank) && rank[target] > rank[from]) { print "src/" file ": " to " stands on a higher floor"; bad = 1 }
    if (file ~ /\.h$/ && to ~ /\.h$/) uses[file] = uses[file] " " to
  }
  function visit(h, way,   i, n, next_) {
    if (state[h] == 2) return
    if (state[h] == 1) { print "a circle of includes:" way " " h; bad = 1; return }
    state[h] = 1; n = split(uses[h], next_, " ")
    for (i = 1; i <= n; i++) visit(next_[i], way " " h)
    state[h] = 2
  }
  END { for (h in uses) visit(h, ""); exit bad }'
