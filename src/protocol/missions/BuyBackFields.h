#pragma once

#include "net/Wire.h"

/// The end of the message that tells what can be bought back has no counts of its own: it holds `Earlier` once for each
/// activity, and then `Logs` once for each.
struct BuyBackFields : Wire {
    static constexpr Field Time[] = { { "time", UnixTime } };
    static constexpr Field Dated[] = { { "Value", Int32 }, { "RecordTime", UnixTime } };
    static constexpr Field Earlier[] = { { "times", PlainList, Time } }; // purchases with diamonds
    static constexpr Field Logs[]
        = { { "YesterDayLogInfoList", PlainList, Dated }, { "ToDayLogInfoList", PlainList, Dated } };
};
