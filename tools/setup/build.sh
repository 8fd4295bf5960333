# What ./play and ./test share. Sourced, with $project set to the project's folder.

# install_packages [LIST...]: installs what is missing of tools/setup/packages.txt and further lists beside it, and nothing
# when all are there. Of names like "a|b" one is enough.
install_packages() {
    local wanted present missing install patiently
    wanted=$(cd "$project/tools/setup" && cat packages.txt "$@" | sed 's/#.*//' | xargs -n 1 | sort -u)
    if ! command -v dpkg-query >/dev/null; then
        [ -d "$project/build" ] || echo "This is not Debian: install what tools/setup/packages.txt names yourself." >&2
        return
    fi
    # shellcheck disable=SC2086
    present=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' ${wanted//|/ } 2>/dev/null | sed -n 's/^installed //p' || true)
    missing=$(awk -F '|' 'NR == FNR { present[$0]; next } { for (i = 1; i <= NF; i++) if ($i in present) next; print }' \
        <(echo "$present") <(echo "$wanted") | paste -sd ,)
    [ -n "$missing" ] || return 0

    echo "Installing the packages that are missing." >&2
    install="apt-get update -q; DEBIAN_FRONTEND=noninteractive \
apt-get satisfy -y -o DPkg::Lock::Timeout=600 --no-install-recommends '$missing'"
    patiently="$(declare -f apt-get); $install"
    if [ "$(id -u)" = 0 ]; then
        bash -c "$patiently" >&2
    elif ! command -v sudo >/dev/null || ! sudo bash -c "$patiently" >&2; then
        printf 'If only an administrator may do that here, this is the command:\n%s\n' "$install" >&2
        return 1
    fi
}

# Apt itself waits only for the lock of what is installed. Those of the lists and the downloads are held for minutes, too,
# when the system updates itself.
apt-get() {
    local said failed
    for _ in {1..60}; do
        failed=0
        { said=$(command apt-get "$@" 2>&1 >&3) || failed=$?; } 3>&1
        [[ $failed != 0 && $said =~ (lists|archives)/lock ]] || break
        echo "Waiting for another program that updates packages ..."
        sleep 10
    done
    [ -z "$said" ] || echo "$said"
    return $failed
}

# tell_each_minute COMMAND...: it tells on stderr how far we are, since a long silence looks hung, and some services end it.
# It reads from descriptor 9, so it ends when that is closed, or with this shell.
tell_each_minute() {
    exec 9> >(while read -rt 60 || [ $? -gt 128 ]; do "$@"; done >&2)
}

# Brings build/phones/page up to date, which loft-server --phones hands out.
build_page() {
    local tools="$project/build/phones-tools" scripts="$project/tools/phones"
    mkdir -p "$tools"
    # The toolchain has noted where it stands, but the project may have been moved since.
    export EM_BINARYEN_ROOT="$tools/binaryen" EM_CACHE="$tools/emscripten/cache"
    if [ ! "$tools/ready" -nt "$scripts/toolchain.sh" ] || [ ! "$tools/ready" -nt "$scripts/sources.sh" ]; then
        echo "Fetching what builds the game for browsers: 250 MB." >&2
        (
            tell_each_minute du -sh "$tools"
            "$scripts/toolchain.sh" "$tools" >&2
            "$scripts/sources.sh" "$tools/sources" >&2
        )
        sync -f "$tools" # A power cut must not leave empty files that count as ready.
        touch "$tools/ready"
    fi
    build default content content-tool
    build phones loft
    "$scripts/page.sh"
}

# build PRESET TARGET...: shows its progress on a terminal; elsewhere it speaks only of failure, and once a minute. Two at
# once would ruin the preset's folder, so the second waits. The lock ends with this subshell: no game or server that follows
# holds it. The presets share their content, so only `default` makes it.
build() (
    preset=$1 folder="$project/build/$1"
    shift
    mkdir -p "$project/build"
    trap '[ $? = 0 ] || tell_owner' EXIT
    [ -t 2 ] || tell_each_minute tell_step
    exec {lock}>"$folder.lock"
    flock --nonblock "$lock" || { echo "Waiting for another build ..." >&2 && flock "$lock"; }

    forget_spoilt
    if [ ! -f "$folder/build.ninja" ]; then
        echo "Building the game; this may take some minutes." >&2
        cmake -S "$project" --preset "$preset" >/dev/null
        [ "$preset" != default ] || ln -sf build/default/compile_commands.json "$project/"
    fi
    if [ -t 2 ]; then
        cmake --build "$folder" --target "$@" >&2
    elif ! cmake --build "$folder" --target "$@" >"$folder.log" 2>&1; then
        grep -vE '^-- |^\[[0-9]+/[0-9]+\]|clang\+\+-19 ' "$folder.log" >&2
        return 1
    fi
    rm -f "$folder.log"
)

# While we wait for another build, the step is that one's, unless its own terminal shows it.
tell_step() {
    tail -n 1 "$folder.log" 2>/dev/null || echo "Still waiting."
}

# Why a build can fail after "sudo ./play".
tell_owner() {
    [ -z "$(find "$project/build" ! -type l ! -writable -print -quit 2>/dev/null)" ] ||
        printf 'Some of build/ is not yours. This helps: sudo chown -R "$(id -un)" "%s/build"\n' "$project" >&2
}

# Ninja looks only at dates. So this deletes from the preset's folder what would wrongly count as done.
forget_spoilt() {
    local source headers="$folder/CMakeFiles/precompiled.dir/cmake_pch.hxx.pch"
    [ -d "$folder" ] || return 0
    # A power cut leaves files without a byte, and programs of zeros. Some are CMake's, and come back with build.ninja. Pages
    # are put together in page.XXXX without the lock, and player/ has the saves of whoever has no HOME.
    [ -z "$(cd "$folder" && find . -type f \( -empty -o -executable ! -exec grep -q '[a-z]' {} \; \) ! -name precompiled.cpp \
        ! -path './page.*' ! -path './player/*' -print -delete)" ] || rm -f "$folder/build.ninja"

    # A copied project would build the original's sources. A package's new headers are dated from before our build, but the
    # compiler tells them from those that it has precompiled.
    source=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null || true)
    if [ "$source" -ef "$project" ] && { [ ! -f "$headers" ] ||
        clang++-19 -Xclang -x -Xclang c++ -Xclang -std=c++20 -verify-pch "$headers" 2>/dev/null; }; then
        return
    fi
    echo "After a move, an update of the system or a power cut all is built anew." >&2
    # A running server reads the first two.
    find "$folder" -mindepth 1 -maxdepth 1 ! -name data ! -name page ! -name player -exec rm -rf {} +
}
