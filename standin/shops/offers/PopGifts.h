#pragma once

class Player;

/// Puts a row of the pop-up gifts on offer, if his level fits and it isn't already.
void OfferPopGift(Player& player, int rowId);
