#!/usr/bin/env bash
# Runs a tool of the workshop: ./tool NAME ARGS
set -eu
here=$(dirname "$(realpath "$0")")
name=${1:?"usage: ./tool NAME ARGS; the tools are the folders of tools/"}
shift
"$here/tools/prepare" play "$name"
exec "$here/build/play/tools/$name" "$@"
