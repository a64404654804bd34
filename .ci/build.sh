# What run, test and .ci/run share. Sourced from the repository's root.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_CLI_UI_LANGUAGE=en
PATH="$PATH:$HOME/.dotnet:/usr/share/dotnet:/usr/local/share/dotnet"

fail() { echo "$*" >&2; exit 1; }

# install PACKAGE... : through the system's package manager, if it is there and lets us.
install() {
    local root=""
    [ "$(id -u)" = 0 ] || root=sudo
    [ -z "$root" ] || sudo -n true 2>/dev/null || { [ -t 0 ] && command -v sudo >/dev/null; } || return 1
    echo "Installing $*" >&2
    if command -v apt-get >/dev/null; then
        local apt="env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600 -o Acquire::Retries=3"
        $root $apt install -y --no-install-recommends "$@" >/dev/null 2>&1 && return
        $root $apt update >&2 && $root $apt install -y --no-install-recommends "$@" >&2
    elif command -v dnf >/dev/null; then $root dnf install -qy "$@" >&2
    elif command -v brew >/dev/null; then brew install -q "$@" >&2
    else return 1
    fi
}

has_library() {
    [ "$(uname -s)" = Linux ] || return 0
    [[ "$(ldconfig -p 2>/dev/null || /sbin/ldconfig -p)" == *"$1"* ]]
}

need_dotnet() {
    local have="dotnet --list-sdks"
    $have 2>/dev/null | grep -q '^1[0-9]\.' || { install dotnet-sdk-10.0 && $have | grep -q '^1[0-9]\.'; } \
        || fail "The .NET 10 SDK is missing: install it, then start this again."
    # Without it .NET stops at once.
    has_library libicuuc || install libicu72 || install libicu-dev || install libicu || export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
}

# A virtual display and software OpenGL, for the test that opens the real window.
need_display() {
    [ "$(uname -s)" = Linux ] || return 0
    command -v Xvfb >/dev/null && has_library libGL.so.1 && has_library libEGL.so.1 && has_library libXtst.so.6 || install xvfb libgl1 libegl1 libgl1-mesa-dri libx11-6 libxtst6
}

# changed STAMP PATH... : is anything newer than the stamp, or was something removed?
changed() {
    local stamp=$1; shift
    [ ! -e "$stamp" ] || [ -n "$(find "$@" \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print | head -1)" ]
}

build_content() {
    dotnet src/ContentBuilder/bin/Release/net10.0/ContentBuilder.dll content build/data "$@"
}
