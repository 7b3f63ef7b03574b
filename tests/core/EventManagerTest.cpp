/*
 * Checks the event bus and the timers with listeners that write a letter into a shared log, so
 * that the log tells who was called and in which order. Sending only queues an event; Deliver runs
 * one frame step and hands over what was written. Timers are driven by hand through the clock
 * instead. Both managers are single instances, so each test leaves them reset.
 */
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Player.h"
#include "core/events/Role.h"
#include "engine/object/Clock.h"

#include <gtest/gtest.h>

namespace {

struct ScoreParam : EventParam {
    int score = 0;
};

class Listener : public Tracked {
public:
    explicit Listener(std::string* log, char mark)
        : _log(log)
        , _mark(mark)
    {
    }
    // Writes the mark and, if something was sent along, the score: mark a with 7 gives a7.
    // Whatever is sent here must be a ScoreParam.
    void OnEvent(Maybe<EventParam> param)
    {
        *_log += _mark;
        if (param) {
            *_log += ToText(param.As<ScoreParam>()->score);
        }
    }
    void OnThrow() { throw std::runtime_error("on purpose"); }
    void OnTick() { *_log += _mark; }
    void SendMore() { EventManager::Instance().SendEvent(EID_Rename); }

private:
    std::string* _log;
    char _mark;
};

class EventManagerTest : public testing::Test {
protected:
    void TearDown() override
    {
        // Drops registrations and timers, which would otherwise reach into the next test.
        ResetAllManagers();
        Clock::Reset();
    }
    std::string Deliver()
    {
        bus.Update();
        // Takes the log and leaves it empty, so each call returns only what its own step wrote.
        return std::exchange(log, {});
    }

    // Declared before the listeners, which keep its address and are destroyed first.
    std::string log;
    EventManager& bus = EventManager::Instance();
    Listener a { &log, 'a' };
    Listener b { &log, 'b' };
};

}

TEST_F(EventManagerTest, DeliversInTheFrameStepInOrderAndOnceForOneShots)
{
    // The one-shot is registered first and yet runs last, so lasting listeners go ahead of
    // one-shots. After a7b7 only a is left.
    bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnEvent>(&b), true);
    bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnEvent>(&a));
    auto param = MakePtr<ScoreParam>();
    param->score = 7;
    bus.SendEvent(EID_LevelUp, param);
    EXPECT_EQ(log, "");
    EXPECT_EQ(Deliver(), "a7b7");
    bus.SendEvent(EID_LevelUp);
    EXPECT_EQ(Deliver(), "a");
    bus.UnregisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnEvent>(&a));
    bus.SendEvent(EID_LevelUp);
    EXPECT_EQ(Deliver(), "");
    EXPECT_EQ(bus.ListenerCount(), 0u);
}

TEST_F(EventManagerTest, AnEventSentByAListenerComesInTheSameStepAndAThrowSilencesNobodyElse)
{
    bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::SendMore>(&a));
    bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnThrow>(&a));
    bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnEvent>(&a));
    bus.RegisterEvent(EID_Rename, EventCallBack::Of<&Listener::OnEvent>(&b));
    bus.SendEvent(EID_LevelUp);
    // The a comes from the third listener, despite the throw before it, and the b from the event
    // sent during the same step.
    EXPECT_EQ(Deliver(), "ab");
}

TEST_F(EventManagerTest, SkipsListenersWhoseOwnerIsGone)
{
    {
        // Ends with the block while still registered. The callback must notice that its owner is
        // gone, for queued events as well as ticks.
        Listener gone(&log, 'x');
        bus.RegisterEvent(EID_LevelUp, EventCallBack::Of<&Listener::OnEvent>(&gone));
        bus.RegisterEvent(EID_SecondTicking, EventCallBack::Of<&Listener::OnTick>(&gone));
    }
    bus.SendEvent(EID_LevelUp);
    bus.SendEvent(EID_SecondTicking);
    EXPECT_EQ(Deliver(), "");
}

