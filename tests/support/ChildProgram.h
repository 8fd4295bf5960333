#pragma once

#include "engine/core/Files.h"

#include <cstdio>

#include <sys/types.h>

/// One of our programs, run beside the tests. It ends with this object.
class ChildProgram {
public:
    /// Its name and its options.
    explicit ChildProgram(std::vector<std::string> words);
    ~ChildProgram();
    ChildProgram(const ChildProgram&) = delete;
    ChildProgram& operator=(const ChildProgram&) = delete;

    void Write(std::string_view line) const;
    /// Waits for the next line that it prints. None if it has ended.
    std::optional<std::string> ReadLine() const;
    /// Waits for its end. All that it has printed since.
    std::string ReadToEnd() const;
    /// What it has logged so far.
    std::string Log() const;
    pid_t Process() const { return mProcess; }

private:
    engine::TemporaryFolder mFolder;
    pid_t mProcess = 0;
    int mInput = -1;
    std::FILE* mOutput = nullptr;
};
