/*
 * Times frames of the world with effects in it: one system full of particles, many stopped
 * systems, and a group of animated puppets. Each benchmark resets the shared World before it
 * builds its nodes and again after its loop, so that no nodes are left for the next one to pay
 * for.
 */
#include "engine/effect/Effects.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/effect/Puppet.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"

#include <benchmark/benchmark.h>

namespace {

/// A frame with 2,000 living particles: moved and turned into triangles.
void ParticleFrame(benchmark::State& state)
{
    World::Instance().Reset();
    AddEffectComponents();
    // A life of 1e9 outlasts any run, so none of the burst's 2,000 particles dies and each
    // iteration has the same work.
    const auto entry = NodeTemplate::Parse("<node name='snow'><Particles bursts='0,2000' max='2000' life='1e9,1e9' "
                                           "speed='1,2' spin='10,90' drag='.1' gravity='0,-1' "
                                           "sizes='0,0;.5,1;1,0' alphas='0,1;1,0'/></node>",
        "benchmark");
    ParticleSystem& system = *Build(*entry).Get<ParticleSystem>();
    DrawList list;
    for (auto _ : state) {
        World::Instance().RunFrame(0.016);
        // Without this the list would grow by 2,000 particles' triangles in every iteration.
        list.Clear();
        system.Draw(list);
        benchmark::DoNotOptimize(list.Vertices().data());
    }
    state.counters["particles"] = system.Count();
    World::Instance().Reset();
}
BENCHMARK(ParticleFrame)->Unit(benchmark::kMicrosecond);

/// A frame of 1,000 systems that have nothing to do.
void RestingSystems(benchmark::State& state)
{
    World::Instance().Reset();
    for (int i = 0; i < 1000; ++i) {
        Node::Make("rest").Add<ParticleSystem>().Stop();
    }
    for (auto _ : state) {
        World::Instance().RunFrame(0.016);
    }
    World::Instance().Reset();
}
BENCHMARK(RestingSystems)->Unit(benchmark::kMicrosecond);

// Twenty puppets of one file, advanced by the world's frame and then drawn one after another into
// a shared list.
void TwentyPuppets(benchmark::State& state)
{
    World::Instance().Reset();
    std::vector<Ref<Puppet>> puppets;
    for (int i = 0; i < 20; ++i) {
        Puppet& puppet = Node::Make("animal").Add<Puppet>();
        puppet.SetFile("animal");
        puppet.SetAnimation(0, "idle", true);
        puppets.push_back(puppet);
    }
    DrawList list;
    for (auto _ : state) {
        World::Instance().RunFrame(0.016);
        list.Clear();
        for (const Ref<Puppet>& puppet : puppets) {
            puppet->Draw(list);
        }
    }
    World::Instance().Reset();
}
BENCHMARK(TwentyPuppets)->Unit(benchmark::kMicrosecond);

}
