#pragma once

/// How far the player and the calendar are.
namespace Util {

bool IsPassOneChapter();
bool IsPassSilverOne();
bool IsHeroAnimal(int animal_id);
bool IsInKinggroup(int score);
/// 1 when the world boss is gone for today, 0 before it comes.
float GetWorldBossCurHpRate();
bool IsOpenWorldBattle();
bool IsFestivalActive();
bool IsLevelFundActive();
bool IsRankFundActive();
bool IsTowerFundActive();
/// The first free slot for a unit chest, or -1.
int GetChestEmptyIndex();
/// The experience that duels bring today at most.
int GetDailyExpCap();
/// By his experience or, at the last level, which no experience passes, by the server's word.
int GetReachedLevel();
/// Shows the level-up pop-up when the player has reached a level that wasn't shown yet.
bool CheckLevelup();

}
