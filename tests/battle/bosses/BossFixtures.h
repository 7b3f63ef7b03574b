/*
 * Prepares the global state and the formations that boss battles read when they start. ChooseBoss
 * writes the mode and its boss data into singletons, so it has to run before the battle scene is
 * loaded. GiveBeasts then fills the beast slots of one formation in the order given.
 */
#pragma once

#include "battle/modes/P2VEBattleManager.h"
#include "core/player/FormationData.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "features/BeastInfo.h"
#include "settings/GameConfige.h"

/// What a lobby sets before a battle against a boss.
inline void ChooseBoss(GameType type)
{
    GameConfige::_gameType = type;
    if (type == GameType::Stage_Boss) {
        auto guild = MakePtr<PlayerGuild::GuildData>();
        guild->CurBossStageID = 1;
        guild->CurBossHp = 12000;
        PlayerGuild::Instance().myGuildData = guild;
    } else if (type == GameType::P2VE) {
        GameConfige::_isPlayWithAI = GameConfige::_isPlayWithAIAtLeft = GameConfige::_isClient = true;
        P2VEBattleManager::Instance().stageID = 1001;
        P2VEBattleManager::Instance().difficulty = 1;
    }
    GameConfige::WorldBossStageID = 1;
}

/// The first is the main beast.
inline void GiveBeasts(FormationData& formation, std::initializer_list<int> types, int star = 0)
{
    int slot = 0;
    for (const int type : types) {
        // Slots count from 1, so { 32004, 32001 } puts 32004 into slot 1 as the main beast and
        // 32001 into slot 2.
        formation.beastSkillDic.Set(
            ++slot, MakePtr<BeastInfo>(BeastInfo { .typeId = type, .level = 30, .star = star }));
    }
}
