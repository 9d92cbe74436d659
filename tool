#!/usr/bin/env bash
# Builds and runs a tool from tools/: ./tool NAME ARGS. Without a name, lists all tools.
set -eu
here=$(dirname "$(realpath "$0")")
name=${1:-}

# Prints the usage of each tool: the lines above its main() that begin with "// NAME ".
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
