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
/// With what is in the last one of this title and sender, unless he has opened that.
void SendMore(Player& player, Letter letter);
/// What he earned and didn't take, when there is something. The letter names what it is `from`, in a fixed text; the
/// next ones join it until he opens it.
void SendUntaken(Player& player, std::string_view from, const Rewards::Items& untaken);

}
