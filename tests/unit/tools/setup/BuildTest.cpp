#include "content/Process.h"
#include "game/packages/Folders.h"

#include <gmock/gmock.h>

namespace {

namespace fs = std::filesystem;
using engine::Path;

/// What tools/setup/build.sh makes of a small project, whose program prints a number of its own and one of a header
/// that a package has brought.
class BuildTest : public testing::Test {
protected:
    BuildTest() {
        // small.cpp includes just configured.h. The package's header reaches it through the
        // precompiled header alone, which it shares with another target.
        Write("project/CMakeLists.txt", R"(
cmake_minimum_required(VERSION 3.25)
set(CMAKE_CXX_COMPILER_WORKS TRUE)
project(Small LANGUAGES CXX)
add_compile_options(-std=c++20 -Xclang -fno-pch-timestamp)
include_directories(SYSTEM ${PROJECT_SOURCE_DIR}/../package)
file(CONFIGURE OUTPUT precompiled.cpp CONTENT "")
file(CONFIGURE OUTPUT configured.h CONTENT "#define OWN 1")
add_library(precompiled OBJECT ${PROJECT_BINARY_DIR}/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE <package.h>)
add_executable(small small.cpp)
target_include_directories(small PRIVATE ${PROJECT_BINARY_DIR})
target_precompile_headers(small REUSE_FROM precompiled)
)");
        fs::copy(game::ProjectFolder() / "CMakePresets.json", mFolder / "project");
        Write("project/small.cpp",
              "#include <configured.h>\n int main() { std::printf(\"%d of %d\", OWN, kPackage); }");
        InstallPackage("1");
    }

    void Write(const Path& name, std::string_view text) const {
        fs::create_directories((mFolder / name).parent_path());
        ASSERT_TRUE(engine::WriteFile(mFolder / name, text));
    }

    /// Its files are as old as the package.
    void InstallPackage(std::string_view number) const {
        Write("package/package.h", fmt::format("#include <cstdio>\ninline int kPackage = {};\n", number));
        // This must follow the write, which sets the time to now.
        fs::last_write_time(mFolder / "package/package.h", fs::file_time_type::clock::now() - std::chrono::years(1));
    }

    /// Answers what the program prints.
    std::string Build(const Path& project = "project") const {
        // The empty word becomes $0, so the project is $1 and the folder with the script $2. A
        // failing build ends bash through -e, and the reason then stands in place of the output.
        const auto printed = content::RunProgram({"bash", "--norc", "-euo", "pipefail", "-c", R"(
project=$1
source "$2/tools/setup/build.sh"
build default small 2>/dev/null
"$project/build/default/small")",
                                                  "", mFolder / project, game::ProjectFolder()});
        return printed ? *printed : printed.Reason();
    }

    engine::TemporaryFolder mFolder;
};

TEST_F(BuildTest, AnUpdatedPackageCountsThoughItsFilesAreOld) {
    EXPECT_EQ(Build(), "1 of 1");
    Write("project/build/default/page/index.html", "A running server reads this.");
    InstallPackage("22");
    // The new header is a byte longer, but with its time a year back it is older than what was
    // built from it.
    EXPECT_EQ(Build(), "1 of 22");
    EXPECT_TRUE(fs::exists(mFolder / "project/build/default/page/index.html"));
}

TEST_F(BuildTest, ACopiedProjectBuildsItsOwnSources) {
    EXPECT_EQ(Build(), "1 of 1");
    using enum fs::copy_options;
    fs::copy(mFolder / "project", mFolder / "copy", recursive | copy_symlinks);
    // The build folder was copied too. A 2 is printed only if the copy's own small.cpp was
    // compiled.
    Write("copy/small.cpp", R"(int main() { std::printf("%d of %d", 2, kPackage); })");
    EXPECT_EQ(Build("copy"), "2 of 1");
}

TEST_F(BuildTest, WhatAPowerCutHasSpoiltIsMadeAnew) {
    EXPECT_EQ(Build(), "1 of 1");
    const Path made = mFolder / "project/build/default";
    const uintmax_t size = fs::file_size(made / "small");
    fs::resize_file(made / "small", 0);
    // The file has its old size again, but all its bytes are zero.
    fs::resize_file(made / "small", size);
    EXPECT_EQ(Build(), "1 of 1") << "a program of zeros";
    // An empty configured.h defines no OWN, so small.cpp compiles only once the header is written
    // anew.
    for (const char* file : {"configured.h", "CMakeFiles/small.dir/small.cpp.o"}) fs::resize_file(made / file, 0);
    EXPECT_EQ(Build(), "1 of 1") << "empty files";
}

TEST_F(BuildTest, TheSavesOfWhoHasNoHomeFolderStay) {
    EXPECT_EQ(Build(), "1 of 1");
    const Path saves = "project/build/default/player";
    Write(saves / "save", "A game of months.");
    // This file is empty and must stay, unlike the emptied build files of the test above.
    Write(saves / "server/players.db.lock", "");
    InstallPackage("22");
    EXPECT_EQ(Build(), "1 of 22");
    for (const char* file : {"save", "server/players.db.lock"}) EXPECT_TRUE(fs::exists(mFolder / saves / file)) << file;
}

TEST_F(BuildTest, PackagesWaitUntilTheSystemHasUpdatedItsOwnLists) {
    const auto asked = content::RunProgram({"bash", "--norc", "-euo", "pipefail", "-c", R"(
cd "$1"
mkdir -p bin project/tools/setup
echo missing-package >project/tools/setup/packages.txt
cat >bin/apt-get <<'END'
#!/bin/sh
echo $1 >>asked
[ $(wc -l <asked) -gt 2 ] || { echo "E: Could not get lock /var/lib/apt/lists/lock." >&2 && exit 100; }
END
chmod +x bin/apt-get
ln -s /bin/true bin/sleep
id() { echo 0; }
project=$PWD/project PATH=$PWD/bin:$PATH
source "$2/tools/setup/build.sh"
install_packages 2>/dev/null
xargs <asked)",
                                            "", mFolder.Where(), game::ProjectFolder()});
    EXPECT_EQ(asked ? *asked : asked.Reason(), "update update update satisfy\n");
}

} // namespace
