#pragma once

/// What waits in the events of a few weeks.
namespace LimitedEvents {

/// Of the limited activities, which share a screen.
bool AnyRuns();
bool AnyWaits();
/// Something that he has the coins for.
bool DiceShopTempts();
/// Coins for a summon of limited heroes that he hasn't looked at since the login.
bool HasSummonNews();

}
