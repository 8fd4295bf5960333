# Reads includes.txt, then lines of the form  game/ui/Toast.cpp:3:#include "game/frame/Events.h"

FNR == NR {
    if (/^#/ || !NF) next
    folder = substr($1, 1, length($1) - 1)
    allowed[folder] = " " folder " "
    for (i = 2; i <= NF; i++) {
        if ($i ~ /^-/) gsub(" " substr($i, 2) " ", " ", allowed[folder])
        else allowed[folder] = allowed[folder] ($i in allowed ? allowed[$i] : " " $i " ")
    }
    next
}

function folder_of(path,    folder) {
    for (folder in allowed) if (index(path, folder "/") == 1) return folder
    return ""
}

{
    split($0, where, ":")
    split($0, quoted, "\"")
    from = folder_of(where[1])
    to = folder_of(quoted[2])
    if (from == "") problem = "its folder has no line in tools/check/includes.txt"
    else if ((to != "" && index(allowed[from], " " to " ")) || index(allowed[from], " " quoted[2] " ")) next
    else problem = from " may not include " quoted[2]
    print "src/" where[1] ":" where[2] ": " problem
    bad = 1
}

END { exit bad }
