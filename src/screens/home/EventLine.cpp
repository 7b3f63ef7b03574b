/*
 * Hangs the shown tags in a row from right to left and folds those past the seventh behind a
 * switch. Each late frame compares the current tags and display version with those last hung, and
 * lays the line out again only on a difference. Hang sets places, scales and the width of the
 * background, then shrinks the line if it would reach the head.
 */
#include "screens/home/EventLine.h"

#include "engine/widget/Interface.h"
#include "engine/widget/QoScreenOffset.h"
#include "engine/widget/Sprite.h"
#include "ui/widgets/EdgeGrowth.h"

namespace {

constexpr size_t kAlwaysThere = 7;

}

std::vector<Node*> EventLine::Tags() const
{
    const Node& pegs = View(GetNode())["FR_Horizontal"].GetNode();
    std::vector<Node*> tags;
    // Walked backwards so that the last child comes first. The switch is left out, since it is
    // placed apart from the tags.
    for (size_t i = pegs.ChildCount(); i-- > 0;) {
        if (Node& tag = *pegs.Child(i); tag.Active() && tag.Name() != "BT_SwitchOpen") {
            tags.push_back(&tag);
        }
    }
    return tags;
}

void EventLine::Unfold(bool open)
{
    _open = open;
    Hang();
    // Brings the switch's dot up to date at once, as unfolding takes away its reason.
    OnLateFrame();
}

void EventLine::OnLateFrame()
{
    if (Tags() != _hung || _hungFor != Interface::Version()) {
        Hang();
    }
    const bool foldedNews = !_open && std::ranges::any_of(_hung | std::views::drop(kAlwaysThere), [](Node* tag) {
        return View(*tag)["red_notice_obj"].Shown();
    });
    View(GetNode())["FR_Horizontal/BT_SwitchOpen/red_notice_obj"].Show(foldedNews);
}

/// Folded tags shrink to nothing, and the switch hangs in the place of the first.
void EventLine::Hang()
{
    constexpr float kPitch = 85, kEnds = 25, kEndsWithSwitch = 80;
    const View ui = GetNode();
    _hung = Tags();
    _hungFor = Interface::Version();
    const bool folds = _hung.size() > kAlwaysThere;
    const size_t onLine = _open ? _hung.size() : std::min(_hung.size(), kAlwaysThere);
    const auto peg = [](size_t place) { return Vec2 { -kPitch * static_cast<float>(place), 0 }; };
    for (size_t i = 0; i < _hung.size(); ++i) {
        // Folded tags are scaled to 0 and stay active. If they were deactivated, Tags would lose
        // them and the switch would vanish.
        _hung[i]->SetScale(i < onLine ? 1.f : 0.f);
        _hung[i]->SetPosition(peg(i));
    }
    const View fold = ui["FR_Horizontal/BT_SwitchOpen"].Show(folds);
    fold.GetNode().SetPosition(peg(onLine));
    fold["Sprite"].GetNode().SetScale({ _open ? -1.f : 1.f, 1 });
    // Nine folded tags put seven on the line: the switch hangs at -595 and the width is 7 * 85 +
    // 80 = 675. Unfolded, it is 845.
    const float width = kPitch * static_cast<float>(onLine) + (folds ? kEndsWithSwitch : kEnds);
    ui["SP_ButtonBg"].Show(onLine > 0).Get<Sprite>()->SetWidth(width);
    FitBesideHead(width);
}

/// A line that would reach over the player's head is drawn smaller.
void EventLine::FitBesideHead(float width) const
{
    constexpr float kHead = 330;
    const float between = Interface::Size().x - 2 * QoScreenOffset::OffSet(); // both edges' regions
    const float room = between / EdgeGrowth::Factor() - kHead;
    // With a room of 670, a width of 845 gives a scale of about 0.79. The line is never enlarged.
    GetNode().SetScale(std::min(1.f, room / width));
}
