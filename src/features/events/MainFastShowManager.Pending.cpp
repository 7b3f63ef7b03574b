/*
 * CanFastShow accepts type 5 alone, once its PENDING() call has returned; the other methods
 * consist of such a call and nothing else.
 */
#include "features/events/MainFastShowManager.h"

#include "core/Pending.h"

bool MainFastShowManager::CanFastShow(int type)
{
    PENDING();
    return type == 5; // the adventure: there is always another stage
}
void MainFastShowManager::PopUpAtHome() { PENDING(); }
bool MainFastShowManager::IsEliteStageLose() { return PENDING(); }
void MainFastShowManager::SetBeastLotteryFlagEnter(bool) { PENDING(); }
void MainFastShowManager::SetOwnRedEquip() { PENDING(); }
