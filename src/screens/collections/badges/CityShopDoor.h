#pragma once

/// The way from the badges to the city war's shop, which sells crystals.
namespace CityShopDoor {

/// Something there is free, or can be paid with the player's city gold.
bool CanShowGVGShopRedPoint();
/// Leads as far as the player may go: to a guild, to the wait for the season, or into the shop.
void Enter();

}
