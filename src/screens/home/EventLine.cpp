#include "screens/home/EventLine.h"

#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "ui/widgets/EdgeGrowth.h"

namespace {

constexpr float kPitch = 102; // from tag to tag
constexpr Vec2 kRow { kPitch + 2, 122 }; // on the board
constexpr size_t kColumns = 6;

size_t RoomOnLine() { return EdgeGrowth::IsNarrow() ? 4 : 5; }
Vec2 PegOf(size_t place) { return { -kPitch * static_cast<float>(place), 0 }; }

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

void EventLine::Unfold(bool open)
{
    _open = open;
    Hang();
    OnLateFrame();
}

void EventLine::OnLateFrame()
{
    if (Tags() != _hung || _hungFor != Interface::Version()) {
        Hang();
    }
    constexpr std::string_view kToldByEvents[]
        = { "BT_MouthSign", "BT_Event_dengjijijing" }; // its dot stands for theirs
    bool foldedNews = false;
    for (size_t i = RoomOnLine(); !_open && i < _hung.size(); ++i) {
        foldedNews = foldedNews
            || (std::ranges::count(kToldByEvents, _hung[i]->Name()) == 0 && View(*_hung[i])["red_notice_obj"].Shown());
    }
    View(GetNode())["FR_Horizontal/BT_SwitchOpen/red_notice_obj"].Show(foldedNews);
}

/// Folded tags shrink to nothing, and the switch hangs in the place of the first.
void EventLine::Hang()
{
    constexpr float kEnds = 25, kSwitch = 55;
    const View ui = GetNode();
    _hung = Tags();
    _hungFor = Interface::Version();
    const size_t onLine = std::min(_hung.size(), RoomOnLine());
    const bool folds = _hung.size() > onLine;
    for (size_t i = 0; i < onLine; ++i) {
        _hung[i]->SetScale(1);
        _hung[i]->SetPosition(PegOf(i));
    }
    const View fold = ui["FR_Horizontal/BT_SwitchOpen"].Show(folds);
    fold.GetNode().SetPosition(PegOf(onLine));
    fold["Sprite"].GetNode().SetScale({ _open ? -1.f : 1.f, 1 });
    ui["SP_ButtonBg"]
        .Show(onLine > 0)
        .Get<Sprite>()
        ->SetWidth(kPitch * static_cast<float>(onLine) + kEnds + (folds ? kSwitch : 0));
    SpreadBoard();
}

/// The tags that have no room on the line, from the upper left on.
void EventLine::SpreadBoard()
{
    constexpr Vec2 kRim { 76, 60 };
    const View ui = GetNode(), board = ui["FR_Board"];
    const size_t onLine = std::min(_hung.size(), RoomOnLine()), count = _hung.size() - onLine;
    const size_t columns = std::min(count, kColumns);
    const size_t rows = (count + kColumns - 1) / kColumns;
    const Vec2 size = kRow * Vec2 { static_cast<float>(columns), static_cast<float>(rows) } + kRim;
    board.Show(_open && count > 0);
    const Maybe<Sprite> paper = board["SP_Board"].Get<Sprite>();
    paper->SetWidth(size.x);
    paper->SetHeight(size.y);
    const Vec2 corner = paper->GetNode().Position() - ui["FR_Horizontal"].GetNode().Position();
    const Vec2 first = corner + Vec2 { -size.x, 0 } + (kRim + kRow) * Vec2 { 0.5f, -0.5f } + Vec2 { 0, 10 };
    for (size_t i = 0; i < count; ++i) {
        Node& tag = *_hung[onLine + i];
        tag.SetScale(_open ? 1.f : 0.f);
        tag.SetPosition(first + kRow * Vec2 { static_cast<float>(i % kColumns), -static_cast<float>(i / kColumns) });
    }
}
