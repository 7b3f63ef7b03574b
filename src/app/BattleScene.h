#pragma once

#include "app/Scene.h"

#include <vector>

/// What everybody may see of an opponent.
struct BattleOpponent {
    std::string name;
    std::string province; // "province,city"
    int score = 0;
    std::string icon;
    int id = 0;
    int headFrameId = 0;
    int rank = 0; // gives the first ten a colour
    int topRank = 0;
    int grade = 0;
    int level = 0;
    int guildMedalId = 0;
    std::string guildName;
};

/// Every kind of battle; which one it is stands in `GameConfige`.
class BattleScene : public Scene {
public:
    /// Battles without another player.
    BattleScene();
    explicit BattleScene(BattleOpponent enemy);

    std::string_view FileName() const override { return "BattleScene"; }
    ESceneType SceneType() const override { return ESceneType::ST_Battle; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override;
    void Update() override;
    void LeaveScene() override;

    int EnemyScore() const { return _enemy.score; }
    int EnemyID() const { return _enemy.id; }
    int EnemyHeadFrameId() const { return _enemy.headFrameId; }
    int Enemy_toprank() const { return _enemy.topRank; }
    int Enemy_grade() const { return _enemy.grade; }
    const BattleOpponent& Enemy() const { return _enemy; }
    /// The shortest texts that tell both players' regions apart.
    const std::string& MyProvince() const { return _myProvince; }
    const std::string& EnemyProvince() const { return _enemyProvince; }

    /// Effects that end with the battle: those of aiming and of projectiles in flight.
    std::vector<int>& Drag_effects_id() { return drag_effects_id; }
    std::vector<int>& Fly_effects_id() { return fly_effects_id; }

    /// Powers of both formations in the current battle.
    static inline int enemy_formation_power = 0, my_formation_power = 0;

private:
    void SetRegions(std::string_view mine, std::string_view enemys);
    void OpenBattleScreen();

    BattleOpponent _enemy;
    std::string _myProvince, _enemyProvince;
    int _frames = 0; // since it was entered
    std::vector<int> drag_effects_id;
    std::vector<int> fly_effects_id;
};
