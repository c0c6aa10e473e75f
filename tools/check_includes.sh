#!/usr/bin/env bash
# Refuses circles between our headers, and includes that look up to a higher floor of the house.
cd "$(dirname "$0")/.." || exit 1

includes=$(grep -rHE '^#include "' --include='*.h' --include='*.cpp' src | sed -E 's|^src/([^:]*):#include "([^"]*)".*|\1 \2|')
refused=0

circles=$(grep '^[^ ]*\.h ' <<<"$includes" | tsort 2>&1 >/dev/null | sed -n '/contains a loop/!s/^tsort: /  /p')
if [ -n "$circles" ]; then
    printf 'These headers include each other in a circle; declare the class instead of including its header:\n%s\n' "$circles"
    refused=1
fi

# floor ALLOWED: what a floor may include besides itself
while read -r floor allowed; do
    upward=$(grep "^$floor/" <<<"$includes" | grep -vE " ($floor${allowed:+|$allowed})/")
    if [ -n "$upward" ]; then
        printf 'src/%s may not include these:\n%s\n' "$floor" "$upward"
        refused=1
    fi
done <<'FLOORS'
data
engine data
backend data
game data|engine|backend
FLOORS

# The rooms of the game, from the ground up: each includes itself and those before it. Tests play the whole game.
rooms='basics account looks battle attacks drops showcase equip hero shop run nodewar lobby'
below='data|engine|backend'
upward=$(for room in $rooms; do
    below+="|game/$room"
    grep "^game/$room/" <<<"$includes" | grep -vE '_(test|testing)\.(h|cpp) ' | grep -vE " ($below)/"
done)
homeless=$(grep -oE '^game/[^/ ]+/' <<<"$includes" | sort -u | grep -vE "^game/(${rooms// /|})/")
if [ -n "$upward$homeless" ]; then
    printf 'These look up to a higher room of the game, or have no room:\n%s\n%s\n' "$upward" "$homeless"
    refused=1
fi

exit $refused
