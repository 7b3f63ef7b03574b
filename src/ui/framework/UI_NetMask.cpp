#include "ui/framework/UI_NetMask.h"

#include "engine/controls/InputField.h"
#include "engine/effect/Animator.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Interface.h"

namespace {

bool MayBeTouched(Node& node) { return node.Get<OnlyShows>() || node.Get<InputField>(); }

}

void UI_NetMask::OnCreate()
{
    Node& cover = *GetNode().Find("an_center/SP_Cover");
    ClickListener::On(cover).onPress.Set(Callback<Node&, bool>::Of<&UI_NetMask::ShowWait>(this));
    cover.Get<TouchArea>()->SetHitCheck(this, [own = Ref<Node>(cover)](Vec2 world) {
        const auto hits = Input::HitsAt(Interface::Root().ToLocal(world), Input::EventLayers());
        const auto below = std::ranges::find(hits, own);
        return below == hits.end() || below + 1 == hits.end() || !MayBeTouched(**(below + 1));
    });
}

void UI_NetMask::ShowWait(Node&, bool down)
{
    constexpr float kShown = 1;
    if (down) {
        GetNode().Find("an_center/SP_Waits")->Get<Animator>()->Play("late", kShown);
    }
}
