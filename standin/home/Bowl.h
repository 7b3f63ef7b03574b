#pragma once

class DataPetFood;
class Player;

/// The row of the player's food bowl: how much faster a meal makes an animal, and for how long.
const DataPetFood& BowlOf(Player& player);
