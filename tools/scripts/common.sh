# Shared by ./play, ./test and .ci/run, which source it from the repository's root.

PACKAGES=(
    g++ clang-16 libclang-rt-16-dev llvm-16 cmake ninja-build pkg-config ccache mold
    libsdl2-dev libepoxy-dev libfreetype-dev libegl1 libegl-mesa0 libgles2 libgl1-mesa-dri
    libopenal-dev libsndfile1-dev libcurl4-openssl-dev ca-certificates zlib1g-dev libssl-dev
    libsimdjson-dev libtinygltf-dev libstb-dev libcairo2-dev
    libgtest-dev libgmock-dev valgrind
    fonts-wqy-microhei fonts-dejavu-core fonts-noto-color-emoji
)

say() { printf '\n== %s\n' "$*"; }

install_packages() {
    if ! command -v dpkg-query >/dev/null; then
        say "This is no Debian system. Vuro needs what these packages hold: ${PACKAGES[*]}"
        return
    fi
    local installed missing=() package as_root=()
    installed=$(dpkg-query -W -f='${Status} ${Package}\n' "${PACKAGES[@]}" 2>/dev/null || true)
    for package in "${PACKAGES[@]}"; do
        grep -qxF "install ok installed $package" <<<"$installed" || missing+=("$package")
    done
    ((${#missing[@]})) || return 0

    say "Installing ${missing[*]}"
    ((EUID == 0)) || as_root=(sudo)
    "${as_root[@]}" apt-get update
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"
}

# build PRESET FOLDER [TARGET...]
build() {
    local preset=$1 folder=$2
    shift 2
    cd -P . # CMake writes down the folder's name
    say "Building into $folder/ (the first time takes some minutes)"
    # A project that was moved, renamed or copied begins anew.
    [[ -f $folder/build.ninja ]] && grep -sqxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt" ||
        cmake --fresh --preset "$preset" --log-level=WARNING
    # Compilers run markedly faster on large pages.
    GLIBC_TUNABLES=glibc.malloc.hugetlb=1 cmake --build "$folder" --parallel "$(nproc)" ${1:+--target "$@"}
}
