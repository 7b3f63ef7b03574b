/*
 * Plays the celebrations that follow ranked play: points counted on to the score, a change of
 * grade, and the result of the last season. The score show keeps a counter that a routine moves
 * one point at a time, and stars, bar and grade cups are drawn from that counter, not from the
 * final score. When it is dismissed, it takes the grade change left in Action2057 and opens the
 * level-up screen with it. The other two shows fill their labels once and wait for a tap.
 */
#include "screens/versus/ranked/RankedShows.h"

#include "core/player/PlayerScores.h"
#include "engine/controls/ScrollView.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "protocol/versus/StandingMessages.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kPointsOfStar = 100;
constexpr const char* kGradeSlots[] = { "FR_Below", "FR_Now", "FR_Above" };

/// Shows under a cup the animals and boards that the first grade of a big group brings.
void checkBigGroupUnlock(View slot, int gradeId)
{
    // A grade outside this list collects nothing, which hides the whole unlock part of its slot.
    constexpr int kBigGroups[] = { 4, 7, 11, 15, 20, 25, 31 };
    constexpr uint32_t kFirstPlain = 10000, kFirstHero = 20000;
    std::vector<Kit::Unit> units;
    const auto collect = [&](const auto& table, bool animals) {
        for (const auto& row : table.Values()) {
            // Just ids from 10000 to 19999 count, so a row with id 20000 is left out even if its
            // group matches.
            if (row.unlock_group == gradeId && row.id >= kFirstPlain && row.id < kFirstHero) {
                units.push_back({ .typeId = static_cast<int>(row.id), .isAnimal = animals });
            }
        }
    };
    if (std::ranges::count(kBigGroups, gradeId) > 0) {
        collect(TableAnimals::Instance(), true);
        collect(TableBoards::Instance(), false);
    }
    Kit::Fill(slot["unlock_parent"].Show(!units.empty()), units, [](View cell, const Kit::Unit& unit) {
        Kit::ShowUnit(cell["FR_Unit"], unit);
        cell["FR_Unit/LB_Grade"].Hide(); // too small to read here; the frame has its colour
    });
}

/// The frame takes taps a moment after it has come, so that one meant for the screen before doesn't end it.
Callback<> AfterAMoment(Callback<> action)
{
    constexpr double kMoment = 0.3;
    // The time is taken when the callback is made, so a tap 0.2 seconds later does nothing and one
    // after 0.3 seconds acts. Unscaled time keeps the wait the same when the game's time is slowed
    // or stopped.
    return [action, began = Clock::UnscaledNow()] {
        if (Clock::UnscaledNow() - began >= kMoment) {
            action();
        }
    };
}

}

// --- the score

void RankScoreShow::Refresh()
{
    constexpr int kShortestStreak = 3, kWinsInARow = 530154;
    const LevelUpOpenParam& show = Param();
    const int streak = PlayerScores::Instance().CurWinStreak;
    // The counter starts where the battle began: a score of 1030 after a gain of 30 starts at
    // 1000. It is held at 0 or above.
    score_before = std::max(show.score_cur - show.score_add, 0);
    _shownFor = 0;
    Ui("LB_ScoreAdd").Show(show.score_add > 0).Text(Format("+{0}", show.score_add));
    // A loss is already negative and brings its own minus sign; a gain needs the plus from the
    // format.
    Ui("LB_ScoreSub").Show(show.score_add < 0).Number(show.score_add);
    Ui("LB_AddScore").Show(show.show_super_rating == 1);
    Ui("FR_Streak").Show(streak >= kShortestStreak).Text(Kit::Words(kWinsInARow, streak));
    Ui("FR_ScoreChange").Click([this] { Dismiss(); });
    // Grades and stars must stand at the old score before the routine starts, since Step redraws
    // the grades just when the counter crosses into another one.
    ShowGrades();
    Ui("FR_Now/LB_Current").Hide();
    RefreshStar();
    RestartTweensBelow(Ui("FR_Score").GetNode(), false);
    Start(ShowScoreChange());
}

void RankScoreShow::OnFrame()
{
    constexpr float kSweepsPerSecond = 0.2f;
    constexpr size_t kInView = 5;
    _shownFor += Clock::Delta();
    for (const char* slot : kGradeSlots) {
        const View units = Ui(slot)["unlock_parent"];
        if (units.Shown() && units["grid"].GetNode().ChildCount() > kInView) {
            // One sweep takes five seconds and then starts over: after 7 seconds the product is
            // 1.4 and the list stands at 0.4. Lists of up to five units stay still.
            units["Scrollview"].Get<ScrollView>()->SetDragAmount(std::fmod(_shownFor * kSweepsPerSecond, 1.f), 0);
        }
    }
}

Routine RankScoreShow::ShowScoreChange()
{
    constexpr float kPointsPerSecond = 60;
    co_await Seconds(0.1f);
    const int target = std::max(Param().score_cur, 0);
    // Fractions of a point are carried over between frames, so the speed doesn't depend on the
    // frame rate: a frame of 1/30 second gives two steps, one of 1/120 second gives half a step.
    // Single steps make sure that no star or grade on the way is jumped over.
    for (float due = 0; score_before != target;) {
        co_await NextFrame();
        for (due += Clock::Delta() * kPointsPerSecond; due >= 1 && score_before != target; --due) {
            Step(score_before + (target > score_before ? 1 : -1));
        }
    }
}

