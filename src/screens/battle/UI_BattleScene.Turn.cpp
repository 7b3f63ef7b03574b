#include "screens/battle/UI_BattleScene.h"
#include "app/AudioManager.h"
#include "app/BattleSettings.h"
#include "app/GameConfige.h"
#include "app/ParticleManager.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/BattleEvents.h"
#include "battle/GameManager.h"
#include "battle/LocalAIManager.h"
#include "core/EventManager.h"
#include "core/PlayerData.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "tables/TutorialStageTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Aim.h"
#include "util/Language.h"

#include <algorithm>

namespace {

constexpr int kAttackerMark = 189; // effect

GameManager& Battle() { return *GameManager::Instance(); }

Maybe<const DataStageNewbee> Lesson()
{
    return TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, Battle().Turns());
}

}

// --- the countdown

void UI_BattleScene::InputTimerChanged(Maybe<EventParam> param)
{
    constexpr int kWarn = 4, kTick = 74; // seconds; a sound
    if (GameConfige::isReplay()) {
        return;
    }
    const float left = param.As<EventInputTimerChanged>()->timer;
    const int seconds = static_cast<int>(std::ceil(left));
    tInputTimer->Get<Label>()->SetText(ToText(seconds));
    const Maybe<Node> warning = tInputTimer->Child(0);
    if (seconds >= 1 && seconds <= kWarn) {
        warning->SetActive(true);
        warning->Get<Label>()->SetText(ToText(seconds));
        if (seconds != lastInputTimer) {
            AudioManager::Instance().play(kTick);
        }
    } else if (seconds < 1 || seconds > 6) {
        warning->SetActive(false);
    }
    lastInputTimer = seconds;
    tInputTimer->SetActive(left >= 0 && !tYouTurn->Active());
}

// --- a turn begins

void UI_BattleScene::PlayYourTurn()
{
    if (GameConfige::isReplay()) {
        return;
    }
    if (const auto lesson = Lesson(); lesson && !GameConfige::_isPVP()) {
        auto tip = MakePtr<Event_ShowTips>();
        tip->label = Util::GetLanguageStr(lesson->tipsID);
        EventManager::Instance().SendEvent(EID_ShowTips_Stage, tip);
        AudioManager::Instance().play(lesson->tipsID);
    }
    EventCheckOpenNewbeeCangchuEff();
    tYouTurn->SetActive(true);
    RestartTweensBelow(*tYouTurn);
    tSkipRound->SetActive(CanSkipRound());
    tYouAreRightSide->SetActive(false);
    StartRoutine(Wait2ColseYourTurn());
}

Routine UI_BattleScene::Wait2ColseYourTurn()
{
    co_await Seconds(1);
    tYouTurn->SetActive(false);
}

bool UI_BattleScene::CanSkipRound()
{
    constexpr GameType kNever[] = { GameType::Duel, GameType::Arcade_Invite, GameType::Stage_Rescue, GameType::P2VE,
        GameType::Stage_Daily, GameType::Arena };
    return !GameConfige::isReplay() && PlayerData::Instance().Level >= GameDefines::SkipTurnLevel
        && std::find(std::begin(kNever), std::end(kNever), GameConfige::_gameType) == std::end(kNever);
}

void UI_BattleScene::OnClickSkipRound()
{
    Battle()._inputTimer = std::min(Battle()._inputTimer, 0.f);
    LocalAIManager::getInstance().SkipTurn();
}

/// Points at the animal that the tutorial speaks of.
void UI_BattleScene::EventCheckOpenNewbeeCangchuEff()
{
    const auto lesson = Lesson();
    if (GameConfige::_isPVP() || !lesson || newbeeCangshuEffID >= 0) {
        return;
    }
    for (const Ref<Node>& animal : Battle()._leftAnimalList) {
        const Maybe<ObjIndex> index = animal ? animal->Get<ObjIndex>() : nullptr;
        if (index && index->posID == lesson->attackerPosID) {
            Node& body = animal->Get<ATKAndDamage>()->GetBodyTrans();
            newbeeCangshuEffID
                = ParticleManager::Instance().CreateParticleEffect(body, kAttackerMark, true, true, true);
            return;
        }
    }
}

