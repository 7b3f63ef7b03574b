/*
 * Prepares the battle screen for the current game type and writes the round number. OpenModes
 * decides which shared nodes show and then runs the openers for co-op, practice, boss and tester
 * parts. The practice and tester parts work on static flags in GameConfige, so opening the screen
 * also resets those flags. OpenBoss picks the label behind curInputTimer, which the countdown
 * writes to, so it has to run before the first timer event.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "features/modes/P2VEData.h"
#include "screens/battle/displays/BossBar.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "ui/framework/UIHelp.h"
#include "util/text/Language.h"

namespace {

constexpr int kRound = 20612; // language text

bool IsOneOf(std::initializer_list<GameType> types)
{
    return std::ranges::find(types, GameConfige::_gameType) != types.end();
}

// Takes the side the local player isn't on. Entries of Parts can be empty, so each is checked
// before its Hp drops to 0.
void WinAtOnce()
{
    GameConfige::_temp_test_direct_win = true;
    for (const Ref<ATKAndDamage>& part : GameManager::Instance()->Parts(!GameManager::IsLocalLeft())) {
        if (part) {
            part->Hp = 0;
        }
    }
}

void LoseAtOnce()
{
    GameConfige::_temp_test_direct_lose = true;
    GameManager::Instance()->OnRunAway(0);
}

}

bool UI_BattleScene::IsPractice()
{
    return !GameConfige::_isPVP() && GameConfige::stageID == GameDefines::PracticeStageID;
}

void UI_BattleScene::OpenModes()
{
    using enum GameType;
    const bool hasStars = !GameConfige::_isPVP() && !IsPractice() && GameConfige::_stageType() == StageType::Tradition
        && !IsOneOf({ Stage_Boss, Stage_Trial_Tower, Stage_Rescue, World_Boss, Stage_Daily });
    tStars->SetActive(hasStars);
    tClass->SetActive(false);
    tGuildWarTimeLimit->SetActive(IsOneOf({ GuildBattle }));
    if (tGuildWarTimeLimit->Active()) {
        ShowGuildRounds();
    }
    for (const std::string_view path :
        { "an_tl/FR_TeamPower", "an_tr/FR_TeamPower", "an_br/BT_Skip", "an_br/Talk_Right" }) {
        Child(path).SetActive(false);
    }
    OpenCoopFriends();
    OpenPractice();
    OpenBoss();
    OpenTestButtons();
}

/// Partners against a boss may become friends.
void UI_BattleScene::OpenCoopFriends()
{
    const bool coop = IsOneOf({ GameType::P2VE });
    const int main = coop ? P2VEData::Instance().MainPlayerID() : 0;
    const int sub = coop ? P2VEData::Instance().SubPlayerID() : 0;
    // The player whose ID equals from sees the button, as long as the partner exists and isn't a
    // friend yet. Outside co-op both IDs are 0, so to > 0 fails and both buttons hide.
    const auto offers = [&](int from, int to) {
        return PlayerProfile::Instance().ID == from && to > 0 && !PlayerSocial::Instance().IsFriend(to);
    };
    Child("an_tr/BT_AddFriend").SetActive(offers(main, sub));
    Child("an_tl/BT_AddFriend").SetActive(offers(sub, main));
}

void UI_BattleScene::OpenPractice()
{
    GameConfige::_practiceCanEnemyAttack = true;
    GameConfige::_practiceDisplayHPNumber = GameConfige::_practicInfinite = false;
    Child("an_b/FR_Tools").SetActive(IsPractice());
    // The table holds pointers to the flags set above, so the crosses start out matching them: a
    // cross means the switch is off.
    const std::pair<std::string_view, bool*> switches[] = {
        { "BT_HP", &GameConfige::_practiceDisplayHPNumber },
        { "BT_EnemyAttack", &GameConfige::_practiceCanEnemyAttack },
        { "BT_EnemySheild", &GameConfige::_practicInfinite },
    };
    for (const auto& [name, on] : switches) {
        const std::string path = Format("an_b/FR_Tools/{0}", name);
        const Ref<Node> cross = Child(path + "/SP_Close");
        cross->SetActive(!*on);
        // Copies the pointer and not the flag, so a click flips the setting the battle shares, and
        // nothing refers to the local table afterwards.
        Click(path, [cross, on = on] {
            *on = !*on;
            cross->SetActive(!*on);
        });
    }
}

void UI_BattleScene::OpenBoss()
{
    curInputTimer = BossBar::HasBoss() ? tBossStageInputTimer : tInputTimer;
    ShowRound();
}

void UI_BattleScene::ShowRound()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    // Two turns make a round: turns 0 and 1 give round 1, turn 2 gives round 2. Without a battle
    // it reads 1.
    const int round = (battle ? battle->Turns() : 0) / 2 + 1;
    UIHelp::UpdateLabelText(tBossParent.Get(), "LB_Round", Format(Util::GetLanguageStr(kRound), round));
}

/// For testers of versus battles.
void UI_BattleScene::OpenTestButtons()
{
    GameConfige::_temp_test_direct_win = GameConfige::_temp_test_direct_lose = false;
    const bool shown = GameDefines::SHOW_WIN_LOSE && GameConfige::_isPVP() && !GameConfige::isReplay();
    Child("an_b/win").SetActive(shown);
    Child("an_b/lose").SetActive(shown);
    Click("an_b/win", [] { WinAtOnce(); });
    Click("an_b/lose", [] { LoseAtOnce(); });
}
