/*
 * Measures how the open chat copes with a steady stream of messages. ReceiveWorldLine encodes a
 * message as a reply body and gives it to ChatManager through a NetReader, so decoding is part of
 * the measured work. ChatFlood opens the world channel, runs warming frames, and then reports the
 * slowest frame and the growth of the heap over the measured ones.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/storage/Variables.h"
#include "features/social/ChatManager.h"
#include "net/NetReader.h"
#include "protocol/FieldCodec.h"
#include "screens/social/chat/UI_Chat.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIFactory.h"
#include "util/Time.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace {

void ReceiveWorldLine(int number)
{
    // The values below fill eight of these eleven fields; `block`, `frame` and `male` are not
    // given.
    static constexpr Wire::Field kPush[]
        = { { "count", Wire::Int32 }, { "channel", Wire::Int16 }, { "kind", Wire::Int16 }, { "id", Wire::Int64 },
              { "time", Wire::Int64 }, { "text", Wire::String }, { "block", Wire::Int32 }, { "role", Wire::Int32 },
              { "name", Wire::String }, { "frame", Wire::Int32 }, { "male", Wire::Bool } };
    Bytes body;
    FieldCodec::AppendReply(body, kPush,
        { { "count", 1 }, { "channel", EChatChannel::World }, { "kind", EChatType::PlayerTalk }, { "id", number },
            { "time", Util::GetCurrentDateTime() },
            { "text", Format("先剪绳子还是先打板子？ Line number {0}", number) }, { "role", 501 + number % 60 },
            { "name", "绵绵" } });
    NetReader reader(nullptr);
    reader.SetBuffer(std::move(body));
    ChatManager::Instance().Receive(reader);
}

/// Frames of the open chat while 200 lines a second come in. None may take over 2 ms, and the heap stays level.
void ChatFlood(benchmark::State& state)
{
    constexpr int kLinesASecond = 200, kFramesASecond = 60, kWarmingFrames = 600;
    const TempFolder device;
    Options options;
    options.headless = true;
    Variables::Set("account", "veteran");
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        // The next line dereferences the UI, so it has to exist by then.
        walker.Await("the chat", [] { return static_cast<bool>(ChatManager::Instance().UI); });
        dynamic_cast<UI_Chat&>(*ChatManager::Instance().UI).Open(EChatChannel::World);
        int frames = 0, lines = 0;
        const auto frame = [&] {
            // The total due is worked out afresh from the frame count, so rounding does not add
            // up: 3 lines are due after the first frame, 6 after the second, 10 after the third
            // and 200 after 60.
            for (++frames; lines < frames * kLinesASecond / kFramesASecond; ++lines) {
                ReceiveWorldLine(lines);
            }
            Host::Instance().RunAhead(0.99f / kFramesASecond);
        };
        // These 600 frames bring in 2,000 lines. What fills up during them does not count as
        // growth, since the heap is read afterwards.
        while (frames < kWarmingFrames) {
            frame();
        }
        // As a double, because the heap may also shrink; a difference of unsigned sizes would wrap
        // round.
        const auto heap = static_cast<double>(mallinfo2().uordblks);
        double slowest = 0;
        for (auto _ : state) {
            const double start = Machine::ThreadSeconds();
            frame();
            slowest = std::max(slowest, Machine::ThreadSeconds() - start);
        }
        state.counters["slowest_frame_ms"] = slowest * 1e3;
        state.counters["heap_grown_kB"] = (static_cast<double>(mallinfo2().uordblks) - heap) / 1024;
    });
    ResetAllManagers();
    Variables::Reload();
}
BENCHMARK(ChatFlood)->Unit(benchmark::kMillisecond)->Iterations(3000);

}
