#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <array>
#include <string>
#include <vector>

class DataCreatAIFormation_DongWu;
class DataCreatAIFormation_GunSheng;
class DataCreatAIFormation_LiuPai;
struct FormationData;

/// A tool for designers: it draws formations for the computer from three tables and appends them, one line of JSON
/// each, to "Res.txt" in the data folder.
class CreateAIFormation {
public:
    /// All that `dic` asks for; when it is empty, the whole range of scores.
    void doooo();
    /// False, with a log line, when the tables allow no formation or the file can't be written.
    static bool Create(int formationID, int score);
    static std::string Path();

    static std::vector<const DataCreatAIFormation_LiuPai*> GetAllAllowedLiuPaiList(int score);
    /// `type`: the category, 0 to 3.
    static std::vector<const DataCreatAIFormation_DongWu*> GetAllowedAniList(int score, int type);
    static std::vector<const DataCreatAIFormation_GunSheng*> GetAllowedBoardList(int score);

    Dict<int, std::array<int, 3>> dic; // score → how many of each layout

private:
    static bool PlaceAnimals(FormationData& formation, int score);
    static void PlaceBoards(FormationData& formation, int score);
};
