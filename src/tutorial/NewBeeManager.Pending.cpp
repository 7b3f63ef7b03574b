#include "tutorial/NewBeeManager.h"

#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/Pending.h"
#include "protocol/account/Snapshot.h"

/// The opening lesson would lead from the login to the home screen.
void NewBeeManager::ShowNewBee(int)
{
    PENDING();
    if (SceneLoadManager::Instance().GetCurrentScene<LoginScene>()) {
        Action10002::GoMainScene();
    }
}
