#pragma once

#include "battle/Forward.h"
#include "battle/sync/SyncRecords.h"
#include "engine/object/Node.h"

#include <deque>
#include <map>
#include <optional>
#include <string>

/// Keeps both clients of a duel alike, and records its turns for the replay.
///
/// Who attacks decides. He rounds the physics of both formations and sends them with his shot, which the other client
/// then flies too; at the turn's end he sends an account of all hit points and buffs, which holds over what the other
/// has worked out.
///
/// The messages don't say which turn they belong to; only their order does. So they wait in one line, and each is
/// applied, in a physics step, when the battle has come as far: however late or bunched they arrive.
class NetSync : public Component {
public:
    /// The entries of a turn in the replay store: two records each, joined by '&'.
    enum Entry : int { Shot = 1, Account = 2 };

    /// The present battle's.
    static NetSync& Instance();

    // --- this client's turns
    /// The weapon has just been thrown at `netList`.
    void SendSyncOnAttack(
        Weapon& weapon, const std::vector<Ref<Node>>& netList, Node& pelko, Vec2 direction, float magnitude);
    /// Once in a turn.
    void SendSyncOnAttackOver();

    // --- the other client's. A text that can't be read is logged and dropped
    void ReceiveSyncOnAttack(std::string_view info, std::string_view info2);
    void ReceiveSyncOnAttackOver(std::string_view info, std::string_view info2, std::string_view otherParam);
    void ReceiveReconnectionSyncEnemy(std::string_view info);
    void ReceiveChangeTurn(int turn);
    /// The server's word on who has won. Only the first counts.
    void ReceiveVerdict(bool won);
    /// This client has shown all of the other side's turn, or will have in so many seconds.
    void OnTurnShown(float seconds = 0);
    /// What a replay's part has left when its turn ends; nothing once that has been taken over. Each hit is worked out
    /// anew, by powers that aren't quite those of then, and may not come to something else.
    std::optional<float> LifeToCome(const ATKAndDamage& part);
    /// Applies what is due.
    void CheckList();

    // --- for replays and repairs too; they throw for a text that can't be read
    void PlayShot(std::string_view info, std::string_view info2);
    /// Takes over the state at a turn's end. A replay then moves on, also without a text.
    void AttackOverNetSet(const std::string& infoStr, const std::string& infoStr2, bool forceInsNewTree);

    void OnFixedStep() override { CheckList(); }
    /// The life that a turn has left is sent or taken over: what changes it now differs between the clients.
    static bool IsTurnAccounted(int turn);
    /// Another client's turn: what happens here may not have happened there.
    static bool IsDecidedElsewhere();

private:
    struct Received {
        enum class Kind { Shot, Account, Reconnection, NextTurn, Verdict };

        Kind kind;
        std::string first {}, second {}, other {};
        int number = 0; // the next turn; 1 for a victory
    };

    bool IsDue(const Received& next);
    bool IsStillShowing();
    void Apply(const Received& next);
    void ApplyAccount(const Received& account);
    void ReceiveReconnectionNetSet(std::string_view info);
    void PassTurn(int turn);
    void InstatiateNewTree(const AttackOverNetInfo& record, bool left);
    void PlaceRebuiltPieces();

    std::deque<Received> _received;
    int _serverTurn = 0; // the last that the server has begun, of those that were applied
    bool _judged = false;
    std::optional<double> _shownAt; // game time from which the other side's turn is over here too
    std::optional<double> _waitingSince; // for that, in real time
    std::vector<RigidbodyStateInfo> _rebuiltPieces; // where they belong once their formation is ready
    int _lifeTurn = -1; // of a replay, whose end `_lifeToCome` knows
    std::map<int, float> _lifeToCome; // by `ATKID`
};
