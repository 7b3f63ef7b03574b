/*
 * Turns the target named in a tutorial row into a node on the display. Resolve rewrites words and
 * typed prefixes into plain paths, with a second path where a pop-up may show either of two
 * buttons. Find then walks such a path name by name below a given root, and FindTouchable narrows
 * the result to a node with a touch area. The words read nodes stored in NewbeeGuide, so the
 * outcome depends on what is stored there at the time of the call.
 */
#include "screens/tutorial/guide/GuidePaths.h"

#include "base/Text.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Interface.h"
#include "tables/missions/TutorialTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/widgets/FormationSlots.h"

namespace {

constexpr std::string_view kUpgradeButton = "/tempInfoObj/FR_Buttons_Obj/BT_Upgrade";
constexpr std::string_view kInfoButton = "/tempInfoObj/FR_Buttons_Obj/BT_Info";
constexpr std::string_view kStoneButton = "/FR_Buttons/BT_Info";

// Links a word to the NewbeeGuide member that holds its node; the suffix leads from that node to a
// button below it.
struct PathWord {
    std::string_view word;
    Ref<Node> NewbeeGuide::* node;
    std::string_view suffix {};
};

constexpr PathWord kPathWords[] = {
    { "animal_can_wear_1", &NewbeeGuide::animalCanWearAnEquip },
    { "animal_can_wear_2", &NewbeeGuide::animalCanWearAnEquip, kUpgradeButton },
    { "animal_weared_1", &NewbeeGuide::animalWearedEquip },
    { "animal_weared_2", &NewbeeGuide::animalWearedEquip, kUpgradeButton },
    { "animal_badge_1", &NewbeeGuide::animalBadge },
    { "animal_badge_2", &NewbeeGuide::animalBadge, kUpgradeButton },
    { "unit_soul_1", &NewbeeGuide::unitCanSoul },
    { "unit_soul_2", &NewbeeGuide::unitCanSoul, kUpgradeButton },
    { "beast_select_1", &NewbeeGuide::beastSelect },
    { "gvg_select_1", &NewbeeGuide::gvgMapSelect_1 },
    { "gvg_select_2", &NewbeeGuide::gvgMapSelect_2 },
    { "animal_can_level_1", &NewbeeGuide::animalCanLevelUp },
    { "animal_can_level_2", &NewbeeGuide::animalCanLevelUp, kUpgradeButton },
    { "magicStone_level_1", &NewbeeGuide::magicStoneCanLevelWear },
    { "magicStone_level_2", &NewbeeGuide::magicStoneCanLevelWear, kStoneButton },
    { "magicStone_level_3", &NewbeeGuide::magicStoneCanLevelList },
    { "magicStone_level_4", &NewbeeGuide::magicStoneCanLevelList, kStoneButton },
    { "animal_can_change_1", &NewbeeGuide::animalCanChange },
    { "animal_can_change_2", &NewbeeGuide::animalCanChange, kUpgradeButton },
    { "animal_can_formation", &NewbeeGuide::animalCanFormation },
    { "can_wear_in_position", &NewbeeGuide::equipCanWearInPosition },
    { "equip_can_wear", &NewbeeGuide::equipCanWear, "/BT_Choose" },
    { "equip_can_upgrade_1", &NewbeeGuide::animalCanUpgradeEquip },
    { "equip_can_upgrade_2", &NewbeeGuide::animalCanUpgradeEquip, kUpgradeButton },
    { "equip_can_upgrade_3", &NewbeeGuide::animalCanUpgradeItem },
    { "equip_can_xilian_1", &NewbeeGuide::animalCanXilianEquip },
    { "equip_can_xilian_2", &NewbeeGuide::animalCanXilianEquip, kUpgradeButton },
    { "treasure_map", &NewbeeGuide::treasureMap },
    { "packViewCost", &NewbeeGuide::packViewCost },
};

// Cuts the root's name and the slash after it, as Find starts below the root. The node must lie
// below the root: for the root itself the start would be past the end of the string, and substr
// would throw.
std::string PathBelowRoot(const Node& node) { return node.Path().substr(Interface::Root().Name().size() + 1); }

/// A slot's pop-up has one of two buttons.
GuidePaths::Resolved WithBackup(const std::string& path)
{
    // "A/tempInfoObj/FR_Buttons_Obj/BT_Upgrade" gets the backup
    // "A/tempInfoObj/FR_Buttons_Obj/BT_Info". Paths with another ending get an empty backup.
    const bool popUp = path.ends_with(kUpgradeButton);
    return { path, popUp ? path.substr(0, path.size() - kUpgradeButton.size()) + std::string(kInfoButton) : "" };
}

/// The step after it points at the button of that slot's pop-up.
std::optional<GuidePaths::Resolved> SlotOfAnimal(const DataNewbee2& step, int type)
{
    // The first slot that has the type and an "SP_Animal" name wins; later ones are not looked at.
    for (const Ref<CanReplacedObj>& slot : Interface::Root().AllBelow<CanReplacedObj>(false)) {
        if (slot->info.typeID == type && slot->GetNode().Name().starts_with("SP_Animal")) {
            const std::string path = PathBelowRoot(slot->GetNode());
            if (const auto next = TableNewbee2::Instance().GetData(step.stepIndex + 1)) {
                // This changes the next row in the table itself. When that step comes, Resolve
                // finds a plain path there and adds the BT_Info backup, so both steps stay on the
                // same slot.
                next->SetButtonPath(path + std::string(kUpgradeButton));
            }
            return WithBackup(path);
        }
    }
    return std::nullopt;
}

/// A screen's name may begin with folders, and that of an overlay's frame ends in "(Clone)".
std::string_view PlainName(std::string_view name)
{
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    // "Tips/FR_Box(Clone)" becomes "FR_Box".
    const std::string_view last = name.substr(name.rfind('/') + 1);
    return last.substr(0, last.find("(Clone)"));
}

Maybe<Node> NearestNamed(const Node& root, std::string_view name, bool withHidden)
{
    // Breadth first, so a shallow match beats a deeper one. The queue grows while it is walked,
    // hence indices instead of iterators. The root itself is not compared.
    std::vector<const Node*> queue { &root };
    for (size_t next = 0; next < queue.size(); ++next) {
        for (size_t i = 0; i < queue[next]->ChildCount(); ++i) {
            Node& child = *queue[next]->Child(i);
            if (!withHidden && !child.Active()) {
                // Skipping a hidden child also skips everything below it, as it doesn't enter the
                // queue.
                continue;
            }
            if (PlainName(child.Name()) == PlainName(name)) {
                return child;
            }
            queue.push_back(&child);
        }
    }
    return nullptr;
}

}

