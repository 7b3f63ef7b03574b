/*
 * Holds what the battle displays have in common, namely finding nodes, taking clicks and dropping
 * event listeners, and puts one of each display on the screen's node.
 */
#include "screens/battle/displays/BattleDisplay.h"

#include "screens/battle/displays/BalloonIcons.h"
#include "screens/battle/displays/BeastPanels.h"
#include "screens/battle/displays/BossBar.h"
#include "screens/battle/displays/ModeIcons.h"
#include "screens/battle/displays/NightSpotlight.h"
#include "screens/battle/displays/PiggyCoins.h"
#include "screens/battle/displays/StageTipsBook.h"
#include "screens/battle/displays/TowerFloorChange.h"
#include "screens/battle/displays/TreasureShow.h"
#include "screens/battle/talk/BattleTalk.h"
#include "screens/battle/talk/BotTalk.h"
#include "screens/battle/talk/FriendStrips.h"
#include "ui/framework/UIHelp.h"

// The list is emptied before anything is unregistered, so a second Close does nothing and the next
// Open starts with no old entries. An override has to call this one, or its listeners outlive the
// closing.
void BattleDisplay::Close()
{
    for (const auto& [id, listener] : std::exchange(_listeners, {})) {
        EventManager::Instance().UnregisterEvent(id, listener);
    }
}

Node& BattleDisplay::Child(std::string_view path) const { return *UIHelp::GetChild(GetNode(), path); }

void BattleDisplay::Click(Node& node, Callback<> action)
{
    // The empty path registers the click on the node itself. The wrapper drops the clicked node,
    // so an action that needs it must capture it.
    UIHelp::RegEvent(node, "", { this, [action](Node&) { action(); } });
}

// A display missing from this list is never opened. Call it once per screen, since each call adds
// a further set.
void AddBattleDisplays(Node& screen)
{
    screen.Add<BalloonIcons>();
    screen.Add<BattleTalk>();
    screen.Add<BeastPanels>();
    screen.Add<BossBar>();
    screen.Add<BotTalk>();
    screen.Add<FriendStrips>();
    screen.Add<ModeIcons>();
    screen.Add<NightSpotlight>();
    screen.Add<PiggyCoins>();
    screen.Add<StageTipsBook>();
    screen.Add<TowerFloorChange>();
    screen.Add<TreasureShow>();
}
