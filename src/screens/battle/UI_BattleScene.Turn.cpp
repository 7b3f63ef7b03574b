/*
 * Reacts to what happens during a battle: the countdown, the start of a turn, combos, hits, the
 * push-back hint and banners. Handlers unpack their event, change nodes and restart tweens, and
 * leave timers in fields for what has to happen later. PlayYourTurn opens a panel that
 * Wait2ColseYourTurn closes, and the countdown stays hidden while that panel is active.
 * ShowPushBack chooses a hint and its target, and FollowPushBack keeps the two together. Both
 * sides' turns count in Turns(), so round numbers halve it.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "features/guild/GuildWarManager.h"
#include "services/AudioManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/battle/Aim.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"

#include <algorithm>

namespace {

/// A new player of versus battles hasn't taken an animal yet.
bool NewcomerHesitates()
{
    constexpr int kNew = 10; // battles
    // The tenth battle still counts as new. The state tested is the left side's input, so a local
    // player on the right never passes.
    return GameConfige::_isPVP() && PlayerScores::Instance().SumBattleTimesFromBeginning() <= kNew
        && GameManager::IsLocalLeft() && Battle().GameState() == GameState::WaitingForLeftInput;
}

/// Then a whole side falls by itself. A partner who leaves takes nobody with him.
bool SomebodyGaveUp() { return Battle().IRunAway || (Battle().bEnemyRun && GameConfige::_gameType != GameType::P2VE); }

/// By how much the moment raises an animal's throws.
float ThrowGain(AnimalATKAndDamage& animal, int aliveOfSide)
{
    const bool angry = Animals::Of(animal.GetObjRealID()) == Species::Yak && animal.GetCurrentHpPercent() < 1;
    const float fewLeft = aliveOfSide == 1 ? 2 : aliveOfSide == 2 ? 1.5f : 1;
    // The factors multiply. A hurt yak that is the last of its side gets the layer's coefficient
    // times 4; a healthy animal with one companion left gets it times 1.5.
    return Util::GetTreeLayerDamageCOE(animal.GetNode(), animal._atkLayer) * fewLeft * (angry ? 2 : 1);
}

}

// --- the countdown

void UI_BattleScene::InputTimerChanged(Maybe<EventParam> param)
{
    constexpr int kHurry = 6, kWarn = 4; // seconds
    constexpr int kTick = 74; // a sound
    if (GameConfige::isReplay()) {
        return;
    }
    const float left = param.As<EventInputTimerChanged>()->timer;
    const int seconds = ToInt(std::ceil(left));
    // exchange stores the new second and returns the old one, so next is true only when the shown
    // number changes. Going from 3.7 to 3.2 keeps 4 and stays silent; 2.9 gives 3 and ticks once.
    const bool next = seconds != std::exchange(lastInputTimer, seconds);
    if (next) {
        ShowRound(); // also when the other side's turn begins
    }
    curInputTimer->Get<Label>()->SetText(ToText(seconds));
    Node& warning = *curInputTimer->Child(0);
    const bool hurry = seconds >= 1 && seconds <= kHurry;
    // Seconds 6 and 5 are in a hurry but match neither branch, so the warning keeps its state.
    // From 4 down to 1 it shows the number.
    if (!hurry) {
        warning.SetActive(false);
    } else if (seconds <= kWarn) {
        warning.SetActive(true);
        warning.Get<Label>()->SetText(ToText(seconds));
        if (next) {
            AudioManager::Instance().play(kTick);
        }
    }
    if (hurry && NewcomerHesitates()) {
        EventCheckOpenNewbeeCangchuEff();
    }
    // Tests the raw time and not the rounded one: -0.4 rounds up to 0, yet the countdown must hide
    // by then.
    curInputTimer->SetActive(left >= 0 && !tYouTurn->Active());
}

// --- a turn begins

void UI_BattleScene::PlayYourTurn()
{
    constexpr float kAllTheWayOut = -100;
    // Comes before the early return, so that replays get their round number too.
    ShowRound();
    // A replay stops before CountGuildRounds is called, so watching can't end a battle through
    // OnRunAway. When a guild battle has run out of rounds, no turn is announced.
    if (GameConfige::isReplay() || !CountGuildRounds()) {
        return;
    }
    if (CameraManager::AimsFromAfar()) {
        CameraManager::Instance().SetWaitForInputSize(kAllTheWayOut);
    }
    TellLesson();
    EventCheckOpenNewbeeCangchuEff();
    tYouTurn->SetActive(true);
    RestartTweensBelow(*tYouTurn);
    tSkipRound->SetActive(CanSkipRound());
    // The routine closes the panel opened above, and until then InputTimerChanged keeps the
    // countdown hidden.
    StartRoutine(Wait2ColseYourTurn());
    tYouAreRightSide->SetActive(false);
    CheckNewbee_Open1002Particel();
    Tell(EID_NewbeeGuidance_AnimationPlayEnd); // the view has come to the own side
}

int UI_BattleScene::ShowGuildRounds()
{
    // Counts down once per two turns: turns 0 and 1 leave kRounds, turn 2 leaves one fewer. It
    // reaches 0 when Turns() is twice kRounds, and CountGuildRounds then ends the battle.
    const int left = GuildWarManager::kRounds - Battle().Turns() / 2;
    UIHelp::UpdateLabelText(tGuildWarTimeLimit.Get(), "LB_Round", ToText(left));
    return left;
}

/// A guild battle that isn't won in time is lost; false then.
bool UI_BattleScene::CountGuildRounds()
{
    if (GameConfige::_gameType != GameType::GuildBattle) {
        return true;
    }
    const int left = ShowGuildRounds();
    if (left < 1) {
        Battle().OnRunAway(1);
    }
    return left >= 1;
}

Routine UI_BattleScene::Wait2ColseYourTurn()
{
    co_await UnscaledSeconds(1); // also while the first lesson holds the battle
    ColseYourTurn();
}

bool UI_BattleScene::CanSkipRound()
{
    constexpr GameType kNever[] = { GameType::Duel, GameType::Arcade_Invite, GameType::Stage_Rescue, GameType::P2VE,
        GameType::Stage_Daily, GameType::Arena };
    return !GameConfige::isReplay() && PlayerLevel::Instance().Level >= GameDefines::SkipTurnLevel
        && std::find(std::begin(kNever), std::end(kNever), GameConfige::_gameType) == std::end(kNever);
}

void UI_BattleScene::OnClickSkipRound()
{
    // Brings a running timer down to 0 but leaves one that is already below 0 as it is.
    Battle()._inputTimer = std::min(Battle()._inputTimer, 0.f);
    LocalAIManager::getInstance().SkipTurn();
}

// --- how it goes

void UI_BattleScene::ComboChanged(Maybe<EventParam> param)
{
    constexpr int kMost = 6, kFirstSound = 65;
    const int combo = param.As<EventComboChanged>()->combo;
    // A single hit is no combo, and there are animations only up to kMost. When a side has given
    // up, its animals fall by themselves and must not be praised as a combo.
    if (combo < 2 || combo > kMost || SomebodyGaveUp()) {
        return;
    }
    if (currentAnimation) {
        currentAnimation->SetActive(false);
    }
    // The children are named by their number, "2" to "6". The result is used unchecked, so raising
    // kMost needs a child of that name as well.
    currentAnimation = *tcombos->Find(ToText(combo));
    currentAnimation->SetActive(true);
    RestartTweensBelow(*currentAnimation);
    ComboAudioTimer = 0.1f;
    // Combo 2 gives sound 67 and combo 6 gives 71. The sound isn't played here, only noted along
    // with a short delay.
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
    // Starting to wait only sets the timer to 0 and leaves the label alone; the end of the wait
    // sets -1 and hides the label at once.
    waitForEnemyTimer = waits ? 0.f : -1.f;
    if (!waits) {
        tWaitForEnemy->SetActive(false);
    }
}

// --- how much a shot gains by the place of its animal

void UI_BattleScene::ShowPushBack(Maybe<EventParam> param)
{
    const Maybe<EventParamShowPushBack> hint = param.As<EventParamShowPushBack>();
    // The old hint goes before anything is checked, so an event with isShow false, or one without
    // a usable face, simply closes it.
    if (cur_push_back_obj) {
        cur_push_back_obj->SetActive(false);
    }
    cur_push_back_obj = nullptr;
    const Maybe<AnimalFaces> face = hint->followTarget ? hint->followTarget->Get<AnimalFaces>() : nullptr;
    if (!hint->isShow || !face || !face->aniAtk) {
        return;
    }
    Child("an_br/Talk_Right").SetActive(false);
    face->CloseDialog(); // it would cover the hint
    AnimalATKAndDamage& animal = *face->aniAtk;
    const float gain = ThrowGain(animal, hint->isLeft ? Battle().LeftAliveAnimalCount : Battle().RightAliveAnimalCount);
    push_back_followed_target = hint->followTarget;
    cur_push_back_obj = Child(hint->isLeft ? "an_center/PushBack_left" : "an_center/PushBack_right");
    cur_push_back_obj->SetActive(true);
    // A gain of 1.5 reads 150%.
    UIHelp::UpdateLabelText(cur_push_back_obj.Get(), "FR_Damage/LB_Damage", Format("{0}%", ToInt(gain * 100)));
}

void UI_BattleScene::FollowPushBack()
{
    constexpr float kSize = 1.2f; // of the face
    // Does nothing while no hint shows, because ShowPushBack clears cur_push_back_obj first. The
    // target may be left over from an earlier hint, so it alone proves nothing.
    if (cur_push_back_obj && push_back_followed_target) {
        cur_push_back_obj->SetWorldPosition(push_back_followed_target->WorldPosition());
        // Only the y scale is read, so a face mirrored along x doesn't flip the hint's text.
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
    UIHelp::SetActive(tBattleEventParent.Get(), "LB_Des", !text.empty());
    RestartTweensBelow(*tBattleEventParent);
    // All banners share the same nodes, so a new one replaces the one showing and starts the time
    // afresh.
    battleEventTimer = 3;
}

void UI_BattleScene::PlayBattleEvent(Maybe<EventParam> param)
{
    const EventPlayBattleEvent& event = *param.As<EventPlayBattleEvent>();
    ShowBanner(event.content, { 1, 1, 1 }, event.iconName, event.des);
}

void UI_BattleScene::PlayPropEvent(Maybe<EventParam> param)
{
    // A prop that isn't in the table shows no banner.
    if (const auto prop = TableProps::Instance()[static_cast<uint32_t>(param.As<EventPlayPropEvent>()->propID)]) {
        const Color legible = Color::Lerp(Util::GetQualityColor(prop->quality), {}, 0.5f); // the banner is dark
        ShowBanner(Util::FixedText(prop->name), legible, prop->icon, "");
    }
}
