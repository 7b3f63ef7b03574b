/*
 * Sets the four miaozhun counters and levels and the tower sleep turn to -1 for a new battle.
 */
#include "battle/GameManager.h"

void GameManager::InitPropDic()
{
    for (const std::string_view key : { PropParamString::_miaozhunLeftCounter, PropParamString::_miaozhunRightCounter,
             PropParamString::_miaozhunLeftLevel, PropParamString::_miaozhunRightLevel }) {
        PropParamDic.Set(key, -1);
    }
    _towerSleepCheckTurn = -1;
}
