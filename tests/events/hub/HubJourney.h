#pragma once

#include "core/player/PlayerData.h"
#include "standin/Player.h"
#include "standin/events/funds/FundBook.h"
#include "tests/journey/Journey.h"

/// A veteran in the hub of events.
class HubJourney : public Journey {
protected:
    static PlayerData& Me() { return PlayerData::Instance(); }

    /// A veteran who has taken nothing of the funds yet.
    void StartBeforeTheFunds()
    {
        StartAsVeteran();
        OnServer([](Player& him) { him.State<FundBooks>() = {}; });
        Restart();
    }
    /// A new visit, on the tab with that caption.
    void Visit(std::string_view tab)
    {
        GoHome();
        Open(UIID_Event);
        Wait(1);
        Tap(std::string("FR_Events/").append(tab));
    }
    void PassDays(int days) { MoveClock(TimeSpan::FromSeconds(days * 86400.0)); }
    /// Closes what shows the rewards.
    void Collect()
    {
        const auto shows = [this] { return Shows("UI_Get") || Shows("UI_GetActive"); };
        WaitUntil("the rewards", shows);
        WaitUntil("the rewards' end", [&] {
            TapAt({ -630, -350 });
            Wait(0.5f);
            return !shows();
        });
    }
    void Pay(const Where& button)
    {
        Tap(button);
        Tap("BT_Pay");
        Wait(1);
    }
};
