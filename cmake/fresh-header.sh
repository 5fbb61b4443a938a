#!/bin/sh
# Starts the compiler for a precompiled header. ccache would find the old one beside it and take that for the text
# of the new one, so it goes first.
for argument; do
    case $argument in *.gch) rm -f "$argument" ;; esac
done
exec "$@"
