#include "standin/account/NewPlayer.h"

namespace {

constexpr int kPlainBoard = 10010; // the only one that may hang more than once
constexpr int kBoards[] = { kPlainBoard, 10006, 10012 };
constexpr int kBoardPlaces[] = { 16, 7, 14, 3, 11 };

struct Animal {
    int type;
    int place; // in the first formation
    int thirstyIn; // minutes
};
constexpr Animal kAnimals[] = {
    { .type = 10001, .place = 1, .thirstyIn = 20 }, // sheep
    { .type = 10028, .place = 2, .thirstyIn = 45 }, // shiba
    { .type = 10020, .place = 5, .thirstyIn = 0 }, // koala
    { .type = 10019, .place = 8, .thirstyIn = 70 }, // lion
    { .type = 10011, .place = 9, .thirstyIn = 95 }, // turtle
    { .type = 10025, .place = 12, .thirstyIn = 120 }, // piglet
};

ActionParam Unit(int type)
{
    return { { "typeId", type }, { "level", 1 }, { "star", 0 }, { "pieceCount", 0 }, { "honor", "0,0" } };
}

/// They have been at work for a while, so that there is something to collect at once.
ActionParam::List Animals(DateTime now)
{
    constexpr int kAtWork = 10; // minutes
    ActionParam::List animals;
    for (const Animal& animal : kAnimals) {
        ActionParam& unit = animals.emplace_back(Unit(animal.type));
        unit.Set("waterRequestTime", now.AddMinutes(animal.thirstyIn).Ticks());
        unit.Set("earnsSince", now.AddMinutes(-kAtWork).Ticks());
    }
    return animals;
}

ActionParam::List Boards()
{
    ActionParam::List boards;
    std::ranges::transform(kBoards, std::back_inserter(boards), Unit);
    return boards;
}

std::string Formation(int id, std::span<const Animal> animals)
{
    const auto unit = [](int place, int type) {
        return R"({"PosID":)" + ToText(place) + R"(,"TypeID":)" + ToText(type) + R"(,"Level":1,"Star":0})";
    };
    std::vector<std::string> boards, actors;
    for (const int place : kBoardPlaces) {
        boards.push_back(unit(place, kPlainBoard));
    }
    for (const Animal& animal : animals) {
        actors.push_back(unit(animal.place, animal.type));
    }
    return R"({"formationID":)" + ToText(id) + R"(,"boardList":[)" + Text::Join(boards, ",") + R"(],"actorList":[)"
        + Text::Join(actors, ",") + "]}";
}

}

ActionParam NewPlayer(int id)
{
    constexpr int kFirstChest = 5; // minutes until it is open
    const DateTime now = DateTime::UtcNow();
    return {
        // who he is
        { "palyer_id", id },
        { "player_name", Format("玩家{0}", id) },
        { "palyer_icon", "portrait-shiba" },
        { "player_province", "中国,上海" },
        { "sex", 1 },
        { "head_frame_id", 1000 },
        { "registerTime", std::to_string(now.Ticks()) },
        { "RoleCreateTime", now.Ticks() },
        { "level", 1 },
        { "today_level", 1 },
        { "yesterday_level", 1 },
        { "exp", 0 },
        { "grade_id", 1 },

        // what he owns
        { "Children_1", Animals(now) },
        { "boards", Boards() },
        { "money_info", 2'000 },
        { "diamond_info", 300 },
        { "rmbdiamond", 300 },
        { "medal", 500 },
        { "trialTowerCoin", 100 },
        { "achieveCoin", 100 },
        { "GVGGold", 100 },
        { "OwnEquipmentGrid", 50 },
        { "OwnStoneGrid", 50 },
        { "OwnConsumptionGrid", 50 },
        { "OwnMaterialGrid", 50 },
        { "vitCount", 120 },

        // formations
        { "formation_info_str1", Formation(1, kAnimals) },
        { "formation_info_str2", Formation(2, {}) },
        { "formation_info_str3", Formation(3, {}) },
        { "formation_id", 1 },
        { "maxPower", 110 },
        { "formation_unlock_str", "3" },

        // texts that the client takes apart
        { "battle_talk_str", "1" },
        { "newbeeStr", "500;3100" }, // with these steps done the opening is skipped
        { "gift_id_str", "0,0,0" },
        { "vip_level_str", "0,0" },
        { "vip_buy_times_str", "0,0" },
        { "chest_time_data_str", Format("{0},0,0,0", now.AddMinutes(kFirstChest).Ticks()) },
        { "chest_id_data_str", "2001,1002,1003,0" },
        { "shop_random_item_str", "1,2,3" },
        { "shop_buy_times_str", "0,0,0" },
        { "firstPurchaseAwardStateStrNew", "0,0,0" },
        { "everyDayVitState", "0,0,0" },

        { "rest_other_mode_counts", 5 },
        { "stage_AI_IQ", 10 }, // below the first stage's own
        { "IsAllowedChestNotice", 1 },
        { "serverOpenTime", now.AddDays(-10).Ticks() },
    };
}
