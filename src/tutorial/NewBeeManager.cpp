/*
 * Opens, closes and asks about hint nodes. ServerCheckNewBeePrefabActive stores a node in
 * PrefabDic under its id before it asks the server, so that ShowNewBee and ServerCancelNewBee can
 * find it by that id. A close requested through SetNeeBeePrefabActive only queues the node; Update
 * hides the queue when CloseTimer runs out. A touched hint goes to NotShowList, which
 * SetNeeBeePrefabActive consults before it opens one.
 */
#include "tutorial/NewBeeManager.h"

#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Tween.h"
#include "features/NewbeeFlagBit.h"
#include "net/requests/ProfileRequests.h"
#include "settings/GameConfige.h"
#include "tutorial/NewbeeGuide.h"
#include "util/battle/BattleStart.h"

void NewBeeManager::SetNeeBeePrefabActive(Node& element, bool isOpen)
{
    constexpr float kCloseDelay = 0.05f;
    if (!isOpen) {
        toCloseList.emplace_back(element);
        // The queue shares one timer and a new close restarts it, so nodes closed in quick
        // succession vanish together, 0.05 s after the last.
        CloseTimer = kCloseDelay;
    } else if (std::ranges::count(NotShowList, &element, &Ref<Node>::Get) > 0 || NewbeeGuide::Instance().bIsGuiding()) {
        return;
    } else {
        element.SetActive(true);
        if (const Maybe<TweenAlpha> fade = element.Get<TweenAlpha>()) {
            fade->Restart();
        }
    }
    DismissOnTouch(element);
}

void NewBeeManager::DismissOnTouch(Node& element)
{
    // A label that already has a ClickListener is left as it is, so opening a hint again doesn't
    // wire it twice.
    if (const Maybe<Node> label = element.Find("Label"); label && !label->Get<ClickListener>()) {
        ClickListener::On(*label).onPress.Set([hint = Ref<Node>(element)](Node&, bool down) {
            if (down) {
                Instance().NotShowList.push_back(hint);
                hint->SetActive(false);
            }
        });
    }
}

void NewBeeManager::ServerCheckNewBeePrefabActive(Node& element, int id)
{
    if (!PrefabDic.Contains(id)) {
        PrefabDic.Set(id, element);
        NetManager::RequestCheckShowNewBee(id);
    }
}

void NewBeeManager::ShowNewBee(int id)
{
    constexpr int kFirstHint = 1001;
    if (id < kFirstHint) {
        NewbeeGuide::Instance().StartGuidance(id);
    } else if (const Ref<Node> element = PrefabDic.Get(id)) {
        element->SetActive(true);
        DismissOnTouch(*element);
    }
}

void NewBeeManager::ServerCancelNewBee(int id)
{
    if (std::ranges::count(CancledList, id) > 0) {
        return;
    }
    // Noted before the request goes out, so a repeated cancel of the same id sends nothing.
    CancledList.push_back(id);
    NetManager::RequestCancelNeeBee(id);
    if (const Ref<Node> element = PrefabDic.Get(id)) {
        element->SetActive(false);
    }
}

void NewBeeManager::GoToCheckNext()
{
    // One id per call: the queue advances only as often as this is called.
    if (!toCheckIDList.empty()) {
        NetManager::RequestCheckShowNewBee(toCheckIDList.front());
        toCheckIDList.pop_front();
    }
}

bool NewBeeManager::CheckCanPvpToPve()
{
    // The count must exceed 6: a stored 6 still returns false, 7 passes.
    constexpr int kStage = 13, kDuelsInARow = 6;
    const GameType type = GameConfige::_gameType;
    if ((type != GameType::Rank && type != GameType::Relex)
        || PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::PVP_To_PVE) || Util::HasPassedStage(kStage)
        || Preferences::GetInt(Format("{0},PVPKeep", PlayerProfile::Instance().ID)) <= kDuelsInARow) {
        return false;
    }
    PlayerTutorial::Instance().SetNewbeeFlagBitDone(NewbeeFlagBit::PVP_To_PVE);
    return true;
}

void NewBeeManager::Update()
{
    // At or below 0 the timer rests. From 0.05 with frames of 0.02 it goes 0.03, 0.01, -0.01, and
    // the third frame hides the nodes.
    if (CloseTimer > 0 && (CloseTimer -= Clock::Delta()) <= 0) {
        // The list is emptied before the loop, so a close queued while nodes are being hidden
        // can't disturb the iteration.
        for (const Ref<Node>& element : std::exchange(toCloseList, {})) {
            if (element) {
                element->SetActive(false);
            }
        }
    }
}