void UI_BattleScene::EventCheckCloseNewbeeCangchuEff()
{
    if (newbeeCangshuEffID >= 0) {
        ParticleManager::Instance().EndParticleEffect(newbeeCangshuEffID);
        newbeeCangshuEffID = -1;
    }
}

// --- how it goes

void UI_BattleScene::ComboChanged(Maybe<EventParam> param)
{
    constexpr int kMost = 6, kFirstSound = 65;
    const int combo = param.As<EventComboChanged>()->combo;
    if (combo < 2 || combo > kMost) {
        return;
    }
    if (currentAnimation) {
        currentAnimation->SetActive(false);
    }
    currentAnimation = *tcombos->Find(ToText(combo));
    currentAnimation->SetActive(true);
    RestartTweensBelow(*currentAnimation);
    ComboAudioTimer = 0.1f;
    ComboAudioID = kFirstSound + combo;
    comboTimer = 0;
}

void UI_BattleScene::PlayerGetHurt(Maybe<EventParam> param)
{
    RestartTweensBelow(param.As<EvnetPlayerGetHurt>()->isLeft ? *tLeftHead : *tRightHead);
}

void UI_BattleScene::WaitEnemyInLableChanged(Maybe<EventParam> param)
{
    const bool waits = param.As<Event_WaitEnemyInLableChanged>()->isOpen;
    waitForEnemyTimer = waits ? 0.f : -1.f;
    if (!waits) {
        tWaitForEnemy->SetActive(false);
    }
}

// --- how much a shot gains by the place of its animal

void UI_BattleScene::ShowPushBack(Maybe<EventParam> param)
{
    constexpr int kHamster = 10; // grows stronger once it is hurt
    const Maybe<EventParamShowPushBack> hint = param.As<EventParamShowPushBack>();
    if (cur_push_back_obj) {
        cur_push_back_obj->SetActive(false);
    }
    cur_push_back_obj = nullptr;
    const Maybe<AnimalFaces> face = hint->followTarget ? hint->followTarget->Get<AnimalFaces>() : nullptr;
    if (!hint->isShow || !face || !face->aniAtk) {
        return;
    }
    AnimalATKAndDamage& animal = *face->aniAtk;
    float gain = Util::GetTreeLayerDamageCOE(animal.GetNode(), animal._atkLayer);
    const int alive = hint->isLeft ? Battle().LeftAliveAnimalCount : Battle().RightAliveAnimalCount;
    gain *= alive == 1 ? 2 : alive == 2 ? 1.5f : 1;
    gain *= animal.GetObjRealID() % 10000 == kHamster && animal.GetCurrentHpPercent() < 1 ? 2 : 1;
    push_back_followed_target = hint->followTarget;
    cur_push_back_obj = Child(hint->isLeft ? "an_center/PushBack_left" : "an_center/PushBack_right");
    cur_push_back_obj->SetActive(true);
    UIHelp::UpdateLabelText(
        cur_push_back_obj.Get(), "FR_Damage/LB_Damage", Format("{0}%", static_cast<int>(gain * 100)));
}

void UI_BattleScene::FollowPushBack()
{
    constexpr float kSize = 1.2f; // of the face
    if (cur_push_back_obj && push_back_followed_target) {
        cur_push_back_obj->SetWorldPosition(push_back_followed_target->WorldPosition());
        cur_push_back_obj->SetScale(push_back_followed_target->Scale().y * kSize);
    }
}

// --- banners

void UI_BattleScene::ShowBanner(std::string_view name, Color color, std::string_view icon, std::string_view text)
{
    tBattleEventParent->SetActive(true);
    UIHelp::UpdateLabelText(tBattleEventParent.Get(), "Label_name", name);
    tBattleEventParent->Find("Label_name")->Get<Label>()->SetColor(color);
    UIHelp::UpdateSprite(tBattleEventParent.Get(), "Sprite", icon);
    UIHelp::UpdateLabelText(tBattleEventParent.Get(), "LB_Des", text);
    RestartTweensBelow(*tBattleEventParent);
    battleEventTimer = 3;
}

void UI_BattleScene::PlayBattleEvent(Maybe<EventParam> param)
{
    const Maybe<EventPlayBattleEvent> event = param.As<EventPlayBattleEvent>();
    ShowBanner(event->content, { 1, 1, 1 }, event->iconName, event->des);
}
