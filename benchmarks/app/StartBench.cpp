#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdio>
#include <filesystem>

namespace {

struct Start {
    double firstFrame = 0, login = 0; // seconds since the process was started; 0: it never came
};

/// The real program, which lies beside this one, with its stand-in servers. It runs in real time and without a
/// window: pictures are made and frames put together, but SDL doesn't draw them. Everything that it keeps between two
/// starts is in `home`.
Start StartClient(const std::string& home)
{
    const std::string client = std::filesystem::read_symlink("/proc/self/exe").replace_filename("client");
    const std::string command = Format("XDG_DATA_HOME='{0}' '{1}' --headless --time-start 2>/dev/null", home, client);
    const auto begin = std::chrono::steady_clock::now();
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    Start start;
    for (char line[64]; output && std::fgets(line, sizeof line, output.get());) {
        (Text::StartsWith(line, "login") ? start.login : start.firstFrame)
            = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    }
    return start;
}

/// The time is that to a usable login screen: under 4 s with warm caches, 6 s without. The first frame has 0.5 s.
void StartToLogin(benchmark::State& state, bool warm)
{
    double firstFrames = 0;
    for (auto _ : state) {
        const TempFolder home;
        if (warm) {
            StartClient(home.Path());
        }
        const Start start = StartClient(home.Path());
        if (start.login == 0) {
            state.SkipWithError("the login screen didn't come");
            return;
        }
        state.SetIterationTime(start.login);
        firstFrames += start.firstFrame;
    }
    state.counters["first_frame_ms"] = benchmark::Counter(firstFrames * 1000, benchmark::Counter::kAvgIterations);
}
BENCHMARK_CAPTURE(StartToLogin, warm, true)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
BENCHMARK_CAPTURE(StartToLogin, cold, false)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);

}
