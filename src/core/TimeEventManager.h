#pragma once

#include "base/Callback.h"
#include "base/Maybe.h"
#include "core/Manager.h"

#include <vector>

/// Kinds of timers. Automatic ids count up from 200001; those above 100000 belong to a battle.
enum TimeEventType : int {
    TICK_TIME_EVENT_ID = -100011,
    NEWBEE_WAIT_NOTRIGGER_TIME = -100012,
    ROBOT_FREE_HEARTBEAT = -100013,
    ShowAccountUI = -100014,
    ONLINE_PLAYER_COUNT = -100015,
    DESTORY_BLASK_MASK = -100016,
    DESTORY_BLASK_MASK_REVERSE = -100017,
    Battle_Events = 100000,
    Battle_End = 100001,
    Self_Increase = 200000, // asks for the next automatic id
};

/// A timer in game time. It ticks whenever a new whole second has begun and ends once, when its trigger time is passed.
class TimedEvent {
public:
    using EventHandler = Callback<TimedEvent&>;

    TimedEvent(int id, float triggerTime, EventHandler end, EventHandler tick);

    /// Stopping doesn't hold the time; the flag only tells.
    void Start() { b_Tricking = true; }
    void Continue() { b_Tricking = true; }
    void Stop() { b_Tricking = false; }
    void Restart();
    void Delete() { b_IsMarkedDeleted = true; }
    void ResetTriggerTime(float seconds) { f_TriggerTime = seconds; }
    bool Running() const { return b_Tricking; }
    bool IsMarkedDeleted() const { return b_IsMarkedDeleted; }
    int CurrentTime() const { return static_cast<int>(f_CurTime); }
    int EventId() const { return n_EventId; }
    void SetEventId(int id) { n_EventId = id; }
    void AddTick(EventHandler handler) { tick.push_back(std::move(handler)); }
    void AddEnd(EventHandler handler) { end.push_back(std::move(handler)); }

    void Update(float delta);

private:
    void Run(const std::vector<EventHandler>& handlers);

    bool b_Tricking = false;
    double f_CurTime = 0; // one of them runs for as long as the program
    int f_LastTime = 0;
    float f_TriggerTime = 0;
    bool b_IsMarkedDeleted = false;
    int n_EventId = 0;
    std::vector<EventHandler> tick;
    std::vector<EventHandler> end;
};

/// Runs the timers. One of them never ends and sends `EID_SecondTicking` every second.
class TimeEventManager : public SystemBasis<TimeEventManager> {
public:
    Ptr<TimedEvent> InitTimeEvent(
        int eType, float fDuration, TimedEvent::EventHandler end = {}, TimedEvent::EventHandler tick = {});
    bool HasEvent(int eType) const { return !GetTimeEventByID(eType).empty(); }
    std::vector<Ptr<TimedEvent>> GetTimeEventByID(int eType) const;
    void StopAllTimeEventByID(int eType);
    void ResumeAllTimeEventByID(int eType);
    void RestartAllTimeEventByID(int eType);
    void DeleteAllTimeEventByID(int eType);
    void ResetTimeEventTimeByID(int eType, float fResetTime);
    /// Both drop the timers of a battle.
    void ReleaseBattle();
    void InitBattle() { ReleaseBattle(); }

    void Init() override;
    void Update() override;
    void Release() override { Init(); }

private:
    void SendTick();

    std::vector<Ptr<TimedEvent>> _timedEventList;
    int self_increase_type_id = Self_Increase;
};
