#pragma once

/// The animals by their numbers, from which all their ids follow. docs/new-animal.md tells how another one comes in.
enum class Species : int {
    Sheep = 1,
    Cat = 2,
    Hamster = 3,
    Sloth = 4,
    Elephant = 5,
    Fox = 6,
    Penguin = 7,
    Mouse = 8,
    Squirrel = 9,
    Yak = 10,
    Turtle = 11,
    Wolf = 12,
    Chinchilla = 13,
    Hippo = 14,
    Giraffe = 15,
    Goat = 16,
    Rabbit = 17,
    Gorilla = 18,
    Lion = 19,
    Koala = 20,
    Snake = 21,
    Boar = 22,
    Panda = 23,
    Bear = 24,
    Piglet = 25,
    Dragon = 26,
    Tiger = 27,
    Shiba = 28,
    Cow = 29,
    Lamb = 30,
};

namespace Animals {

/// What the code has to know of each animal beside its rows in the tables.
struct Row {
    Species species;
    int armAngle, armAngleInShop; // degrees; the first in duels
};

inline constexpr Row kAll[] = {
    { Species::Sheep, 0, 30 },
    { Species::Cat, 0, 35 },
    { Species::Hamster, 25, 75 },
    { Species::Sloth, 25, 75 },
    { Species::Elephant, 25, 75 },
    { Species::Fox, 25, 90 },
    { Species::Penguin, 10, 75 },
    { Species::Mouse, 0, 30 },
    { Species::Squirrel, 10, 90 },
    { Species::Yak, 45, 75 },
    { Species::Turtle, -35, 35 },
    { Species::Wolf, 45, 75 },
    { Species::Chinchilla, 0, 35 },
    { Species::Hippo, 0, 35 },
    { Species::Giraffe, -80, 90 },
    { Species::Goat, 0, 35 },
    { Species::Rabbit, 0, 35 },
    { Species::Gorilla, 45, 90 },
    { Species::Lion, 0, 90 },
    { Species::Koala, 45, 75 },
    { Species::Snake, 45, 90 },
    { Species::Boar, 0, 35 },
    { Species::Panda, 0, 35 },
    { Species::Bear, 35, 90 },
    { Species::Piglet, 0, 35 },
    { Species::Dragon, 0, 35 },
    { Species::Tiger, 45, 75 },
    { Species::Shiba, 45, 75 },
    { Species::Cow, 45, 90 },
    { Species::Lamb, 0, 35 },
};

/// The id of its row in the table of animals, in formations and on the wire.
constexpr int Type(Species species) { return 10000 + static_cast<int>(species); }
constexpr int HeroType(Species species) { return 20000 + static_cast<int>(species); }

/// The items that bring the animal, and a piece of it.
constexpr int Item(Species species) { return 30000 + static_cast<int>(species); }
constexpr int PieceItem(Species species) { return 50000 + static_cast<int>(species); }

/// The animal of a type, whichever its form.
constexpr Species Of(int type) { return static_cast<Species>(type % 10000); }

}