std::optional<GuidePaths::Resolved> GuidePaths::Resolve(const DataNewbee2& step)
{
    const std::string& path = step.buttonPath();
    // Words must match the whole path. "unit_soul_2" gives the path of the unitCanSoul node plus
    // the upgrade button, with the info button as backup.
    if (const PathWord* word = std::ranges::find(kPathWords, path, &PathWord::word); word != std::end(kPathWords)) {
        const Ref<Node>& node = NewbeeGuide::Instance().*word->node;
        return node ? std::optional(WithBackup(PathBelowRoot(*node) + std::string(word->suffix))) : std::nullopt;
    }
    // In "animaltype_unequiped:12" this is "12", which leads to "UI_MyRoomNew/grid_unLock/12".
    // Without a colon it is the whole path, and then none of the prefixes below match.
    const std::string type = path.substr(path.find(':') + 1);
    if (path.starts_with("animaltype_unequiped:") || path.starts_with("boardtype_unequiped:")) {
        return WithBackup("UI_MyRoomNew/grid_unLock/" + type);
    }
    return path.starts_with("animaltype_equiped:") ? SlotOfAnimal(step, NumberOr(type)) : WithBackup(path);
}

Maybe<Node> GuidePaths::Find(const Node& root, std::string_view path, bool withHidden)
{
    Maybe<Node> found;
    // Each name is sought below the node found for the one before, at whatever depth, which is why
    // steps between can be left out. There is no way back: if the nearest first node lacks the
    // second name, a farther one isn't tried.
    for (const std::string_view name : Text::SplitViews(path, '/')) {
        if (name.empty()) {
            continue; // a node without a name
        }
        found = NearestNamed(found ? *found : root, name, withHidden);
        // Stopping here matters: with found null, the next name would be sought from the root
        // again and could hit an unrelated node.
        if (!found) {
            break;
        }
    }
    return found;
}

Maybe<Node> GuidePaths::FindTouchable(std::string_view path)
{
    const Maybe<Node> node = Find(Interface::Root(), path);
    const Maybe<TouchArea> area = node ? node->GetBelow<TouchArea>(false) : nullptr;
    return area ? Maybe<Node>(area->GetNode()) : nullptr;
}
