#pragma once

#include "app/Scene.h"

/// The first scene, to which every logout returns. It forgets the former player, brings the resources up to date, loads
/// the tables and opens the login screen.
class LoginScene : public Scene {
public:
    std::string_view FileName() const override { return "LoginScene"; }
    ESceneType SceneType() const override { return ESceneType::ST_Login; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override;
    void LeaveScene() override;
    void Update() override;
    void LateUpdate() override;

private:
    static void ReleasePlayer();
    void HandleSplashEnd();
    void HandleBulletinEnd() { ShowLoginPanel(); }
    void HandleResourceUpdateFinish();
    void ShowLoginPanel();
    void LoadTableSuccess();
    void NotifyThirdPlatformLogin(Maybe<EventParam> param);

    bool InitTableNextFrame = false;
};
