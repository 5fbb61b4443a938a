#!/usr/bin/env bash
# Draws tools/pictures/**.svg anew as assets/pictures/**.png; both are kept. Needs the package librsvg2-bin,
# and pngquant for the few large ones.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/pictures"
find . -name '*.svg' | while read -r drawing; do
    picture="../../assets/pictures/${drawing%.svg}.png"
    mkdir -p "$(dirname "$picture")"
    rsvg-convert "$drawing" -o "$picture"
    if (($(stat -c %s "$picture") > 300000)); then pngquant --force --ext .png "$picture"; fi
done
