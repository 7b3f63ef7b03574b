#pragma once

#include "standin/Player.h"

/// A player's animals and boards: records with the fields of `UnitRecords`, in two lists of the snapshot.
namespace Units {

enum Kind { Board, Animal };

inline constexpr std::string_view kAnimals = "Children_1", kBoards = "boards";
inline constexpr int kPlainBoard = 10010; // the only one that may hang more than once
inline constexpr int kFirstHero = 20000; // such a type takes the place of its plain form
inline constexpr int kBoardPlaces[] = { 16, 7, 14, 3, 11 }; // of a formation

Maybe<ActionParam> Find(Player& player, Kind kind, int type);
/// The unit of this type, or the hero that it has become.
Maybe<ActionParam> FindInEitherForm(Player& player, Kind kind, int type);
/// What a unit's type is before it becomes a hero.
int PlainForm(int type);
/// A new one of level 1, or the one that he has. Nothing is pushed.
ActionParam& Add(Player& player, Kind kind, int type);
void Push(const Player& player, Kind kind, const ActionParam& unit);
/// Makes an owned unit a hero. It keeps its level and all else.
void Evolve(Player& player, Kind kind, ActionParam& unit);

struct Hung {
    int type = 0, level = 0, stars = 0;
};
/// What hangs in the player's formation.
std::vector<Hung> InFormation(const Player& player, Kind kind);
/// The power of his formation without stars, gear and bonuses: what counts until his client has told more.
int BarePower(const Player& player);

}
