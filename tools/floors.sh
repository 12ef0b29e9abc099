#!/usr/bin/env bash
# Each folder of src/ includes only itself and the floors below it, and no includes run in a circle.
# All files and folders that the map names exist.
cd "$(dirname "$0")/.." || exit 1

# The map's paths begin at the project, at src/ or at assets/data/; in the row of a floor also at that floor.
lost=0
while read -r floor path; do
  [ -e "$path" ] || [ -e "src/$path" ] || [ -e "assets/data/$path" ] || [ -e "src/$floor/$path" ] ||
    { echo "src/README.md: there is no $path"; lost=1; }
done < <(awk -F'`' '{
  for (i = 2; i < NF; i += 2)
    if ($i ~ /^[A-Za-z0-9_.\/-]+$/ && $i ~ /\/|.\.(h|cpp|json|md|sh|txt)$/) print ($1 == "| " && $2 ~ /\/$/ ? $2 : "."), $i
}' src/README.md)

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
  END { for (h in uses) visit(h, ""); exit bad }' && exit $lost
