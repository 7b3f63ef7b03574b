/*
 * Gives callers the animal, face, board and board shape tables, each as the one reader that
 * Singleton holds for it.
 */
#include "tables/UnitTables.h"
#include "core/Manager.h"

TableAnimals& TableAnimals::Instance() { return Singleton<TableAnimals>::Instance(); }

TableBoardShape& TableBoardShape::Instance() { return Singleton<TableBoardShape>::Instance(); }

TableBoards& TableBoards::Instance() { return Singleton<TableBoards>::Instance(); }

TableAnimalFace& TableAnimalFace::Instance() { return Singleton<TableAnimalFace>::Instance(); }
