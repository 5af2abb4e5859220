# For ./play, ./shots and ./test: installs the system libraries that are missing, then builds the program.
# Debian and Ubuntu only; elsewhere it names what is needed.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 # no ICU on a fresh machine
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1 # a sixth off the start where the processor does the drawing

# A library (as ldconfig lists it), program or file, and the packages that may bring it; names differ between releases.
NEEDS=(
    "libGL.so.1 libgl1"
    "libEGL.so.1 libegl1"
    "/usr/share/doc/libgl1-mesa-dri libgl1-mesa-dri"
    "libX11.so.6 libx11-6"
    "libXext.so.6 libxext6"
    "libXcursor.so.1 libxcursor1"
    "libasound.so.2 libasound2t64 libasound2"
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc fonts-noto-cjk"
    "/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf fonts-noto-core"
    "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf fonts-noto-color-emoji"
)

[ -n "$WAYLAND_DISPLAY" ] && NEEDS+=(
    "libwayland-cursor.so.0 libwayland-cursor0"
    "libwayland-egl.so.1 libwayland-egl1"
    "libxkbcommon.so.0 libxkbcommon0"
    "libdecor-0.so.0 libdecor-0-0"
)

PROGRAM=$PWD/src/Desktop/bin/Release/net10.0/Dravo.dll

is_there() {
    case "$1" in
        /*) [ -e "$1" ] ;;
        *.so*) /sbin/ldconfig -p 2>/dev/null | grep -qF "$1" ;;
        *) command -v "$1" >/dev/null ;;
    esac
}

install_missing() {
    local missing=() need words
    for need in "${NEEDS[@]}"; do
        read -ra words <<<"$need"
        is_there "${words[0]}" || missing+=("${words[*]:1}")
    done
    [ ${#missing[@]} -eq 0 ] && return 0

    local root=()
    if [ "$(id -u)" != 0 ]; then root=(sudo); fi
    if ! command -v apt-get >/dev/null || { [ ${#root[@]} -gt 0 ] && ! command -v sudo >/dev/null; }; then
        echo "Dravo needs these packages. Please have them installed, then start again:" >&2
        printf '  %s\n' "${missing[@]/ / or }" >&2
        return 1
    fi
    echo "Installing what is missing: ${missing[*]}"
    "${root[@]}" apt-get update -qq || return 1
    local packages=() names name
    for names in "${missing[@]}"; do
        for name in $names; do
            if apt-cache show "$name" >/dev/null 2>&1; then packages+=("$name"); break; fi
        done
    done
    local output
    output=$("${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${packages[@]}" 2>&1) ||
        { tail -5 <<<"$output" >&2; echo "Could not install: ${packages[*]}" >&2; return 1; }
}

# Asking the compiler whether there is something to do takes longer than the game's own start.
# $1: what was built, with a file beside it that is as old as the last build; the others: what it is made of beside src.
# The folder of a project is as new as the bin and obj that the build has made in it; there is one that lies within another.
is_built() {
    local built=$1.built
    [ -e "$1" ] && [ -e "$built" ] && [ -z "$(find src/*/* src/*.props "${@:2}" Directory.* BannedSymbols.txt \( -name bin -o -name obj \) -prune -o -newer "$built" ! -path src/Client/Battle -print -quit)" ]
}

build() {
    is_built "$PROGRAM" && return 0
    if ! command -v dotnet >/dev/null; then
        echo "Dravo is built with the .NET SDK 10, which is not installed: https://dotnet.microsoft.com/download" >&2
        return 1
    fi
    if [ -e "$PROGRAM.built" ]; then echo "Building what changed ..."; else echo "Building the game: the first time this takes about a minute ..."; fi
    local output started
    started=$(mktemp)
    output=$(dotnet build src/Desktop -c Release -v q --nologo 2>&1) || { grep -E "error" <<<"$output" | sort -u | head -20 >&2; rm "$started"; return 1; }
    mv "$started" "$PROGRAM.built" # as old as the build's beginning: what changed meanwhile is built the next time
}

has_display() { [ -n "$DISPLAY$WAYLAND_DISPLAY" ]; }

start() {
    has_display || export SDL_VIDEO_DRIVER=offscreen
    exec dotnet "$PROGRAM" "$@"
}
