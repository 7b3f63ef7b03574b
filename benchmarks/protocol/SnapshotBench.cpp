#include "net/NetReader.h"
#include "protocol/FieldCodec.h"
#include "protocol/Snapshot.h"
#include "tests/protocol/SnapshotBytes.h"

#include <benchmark/benchmark.h>
#include <cstring>

namespace {

/// A megabyte, most of it in the texts of the player's units, as in a snapshot of a real player.
Bytes LargeSnapshot()
{
    constexpr size_t kSize = 1 << 20;
    const WireBytes unit = WireBytes()
                               .Int(10001)
                               .Int(5)
                               .Int(2)
                               .Int(30)
                               .Text("100001,100002,100003,100004")
                               .Text("1,2")
                               .Int(0)
                               .Int(0)
                               .Text("11,3,0;12,5,1;13,0,0;14,20,1")
                               .Long(0)
                               .Int(0);
    SnapshotBytes snapshot;
    snapshot.units.assign(kSize / (unit.bytes.size() + 4), unit);
    return snapshot.Write().bytes;
}

void DecodeSnapshot(benchmark::State& state)
{
    const Bytes body = LargeSnapshot();
    NetReader reader(MakePtr<DefaultHeadFormater>());
    for (auto _ : state) {
        reader.SetBuffer(body);
        const ActionResult reply = FieldCodec::Read(reader, Action10002::Reply);
        benchmark::DoNotOptimize(reply.GetList().size());
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(body.size()));
}
BENCHMARK(DecodeSnapshot)->Unit(benchmark::kMicrosecond);

/// What the above is measured by: the same units read by hand, each text checked and copied.
void CopySnapshotTexts(benchmark::State& state)
{
    const Bytes body = LargeSnapshot();
    const WireBytes before = [] {
        WireBytes start;
        return start.Text("1").Text("2").Text("3").Int(4).Int(5).Int(6).Int(7);
    }();
    for (auto _ : state) {
        const Bytes copy = body; // as above
        size_t position = before.bytes.size();
        const auto number = [&] {
            int32_t value = 0;
            if (position + sizeof(value) <= copy.size()) {
                std::memcpy(&value, copy.data() + position, sizeof(value));
                position += sizeof(value);
            }
            return value;
        };
        std::vector<std::string> texts;
        const int units = number();
        for (int i = 0; i < units; ++i) {
            position += 5 * sizeof(int32_t);
            for (const size_t numbersAfter : { 0, 2, 3 }) {
                const auto length = static_cast<size_t>(number());
                if (position + length <= copy.size()) {
                    texts.emplace_back(reinterpret_cast<const char*>(copy.data()) + position, length);
                    position += length + numbersAfter * sizeof(int32_t);
                }
            }
        }
        benchmark::DoNotOptimize(texts.data());
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(body.size()));
}
BENCHMARK(CopySnapshotTexts)->Unit(benchmark::kMicrosecond);

}
