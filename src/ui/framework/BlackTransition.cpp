/*
 * Fades one reused cover in and out over the whole interface, with a callback between the two
 * halves. The cover is looked up by name, made on first use and deactivated after each run.
 */
#include "ui/framework/BlackTransition.h"

#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"

namespace {

constexpr int kAboveAll = 100000;

/// The cover, kept below the interface's root between its uses.
Node& Cover()
{
    constexpr std::string_view kName = "BlackTransition";
    if (const Maybe<Node> known = Interface::Root().Find(kName)) {
        return *known;
    }
    Node& cover = Node::Make(kName, &Interface::Root());
    cover.Add<DepthGroup>().SetDepth(kAboveAll);
    Sprite& black = cover.Add<Sprite>();
    black.SetSpriteName("white");
    black.SetColor(Color::Hex(0x3B2245));
    return cover;
}

Routine Run(Ref<Node> cover, float seconds, Callback<> atFullBlack)
{
    // The size is taken anew for each run, with 2 units to spare on every side.
    cover->Get<Sprite>()->SetSize(Interface::Size() + Vec2 { 4, 4 });
    cover->Get<DepthGroup>()->SetAlpha(0);
    BeginTween<TweenAlpha>(*cover, seconds / 2, 1.f);
    // Each fade takes half the time: with 1 second, the callback runs after 0.5.
    co_await UnscaledSeconds(seconds / 2);
    atFullBlack();
    BeginTween<TweenAlpha>(*cover, seconds / 2, 0.f);
    co_await UnscaledSeconds(seconds / 2);
    cover->SetActive(false);
}

}

void PlayBlackTransition(float seconds, Callback<> atFullBlack)
{
    Node& cover = Cover();
    cover.SetActive(true);
    StartOnApp(&cover, Run(cover, seconds, std::move(atFullBlack)));
}
