#include "families/PlanAnswers.h"
#include "base/Json.h"
#include "standin/Answers.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "util/text/ServerText.h"

#include <nlohmann/json.hpp>

namespace {

using WornByUnit = Dict<int, std::vector<int>>;

/// "type;uid,uid&type;". Refuses a unit or a piece that he doesn't have, and a piece that is named twice.
WornByUnit ReadWearers(Player& player, Units::Kind kind, const std::string& text, std::set<int>& named)
{
    constexpr size_t kParts = 4;
    WornByUnit wearers;
    for (const std::string_view entry : Text::SplitViews(text, '&')) {
        if (const size_t split = entry.find(';'); split != std::string_view::npos) {
            const int type = NumberOr(entry.substr(0, split));
            const std::vector<int> uids = ServerText::Numbers(entry.substr(split + 1));
            Require(Units::Find(player, kind, type) && uids.size() <= kParts);
            for (const int uid : uids) {
                Require(named.insert(Gear::Get(player, uid).uid).second);
            }
            if (!uids.empty()) {
                wearers.Set(type, uids);
            }
        }
    }
    return wearers;
}

/// Whoever wore one of the `named` pieces before loses it. What nobody else takes stays on, so that a team that hangs
/// up again finds it there.
void Redress(Player& player, Units::Kind kind, const WornByUnit& wearers, const std::set<int>& named)
{
    for (ActionParam& unit : player.Records(kind == Units::Animal ? Units::kAnimals : Units::kBoards)) {
        const int type = NumberOf(unit, "typeId");
        const std::vector<int> before = ServerText::Numbers(unit.Get<std::string>("equips"));
        std::vector<int> kept = before;
        std::erase_if(kept, [&](int uid) { return named.contains(uid); });
        if (const std::vector<int> after = wearers.Get(type, kept); after != before) {
            unit.Set("equips", ServerText::Joined(after));
            Units::Push(player, kind, unit);
        }
    }
}

ActionParam HandEquipmentOver(Call& call)
{
    Player& player = call.Who();
    std::set<int> named;
    const WornByUnit animals = ReadWearers(player, Units::Animal, call.Text("newActorStr"), named);
    const WornByUnit boards = ReadWearers(player, Units::Board, call.Text("newBoardStr"), named);
    Redress(player, Units::Animal, animals, named);
    Redress(player, Units::Board, boards, named);
    return {};
}

/// Plans are unlocked one after the other. A new one begins as a copy of the first, in its own layout.
ActionParam UnlockPlan(Call& call)
{
    constexpr int kPlans = 3;
    Player& player = call.Who();
    const int count = NumberOr(player.Text("formation_unlock_str"), 1) + 1;
    Require(call.Int("id") >= count && count <= kPlans);
    auto plan = ReadJson<nlohmann::json>(player.Text("formation_info_str1"));
    plan["formationID"] = count;
    player.Set(Format("formation_info_str{0}", count), plan.dump());
    player.Set("formation_unlock_str", ToText(count));
    return { { "formation_unlock_str", ToText(count) } };
}

}

void AddPlanAnswers(Answers& answers)
{
    answers.Add(2029, UnlockPlan);
    answers.Add(2686, HandEquipmentOver);
}
