#include "engine/text/TextLayout.h"

#include <benchmark/benchmark.h>

namespace {

constexpr std::string_view kLabel = "Earn 20,000 coins ok";

void TextLay(benchmark::State& state)
{
    for (auto _ : state) {
        benchmark::DoNotOptimize(LayText(kLabel, {}, { 300, 40 }, TextOverflow::Shrink));
    }
}
BENCHMARK(TextLay);

/// What any layout must do at least: to compare with.
void TextToCodePoints(benchmark::State& state)
{
    for (auto _ : state) {
        benchmark::DoNotOptimize(Text::ToCodePoints(kLabel));
    }
}
BENCHMARK(TextToCodePoints);

}
