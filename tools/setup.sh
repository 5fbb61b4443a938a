# Sourced by ./play and ./check: installs what is missing and configures a build folder.

say() { printf '\033[1m%s\033[0m\n' "$*"; }

install_packages() {
    local packages=(g++ cmake ninja-build ccache mold pkg-config nlohmann-json3-dev libpng-dev libsdl2-dev
        libsdl2-ttf-dev libbox2d-dev libopenal-dev libsndfile1-dev fonts-dejavu-core fonts-crosextra-caladea
        libcurl4-openssl-dev "$@")
    local missing=() package
    for package in "${packages[@]}"; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    ((${#missing[@]})) || return 0
    say "Installing ${missing[*]}"
    local as_root=()
    [[ $EUID == 0 ]] || as_root=(sudo)
    "${as_root[@]}" apt-get update -q
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
}

# configure FOLDER [cmake options]: quick when nothing changed.
configure() {
    local folder=$1 home
    shift
    # Where the project was moved or copied, the old place's build is of no use.
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null) || true
    [[ -f $folder/build.ninja && $home -ef . ]] && return 0
    say "Setting up $folder"
    local log
    log=$(mktemp)
    cmake --fresh -S . -B "$folder" -G Ninja "$@" >"$log" || {
        cat "$log"
        rm -f "$log" "$folder/build.ninja"
        return 1
    }
    rm -f "$log"
}