TEST_F(EventManagerTest, SpreadsTheTickOverFrames)
{
    std::vector<std::unique_ptr<Listener>> listeners;
    for (int i = 0; i < 25; ++i) {
        listeners.push_back(std::make_unique<Listener>(&log, 't'));
        bus.RegisterEvent(EID_SecondTicking, EventCallBack::Of<&Listener::OnTick>(listeners.back().get()));
    }
    bus.SendEvent(EID_SecondTicking);
    EXPECT_EQ(Deliver(), "ttt");
    // A listener still waiting isn't queued twice: 22 + 3 makes 25 calls, not 47.
    bus.SendEvent(EID_SecondTicking); // 22 still wait, 3 are added again
    size_t ran = 0;
    // At three a frame, 25 calls need nine frames, so twelve leave room to show any call too many.
    for (int frame = 0; frame < 12; ++frame) {
        ran += Deliver().size();
    }
    EXPECT_EQ(ran, 25u);
}

TEST_F(EventManagerTest, TimersTickOnceASecondAndEndOnceTheirTimeIsPassed)
{
    TimeEventManager& timers = TimeEventManager::Instance();
    timers.Init();
    const auto advance = [&](double seconds) {
        // Lets steps of several seconds pass whole.
        Clock::SetMaxFrame(10);
        Clock::Advance(seconds);
        timers.Update();
        return std::exchange(log, {});
    };
    const auto tick = TimedEvent::EventHandler::Of<&Listener::OnTick>(&a);
    const auto end = TimedEvent::EventHandler::Of<&Listener::OnTick>(&b);
    // Self_Increase has the manager number the timer itself: 200001 here, and 200002 for the next
    // one further down.
    timers.InitTimeEvent(Self_Increase, 3, end, tick)->Start();
    EXPECT_TRUE(timers.HasEvent(200001));
    EXPECT_EQ(advance(0.5), "");
    EXPECT_EQ(advance(2), "a"); // two seconds passed, one tick
    EXPECT_EQ(advance(0.5), "a"); // exactly 3: not over yet
    // At 3.1 seconds the time is exceeded, so the end handler runs and the tick doesn't. After
    // that the timer is gone.
    EXPECT_EQ(advance(0.1), "b");
    EXPECT_EQ(advance(5), "");

    const auto fails = TimedEvent::EventHandler::Of<&Listener::OnThrow>(&a);
    // The failing timer is put in first, so the tick of the second shows that the throw didn't end
    // the round.
    timers.InitTimeEvent(Battle_End, 1, fails)->Start();
    timers.InitTimeEvent(Battle_Events, 100, end, tick)->Start();
    EXPECT_EQ(advance(2), "a"); // a failing timer doesn't hold up the others, and doesn't come again
    timers.Update();
    EXPECT_FALSE(timers.HasEvent(Battle_End));
    timers.InitTimeEvent(Self_Increase, 3)->Start();
    // Drops the timer that was numbered by the manager, but keeps Battle_Events and the manager's
    // own tick.
    timers.ReleaseBattle();
    EXPECT_FALSE(timers.HasEvent(200002));
    EXPECT_TRUE(timers.HasEvent(Battle_Events));
    EXPECT_TRUE(timers.HasEvent(TICK_TIME_EVENT_ID));

    TimedEvent endless(0, std::numeric_limits<float>::max(), {}, tick);
    // After 604800 seconds a float moves in steps of 0.0625, and adding 1/60 to it would change
    // nothing. Ticks have to be counted so that small frames still add up.
    endless.Update(7 * 24 * 3600);
    log.clear();
    // 600 frames of 1/60 are ten seconds, hence ten marks.
    for (int frame = 0; frame < 600; ++frame) {
        endless.Update(1.f / 60);
    }
    EXPECT_EQ(log, "aaaaaaaaaa") << "also after a week";
}
