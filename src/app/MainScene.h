#pragma once

#include "app/Scene.h"
#include "ui/framework/EUIResID.h"

/// The home scene, to which login and battles lead.
class MainScene : public Scene {
public:
    MainScene() = default;
    /// Opens a screen on top of the home screen; `panelParam` is its page (guild only).
    explicit MainScene(EUIResID ui_enum, int panelParam = 0)
        : jump_ui(ui_enum)
        , panelParam(panelParam)
    {
    }

    std::string_view FileName() const override { return "MainScene"; }
    ESceneType SceneType() const override { return ESceneType::ST_Main; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override;
    void LeaveScene() override;
    void Update() override;

    /// Set on the way back from a battle: while a guide to a new function is due, the player stays at home.
    bool isReturnByBattle = false;

private:
    void MainSceneResourcesLoadOk();
    void EnterSpecialPanel();
    void ShowSeasonReport();
    void Ticking();

    EUIResID jump_ui = UIID_Begin; // none
    int panelParam = 0;
    int _tickingCounter = 0; // seconds since the last heartbeat
};

/// Out of a battle to the home screen, and on to `screen` unless that is `UIID_Begin`.
void ReturnFromBattle(EUIResID screen = UIID_Begin);
