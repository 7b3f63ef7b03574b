/*
 * Runs the street of the hall: it binds the clicks, scrolls, hides buildings outside the window
 * and keeps the two edge arrows up to date. The arrows rest on two things set elsewhere: a
 * building's active state, which HideWhatIsOutOfView sets from the scroll position, and its red
 * point, which RefreshBuildings sets. So after a scroll or a refresh the arrows are right again
 * only when RefreshArrows has run, which happens on every second tick and shortly after an arrow
 * is clicked.
 */
#include "screens/stages/UI_NewMode.h"

#include "core/player/PlayerScores.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Label.h"
#include "screens/stages/HallBuildings.h"
#include "screens/versus/hub/HallWalkers.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "tables/ClientConfigTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/SpanDisplay.h"
#include "util/Shortcuts.h"

#include <ranges>

namespace {

constexpr float kLeft = 0, kMiddle = 0.5f, kRight = 1; // of the street
constexpr const char* kLeftArrow = "AN_LEFT/FR_LeftArrow";
constexpr const char* kRightArrow = "AN_RIGHT/FR_RightArrow";

// Pairs of a node in the corner grid and the screen it opens without parameters. The sweep entry
// isn't among them because it has to pass one.
constexpr std::pair<const char*, EUIResID> kQuickEntries[]
    = { { "BT_Arcade", UIID_ArcadeMode }, { "BT_Rescue", UIID_RescueMode }, { "BT_Trial", UIID_TrialTower },
          { "BT_Rank", UIID_RankFight }, { "BT_WorldBoss", UUID_WorldPvBoss }, { "BT_Coopeation", UIID_CoopeationBoss },
          { "BT_DailyChallenge", UIID_DailyChallenge } };

/// Where the street stands while a lesson points at one of its buildings.
constexpr std::pair<int, float> kLessonViews[] = { { 1400, kRight }, { 3000, kMiddle }, { 4000, kMiddle },
    { 4200, kMiddle }, { 4300, kRight }, { 5300, kLeft }, { 5600, kMiddle }, { 6100, kRight }, { 6500, kMiddle },
    { 6700, kLeft }, { 7100, kLeft }, { 800000, kMiddle }, { 1200000, kMiddle } };

void LightWhilePressed(View button, const char* light)
{
    // The handler keeps the bare pointer to the name, so pass a string literal or something else
    // that outlives the button. The light is looked up at each press, and a button without one
    // does nothing.
    ClickListener::On(button.GetNode()).onPress.Set([light](Node& pressed, bool down) {
        if (const Maybe<Node> glow = pressed.Find(light)) {
            glow->SetActive(down);
        }
    });
}

/// Points to the first of these buildings that has news, unless one in view comes before it.
template <class Buildings> void ShowArrow(View arrow, const Node& street, const Buildings& fromEdge)
{
    for (const HallBuilding& building : fromEdge) {
        const Node& node = *street.Find(building.name);
        // Active means in view here. The walk starts at the arrow's own edge and stops at the
        // first building in view, so it sees just those hidden on that side. With the first two of
        // the row out of view, the left arrow looks at these two and no further.
        if (node.Active()) {
            break;
        }
        if (!node.Find("RedPoint")->Active()) {
            continue;
        }
        if (const auto row = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(building.unlockType))) {
            // The label also serves as storage: ClickArrow reads the number back to find the
            // building.
            arrow["UnlockId"].Number(row->id);
            arrow["SP_Main_Icon"].Picture(row->smallIcon);
            arrow.Show();
        }
        return;
    }
    arrow.Hide();
}

}

// --- life

void UI_NewMode::Initialize()
{
    // These two come first, because BindBuildings and the scrolling methods work through them.
    _street = *Ui("AN_CENTER/ScrollView").Get<ScrollView>();
    _builds = Ui("AN_CENTER/ScrollView/Builds");
    Ui("AN_TOP_LEFT/BT_Exit").Click([this] { Close(); });
    Ui("AN_CENTER/ScrollView/MoveParent").GetNode().GetOrAdd<HallWalkers>();
    for (const char* arrow : { kLeftArrow, kRightArrow }) {
        // The view is looked up again at each click from the path, whose literal outlives the
        // handler.
        Ui(Format("{0}/RedPoint", arrow)).Click([this, arrow] { ClickArrow(Ui(arrow)); });
    }
    const View entries = Ui("AN_TOP_RIGHT/FR_NoticeList/gird");
    for (const auto& entry : kQuickEntries) {
        entries[entry.first].Click([screen = entry.second] { OpenScreen(screen); });
    }
    entries["BT_AdvantureSwap"].Click([] {
        const auto param = MakePtr<UIStageNewOpenParam>();
        param->skipToSweep = true;
        OpenScreen(UIID_StageNew, param);
    });
    BindBuildings();
}

