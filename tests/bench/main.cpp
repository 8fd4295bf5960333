#include "bench/Bench.h"
#include "game/frame/DLogger.h"

int main(int argc, char** argv) {
    game::DLogger::ShowDebugLines(false);
    return bench::RunAll(argc > 1 ? argv[1] : "") ? 0 : 1;
}
