# What toolchain.sh and sources.sh share. Sourced.

fail() { echo "$(basename "$0"): $*" >&2; exit 1; }

# fetch deb|deb-src RELEASE FOLDER COMMAND...: apt does this in the folder, for that release's packages or their sources.
# It has a configuration of its own, so the machine's lists and sources stay as they are; only the mirror is the machine's,
# and a DVD is none. Apt checks Debian's signature as ever.
fetch() {
    local kind=$1 release=$2 folder=$3 own="$3/$2" mirror
    shift 3
    mirror=$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' 'Label: Debian' 'Component: main' |
        sed '/^cdrom:/d; q')
    [ -n "$mirror" ] || fail "apt knows no mirror of Debian here: apt-get update may help"
    mkdir -p "$own"/{lists/partial,cache/archives/partial}
    local keys=/usr/share/keyrings/debian-archive-keyring.gpg
    echo "$kind [signed-by=$keys] $mirror $release main" >"$own/sources.list"
    local apt=(apt-get -qq -o Dir::Etc::SourceList="$own/sources.list" -o Dir::Etc::SourceParts=/dev/null
        -o Dir::State="$own" -o Dir::State::status=/dev/null -o Dir::Cache="$own/cache"
        -o APT::Sandbox::User=root -o APT::Update::Error-Mode=any -o Acquire::Languages=none)
    (cd "$folder" && "${apt[@]}" update && "${apt[@]}" "$@") >"$folder/log" 2>&1 ||
        { cat "$folder/log" >&2; fail "a package of Debian's $release can't be had"; }
}
