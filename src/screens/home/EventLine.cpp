#include "screens/home/EventLine.h"

#include "engine/widget/Sprite.h"
#include "features/home/HomeTags.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "util/Shortcuts.h"

namespace {

constexpr size_t kUnfoldedTags = 7; // stay when it is folded
constexpr float kTagWidth = 85, kLineEnds = 25, kSwitchWidth = 55, kLineHeight = 122;

Vec2 PegOf(size_t line, size_t place)
{
    return { -kTagWidth * static_cast<float>(place), -kLineHeight * static_cast<float>(line) };
}

/// Returns its width.
float Stretch(View rope, size_t tags, bool withSwitch)
{
    const float width = kTagWidth * static_cast<float>(tags) + kLineEnds + (withSwitch ? kSwitchWidth : 0);
    rope.Show(tags > 0).Get<Sprite>()->SetWidth(width);
    return width;
}

}

std::vector<Node*> EventLine::Tags() const
{
    const Node& pegs = View(GetNode())["FR_Horizontal"].GetNode();
    std::vector<Node*> tags;
    for (size_t i = pegs.ChildCount(); i-- > 0;) {
        if (Node& tag = *pegs.Child(i); tag.Active() && tag.Name() != "BT_SwitchOpen") {
            tags.push_back(&tag);
        }
    }
    return tags;
}

void EventLine::ShowOwnTags()
{
    const View pegs = View(GetNode())["FR_Horizontal"];
    for (const HomeTag& tag : HomeTags::All()) {
        const View known = pegs.Optional(tag.button), button = known ? known : Make(tag);
        button["LB_Title"].Text(Kit::Words(tag.title));
        button["red_notice_obj"].Show(!Util::IsGuiding() && NoticeTable::Waits(tag.button));
        button.Show(!tag.open || tag.open());
    }
}

View EventLine::Make(const HomeTag& tag) const
{
    const View pegs = View(GetNode())["FR_Horizontal"];
    const size_t place = pegs["BT_FirstPay"].GetNode().Index();
    const View button = pegs["BT_Event"].GetNode().Copy(&pegs.GetNode());
    button.GetNode().SetName(tag.button);
    button.GetNode().SetIndex(place);
    button["SP_Icon"].Picture(tag.icon);
    button.Click([screen = tag.screen] { OpenScreen(screen); });
    return button;
}

void EventLine::Unfold(bool open)
{
    _open = open;
    Hang();
    OnLateFrame();
}

void EventLine::OnLateFrame()
{
    if (Tags() != _hung) {
        Hang();
    }
    bool foldedNews = false;
    for (size_t i = kUnfoldedTags; !_open && i < _hung.size(); ++i) {
        foldedNews = foldedNews || View(*_hung[i])["red_notice_obj"].Shown();
    }
    View(GetNode())["FR_Horizontal/BT_SwitchOpen/red_notice_obj"].Show(foldedNews);
}

/// Folded tags shrink to nothing, and the switch takes the place of the first. A long line is made smaller, so that it
/// leaves the middle of the yard free.
void EventLine::Hang()
{
    constexpr float kRoom = 660, kScaleOfTwo = 0.78f;
    const View ui = GetNode();
    _hung = Tags();
    const bool folds = _hung.size() > kUnfoldedTags;
    const size_t shown = _open ? _hung.size() : std::min(_hung.size(), kUnfoldedTags);
    const size_t upper = shown > kMostOnOneLine ? std::max((shown + 1) / 2, kUnfoldedTags) : shown;
    for (size_t i = 0; i < _hung.size(); ++i) {
        _hung[i]->SetScale(i < shown ? 1.f : 0.f);
        _hung[i]->SetPosition(i < upper || i >= shown ? PegOf(0, i) : PegOf(1, i - upper));
    }
    const View fold = ui["FR_Horizontal/BT_SwitchOpen"].Show(folds);
    fold.GetNode().SetPosition(PegOf(0, upper));
    fold["Sprite"].GetNode().SetScale({ _open ? -1.f : 1.f, 1 });
    const float width = Stretch(ui["SP_ButtonBg"], upper, folds);
    Stretch(ui["SP_LowerLine"], shown - upper, false);
    GetNode().SetScale(std::min(kRoom / width, shown > upper ? kScaleOfTwo : 1));
}
