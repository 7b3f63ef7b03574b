#pragma once

#include "app/Scene.h"
#include "ui/framework/EUIResID.h"

/// The map of the weekly guild war.
class GuildBattleScene : public Scene {
public:
    std::string_view FileName() const override { return "GuildBattleScene"; }
    ESceneType SceneType() const override { return ESceneType::ST_GuildBattle; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override;
    void LeaveScene() override { }
};

/// Out of a fight against the guild's boss, back to its door.
void ReturnToGuildBoss();

/// Fetches how the player stands in the city war, if it is open to him.
void RequestCityWar();

/// The city war of guilds.
class GVGModeScene : public Scene {
public:
    GVGModeScene() = default;
    /// Opens a city too: `UIID_GVGCity` and its id.
    GVGModeScene(EUIResID ui_enum, int param)
        : _jump_ui(ui_enum)
        , _skipParam(param)
    {
    }

    std::string_view FileName() const override { return "GVGModeScene"; }
    ESceneType SceneType() const override { return ESceneType::ST_GVGMode; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override;
    void LeaveScene() override { }

private:
    EUIResID _jump_ui = UIID_End; // none
    int _skipParam = 0;
};
