/*
 * Times 1,000 successful lookups by string key in Dict and, as a yardstick, in std::unordered_map
 * filled with the same keys. Both benchmarks build keys and table before the timed loop and add up
 * the values found, so an iteration covers nothing but hits.
 */
#include "base/Dict.h"

#include <benchmark/benchmark.h>
#include <string>
#include <unordered_map>
#include <vector>

namespace {

std::vector<std::string> Keys()
{
    std::vector<std::string> keys;
    for (int i = 0; i < 1000; ++i) {
        keys.push_back("item_" + std::to_string(i * 37));
    }
    return keys;
}

void DictLookUp(benchmark::State& state)
{
    const std::vector<std::string> keys = Keys();
    Dict<std::string, int> dict;
    for (const std::string& key : keys) {
        dict[key] = 1;
    }
    for (auto _ : state) {
        int sum = 0;
        for (const std::string& key : keys) {
            sum += dict.Get(key);
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(DictLookUp);

void StandardMapLookUp(benchmark::State& state)
{
    const std::vector<std::string> keys = Keys();
    std::unordered_map<std::string, int> map;
    for (const std::string& key : keys) {
        map[key] = 1;
    }
    for (auto _ : state) {
        int sum = 0;
        for (const std::string& key : keys) {
            // Following the iterator untested holds only because every key was inserted above.
            sum += map.find(key)->second;
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(StandardMapLookUp);

}
