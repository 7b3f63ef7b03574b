#pragma once

#include "ui/kit/Price.h"

namespace Kit {

/// Runs `pay` when the player can pay. Before diamonds go he is asked, with words of one's own or plain ones, until he
/// ticks that he needn't be today. False while he hasn't paid.
bool Spend(Price price, Callback<> pay, std::string question = {});
/// Where the button doesn't show the price: only the question tells it, so that it comes whatever he has ticked.
void AskPrice(Price price, Callback<> pay, std::string_view question);
/// For windows in which the player chooses how many to buy: that was the question, unless several together take much of
/// what he has. Then he is asked, whatever he has ticked. `pay` is the one to tell him when he can't pay.
void SpendOnMany(int count, Price total, Callback<> pay, std::string question = {});

}
