#!/bin/bash
# Clicks through the whole game by chance, on a bad line, without a window: ./monkey [CLICKS] [SEED]. Says what broke.
cd "$(dirname "$(readlink -f "$0")")" || exit 1
DRAVO_MONKEY_CLICKS=${1:-20000} DRAVO_MONKEY_SEED=${2:-1} exec ./test MonkeyRun
