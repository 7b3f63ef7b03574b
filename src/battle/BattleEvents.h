#pragma once

#include "battle/Forward.h"
#include "core/EventParam.h"
#include "engine/object/Node.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <string>

/// What the battle tells its screen, in the order of the event ids. Every event is sent queued.

/// `EID_ShowPushBack`
struct EventParamShowPushBack : EventParam {
    Ref<Node> followTarget; // an animal's face
    bool isLeft = false;
    bool isShow = false;
};

/// `EID_ShowBattleEnemyTalk`, `EID_ShowBattleMyAutoTalk`
struct EventParamBattleTalk : EventParam {
    int id = 0; // a phrase, or 100 + an emotion
    std::string content; // the player's own words
};

/// `EID_BattleEnemyConnectChanged`
struct EventEnemyConnectChanged : EventParam {
    int bDisconnect = 0;
};

/// `EID_InputTimerChanged`
struct EventInputTimerChanged : EventParam {
    float timer = 0; // seconds left; -1 while nobody may aim
};

/// `EID_TalkAWord`
struct EventTalkAWord : EventParam {
    int contentID = 0;
};

/// `EID_ComboChanged`
struct EventComboChanged : EventParam {
    int combo = 0; // kills of this turn
};

/// `EID_PlayerGetHurt`
struct EvnetPlayerGetHurt : EventParam {
    bool isLeft = false;
};

/// `EID_AITalk`
struct EventAITalk : EventParam {
    enum Moment : int {
        ItsTurnBegins = 1,
        PlayerTalked = 2,
        ItMissed = 3,
        PlayerMissed = 4,
        BattleStarts = 5,
        PlayerHit = 6,
        ItHit = 7
    };
    int eventID = 0;
    int enemyTalkID = 0; // what the player said
};

/// `EID_BalloonIconClosed`
struct Event_CloseBalloonIcon : EventParam {
    int id = 0;
    bool flyAway = false; // not popped
};

/// `EID_BalloonTweenAniChanged`
struct Event_BalloonTweenAniChanged : EventParam {
    int id = 0;
    bool isOpen = false;
};

/// `EID_WaitEnemyInLableChanged`
struct Event_WaitEnemyInLableChanged : EventParam {
    bool isOpen = false;
};

/// `EID_OpenTalk`
struct Event_OpenTalk : EventParam {
    bool isClient = false; // the local player talked
};

/// `EID_PlayBattleEvent`: a banner.
struct EventPlayBattleEvent : EventParam {
    std::string content;
    std::string iconName;
    std::string des;
};

/// `EID_PlayPropEvent`
struct EventPlayPropEvent : EventParam {
    int propID = 0;
};

/// `EID_BeastAttack`: it has been launched.
struct EventBeastAttacked : EventParam {
    bool bLeft = false;
    bool isSkill = false;
};

/// `EID_BeastPowerChanged`
struct EventBeastPowerChanged : EventParam {
    bool bLeft = false;
};

/// `EID_PvPInfoChanged`
struct EventPvPInfoChanged : EventParam {
    bool isOpen = false;
};

enum class TutorialStageTalkType : int {
    NUll = 0,
    第一关开场 = 1,
    第一关被击败瞬间 = 2,
    第二关开场 = 3,
    第二关石头的第一次伤害砸中绳子 = 4,
    第二关石头的第一次伤害砸中棍子 = 5,
    第二关第2回合后石头的砸中顶棍但没坏 = 6,
    第二关被击败的瞬间 = 7,
    第三关开场 = 8,
    第三关每回合结束 = 9,
    第三关猫咪的第一次伤害击中棍子 = 10,
    第三关猫咪的第一次伤害击中动物 = 11,
    第三关第3回合后猫咪割中绳子但绳子没断 = 12,
    第三关被击败的瞬间 = 13,
    第四关开场 = 14,
    第四关猫咪的第一次伤害击中棍子 = 15,
    第四关猫咪的第一次伤害击中动物 = 16,
    第四关石头的第一次伤害砸中绳子 = 17,
    第四关被击败的瞬间 = 18,
};

/// `EID_AddTutotialTalk`
struct EventAddTutorialTalk : EventParam {
    TutorialStageTalkType type = TutorialStageTalkType::NUll;
};

/// `EID_CheckTutotialViode`
struct EventCheckTutorialVoide : EventParam {
    int type = 0; // the guide's instruction, 0 to 7
    Callback<> callback; // when it has been heard
};

/// `EID_SetModeTipsActive`
struct EventSetModeTipsActiveWhenCaptureCamera : EventParam {
    bool isOpen = false; // a picture is being taken
};

/// `EID_InitHpBar`
struct Event_InitHpBar : EventParam {
    Ref<ATKAndDamage> atk;
    int layer = 0;
};

/// `EID_GetDargArmInfo`
struct EventParamGetDragArmInfo : EventParam {
    int posid = 0;
    bool isCancel = false;
};

/// `EID_ShowTips_PVP`, `EID_ShowTips_Stage`
struct Event_ShowTips : EventParam {
    std::string title; // empty: none
    std::string label;
};

/// `EID_BossHpChanged`
struct Event_BossHpChanged : EventParam {
    float curHp = 0;
};

/// `EID_ShowAnimalDeathMoneyAward`
struct EventShowAnimalDeathMoneyAwardParam : EventParam {
    Vec2 pos;
    int award = 0;
};

/// `EID_ResetAnimalFace`
struct EventResetAnimalFace : EventParam {
    Ref<Node> face;
};

/// `EID_BattleTreasureSkillEnd`
struct EventTreasureBuffEndParam : EventParam {
    int skillID = 0;
    bool bLeft = false;
};

/// `EID_ShowTreasureSkill`
struct EventShowTreasureSkill : EventParam {
    int state = 0; // step of the show, 0 to 3
};

/// `EID_FightingDialog`
struct EventDialogParam : EventParam {
    bool isMyDialog = false;
};