void UI_NewMode::BindBuildings()
{
    for (const HallBuilding& building : kHallBuildings) {
        // The row may be captured by reference because the table has static storage and outlives
        // the handlers.
        _builds[building.name].Click([&building] { Enter(building.unlockType, building.screen); });
        LightWhilePressed(_builds[building.name], "SP_Build_Light");
    }
    // The champion's stand lies within the arena building but has a click and a light of its own;
    // both clicks lead to EnterArena.
    _builds["NewPvPMode/ChampionMode"].Click([] { EnterArena(); });
    LightWhilePressed(_builds["NewPvPMode/ChampionMode"], "SP_Champion_Build_Light");
}

void UI_NewMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_NewMode::RefreshArrows>(EID_SecondTicking);
    // During a lesson the position is left to OnShow, which knows where each lesson needs the
    // street.
    if (!Util::IsGuiding()) {
        ScrollTo(kMiddle);
    }
    RefreshArrows();
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    GameConfige::ReplayTimeScaleRate = 1;
    GameConfige::_replayType = ReplayType::NotReplay;
    // Reading the wish for another match also clears it, so opening the hall again doesn't start a
    // second one.
    const bool again = std::exchange(GameConfige::_playerClickedAutoMatch, false);
    if (again && PlayerScores::Instance().Cur_Matching_GameType == GameType::Relex) {
        StartRelaxMatch();
    }
}

void UI_NewMode::OnShow()
{
    RefreshBuildings();
    RefreshQuickEntries();
    // The loop doesn't stop at a match; should several lessons apply, the last one in the table
    // decides.
    for (const auto& [lesson, view] : kLessonViews) {
        if (Util::BGuidingType(lesson)) {
            ScrollTo(view);
        }
    }
}

void UI_NewMode::OnFrame()
{
    // Repeated each frame, since the player may drag the street or the window may change its size.
    Kit::SpanDisplay(*_street);
    HideWhatIsOutOfView();
}

// --- the street

void UI_NewMode::ScrollTo(float amount)
{
    // Order matters: the view is fitted, then moved, and only then are the buildings measured
    // against the window. Measured earlier, they would be shown or hidden by the old position.
    Kit::SpanDisplay(*_street);
    _street->SetDragAmount(amount, 0);
    HideWhatIsOutOfView();
}

/// The walking area keeps the street at its length meanwhile.
void UI_NewMode::HideWhatIsOutOfView()
{
    // A building counts as 135 to either side of its centre. With the window's left edge at 0, one
    // at -100 reaches to 35 and stays active, while one at -135 just touches the edge and is
    // hidden.
    constexpr float kHalfBuilding = 135;
    const Rect window = _street->Window();
    for (size_t i = 0; i < _builds.GetNode().ChildCount(); ++i) {
        Node& building = *_builds.GetNode().Child(i);
        const float x = _builds.GetNode().Position().x + building.Position().x;
        building.SetActive(x + kHalfBuilding > window.min.x && x - kHalfBuilding < window.max.x);
    }
}

void UI_NewMode::RefreshArrows()
{
    // The same table is read from both ends, so each arrow finds the news nearest to its own edge
    // of the street.
    ShowArrow(Ui(kLeftArrow), _builds.GetNode(), kHallBuildings);
    ShowArrow(Ui(kRightArrow), _builds.GetNode(), std::views::reverse(kHallBuildings));
}

void UI_NewMode::ClickArrow(View arrow)
{
    // Indices in the building table: 0 to 2 scroll to the left end, 3 to 6 to the middle, 7 and
    // above to the right end. A number that matches no row gives 10, the length of the table, and
    // so the right end. Adjust both limits when rows are added or moved.
    constexpr ptrdiff_t kFirstInMiddle = 3, kLastInMiddle = 6;
    const int unlockType = NumberOr(arrow["UnlockId"].Get<Label>()->Text());
    const ptrdiff_t place = std::ranges::find(kHallBuildings, unlockType, &HallBuilding::unlockType) - kHallBuildings;
    ScrollTo(place < kFirstInMiddle ? kLeft : place > kLastInMiddle ? kRight : kMiddle);
    StartRoutine(RefreshArrowsSoon());
}

Routine UI_NewMode::RefreshArrowsSoon()
{
    // Updates the arrows sooner than the next second tick would. Hiding the screen stops this
    // routine with the others.
    co_await Seconds(0.15f);
    RefreshArrows();
}
