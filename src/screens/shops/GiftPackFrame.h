#pragma once

#include "base/DateTime.h"
#include "screens/tips/TipFrame.h"

struct Giftpack;

/// The offer of a gift pack, with the time that is left for it.
class GiftPackFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_GiftPerfab";

    /// Every second, unless one shows: the next of those that wait, the last first.
    static void Tick();
    /// One of the player's packs; at most once a login and once a day, and not on a day that he has dismissed.
    static void Offer(int index);

private:
    void Open(const Giftpack& pack, int index);

    DateTime giftPackRestTime;
};
