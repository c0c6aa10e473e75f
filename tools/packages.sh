#!/usr/bin/env bash
# The Debian packages that building, testing and playing need. Installs those that are missing.
set -u

packages=(
    # compiler and build
    g++ cmake ninja-build ccache mold pkg-config
    # window and drawing; the Mesa driver also draws where there is no graphics card
    libsdl2-dev libgles2-mesa-dev libegl1-mesa-dev libgl1-mesa-dri libpng-dev libglm-dev
    # text, and the fonts of all languages of the game
    libfreetype-dev libharfbuzz-dev libfribidi-dev libicu-dev libfontconfig-dev fonts-noto-core fonts-noto-cjk
    # physics, navigation, sound
    libbullet-dev librecast-dev libopenal-dev
    # data, log, back end
    nlohmann-json3-dev libcsv-dev libfmt-dev libspdlog-dev libsqlite3-dev libcurl4-openssl-dev
    # tests, measurements, makers of tables and maps
    libgtest-dev libbenchmark-dev python3
)

stop() { echo "$*" >&2; exit 1; }

command -v dpkg-query >/dev/null ||
    stop "Kestrand is built from Debian's packages; on another system, install what these hold: ${packages[*]}"

installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null | sed -n 's/^installed //p')
missing=($(printf '%s\n' "${packages[@]}" | grep -vxF -- "${installed:-none}"))
[ ${#missing[@]} -gt 0 ] || exit 0

as_root=()
if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null ||
        stop "Packages are missing and there is no sudo; as root, run: apt-get install ${missing[*]}"
    as_root=(sudo)
fi

echo "Installing ${#missing[@]} missing packages: ${missing[*]}"
apt_get() {
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600 -o Dpkg::Use-Pty=0 "$@"
}
log=$(mktemp)
trap 'rm -f "$log"' EXIT
if ! { apt_get update && apt_get install --yes --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then
    tail -n 15 "$log" >&2
    stop "The packages could not be installed (see above). Once this is mended, run the command again."
fi
