/*
 * Builds the named values with which a new player starts: identity, possessions, formation
 * settings and the packed texts. `Units` turns each table of type ids into a list of records, and
 * `NewPlayer` places those lists among the plain values.
 */
#include "standin/NewPlayer.h"

namespace {

constexpr int kAnimals[] = { 10001, 10011, 10020, 10028 };
constexpr int kBoards[] = { 10010, 10006, 10012 };

// Gives one record for each type, in the order of the table, all with the same starting values;
// four animals make four records.
ActionParam::List Units(std::span<const int> types)
{
    ActionParam::List units;
    for (const int type : types) {
        units.push_back({ { "typeId", type }, { "level", 1 }, { "star", 1 }, { "pieceCount", 20 }, { "equips", "" },
            { "honor", "0,0" }, { "missions", "" } });
    }
    return units;
}

}

ActionParam NewPlayer(int id)
{
    // Taken once, so that `registerTime` and `RoleCreateTime` name the same moment.
    const int64_t now = DateTime::UtcNow().Ticks();
    // Names are lookup keys and must keep their spelling: `Player::Icon` asks for "palyer_icon".
    // The kind of a value matters too, since `Player::Text` accepts only a string while
    // `Player::Number` converts; `RoleCreateTime` is a number because `Player::DayOfLife` counts
    // from it.
    return {
        // who he is
        { "palyer_id", id },
        { "player_name", Format("玩家{0}", id) },
        { "palyer_icon", "1" },
        { "player_province", "中国,上海" },
        { "sex", 1 },
        { "head_frame_id", 1000 },
        { "registerTime", std::to_string(now) },
        { "RoleCreateTime", now },
        { "level", 12 },
        { "today_level", 12 },
        { "yesterday_level", 12 },
        { "exp", 0 },
        { "grade_id", 1 },

        // what he owns
        { "Children_1", Units(kAnimals) },
        { "boards", Units(kBoards) },
        { "money_info", 200'000 },
        { "diamond_info", 3'000 },
        { "medal", 500 },
        { "trialTowerCoin", 100 },
        { "achieveCoin", 100 },
        { "GVGGold", 100 },
        { "OwnEquipmentGrid", 50 },
        { "OwnStoneGrid", 50 },
        { "OwnConsumptionGrid", 50 },
        { "OwnMaterialGrid", 50 },
        { "vitCount", 120 },

        // formations: the client makes the first ones and sends them back
        { "formation_id", 1 },
        { "maxPower", 110 },
        { "formation_unlock_str", "3" },

        // texts that the client takes apart
        { "battle_talk_str", "1" },
        { "newbeeStr", "500;3100" }, // with these steps done the opening is skipped
        { "gift_id_str", "0,0,0" },
        { "vip_level_str", "0,0" },
        { "vip_buy_times_str", "0,0" },
        { "chest_time_data_str", "0,0,0,0" },
        { "chest_id_data_str", "0,0,0,0" },
        { "shop_random_item_str", "1,2,3" },
        { "shop_buy_times_str", "0,0,0" },
        { "firstPurchaseAwardStateStrNew", "0,0,0" },
        { "everyDayVitState", "0,0,0" },

        { "rest_other_mode_counts", 5 },
        { "stage_AI_IQ", 50 },
        { "IsAllowedChestNotice", 1 },
        { "serverOpenTime", DateTime::UtcNow().AddDays(-10).Ticks() },
    };
}
