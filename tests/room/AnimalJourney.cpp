/*
 * Takes one animal through the places where a player meets it: the room, the book, a duel and the
 * chests. The type is chosen once for all by the fixture, so the same tests serve whichever animal
 * is being worked on. The first test puts it into the team on the server and then lets it throw,
 * the second buys chests until it turns up.
 */
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "core/player/PlayerUnits.h"
#include "features/room/StrongWays.h"
#include "screens/room/RoomSkip.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "tables/room/UnitTables.h"
#include "tests/journey/Journey.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "util/text/Language.h"

/// The newest animal, or that of the type in ANIMAL. With SHOTS these are pictures of it.
class AnimalJourney : public Journey {
protected:
    // The variable holds the type's number. Without it the last entry of the list counts as the
    // newest, so new animals belong at its end.
    static int Type()
    {
        const char* chosen = std::getenv("ANIMAL");
        return chosen ? NumberOr(chosen) : Animals::Type(std::end(Animals::kAll)[-1].species);
    }
};

TEST_F(AnimalJourney, ItLivesInTheRoomTheBookAndDuels)
{
    StartAsVeteran({ .english = true });
    const auto param = MakePtr<UISkipToMyRoomParam>();
    param->type = TobeStrongType::OnlyCheckInfo;
    param->typeId = Type();
    Open(UIID_MyRoomNew, param);
    Wait(1);
    Shot("animal-room");
    GoHome();
    Open(UIID_Book);
    const std::string name = Util::GetLanguageStr(TableAnimals::Instance()[Type()]->name_id);
    ScrollTo("Entries", name);
    Tap("Entries/" + name);
    Shot("animal-book");

    OnServer([](Player& him) { // it takes the first one's place
        std::string team = him.Text("formation_info_str1");
        constexpr std::string_view kType = R"("TypeID":)";
        // Finds the first type number after "actorList", which skips any boards listed before it.
        const size_t first = team.find(kType, team.find("actorList")) + kType.size();
        if (team.find(ToText(Type()), first) == std::string::npos) {
            // Overwrites as many characters as the new number has, so 10001 becomes 10019 cleanly.
            // This relies on type numbers of equal length. An animal already in the team isn't put
            // in twice.
            him.Set("formation_info_str1", team.replace(first, ToText(Type()).size(), ToText(Type())));
        }
    });
    Restart();
    Open(UIID_StageNew);
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    AwaitTurn();
    GameManager& battle = *GameManager::Instance();
    for (const Ref<Node>& animal : battle.Animals(GameManager::IsLocalLeft())) {
        if (animal->Get<ObjIndex>()->typeID != Type()) { // only it is awake
            // The other animals of the team sleep, so the throw awaited below can only come from
            // this one.
            animal->Get<AnimalATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::睡眠, ._damageCounts = 9 });
        }
    }
    Wait(2);
    Shot("animal-duel");
    // From here on the game plays the turn by itself.
    battle.isTuoGuan = true;
    WaitUntil("its throw", [&] { return battle.GameState() == GameState::StoneFlying; });
    Wait(0.5f);
    Shot("animal-throw");
    EXPECT_EQ(battle.CurrentWeapon()->Get<Weapon>()->Attacker()->GetObjIndex().typeID, Type());
}

TEST_F(AnimalJourney, ItComesOutOfChests)
{
    constexpr int kPatience = 40; // purchases of ten
    StartAsNewcomer();
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kPaidDiamonds, 1000000 } });
        him.Set("grade_id", 31); // the highest that any animal asks for
    });
    Restart();
    // Stops as soon as the animal is owned. If it hasn't come after 40 rounds, the check below
    // fails.
    for (int i = 0; i < kPatience && !PlayerUnits::Instance()._newActorDic.Contains(Type()); ++i) {
        const auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = 3;
        Open(UIID_ShopNew, param);
        Wait(2);
        if (CanTap("FR_ChestUp/BT_Close")) { // the chest has become better
            Tap("FR_ChestUp/BT_Close");
        }
        Tap("FR_ChestPerfab_3");
        Tap("Details/BT_Buy_2");
        WaitFor("UI_ChestGet");
        // Closes the chest's page directly instead of tapping through its cards.
        UIFactory::Instance().PopGamePanel(UIID_ChestGet);
        Wait(2.1f); // until the next chest may be asked for
        GoHome();
    }
    EXPECT_TRUE(PlayerUnits::Instance()._newActorDic.Contains(Type()));
}
