#!/usr/bin/env bash
# Looks for slips in the given source files, else in those that changed since main. Needs the package clang-tidy.
cd "$(dirname "$0")/.." || exit 1
command -v clang-tidy >/dev/null || { echo "Install the package clang-tidy first." >&2; exit 1; }

[ $# -gt 0 ] || set -- $(git diff --name-only --diff-filter=d "$(git merge-base main HEAD)" -- '*.cpp')
[ $# -gt 0 ] || { echo "No source file has changed."; exit 0; }
# Its assertion is for GCC: clang cannot work it out.
mkdir -p build/lint && sed '/^static_assert/,$d' src/data/precompiled.h >build/lint/standard.h
cmake --preset lint >/dev/null || exit 1
printf '%s\n' "$@" | xargs -P "$(nproc)" -n 1 clang-tidy --quiet -p build/lint 2>/dev/null
