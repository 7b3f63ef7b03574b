/*
 * Works out which day of the spring festival it is and answers from that what the day favours and
 * what waits to be claimed. The day number feeds both the pass, through TokenDays, and the
 * schedule in SpringPlays. Update is a separate matter: it keeps the background music in step with
 * the panel on top.
 */
#include "features/events/SpringFestivalManager.h"

#include "engine/object/Clock.h"
#include "features/events/activity/EventTasks.h"
#include "features/events/spring/SpringPass.h"
#include "services/AudioManager.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Price.h"
#include "util/Time.h"
#include "util/Witness.h"

int SpringFestivalManager::tokenDays() const
{
    const auto festival = TableMainActivity::Instance().GetCurEvent(EEventType::SpringFestival);
    // Days count from 1, so exactly two days after the start gives 3; 0 means that no festival
    // runs.
    return festival.data ? ToInt((Util::GetCurrentDateTime() - festival.start).TotalDays()) + 1 : 0;
}

SpringFestivalPlay SpringFestivalManager::GetSpringType() const
{
    const auto festival = TableMainActivity::Instance().GetCurEvent(EEventType::SpringFestival);
    const DateTime now = Util::GetCurrentDateTime();
    // The end is exclusive: at the start plus continueDays the festival is already over.
    if (!festival.data || now >= festival.start.AddDays(festival.data->continueDays)) {
        return SpringFestivalPlay::None;
    }
    // Counts up to the logic refresh time and not to the present moment as tokenDays does, so the
    // two numbers can differ.
    return SpringPlays::OfDay(ToInt((Util::GetLogicRefreshTime(now) - festival.start).TotalDays()) + 1);
}

float SpringFestivalManager::GetSpringPlayParam(SpringFestivalPlay type) const
{
    return static_cast<float>(SpringPlays::Bonus(GetSpringType(), type));
}

bool SpringFestivalManager::MonsterNotice() const
{
    return Kit::Owned(kFirecracker) > 0 || EventTasks::AnyDone(EEventType::SpringFestival);
}

bool SpringFestivalManager::PassNotice() const { return Witness::Any(TokenDays(), &TokenDay::CanClaim); }
bool SpringFestivalManager::Notice() const { return MonsterNotice() || PassNotice(); }

void SpringFestivalManager::Update()
{
    constexpr int kFestivalMusic = 431054;
    constexpr float kFirstCheck = 1; // seconds
    if (!atSpringPanel) {
        return;
    }
    // Holds back the first check for a second. The cap then keeps the time at the limit, so later
    // calls go straight on to the check.
    _checkTime = std::min(_checkTime + Clock::Delta(), kFirstCheck);
    if (_checkTime < kFirstCheck) {
        return;
    }
    const EUIResID top = UIFactory::Instance().GetFinalPushEUIResID();
    // The festival's panels are recognised as a range, so their ids must stay together between
    // these two.
    const int wanted = top >= UIID_SpringFestival && top <= UIID_SpringToken ? kFestivalMusic : AudioFile::Miss_Attack;
    // Music that is already right is left alone, else each call would start it again.
    if (const auto music = AudioManager::Instance().CurrentBGM(); music && music->_id != wanted) {
        AudioManager::Instance().PlayerBGMClip(wanted);
    }
}
