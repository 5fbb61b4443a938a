#!/bin/sh
# Starts the compiler for a precompiled header. ccache neither sees what it includes, nor can tell quickly whether it
# is another one than before: the sum of those texts names the place where the result is kept, and stands for the
# whole header, of a hundred megabytes, in the sources that use it.
for argument; do
    case $argument in *.gch) header=$argument ;; esac
done
root=$(dirname "$0")/..
sum=$(cat "$root"/cmake/*.h "$root"/src/engine/base/*.h | cksum | tr ' ' -)
# ccache would take an old header for the text of the new one.
rm -f "$header"
CCACHE_NAMESPACE=$sum "$@" && echo "$sum" >"$header.sum"
