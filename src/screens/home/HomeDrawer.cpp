/*
 * Keeps the board of less needed doors and moves five doors of the home screen onto it on narrow
 * displays. Bind must come first, as it remembers where these doors belong. Each late frame then
 * fits them to a changed display, opens the board for a lesson and gathers the red dots of its
 * visible doors.
 */
#include "screens/home/HomeDrawer.h"

#include "engine/layout/Layout.h"
#include "engine/widget/Interface.h"
#include "screens/tutorial/guide/GuidePaths.h"
#include "tables/missions/TutorialTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/widgets/EdgeGrowth.h"

void HomeDrawer::Bind(View board, View screen)
{
    _board = board;
    for (const char* name : { "BT_Beast", "BT_SoulPower", "BT_MagicStone", "BT_Lead", "BT_PVP" }) {
        const View door = screen[name];
        // Parent and index are noted before Fit moves anything, since they are the only record of
        // the way back.
        _movers.push_back({ door, *door.GetNode().Parent(), door.GetNode().Index() });
    }
    View(GetNode()).Click([this] { Open(); });
    Fit();
}

void HomeDrawer::Open() const
{
    _board.Show();
    _board["Doors"].Get<Layout>()->Reposition();
}

void HomeDrawer::Shut()
{
    _board.Hide();
    // Forgetting the step lets the same lesson open the board again on the next late frame.
    _lesson = 0;
}

void HomeDrawer::OnLateFrame()
{
    if (_fittedFor != Interface::Version()) {
        Fit();
    }
    FollowLesson();
    const Node& doors = _board["Doors"].GetNode();
    bool news = false;
    for (size_t i = 0; i < doors.ChildCount(); ++i) {
        const View door = *doors.Child(i);
        news = news || (door.Shown() && door["red_notice_obj"].Shown());
    }
    View(GetNode())["red_notice_obj"].Show(news);
}

void HomeDrawer::Fit()
{
    _fittedFor = Interface::Version();
    const View doors = _board["Doors"];
    for (size_t i = 0; i < _movers.size(); ++i) {
        const Mover& mover = _movers[i];
        const View& place = EdgeGrowth::IsNarrow() ? doors : mover.place;
        // A door already in its place is left alone, so its index isn't set again. On the board
        // the movers take the first places, in the order of Bind's list.
        if (mover.door.GetNode().Parent().Get() != &place.GetNode()) {
            mover.door.GetNode().SetParent(&place.GetNode(), false);
            mover.door.GetNode().SetIndex(EdgeGrowth::IsNarrow() ? i : mover.index);
        }
        place.Get<Layout>()->Reposition();
        // The home place is laid out too, because it has a gap once its door has moved to the
        // board.
        mover.place.Get<Layout>()->Reposition();
    }
}

/// A lesson that points at one of the doors finds the board open.
void HomeDrawer::FollowLesson()
{
    const int step = NewbeeGuide::Instance().CurIdx();
    // Each step is looked at once, so a board isn't forced open on every frame. Step 0 means that
    // there is nothing to follow.
    if (std::exchange(_lesson, step) == step || step == 0) {
        return;
    }
    const auto row = TableNewbee2::Instance()[static_cast<uint32_t>(step)];
    const Maybe<Node> target
        = row && !row->buttonPath().empty() ? GuidePaths::Find(Interface::Root(), row->buttonPath(), true) : nullptr;
    if (target && target->IsBelow(_board.GetNode())) {
        Open();
    }
}
