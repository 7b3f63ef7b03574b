/*
 * Tells the watcher's side: in a replay by comparing user IDs, where anyone but the recorded right
 * player counts as left.
 */
#include "battle/flow/Viewer.h"

#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "settings/GameConfige.h"

bool IsViewerLeft()
{
    return GameConfige::isReplay() ? PlayerBattle::Instance()._rightUserID != PlayerProfile::Instance().ID
                                   : GameManager::IsLocalLeft();
}
