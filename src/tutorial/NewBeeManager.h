#pragma once

#include "core/PlayerManager.h"
#include "engine/object/Node.h"

#include <deque>

/// Small hints on screens. Each has a child "Label"; a touch on that puts the hint away for the session.
class NewBeeManager : public PlayerManager<NewBeeManager> {
public:
    static constexpr int CHANGE_PLAYER_INFO_ID = 101; // the hint about the profile's icon

    void SetNeeBeePrefabActive(Node& element, bool isOpen);
    /// Asks the server, once, whether the hint is wanted; `ShowNewBee` follows when it is.
    void ServerCheckNewBeePrefabActive(Node& element, int id);
    void ShowNewBee(int id); // the small ids are guides
    void ServerCancelNewBee(int id);
    void GoToCheckNext();
    /// True once, for a player who keeps to duels and leaves the stages alone.
    static bool CheckCanPvpToPve();
    void Update() override;

    int LastPlayerLevel = 0;
    std::deque<int> toCheckIDList; // hints to ask about

private:
    void DismissOnTouch(Node& element);

    Dict<int, Ref<Node>> PrefabDic;
    std::vector<int> CancledList;
    std::vector<Ref<Node>> NotShowList, toCloseList;
    float CloseTimer = -1; // seconds until `toCloseList` is hidden
};
