/*
 * Plays a stage or a matched duel through the screens that a player uses. Run logs in, goes to the
 * stage, lets Fight watch the battle and take pictures, then returns to the map and compares the
 * result with the server's. Duel looks for an opponent instead and waits in real time until the
 * battle is settled. Both steer through a Walker whose GiveUp throws, so a step that doesn't come
 * ends the run.
 */
#include "app/selfplay/AutoPlay.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "app/selfplay/Walker.h"
#include "battle/Shorthand.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/host/Host.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "features/room/TeamNews.h"
#include "net/ActionParam.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/StageRequests.h"
#include "protocol/FieldCodec.h"
#include "settings/GameConfige.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"

#include <stdexcept>

namespace {

constexpr Walker::Stop kToBattle[] = {
    { "UI_StageNew/an_center/FR_Stage/FR_Main/FR_Bottom/BT_Battle", "map" },
    { "UI_StageNew/an_center/FR_Detail/BT_Start", "stage" },
};
constexpr Walker::Stop kAfterVictory[] = { { "UI_StageAccount/WinP/BUTTONS/1" } };
constexpr Walker::Stop kAfterDefeat[] = { { "UI_StageAccount/Losep/BUTTONS/back" } };

/// A picture of the duel, taken the first time that a state has lasted so many seconds.
struct Moment {
    GameState state;
    float after;
    std::string_view picture;
};

constexpr Moment kMoments[] = {
    { GameState::PlayingStartAnimation, 1.5f, "opponents" },
    { GameState::WaitingForLeftInput, 0.4f, "own-turn" },
    { GameState::LeftPullingStone, 0.9f, "pull" },
    { GameState::StoneFlying, 0.15f, "flight" },
    { GameState::AnimalsLaugh, 1.5f, "laugh" },
    { GameState::RightPullingStone, 1.2f, "opponents-pull" },
    { GameState::FormationDestory, 0.3f, "end" },
};

bool Shows(EUIResID screen) { return UIFactory::Instance().GetFinalPushEUIResID() == screen; }

// Both checks are needed: the battle scene is already the current one while the engine loads it,
// and the loading flag falls only when it is entered.
bool IsInBattle()
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    return scenes.GetCurrentScene<BattleScene>() && !scenes.IsLoading();
}

/// Until one side has no animals left.
void Fight(Walker& walker)
{
    constexpr float kLook = 0.05f; // seconds between two
    constexpr double kLongestState = 60;
    constexpr int kMostTurns = 200;
    // A copy to strike from: a picture that has been taken is erased, so that later turns don't
    // take it again.
    std::vector<Moment> moments(std::begin(kMoments), std::end(kMoments));
    GameState state = GameState::Null;
    double since = Clock::UnscaledNow();
    bool hit = false;
    Battle().isTuoGuan = true;
    while (Battle().GameState() != GameState::Victory && Battle().GameState() != GameState::GameOver) {
        AutoPlay::ReadPage(walker);
        if (std::exchange(state, Battle().GameState()) != state) {
            since = Clock::UnscaledNow();
        }
        const double lasted = Clock::UnscaledNow() - since;
        // A duel can fail to end in two ways: one state hangs, or the turns go on without a
        // winner. GiveUp throws in both cases.
        if (lasted > kLongestState || Battle().Turns() > kMostTurns) {
            walker.GiveUp(Format("the end of state {0} in turn {1}", static_cast<int>(state), Battle().Turns()));
        }
        // At most one picture is taken per look. The times are lower bounds: "own-turn" is due
        // from 0.4 seconds on and is taken at the first look after that.
        const auto due = std::ranges::find_if(
            moments, [&](const Moment& moment) { return moment.state == state && moment.after <= lasted; });
        if (due != moments.end()) {
            walker.Picture(due->picture);
            moments.erase(due);
        } else if (Battle().CurrentTurnSumDamage() > 0 && !std::exchange(hit, true)) {
            // The flag is only touched once there is damage, so this happens for the first hit
            // alone. The 0.2 seconds let the hit show before the picture.
            walker.Pass(4 * kLook);
            walker.Picture("hit");
        }
        walker.Pass(kLook);
    }
}

/// Asks the server itself, whatever the client believes.
int StarsOnServer(Walker& walker, int stage)
{
    // Empty means that no reply has come yet, which differs from a reply with no stars.
    std::optional<int> stars;
    const auto count = [&](const Ptr<ActionResult>& reply) {
        // A stage that the list doesn't contain counts as one without stars.
        stars = 0;
        for (const ActionResult& record : reply->GetList("Children_1")) {
            if (record.Get<int>("stage_id") == stage) {
                // Only the ones in the field count as stars: 1, 0, 1 gives two.
                stars = static_cast<int>(std::ranges::count(FieldCodec::Numbers(record.Get<std::string>("stars")), 1));
            }
        }
    };
    NetManager::RequestStages({ &walker, count });
    walker.Await("the list of stages", [&] { return stars.has_value(); });
    return *stars;
}

}

