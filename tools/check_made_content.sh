#!/usr/bin/env bash
# Refuses tables, maps and pictures that differ from what their makers write: a change by hand would be lost with the next one.
cd "$(dirname "$0")/.." || exit 1
copy=$(mktemp -d) && trap 'rm -rf "$copy"' EXIT
mkdir "$copy/tools" "$copy/content"
cp -r tools/tables tools/maps tools/pictures "$copy/tools"
ln -s "$PWD/src" "$copy/src"  # the makers read some names there
cp -r content/tables content/maps content/spawn_flags content/sprites "$copy/content"
ln -s "$PWD/content/actors" "$copy/content/actors"

for theme in tables maps pictures; do
    "$copy/tools/$theme/make.py" >"$copy/log" 2>&1 || { cat "$copy/log"; exit 1; }
done
for folder in tables maps spawn_flags sprites; do
    diff -r --brief "content/$folder" "$copy/content/$folder" | sed "s|$copy/||g"
done >"$copy/log"
[ ! -s "$copy/log" ] && exit 0
cat "$copy/log"
echo "Change them in tools/tables/, tools/maps/ or tools/pictures/, run make.py there, and commit both."
exit 1
