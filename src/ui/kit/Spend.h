#pragma once

#include "ui/kit/Price.h"

namespace Kit {

/// Runs `pay` when the player can pay. Before diamonds go he is asked, with words of one's own or plain ones, until he
/// ticks that he needn't be today. Where he has just chosen how many to buy, that was the question: ask only `CanPay`.
/// False while he hasn't paid.
bool Spend(Price price, Callback<> pay, std::string question = {});

}