std::string AutoPlay::Outcome::Text() const
{
    return won ? Format("The player won stage {0} in {1} turns; stars on the server: {2}", stage, turns, stars)
               : Format("The computer won stage {0} in {1} turns", stage, turns);
}

// Does nothing unless the page is open, so Fight can call it at every look. Without it the battle
// would stay paused until Fight gives up.
void AutoPlay::ReadPage(Walker& walker)
{
    // The stage number is padded to two digits: stage 1 has its button under stage_01.
    const std::string button
        = Format("UI_BattleMain/an_center/StageTips/stagetip/stage_{0:00}/BT_OK/Sprite", GameConfige::stageID);
    const Maybe<Node> shown = Interface::Root().Find(button);
    if (Battle().GameState() == GameState::Pause && shown && shown->ActiveInTree()) {
        const Walker::Stop stop { button };
        walker.Follow({ &stop, 1 });
    }
}

AutoPlay::Outcome AutoPlay::Run(const std::string& shots)
{
    constexpr float kResultShows = 2; // seconds until all its stars are there
    Walker walker(shots);
    walker.LogIn();
    walker.Await("the home screen", [] { return Shows(UIID_Main); });
    walker.LookAround("home");
    OpenScreen(UIID_StageNew); // to a newcomer its door is still shut
    walker.Follow(kToBattle);
    walker.Await("the battle", IsInBattle);
    Fight(walker);
    // Taken before the walk back, while the battle still has its state. The turn number starts at
    // zero, so a value of 7 is reported as 8 turns. The stars stay 0 until the server has been
    // asked.
    Outcome outcome { GameConfige::stageID, Battle().GameState() == GameState::Victory, Battle().Turns() + 1 };

    walker.Await("the result", [] { return Shows(UIID_StageAccount); });
    walker.Pass(kResultShows);
    walker.LookAround("result");
    walker.Follow(outcome.won ? kAfterVictory : kAfterDefeat);
    walker.Await("the map", [] { return Shows(UIID_StageNew); });
    walker.LookAround("map-afterwards");

    outcome.stars = StarsOnServer(walker, outcome.stage);
    // Fails both ways: a victory without stars and a defeat with some. The account must have had
    // no stars on this stage before, or a defeat would look like a wrong result.
    if (outcome.won != (outcome.stars > 0)) {
        throw std::runtime_error("The server doesn't have the result: " + outcome.Text());
    }
    return outcome;
}

std::string AutoPlay::Duel(const std::string& shots)
{
    Walker walker(shots);
    // Looks once a second and once more when the time is up. The walker's own Await would run
    // ahead of the clock without a window, and its patience is the same for everything, while a
    // settlement may take 1200 seconds here.
    const auto inRealTime = [&](std::string_view what, int seconds, const std::function<bool()>& hasCome) {
        for (; !hasCome(); --seconds) { // the other side keeps it too
            if (seconds == 0) {
                walker.GiveUp(what);
            }
            Host::Instance().Run(1);
        }
    };
    walker.LogIn();
    walker.Await("the home screen", [] { return Shows(UIID_Main); });
    TeamNews::Instance().Tell(); // no player taps his way to a search before home has
    inRealTime("word that the team is saved", 60, [] { return TeamNews::Instance().AreKnown(); });
    PlayerScores::Instance().Cur_Matching_GameType = GameType::Relex;
    // The match strip starts only when the server has replied to the request to join.
    NetManager::JoinMatching(
        static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) { MatchStrip::Instance()->StartPlayBattleMatch(); });
    inRealTime("an opponent", 60, IsInBattle);
    Battle().isTuoGuan = true;
    inRealTime("the settlement", 1200, [] { return GameConfige::BattleKey().empty(); });
    // The key is also empty after a duel that was called off; then the battle scene is gone, which
    // tells the two apart.
    if (!IsInBattle()) {
        walker.GiveUp("the end of a duel that was called off");
    }
    walker.LookAround("settlement");
    return Format("{0} {1} against {2} in {3} turns", PlayerProfile::Instance().Name,
        GameConfige::isWin ? "won" : "lost", PlayerBattle::Instance().enemyName, Battle().Turns() + 1);
}
