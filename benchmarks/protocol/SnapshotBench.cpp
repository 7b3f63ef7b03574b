#include "net/NetReader.h"
#include "protocol/FieldCodec.h"
#include "protocol/account/Snapshot.h"
#include "tests/protocol/SnapshotBytes.h"

#include <benchmark/benchmark.h>
#include <cstring>
#include <ctime>
#include <malloc.h>

namespace {

/// A megabyte of the player's units: many small records, the worst case for a decoder.
Bytes LargeSnapshot()
{
    constexpr size_t kSize = 1 << 20;
    WireBytes unit;
    unit.Int(10001).Int(5).Int(2).Int(30).Text("100001,100002,100003,100004").Text("1,2");
    unit.Int(0).Int(0).Text("11,3,0;12,5,1;13,0,0;14,20,1").Long(0).Int(0);
    SnapshotBytes snapshot;
    snapshot.units.assign(kSize / (unit.bytes.size() + 4), unit);
    return snapshot.Write().bytes;
}

/// What the decoder is measured by: a walk that knows the layout by heart, steps over every number, and copies each
/// text once its bounds and its UTF-8 are checked.
class TextsByHand {
public:
    explicit TextsByHand(ByteView body)
        : _rest(body)
    {
        Walk(SnapshotBytes::kLayout);
    }
    size_t Count() const { return _texts.size(); }

private:
    void Walk(std::string_view layout)
    {
        for (const char kind : layout) {
            if (kind == 's') {
                const std::string_view text = AsText(Take(Number()));
                _texts.emplace_back(Text::IsValidUtf8(text) ? text : "");
            } else if (kind == 'A') {
                WalkUnits();
            } else {
                Take(kind == 'b' ? 1 : kind == 'l' || kind == 'd' ? 8 : 4); // the other lists are empty
            }
        }
    }
    void WalkUnits()
    {
        const size_t count = Number();
        _texts.reserve(3 * count + SnapshotBytes::kLayout.size());
        for (size_t i = 0; i < count; ++i) {
            Walk("iiiiissiisli"); // the record's size first
        }
    }
    size_t Number()
    {
        uint32_t value = 0;
        std::memcpy(&value, Take(sizeof(value)).data(), sizeof(value));
        return value;
    }
    ByteView Take(size_t size)
    {
        if (size > _rest.size()) {
            throw MalformedReply("the snapshot is too short");
        }
        return std::exchange(_rest, _rest.subspan(size)).first(size);
    }

    ByteView _rest;
    std::vector<std::string> _texts;
};

/// Seconds of processor time for making a result and dropping it. A login happens once, in memory that the process has
/// never used, and most of its cost is the system's handing that out. So every measurement begins with all free memory
/// given back; else whichever side fits into what the allocator happens to keep would be spared that cost.
template <class F> double OnFreshMemory(F&& work)
{
    malloc_trim(0);
    const std::clock_t start = std::clock();
    benchmark::DoNotOptimize(work());
    return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

/// The time is the decoder's. `of_by_hand` is its speed as a share of the walk's: it shall be 0.2 at least.
void DecodeSnapshot(benchmark::State& state)
{
    const Bytes body = LargeSnapshot();
    NetReader reader(MakePtr<DefaultHeadFormater>());
    double decoding = 0, byHand = 0;
    for (auto _ : state) {
        reader.SetBuffer(body);
        const double seconds
            = OnFreshMemory([&] { return FieldCodec::Read(reader, Action10002::Reply).GetList().size(); });
        state.SetIterationTime(seconds);
        decoding += seconds;
        byHand += OnFreshMemory([&] { return TextsByHand(body).Count(); });
    }
    if (reader.Broken() || reader.EndedEarly()) {
        state.SkipWithError("the snapshot wasn't read whole");
    }
    state.counters["by_hand_us"] = byHand * 1e6 / static_cast<double>(state.iterations());
    state.counters["of_by_hand"] = byHand / decoding;
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(body.size()));
}
BENCHMARK(DecodeSnapshot)->Unit(benchmark::kMicrosecond)->UseManualTime();

}
