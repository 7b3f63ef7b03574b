/*
 * Measures Interface::Draw on a screen of 500 rows when nothing changes, one row moves, one text
 * changes or the whole screen shifts. FullScreen draws once in its constructor, so the loops time
 * redrawing and not the first drawing. Its destructor resets the whole World, so it must outlive
 * the loop, and two of them must not overlap.
 */
#include "engine/object/World.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"

#include <benchmark/benchmark.h>

namespace {

/// A screen of 1,000 widgets: list rows of a picture and a text, drawn by the counting device.
class FullScreen {
public:
    FullScreen()
    {
        _screen = Node::Make("Screen", &Interface::Root());
        _screen->Add<DepthGroup>();
        for (int i = 0; i < 500; ++i) {
            Node& row = Node::Make("Row", _screen.Get());
            // Ten columns 100 apart, each row one unit above the last: row 0 lies at (-450, -250),
            // row 499 at (450, 249).
            row.SetPosition({ static_cast<float>(i % 10) * 100 - 450, static_cast<float>(i) - 250 });
            Sprite& sprite = row.Add<Sprite>();
            sprite.SetSpriteName("ui-btn");
            sprite.SetKind(Sprite::Kind::Sliced);
            Node::Make("LB_Name", &row).Add<Label>().SetText("Row " + ToText(i));
        }
        Interface::Draw();
    }
    ~FullScreen() { World::Instance().Reset(); }
    Node& Screen() { return *_screen; }

private:
    Ref<Node> _screen;
};

void DrawUnchangedScreen(benchmark::State& state)
{
    const FullScreen screen;
    for (auto _ : state) {
        Interface::Draw();
    }
}
BENCHMARK(DrawUnchangedScreen);

void DrawWithOneMovingWidget(benchmark::State& state)
{
    FullScreen screen;
    float x = 0;
    for (auto _ : state) {
        screen.Screen().Child(100)->SetPosition({ x += 0.1f, 0 });
        Interface::Draw();
    }
}
BENCHMARK(DrawWithOneMovingWidget);

void DrawWithOneChangingText(benchmark::State& state)
{
    FullScreen screen;
    int number = 0;
    for (auto _ : state) {
        // Counts 1 to 9999, then 0, so each text differs from the one before it.
        screen.Screen().Child(100)->GetBelow<Label>()->SetText(ToText(++number % 10000));
        Interface::Draw();
    }
}
BENCHMARK(DrawWithOneChangingText);

void DrawScrollingScreen(benchmark::State& state)
{
    FullScreen screen;
    float y = 0;
    for (auto _ : state) {
        // Only the parent moves; the rows keep their own positions below it.
        screen.Screen().SetPosition({ 0, y += 0.1f });
        Interface::Draw();
    }
}
BENCHMARK(DrawScrollingScreen);

}
