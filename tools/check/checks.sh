# The checks behind ./test. Sourced, with $project set to the project's folder.

sources() {
    find "$project/src" "$project/tools" "$project/tests" -name '*.cpp' -o -name '*.h'
}

check_format() (
    set -o pipefail
    sources | xargs -d '\n' -P "$(nproc)" -n 40 clang-format-19 --dry-run --Werror 2>&1 | cut -d: -f1 | grep '^/' | sort -u |
        sed 's/$/: not formatted; run .\/test format/' >&2 || [ "${PIPESTATUS[1]}" = 0 ]
)

format_all() {
    sources | xargs -d '\n' -P "$(nproc)" -n 40 clang-format-19 -i
}

check_tidy() {
    if [ $# -gt 0 ]; then printf '%s\n' "$@"; else sources | grep '\.cpp$' | grep -v "^$project/tests/"; fi |
        xargs -d '\n' -P "$(nproc)" -n 1 clang-tidy-19 --quiet -p "$project/build/default" 2> >(grep -v 'warnings\? generated' >&2)
}

# Holds each #include of src/ against tools/check/includes.txt.
check_includes() {
    local ours
    ours=$(find "$project"/{src,tools,tests} -mindepth 1 -maxdepth 1 -type d -printf '%f\n' | paste -sd '|')
    (cd "$project/src" && grep -rnE "^ *# *include *(\"|<($ours)/)" engine game app server) |
        awk -f "$project/tools/check/includes.awk" "$project/tools/check/includes.txt" - >&2
}

# check_spare [FOLDER]: the players' program knows no class from a spare/ folder. Only the templates that
# tools/check/spare.txt lists may name one, and nothing may use those.
check_spare() {
    local names
    names=$(cd "$project" && {
        find src -path '*/spare/*' -name '*.cpp' -exec sed -nE 's/^DESCRIBE\((\w+)\).*/\1/p' {} +
        sed -nE 's/^.*templates\/(.*)\.prefab$/\1/p' tools/check/spare.txt
    })
    ! (cd "${1:-$project/content}" &&
        grep -rnowF "$names" . --include='*.prefab' --include='*.anim' --include='*.csv' |
        sed "s/$/ is spare, so the players' program lacks it: first move its class out of spare\//" |
            grep -vFf "$project/tools/check/spare.txt") >&2
}

# Each file and folder that the guides name must be there. They may leave out how its path begins.
check_guides() {
    local name='(\.\./)*[[:alnum:]][[:alnum:]_./-]*' endings='h|cpp|md|csv|txt|json|prefab|anim|svg|frag'
    (cd "$project" && {
        find README.md docs src tools content tests cmake -type d -printf '%p/\n' -o -printf '%p\n'
        grep -noE "\`${name}(/|\.($endings))\`|\]\(${name}[)#]" README.md docs/*.md
    }) | awk -F: '
        NF == 1 { for (path = $0; path != ""; sub(/^[^\/]*\/?/, "", path)) known[path] = 1; next }
        {
            gsub(/^\]\(|[`)#]|\.\.\//, "", $3)
            if ($3 in known || $3 ~ /^build\/|NAME/) next
            print $1 ":" $2 ": there is no " $3
            bad = 1
        }
        END { exit bad }' >&2
}

# What these guides show of code and content is quoted, so that it stays true.
check_quotes() (
    cd "$project" && find src tools content tests -name '*.cpp' -o -name '*.h' -o -name '*.prefab' -o -name '*.csv' |
        xargs -s 1000000 awk -f tools/check/quotes.awk docs/add-*.md docs/widgets.md >&2
)

# What the version before this one stores and sends is in tests/former/, where tests find whether its players can play on.
# Git knows which one that was.
check_former() (
    cd "$project"
    number='s/^-?project\(.* VERSION ([0-9.]+).*/\1/p'
    present=$(sed -nE "$number" CMakeLists.txt)
    former=$({ git diff --no-color HEAD -- CMakeLists.txt; git log --no-color -p -G'^project' -- CMakeLists.txt; cat CMakeLists.txt; } 2>/dev/null |
        sed -nE "$number" | sort -Vu | grep -Fx -B 1 "$present" | head -n 1)
    [ "$former" = "$present" ] || [ -d "tests/former/$former" ] ||
        { echo "tests/former/ lacks version $former: CMakeLists.txt tells how to raise the version" >&2 && return 1; }
)

# Each library and font of others that players get has its notice on one page, or its name among those that need none.
# A name there that stands for nothing is wrong too: it tells if the lists are no longer read as they are written.
check_licences() (
    cd "$project"
    shipped=$({
        sed -nE 's/^ *add_library_of\(([^ )]+).*/\1/p; s/^ *foreach\(headers-alone (.*)\)/\1/p' cmake/BrowserLibraries.cmake
        awk '!/^#/ { print $1 }' content/fonts/sources.txt
    } | xargs -n 1 | sort)
    noticed=$(grep -o 'class="[^"]*"' content/site/licences.html | cut -d '"' -f 2 | grep -vx links | xargs -n 1 | sort)
    wrong=$(comm -3 <(echo "$shipped") <(echo "$noticed") | xargs)
    [ -z "$wrong" ] || { echo "content/site/licences.html and what players get differ about: $wrong" >&2 && return 1; }
)

# From one edited source file to a gallery that has run, in seconds.
bench_edit_to_gallery() {
    local start=$EPOCHREALTIME
    touch "$project/tools/gallery/pages/FeelPage.cpp"
    "$project/play" gallery --script <(echo "wait 0.1") || return 1
    awk -v start="$start" -v end="$EPOCHREALTIME" 'BEGIN {
        isOver = end - start > 10
        printf "%-36s %12.3f %10d %s\n", "edit-to-gallery/seconds", end - start, 10, isOver ? "over" : "ok"
        exit isOver }'
}

# keep_written FILE COMMAND...: for a guide that a program writes.
keep_written() {
    local text
    text=$("${@:2}") || return
    [ "$text" != "$(cat "$project/$1" 2>/dev/null)" ] || return 0
    echo "$text" >"$project/$1"
    echo "$1 was out of date and is written anew: commit it." >&2
    return 1
}

# ./play and ./serve answer --help before anything is built, from a copy of what the programs say.
check_help() {
    local programs="$project/build/default" failed=0
    keep_written docs/play.txt "$programs/loft-tools" --help || failed=1
    keep_written docs/serve.txt "$programs/loft-server" --help || failed=1
    check_options docs/play.txt src/app/Options.cpp tools/play/Options.cpp || failed=1
    check_options docs/serve.txt src/server/main.cpp || failed=1
    return $failed
}

# check_options HELP SOURCE...: it names the options that these sources read, and no others. Left out are --bundled and
# --publish, which our own scripts and programs use, and --server, which ./serve explains for ./play.
check_options() {
    local wrong
    wrong=$(cd "$project" &&
        comm -3 <(grep -ohE '"--[a-z-]+"' "${@:2}" | tr -d '"' | sort -u) <(grep -oE -e '--[a-z-]+' "$1" | sort -u) |
        grep -vE -e '--(help|bundled|publish|server)$' | xargs)
    [ -z "$wrong" ] || { echo "$1 and the programs differ about $wrong" >&2 && return 1; }
}

# check_content [FOLDER]: art and sound are checked by making them, all else by reading it.
check_content() {
    local folder=${1:-$project/content} made="$project/build/content" tools="$project/build/default" failed=0
    [ -d "$folder" ] || { echo "$folder: no such folder" >&2 && return 1; }
    if [ $# -gt 0 ]; then
        # If the copy's can't be made, ours stand in: one bad drawing would otherwise take all sprites with it.
        if "$tools/content-tool" build "$folder" "$made-copy"; then made+=-copy; else failed=1; fi
    fi
    "$tools/inspect-tool" check "$made" "$folder" || failed=1
    keep_written docs/tables.md "$tools/inspect-tool" guide || failed=1
    return $failed
}

# run_tests PRESET [NAME]: one process for each core, since the engine's services are one to a process. Whichever ends
# makes way for the next, so that no core is left alone with all the long tests. One that hangs is ended, and says where.
run_tests() {
    local program="$project/build/$1/tests" limit=30m cores shards logs count shard tests=() died
    [ "$1" = default ] || limit=45m
    [ -z "${LOFT_SOAK:-}" ] || limit=1d
    cores=$(nproc)
    shards=$((4 * cores))
    logs=$(mktemp -d)
    trap "kill \$(jobs -p) 2>/dev/null || true; rm -rf '$logs'" EXIT
    count=$("$program" "${2:-}" --gtest_list_tests 2>/dev/null | grep -c '^  ' || true)
    echo "Tests to run: $count" >&2
    tell_each_minute tell_tests "$logs" "$count"
    for ((shard = 0; shard < shards; shard++)); do
        [ "$shard" -lt "$cores" ] || wait -n || true
        {
            trap 'kill $!; exit' TERM
            GTEST_TOTAL_SHARDS=$shards GTEST_SHARD_INDEX=$shard LP_NUM_THREADS=2 \
                LSAN_OPTIONS="suppressions=\"$project/tools/check/leaks.txt\":print_suppressions=0" \
                UBSAN_OPTIONS=print_stacktrace=1 \
                timeout --foreground -s ABRT "$limit" "$program" "${2:-}" >"$logs/$shard" 2>&1 &
            wait $! || {
                [ $? != 124 ] || echo "It hung, and was ended after $limit." >>"$logs/$shard"
                touch "$logs/$shard.died"
            }
        } 2>/dev/null 9>&- &
        tests+=($!)
    done
    wait "${tests[@]}" || true # Without their names it would wait for what tells of them, too.
    exec 9>&-
    died=$(find "$logs" -name '*.died' | wc -l)

    cat "$logs"/* | awk -v died="$died" '
        /^passed / { passed++; next }
        /^FAILED / { failed++ }
        { print }
        END { if (died > failed) failed = died; printf "%d passed, %d failed\n", passed, failed; exit failed > 0 || passed == 0 }' ||
        died=1
    [ "$died" = 0 ]
}

# tell_tests LOGS COUNT
tell_tests() {
    echo "Tests that have run: $(cat "$1"/* | grep -cE '^(passed|FAILED) ') of $2"
}

# Which windows the monkey of tests/play/MonkeyTest.cpp has missed in its long form. Nothing opens those in spare/.
tell_unseen_windows() {
    local seen="$project/build/monkey/seen.txt"
    [ -f "$seen" ] || return 0
    find "$project/src" -path '*/spare/*' -name 'UI*.h' -printf '%f\n' | sed 's/\.h$//' | sort -u - "$seen" |
        comm -13 - <(grep -oE '"UI\w+"' "$project/src/game/ui/windows/UIResource.cpp" | tr -d '"' | sort) |
        awk '{ names = names " " $0 } END { printf "The monkey never saw %d windows:%s\n", NR, names }'
}

# fuzz_readers [READER]: as many at a time as there are cores.
fuzz_readers() {
    local fuzz="$project/build/sanitize/fuzz" logs
    export LSAN_OPTIONS="suppressions=\"$project/tools/check/leaks.txt\":print_suppressions=0"
    logs=$(mktemp -d)
    # shellcheck disable=SC2016
    { [ -n "${1:-}" ] && echo "$1" || "$fuzz"; } | xargs -P "$(nproc)" -I {} sh -c '
        if "$0" {} -max_total_time=60 >"$1/{}" 2>&1; then
            echo "passed {}, $(sed -n "s/^stat::number_of_executed_units: *//p" "$1/{}") readings"
        else
            grep -vE "^#[0-9]+\s+(NEW|REDUCE|INITED|pulse|RELOAD)" "$1/{}" | head -60
            echo "FAILED {}: see it again with build/sanitize/fuzz {} FILE"
            exit 1
        fi' "$fuzz" "$logs"
}
