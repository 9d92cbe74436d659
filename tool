#!/usr/bin/env bash
# Runs a tool of the workshop: ./tool NAME ARGS. Without a name it tells which there are.
set -eu
here=$(dirname "$(realpath "$0")")
name=${1:-}

# Each says above its main what it does.
list_tools() {
    for main in "$here"/tools/*/main.cpp; do
        sed -n "s|^// \($(basename "$(dirname "$main")") \)\(.*[^:]\):*$|./tool \1\2|p" "$main"
    done
}

if [ -z "$name" ]; then
    list_tools
    exit
elif [ ! -f "$here/tools/$name/main.cpp" ]; then
    { echo "There is no tool $name. These are:" && list_tools; } >&2
    exit 2
fi
shift
"$here/tools/prepare" play "ready_$name"
exec "$here/build/play/tools/$name" "$@"
