# Read by ./play and ./test: install what is missing, then build.

cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1

say() { printf '\n== %s\n' "$*"; }
stop() { printf '\n== %s\n' "$*" >&2; exit 1; }

# Two full builds at once take longer than one after the other, and may need more memory than there is.
one_at_a_time() {
    local lock="${TMPDIR:-/tmp}/kestrand-build.lock"
    [ -e "$lock" ] || : >"$lock"
    (
        flock --nonblock 9 || { echo "Another build is running on this machine; waiting for it."; flock 9; }
        "$@" 9<&-
    ) 9<"$lock"
}

# build PRESET [TARGET...]
build() {
    local preset=$1 output quiet=()
    shift
    output=$(cmake --preset "$preset" 2>&1) || { printf '%s\n' "$output"; stop "CMake could not prepare the build (see above)."; }
    [ -t 1 ] || quiet=(-- --quiet)
    one_at_a_time cmake --build --preset "$preset" ${1:+--target "$@"} "${quiet[@]}" ||
        stop "The build failed; the first error above says where."
}

bash tools/packages.sh || exit 1
