#pragma once

#include "standin/Rewards.h"

/// The post: `Mail::Send(player, { .title = "赛季奖励", .items = { { Rewards::kGold, 500 } } })`.
namespace Mail {

/// In Chinese: each line that stands in content/languages/fixed shows in the reader's language. A number gets a line of
/// its own.
struct Letter {
    std::string title {};
    std::string text {};
    std::string from = "云邮局";
    Rewards::Items items {};
};

/// He gets it at once when he is online. Nothing is kept for an invented player.
void Send(Player& player, const Letter& letter);
/// The same, but what a letter of the same words brings that he hasn't opened yet comes in one with this.
void Add(Player& player, const Letter& letter);

}
