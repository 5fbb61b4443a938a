#!/usr/bin/env bash
# Draws tools/pictures/**.svg anew as assets/pictures/**.png; both are kept. Needs the package librsvg2-bin.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/pictures"
find . -name '*.svg' | while read -r drawing; do
    picture="../../assets/pictures/${drawing%.svg}.png"
    mkdir -p "$(dirname "$picture")"
    rsvg-convert "$drawing" -o "$picture"
done
