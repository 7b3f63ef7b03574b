#pragma once

#include "battle/ai/AttackManage.h"
#include "battle/ai/EnemyAI.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/player/PlayerData.h"
#include "engine/effect/Effects.h"
#include "engine/input/InputComponents.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawables.h"
#include "engine/storage/Variables.h"
#include "engine/widget/WidgetComponents.h"
#include "net/ActionParam.h"
#include "net/GameAction.h"
#include "net/Net.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "tests/TempFolder.h"
#include "tests/core/TableRows.h"
#include "tests/tables/LoadTables.h"
#include "util/room/FormationJson.h"

/// A whole battle without window, sound and server. Time passes only in `Step`.
///
/// Both sides fight with the same formation, in a stage unless the test says otherwise; requests are written down.
class HeadlessBattle {
public:
    static constexpr float kFrame = 0.02f;

    HeadlessBattle() { Reset(); }
    ~HeadlessBattle()
    {
        World::Instance().Reset();
        ResetAllManagers();
        Variables::Reload();
    }

    /// A fresh client.
    void Reset()
    {
        World::Instance().Reset();
        ResetAllManagers();
        Variables::Set("CipherKey", "0123456789abcdef0123456789ABCDEF");
        LoadTables();
        Clock::Reset(); // loading takes any number of frames, and what is left of a physics step shows in slow motion
        Physics::Install();
        InstallDrawables();
        AddInputComponents();
        AddEffectComponents();
        AddWidgetComponents();
        PlayerData::Instance().InitDatas();
        PlayerData::Instance().Level = 20;
        PlayerData::Instance().relaxWinCountFromBeginning = 100; // no longer a beginner
        GameConfige::_gameType = GameType::Stage_tree;
        GameConfige::_isPlayWithAI = false;
        GameConfige::_isPlayWithAIAtLeft = true;
        GameConfige::_isClient = true;
        GameConfige::_replayType = ReplayType::NotReplay;
        GameConfige::_specialTypeList.clear();
        GameConfige::stageID = 1;
        GameConfige::_analysisStageID = 1;
        GameConfige::SetBattleKey("4821");
        sent.clear();
        Net::Instance().SetRecorder(
            [this](const Ptr<SocketPackage>& package, const ActionParam&) { sent.push_back(package); });
    }

    /// Six sheep, or other units at some places.
    static FormationData Formation(int layout = 1)
    {
        FormationData formation;
        formation.formationID = layout;
        for (const int place : { 1, 2, 5, 8, 9, 12 }) {
            auto animal = MakePtr<NewActorData>();
            animal->typeId = 10001;
            animal->level = 10;
            animal->posId = place;
            formation.actorsDic.Set(place, animal);
        }
        for (const int place : { 3, 7, 11, 14, 16 }) {
            auto board = MakePtr<NewBoardData>();
            board->typeId = 10010;
            board->level = 10;
            board->posId = place;
            formation.boardsDic.Set(place, board);
        }
        return formation;
    }

    /// The stage's other side, and the own one unless given.
    void Begin(const FormationData& formation) { Begin(formation, formation); }
    void Begin(const FormationData& own, const FormationData& others)
    {
        LoadRows(TableStage::Instance(), { { { 0, "1" }, { 4, "1" }, { 9, "1" }, { 32, "null" }, { 34, "15" } } });
        LoadRows(TableStage_tree::Instance(),
            { { { 0, "1" }, { 1, Util::GetFormationToJson(others) }, { 2, "1" }, { 3, "1" } } });
        PlayerData::Instance().enemyFormation = MakePtr<FormationData>(others);
        BeginStage(1, own);
    }
    /// A stage as the tables have it. `field` is the row of what hangs there, if that has another number.
    void BeginStage(int stage, const FormationData& own, int field = 0)
    {
        GameConfige::stageID = stage;
        GameConfige::_analysisStageID = field > 0 ? field : stage;
        PlayerData& player = PlayerData::Instance();
        player.playerFormationsList = { MakePtr<FormationData>(own) };
        player.playerSelectMapID = 1;
        const Ref<Operation> load = World::Instance().LoadScene("BattleScene");
        while (load && !load->Done()) {
            World::Instance().RunFrame(kFrame);
        }
        GameManager::Instance()->Init();
        CameraManager::Instance().Init();
        AttackManage::Instance().Init();
        EnemyAI::Instance().Init();
    }

    static GameManager& Battle() { return *GameManager::Instance(); }
    void Step(float seconds)
    {
        for (float time = 0; time < seconds - kFrame / 2; time += kFrame) {
            TimeEventManager::Instance().Update();
            EventManager::Instance().Update();
            World::Instance().RunFrame(kFrame);
        }
    }
    /// Until the battle is in that state, for a minute at most.
    bool StepUntil(GameState state)
    {
        for (float time = 0; time < 60 && Battle().GameState() != state; time += kFrame) {
            Step(kFrame);
        }
        return Battle().GameState() == state;
    }

    /// Both sides shoot by themselves until the battle is over, for half an hour at most. `look` sees every frame.
    bool PlayToEnd(const std::function<void()>& look = [] { })
    {
        Battle().isTuoGuan = true;
        for (float time = 0; time < 1800 && !Battle().IsOver(); time += kFrame) {
            Step(kFrame);
            look();
        }
        return Battle().IsOver();
    }

    static ATKAndDamage& Part(int atkId)
    {
        for (const Ref<ATKAndDamage>& atk : Battle().Parts(atkId > 100000)) {
            if (atk->ATKID == atkId) {
                return *atk;
            }
        }
        throw std::out_of_range(Format("No part {0}", atkId));
    }

    /// The actions of all requests.
    std::vector<int> Sent() const
    {
        std::vector<int> actions;
        std::ranges::transform(
            sent, std::back_inserter(actions), [](const auto& request) { return request->ActionId; });
        return actions;
    }

    std::vector<Ptr<SocketPackage>> sent; // requests

private:
    TempFolder _device;
};
