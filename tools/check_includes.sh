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

exit $refused
