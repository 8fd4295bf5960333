# Reads includes.txt, then lines of the form  game/ui/Toast.cpp:3:#include "game/frame/Events.h"

FNR == NR {
    if (/^#/ || !NF) next
    folder = substr($1, 1, length($1) - 1)
    if (folder in allowed) complain(FILENAME ":" FNR, folder " has a line already")
    reach = " " folder " "
    for (i = 2; i <= NF; i++) {
        if ($i in allowed) reach = reach allowed[$i]
        else complain(FILENAME ":" FNR, $i " has no line above this one")
    }
    allowed[folder] = reach
    next
}

function complain(where, problem) {
    print where ": " problem
    bad = 1
}

# Of nested folders that both have a line, the inner one counts.
function folder_of(path,    folder, longest) {
    longest = ""
    for (folder in allowed) if (index(path, folder "/") == 1 && length(folder) > length(longest)) longest = folder
    return longest
}

{
    split($0, where, ":")
    split($0, quoted, /["<>]/)
    from = folder_of(where[1])
    to = folder_of(quoted[2])
    if (from == "") complain("src/" where[1] ":" where[2], "its folder has no line in tools/check/includes.txt")
    else if (index(quoted[2], "../")) complain("src/" where[1] ":" where[2], "name " quoted[2] " by its path from src/")
    else if (to == "" || !index(allowed[from], " " to " "))
        complain("src/" where[1] ":" where[2], from " may not include " quoted[2])
}

END { exit bad }