void RankScoreShow::Step(int to)
{
    constexpr float kSlotDistance = 400, kSliding = 0.4f;
    // The old value is needed below to tell whether this step crosses a grade and in which
    // direction.
    const int from = std::exchange(score_before, to);
    RefreshStar();
    if (GradeLook::OfScore(from) != GradeLook::OfScore(to)) {
        Log::Info(to > from ? "升段位了" : "降段位了");
        ShowGrades();
        Ui("FR_Now/LB_Current").Show(to < from);
        Node& strip = Ui("group_parent").GetNode();
        // The slots already show the new grades, so the strip is put one slot aside and slides
        // back to the middle. A rise comes in from the right, a fall from the left.
        strip.SetPosition({ to > from ? kSlotDistance : -kSlotDistance, 0 });
        BeginTween<TweenPosition>(strip, kSliding, Vec2 {});
        Pop(Ui("FR_Now/SP_GroupIconNow").GetNode());
    } else if (to > from && to % kPointsOfStar == 0) {
        // Star nodes are named from 0, hence the count less one. A grade change takes the branch
        // above, so this one handles a star won within a grade, such as 299 to 300.
        const int newest = TableChampionConfig::Instance().GetStarCountByScore(to) - 1;
        const View king = Ui("FR_KingStar"), star = king.Shown() ? king : Ui("parent")[ToText(newest)];
        RestartTweensBelow(star.GetNode());
        // Hiding first makes the effect start again if it is still shown from an earlier star.
        star["FX_Star"].Hide().Show();
    }
}

void RankScoreShow::ShowGrades()
{
    // Starts one below the current grade, so at grade 4 the slots get 3, 4 and 5. A neighbour
    // without a cup hides its slot.
    int grade = GradeLook::OfScore(score_before) - 1;
    for (const char* name : kGradeSlots) {
        const View slot = Ui(name).Show(!GradeLook::Cup(grade).empty());
        slot["SP_GroupIconNow"].Picture(GradeLook::Cup(grade));
        slot["LB_GroupName"].Text(GradeLook::Name(grade));
        // The increment must stay in the last use, as the lines above need the same grade.
        checkBigGroupUnlock(slot, grade++);
    }
}

/// A loss that ends between two stars puts out the upper one and leaves the other's bar full.
void RankScoreShow::RefreshStar()
{
    // True just at the end of a loss: passing 300 on the way down to 280 doesn't count, stopping
    // at 300 does.
    const bool fellToStar
        = Param().score_add < 0 && score_before == Param().score_cur && score_before % kPointsOfStar == 0;
    // Ending at 300 shows the stars of 299 with a bar of 100 out of 100. If 299 belongs to a lower
    // grade, the stars of 300 stay, as they are the least this grade has.
    const bool losesStar = fellToStar && GradeLook::OfScore(score_before - 1) == GradeLook::OfScore(score_before);
    GradeLook::ShowStars(Ui("FR_Stars"), score_before - losesStar);
    Kit::ShowProgress(Ui("FR_Bar"), fellToStar ? kPointsOfStar : score_before % kPointsOfStar, kPointsOfStar);
}

/// A grade that has changed during the battle is shown next.
void RankScoreShow::Dismiss()
{
    constexpr float kShortest = 1.1f;
    constexpr int kGradeShow = 2;
    // Early taps are dropped, so that the count can be seen.
    if (_shownFor < kShortest) {
        return;
    }
    const auto change = MakePtr<LevelUpOpenParam>();
    change->showType = kGradeShow;
    // Taking the values and leaving 0 behind keeps the same change from being shown again after
    // the next battle. Equal grades, two zeros included, open nothing.
    change->grade_before = std::exchange(Action2057::grade_before, 0);
    change->grade_after = std::exchange(Action2057::grade_after, 0);
    change->gain_frame_id = std::exchange(Action2057::gain_frame_id, 0);
    if (change->grade_before != change->grade_after) {
        OpenScreen(UIID_LevelUp, change);
    }
    Finish();
}

// --- grade and season

void GradeChangeShow::ShowGradeChange(int before, int after, int gainedFrame)
{
    constexpr int kPromoted = 20071, kRelegated = 20072;
    // Equal grades count as a promotion here; the score show doesn't open the screen for them.
    const bool down = after < before;
    Ui("Label_up").Text(Kit::Words(down ? kRelegated : kPromoted));
    Ui("details").Show(!down);
    Ui("FR_Sorry").Show(down);
    Ui("SP_cup_old").Picture(GradeLook::Cup(before));
    Ui("Label_name_old").Text(GradeLook::Name(before));
    Ui("SP_cup").Picture(GradeLook::Cup(after));
    Ui("Label_name").Text(GradeLook::Name(after));
    RestartTweensBelow(Ui("cup_info").GetNode(), false);
    BindButtons();
    // The button acts at once, while a tap anywhere has to wait out the moment.
    const Callback<> finish = [this, gainedFrame] { FinishWithHeadFrame(gainedFrame); };
    Ui("BT_OK").Click(finish);
    Ui("FR_Anywhere").Click(AfterAMoment(finish));
}

void SeasonResultShow::ShowLastSeasonResult(int score)
{
    // Uses the score handed in for the last season, since the player's current score may belong to
    // the new one.
    GradeLook::ShowCupAndStars(Ui("account_season"), score);
    Ui("Label_name").Text(GradeLook::Name(GradeLook::OfScore(score)));
    BindButtons();
    Ui("FR_Anywhere").Click(AfterAMoment([this] { Finish(); }));
}
