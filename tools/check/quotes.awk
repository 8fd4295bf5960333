# Reads the guides, and then the files that they quote: the lines of each block stand in one of these, one behind the
# other but for "...". Blocks of commands are no quotes.

FNR == 1 { for (block = 1; block <= blocks; ++block) at[block] = start[block] = 1 }

{
    line = $0
    gsub(/^[ \t]+|[ \t\r]+$/, "", line)
    if (line == "") next
}

FILENAME ~ /^docs\// {
    if (line ~ /^```/) {
        isInside = !isInside
        isQuote = isInside && line != "```sh"
        blocks += isQuote
    } else if (isQuote) {
        quote[blocks, ++size[blocks]] = line
        place[blocks, size[blocks]] = FILENAME ":" FNR
        isQuoted[line] = 1
    }
    next
}

# `at` is the line that a block waits for, and `start` the one behind its last "...", to which it falls back.
line in isQuoted || hasBegun {
    hasBegun = 0
    for (block = 1; block <= blocks; ++block) {
        if (line != quote[block, at[block]]) at[block] = start[block]
        if (line == quote[block, at[block]]) ++at[block]
        if (quote[block, at[block]] == "...") start[block] = ++at[block]
        if (at[block] > start[block]) hasBegun = 1
        if (at[block] > furthest[block]) furthest[block] = at[block]
    }
}

END {
    for (block = 1; block <= blocks; ++block) {
        if (furthest[block] > size[block]) continue
        print place[block, furthest[block]] ": no file has this line behind those above it: quote the code as it is"
        bad = 1
    }
    exit bad
}
