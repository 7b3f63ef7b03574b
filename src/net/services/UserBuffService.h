#pragma once

/// Requests about the lasting buffs that some items grant. Each is answered by the whole list.
namespace UserBuffService {

void GetBuffs();
/// Collects the seeds of the fire-seed ticket.
void GetDailySeeds();
/// False, and nothing is sent, for an item that grants no buff.
bool GainBuff(int itemID, int count);

}
