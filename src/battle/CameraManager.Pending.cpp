/*
 * Defines CameraManager members that run PENDING() and read none of their arguments.
 */
#include "battle/CameraManager.h"

#include "core/Pending.h"

CameraManager& CameraManager::Instance()
{
    PENDING();
    // Built on the first call and shared by later ones, so that the returned reference stays
    // valid.
    static CameraManager none;
    return none;
}
void CameraManager::Init() { PENDING(); }
void CameraManager::LateUpdate() { PENDING(); }
void CameraManager::ChangeCameraState(CameraState, bool) { PENDING(); }
void CameraManager::SetLookAtPos(Node&) { PENDING(); }
void CameraManager::AddLookAtList(Node&) { PENDING(); }
void CameraManager::GoToBulletTime() { PENDING(); }
void CameraManager::ShakeCamera() { PENDING(); }
void CameraManager::SetWaitForInputSize(float) { PENDING(); }
