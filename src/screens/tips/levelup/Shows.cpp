/*
 * Fills the layouts of the single celebrations, from the show's parameter or from the player's
 * data. Refresh is where a show starts, and it has to leave a way to Finish, by a button, a click
 * or a callback, because the screen keeps the show until then. The level show is the only one here
 * that waits before it appears; its routine hides the board and the ground meanwhile.
 */
#include "screens/tips/levelup/Shows.h"

#include "core/events/Player.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "features/missions/AchievementManager.h"
#include "net/Net.h"
#include "protocol/account/LevelMessage.h"
#include "screens/tips/UILevelUp.h"
#include "tables/missions/MissionTables.h"
#include "tables/role/RoleTables.h"
#include "ui/kit/Kit.h"

namespace {

/// The text begins with three shapes and the place of the chosen one among them: "2313" is shape 1.
int DrawnTreeShape(std::string_view drawn)
{
    constexpr size_t kShapes = 3;
    const auto isShape = [](char digit) { return digit >= '1' && digit <= '3'; };
    const std::string_view code = drawn.substr(0, drawn.find(';'));
    // Too short a text, or a place outside 1 to 3, falls back to shape 1. What follows a semicolon
    // is ignored.
    if (code.size() <= kShapes || !isShape(code[kShapes])) {
        return 1;
    }
    // "1322;7" is cut to "1322"; the place 2 picks the second digit, so the shape is 3.
    const char shape = code[static_cast<size_t>(code[kShapes] - '1')];
    return isShape(shape) ? shape - '0' : 1;
}

}

/// An animal's own level-up comes first. It begins a moment after the answer that has brought both.
Routine PlayerLevelShow::Play()
{
    constexpr float kLongestWait = 1, kMoment = 0.2f;
    const View board = Ui("FR_Board").Hide(), ground = Ground().Hide();
    // Waits for the network for a second at most, in unscaled time, so that a slowed or paused
    // game doesn't stretch it.
    for (float waited = 0; waited < kLongestWait && Net::Instance().IsWaiting(); waited += Clock::UnscaledDelta()) {
        co_await NextFrame();
    }
    co_await Seconds(kMoment);
    // This wait has no limit: the flag has to be cleared before the player's level can be shown.
    while (Action2072::isAnimalBoardLevelUpShowing) {
        co_await NextFrame();
    }
    const auto confirmed = [this] {
        // Finish comes first, so whoever hears the event finds the next show begun or the screen
        // told to close.
        Finish();
        EventManager::Instance().SendEvent(EID_PlayLevelUpEnd);
    };
    ground.Show();
    board.GetNode().GetOrAdd<UILevelUp>().Init({ this, confirmed });
}

void HeadFrameShow::ShowGainHeadFrame(int gain_head_frame_id)
{
    constexpr int kGained = 10210;
    constexpr double kShortest = 0.3; // seconds
    const auto row = TableHeadFrame::Instance()[static_cast<uint32_t>(gain_head_frame_id)];
    Kit::Head head = Kit::OwnHead();
    // Changes a copy: the player is drawn with the gained frame, whether or not he wears it.
    head.frame = gain_head_frame_id;
    Kit::ShowHead(Ui("FR_Head"), head);
    // An id without a table row leaves the line empty, but the head is shown and can be clicked
    // away.
    Ui("LB_Gain").Text(row ? Kit::Words(kGained, Kit::Words(row->name_id)) : "");
    const Callback<> finish = [this, began = Clock::UnscaledNow()] {
        // Clicks in the first 0.3 seconds are ignored, so that a tap still meant for the show
        // before doesn't end this one.
        if (Clock::UnscaledNow() - began >= kShortest) {
            Finish();
        }
    };
    for (const View& part : { Ui("FR_Anywhere"), Ui("FrameGet"), Ui("FR_Head") }) {
        part.Click(finish);
    }
}

void BananaModeShow::Refresh()
{
    FillInTree(Ui());
    BindButtons();
}

void BananaModeShow::FillInTree(View frame)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    if (const Ptr<FormationData> fought = player.GetPlayerBattleFormation()) {
        // Copied, so that the shape drawn here doesn't get into the player's own formation.
        FormationData formation = *fought;
        formation.formationID = DrawnTreeShape(player.LastRandomFormation);
        Kit::ShowFormation(frame["9_tree"], formation);
    }
    Kit::Head own = Kit::OwnHead();
    own.topRank = PlayerScores::Instance().TopPlayerRank;
    Kit::ShowHead(frame["flag/FR_Head"], own);
}

void AchievementShow::Refresh()
{
    // A plain parameter may carry this show type too; then these labels keep what the layout has.
    if (const auto* achieved = dynamic_cast<const AchieveFinishOpenParam*>(&Param())) {
        Ui("SP_icon").Picture(achieved->AchieveIcon);
        Ui("Label_name").Text(achieved->AchieveName);
        Ui("Label_des").Text(achieved->AchieveTempDis);
        Ui("Label_rank").Text(achieved->AchieveDis);
        // "-" stands for no rank and hides the place.
        Ui("LB_Place").Show(achieved->AchieveRank != "-").Text(Kit::Words("排名") + " " + achieved->AchieveRank);
    }
    PlayerLevel& player = PlayerLevel::Instance();
    const auto level = TableAchieveExp::Instance()[static_cast<uint32_t>(player.AchieveLevel())];
    // Hidden as a whole if the table has no row for the level, as icon and needed sum come from
    // that row.
    if (Ui("ACpoint").Show(level != nullptr).Shown()) {
        Ui("SP_Level").Picture(level->icon);
        Ui("LB_Level").Number(player.AchieveLevel());
        Kit::ShowProgress(Ui("progress"), player.AchievePoint, level->sum_exp);
    }
    const AchievementManager& all = AchievementManager::Instance();
    const auto due = std::ranges::count_if(TableAchievement::Instance().Values(),
        [&](const DataAchievement& row) { return all.GetCanAchievementGetAward(static_cast<int>(row.id)); });
    // Achievements whose award can still be collected don't count as done here: 12 finished with 3
    // awards due gives 9.
    Ui("LB_count").Text(Kit::Words("已完成") + " " + ToText(all.GetFinishedAchieveCount() - due));
    BindButtons("Point07_Share_Acheivement");
}

void GuildLevelShow::Refresh()
{
    Ui("LB_LevelLast").Number(Param().grade_before);
    Ui("LB_LevelNow").Number(Param().grade_after);
    Ui("BT_OK").Click([this] { Finish(); });
    Ui("GuildLevelUp").Get<Animator>()->Play("LevelUp_Step_1");
    Start(UILevelUp::PlaySounds());
}
