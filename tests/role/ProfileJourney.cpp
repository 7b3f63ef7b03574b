#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "engine/input/Input.h"
#include "features/BeastInfo.h"
#include "features/collections/BeastManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/FriendRequests.h"
#include "screens/role/UI_PlayerInformation.h"
#include "screens/role/profile/ProfileCollections.h"
#include "screens/role/profile/ProfileFormation.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/unit/UnitStats.h"
#include "standin/Realm.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Players.h"
#include "util/room/AttributeDefines.h"
#include "util/room/FormationJson.h"

namespace {

// The server test at the end also counts upwards from this ID.
constexpr int kStrongest = 501;

class ProfileJourney : public Journey {
protected:
    // Waits for the page to appear and then two seconds more, so that callers can read or tap it
    // at once.
    void OpenProfile(int id)
    {
        Kit::OpenProfile(id);
        WaitFor("ProfileMainPage");
        Wait(2);
    }

    /// The present team's equipment, by who wears it.
    static std::map<int, std::set<int>> Worn()
    {
        // Units without equipment get no entry, so the size of the map is the number of units that
        // wear something.
        std::map<int, std::set<int>> worn;
        for (const RoomUnit& unit : RoomPlan::Units()) {
            for (const Ptr<GoodData>& piece : *unit.Current().Owned()->equipList) {
                // Animals and boards can share a type number, so boards are kept under the
                // negative one: animal 10001 is 10001 here, board 10001 is -10001.
                worn[unit.isAnimal ? unit.typeId : -unit.typeId].insert(piece->uid);
            }
        }
        return worn;
    }

    // The box has to be closed here, since the tests go on tapping the page beneath it. Its name
    // decides which button does that.
    void Look(const std::string& what, const std::string& box, const std::string& shot)
    {
        Tap(what);
        Wait(0.5f);
        Shot(shot);
        Tap(box + (box == "FR_PowerView" ? "/BT_Close" : "/BT_Quit"));
    }
};

TEST_F(ProfileJourney, ClothesAndTitleShowOnTheOwnProfile)
{
    StartAsVeteran();
    Open(UIID_Role);
    Tap("BT_Dress");
    Tap("巫师帽");
    Tap("SP_CanUnlock");
    Wait(3);
    Tap("SP_Enable");
    EXPECT_TRUE(Shows("SP_HaveEnable") && !Shows("SP_Enable"));
    Shot("clothes");
    Tap("BT_Title");
    Tap("达到40级/BT_Wear");
    Tap("BT_Back");

    // The clothes and the title were put on in the role screen, so the profile has to pick up
    // changes made elsewhere.
    OpenProfile(PlayerProfile::Instance().ID);
    EXPECT_TRUE(Shows("ProfileMainPage/heroine_wizard"));
    EXPECT_EQ(Read("ProfileMainPage/SP_Title"), "老练的爪子");
    EXPECT_EQ(Read("LB_Count"), "3/5");
    EXPECT_EQ(Read("part_1/FR_Power/LB_Num"), ToText(PlayerPower::Instance().GetPlayerPower()));
    Shot("profile-own");
    Look("BT_ClouthDetail", "ProfileClothes", "profile-clothes");
    Tap("SP_Sex");
    EXPECT_TRUE(Shows("ProfileMainPage/hero_wizard"));
}

TEST_F(ProfileJourney, HeadFrameAndNameChangeWhenTheServerAgrees)
{
    StartAsVeteran();
    OpenProfile(PlayerProfile::Instance().ID);
    Tap("BT_Change");
    Shot("profile-heads");
    Tap("Icons/grid/[1]");
    EXPECT_EQ(PlayerProfile::Instance().Icon, "portrait-cat");
    // Switching the sex must not replace a head that was picked by hand.
    Tap("SP_Sex");
    EXPECT_EQ(PlayerProfile::Instance().Icon, "portrait-cat") << "he has chosen it";
    Tap("BT_Change");
    Tap("绿叶框");

    const std::string oldName = PlayerProfile::Instance().Name;
    // The old name is checked at the start of both rounds. In the second round this shows that the
    // refused name has left it unchanged.
    for (const char* name : { "JollyCloud", "Newname" }) { // somebody has the first
        EXPECT_EQ(Read("FR_Info/LB_Name"), oldName);
        Type("BT_Rename", name);
        Press(Input::Key::Enter);
        Tap("确定");
    }
    EXPECT_EQ(Read("FR_Info/LB_Name"), "Newname");

    // After a restart the head and the frame can't come from what the pages had in memory.
    Restart();
    EXPECT_EQ(PlayerProfile::Instance().Icon, "portrait-cat");
    EXPECT_EQ(PlayerProfile::Instance().Headframe_ID(), 1002);
    Wait(2);
    Shot("profile-home");
}

TEST_F(ProfileJourney, AnotherPlayerIsLookedAtAndHisFormationCopied)
{
    StartAsVeteran();
    PlayerPower::Instance().GetPlayerPower();
    // Taken as text before the other profile is opened and compared after all its pages were
    // visited: looking at somebody's team must not alter one's own.
    const std::string own = Util::GetFormationToJson(*PlayerUnits::Instance().GetCurrentPlayerFormation());
    const auto worn = Worn();
    ASSERT_FALSE(worn.empty());
    OnServer([](Player& him) { // but for one they have the same animals, at other places
        Player& model = *him.realm.Find(kStrongest);
        const FormationData& plan = *PlayerUnits::Instance().GetCurrentPlayerFormation();
        const Ptr<FormationData> team = Util::GetJosnToFormationData(model.Formation());
        // Shifts the own types by one place. With own animals A, B, C the model gets X, A, B,
        // where X is the type it already had in the first place. Copying therefore needs one
        // animal from outside the team, and the others have to move. Each place of the model must
        // exist in the own formation too.
        for (int former = 0; const auto& [place, animal] : team->actorsDic) {
            const int next = plan.actorsDic.Get(place)->typeId;
            animal->typeId = former > 0 ? former : animal->typeId;
            former = next;
        }
        // The text is written back before the profile is opened, because the edited team is only a
        // parsed copy of the record.
        model.Set("formation_info_str1", Util::GetFormationToJson(*team));
    });
    OpenProfile(kStrongest);
    Shot("profile-other");
    Tap("Sections/grid/[0]/Grid/[0]");
    for (const char* tab : { "BT_Value", "BT_Equip", "BT_Runes" }) {
        Tap(std::string("ProfileUnit/") + tab);
        Shot(std::string("profile-unit-") + tab);
    }
    EXPECT_EQ(Count("FR_Badge"), 4);
    Tap("ProfileUnit/BT_Quit");
    Tap("Sections/grid/[1]/Grid/[0]");
    // A board has hit points but neither a damage line nor the tab for runes that animals have.
    EXPECT_TRUE(Shows("FR_Rope_HP"));
    EXPECT_FALSE(Shows("FR_Rope_Damage") || Shows("BT_Runes"));
    Shot("profile-board");
    Tap("ProfileUnit/BT_Quit");
    for (const char* section : { "2", "3", "4" }) {
        Look(std::string("Sections/grid/[") + section + "]/Grid/[0]", "ProfileDetail",
            std::string("profile-detail-") + section);
    }
    Look("图鉴/BT_More", "FR_PowerView", "profile-books");
    Look("FR_Books", "Book_Tips", "profile-book-tip");
    Shot("profile-end");
    Tap("BT_All");
    EXPECT_GT(Count("Weapon_Page/FR_Treasure"), 6);
    Shot("profile-treasures");
    EXPECT_TRUE(Says("Lv.6"));
    Tap("Treasures/grid/[6]");
    EXPECT_FALSE(Shows("ProfileDetail")) << "here a finger brings the item's tip";
    Tap("Weapon_Page/BT_Quit");
    Tap("BT_History");
    Shot("profile-history");
    EXPECT_EQ(Util::GetFormationToJson(*PlayerUnits::Instance().GetCurrentPlayerFormation()), own);

    Tap("BT_Value");
    Tap("阵容/BT_More");
    Shot("profile-tree");
    Tap("BT_Copy");
    Shot("profile-copy");
    // The first try is refused by the server, so the page with the slots must stay open. The same
    // slot is then tapped again with the server answering.
    Refuse(2686);
    Tap("Slots/[1]/BT_Choose");
    EXPECT_TRUE(Shows("Copy_Page"));
    AnswerAgain();
    Tap("Slots/[1]/BT_Choose");
    Wait(1);
    const auto wears = [](const auto& place) { return !place.value->equipList->empty(); };
    // The server's record is read and not the client's formation, so the equipment must have been
    // sent along with the copied animals.
    OnServer([&](Player& him) { // as others see him
        const Ptr<FormationData> team = Util::GetJosnToFormationData(him.Formation());
        EXPECT_TRUE(wears(*team->actorsDic.begin()));
        // The copied team must have as many wearing animals as there were wearers before, though
        // some of the animals have changed places.
        EXPECT_EQ(std::ranges::count_if(team->actorsDic, wears), std::ssize(worn));
    });

    Restart();
    Ptr<FormationData> model;
    OnServer([&](Player& him) { model = Util::GetJosnToFormationData(him.realm.Find(kStrongest)->Formation()); });
    // Held by value, because the current formation becomes another one as soon as the first team
    // is chosen below.
    const FormationData copy = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    Open(UIID_MyRoomNew);
    Tap("FR_ChangeFormat/1");
    Wait(1);
    EXPECT_EQ(Worn(), worn) << "the former team finds its equipment again";
    // Slots are counted from 0 and formations from 1, so the tapped slot 1 is formation 2.
    EXPECT_EQ(copy.formationID, 2);
    for (const auto& [place, animal] : model->actorsDic) {
        EXPECT_EQ(copy.actorsDic.Get(place)->typeId, animal->typeId);
        // The types are compared with the model's, the level with a fixed 30 and not with the
        // level that the model's animal has.
        EXPECT_EQ(copy.actorsDic.Get(place)->level, 30);
    }
    model->boardsDic.Clear();
    // A model without any boards must still give a formation with all five.
    EXPECT_EQ(ProfileFormation::Copied(copy, *model).boardsDic.Size(), 5u);
}

TEST_F(ProfileJourney, GuildSkillsCountForAUnitsFigures)
{
    StartAsVeteran();
    OpenProfile(PlayerProfile::Instance().ID);
    // Opens the first unit, reads its hit points and closes it again, so that it can be called
    // before and after the change.
    const auto life = [this] {
        Tap("Sections/grid/[0]/Grid/[0]");
        const int shown = NumberOr(Read("FR_Animal_HP/LB_Value"));
        Tap("ProfileUnit/BT_Quit");
        return shown;
    };
    const int plain = life();
    PlayerUnits::Instance().GetCurrentPlayerFormation()->guildSkillAttributeDic.Set(AttributeDefines::AnimalBody, 1000);
    // Only a lower bound is asked for: with a plain figure of 500, 590 or more will do.
    EXPECT_GE(life(), plain + 90);
}

TEST_F(ProfileJourney, AnOwnUnitHasTheFiguresOfTheRoom)
{
    using namespace AttributeDefines;
    StartAsVeteran();
    FormationData& formation = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    // Keeps its own hold on the animal, since the dictionary it comes from is replaced two lines
    // below.
    const auto animal = (*formation.actorsDic.begin()).value;
    const RoomUnit unit { animal->typeId };
    // With a single animal in the team, the first entry of the profile's grid is surely the one
    // whose damage is calculated here.
    formation.actorsDic = { { 1, animal } };
    // Calculates anew at each call, so it follows the bonuses that are added in between.
    const auto damage = [&] { return UnitStats::Of(unit, animal->level, animal->star).front().value; };
    const int before = damage();
    PlayerPower::Instance().friendAttributeDic[unit.Row().itemId][AttackRopeATN]
        += 0.5f; // friends are known by the unit's item
    EXPECT_GT(damage(), before);
    // The formation gets the same bonuses as PlayerPower, the friends' here and the abilities'
    // below. The room's figure and the profile's can only agree if both start from the same ones.
    formation.friendAttributeDic = PlayerPower::Instance().friendAttributeDic;
    PlayerPower::Instance().abilityLevelTotalDic[unit.Row().itemId][AnimalAtk] += 500; // isn't the equipment's
    formation.abilityUnitLevelDic = PlayerPower::Instance().abilityLevelTotalDic;

    OpenProfile(PlayerProfile::Instance().ID);
    Tap("Sections/grid/[0]/Grid/[0]");
    EXPECT_EQ(Read("ProfileUnit/FR_Rope_Damage/LB_Value"), ToText(damage()));
}

TEST_F(ProfileJourney, TheRecordTellsOfPraiseAndPastSeasons)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        him.Set("popularity", 7);
        him.Records("Children_3") = { { { "season_id", 1 }, { "rank", 5000 }, { "grade", 14 } } };
    });
    // The records were changed on the server alone, so the client has to load them afresh.
    Restart();
    OpenProfile(PlayerProfile::Instance().ID);
    Tap("BT_History");
    EXPECT_EQ(Read("Num_Liked/LB_Num"), "7");
    EXPECT_EQ(Read("Seasons/LB_Num"), "x3");
}

TEST_F(ProfileJourney, TheHeadInAFriendsYardOpensHisWholeProfile)
{
    StartAsVeteran();
    constexpr int kFriend = 503;
    // Asks for the yard directly instead of going through a list of friends. The button for
    // leaving shows that the yard has opened.
    NetManager::RequestFriendInteractionInfo(kFriend, "");
    WaitFor("BT_Leave");
    Wait(2);
    Shot("friends-yard");
    Tap("ClickHead");
    Wait(2);
    Shot("friends-profile");
    const PlayerDisplayInfo& host = At("ProfileMainPage").GetAbove<UI_PlayerInformation>()->Info();
    EXPECT_EQ(host.role_id, kFriend);
    // The guild and the formation show that the full profile was fetched, not just the few things
    // a head in the yard needs.
    EXPECT_GT(host.guildId, 0);
    EXPECT_TRUE(host.formationData);
}

TEST_F(ProfileJourney, APhotoBecomesTheHead)
{
    StartAsVeteran();
    OpenProfile(PlayerProfile::Instance().ID);
    Tap("BT_Change");
    Tap("BT_LocalPhoto");
    EXPECT_TRUE(Says("这是一张示例")) << "a desktop has no album";
    Shot("photo-sample");
    Wait(2);
    EXPECT_FALSE(Shows("ProfileIconChooser"));
    Shot("profile-photo");
    Restart();
    // A ready-made head is a short name, "portrait-cat" has 12 characters. More than 100 means
    // that the icon carries more than such a name, and that it survived the restart.
    EXPECT_GT(PlayerProfile::Instance().Icon.size(), 100u);
}

TEST_F(ProfileJourney, ABeastsShareIsWhatTheOthersLack)
{
    StartAsVeteran();
    OpenProfile(kStrongest);
    const auto profile = At("ProfileMainPage").GetAbove<UI_PlayerInformation>();
    const auto& beasts = profile->Info().beastList;
    FormationData formation = profile->Formation();
    // The beasts' attributes are summed up again from the list, so that the formation and the list
    // surely speak of the same beasts.
    formation.beastDic.Clear();
    for (const Ptr<BeastInfo>& beast : beasts) {
        AddAttributes(
            formation.beastDic, BeastManager::GetBeastOneAttrValue(beast->typeId, beast->level, beast->star, 0, false));
    }
    // The share is what the formation loses without this beast. It has to be above zero and below
    // the power of all beasts together, which needs at least two that count. Type 0 stands for no
    // beast and has no share.
    const int first = ProfileCollections::GetBeastPower(formation, beasts, beasts.front()->typeId);
    EXPECT_GT(first, 0);
    EXPECT_LT(first, ProfileCollections::GetBeastPower(formation));
    EXPECT_EQ(ProfileCollections::GetBeastPower(formation, beasts, 0), 0);
}

TEST_F(ProfileJourney, AFormationOfUnitsThatOneLacksIsNotCopied)
{
    StartAsNewcomer();
    OpenProfile(kStrongest);
    Tap("阵容/BT_More");
    Tap("BT_Copy");
    Shot("profile-lack");
    // A newcomer lacks units of the strongest player's team, so he is told which instead of being
    // offered slots.
    EXPECT_TRUE(Shows("Lack_Page"));
    EXPECT_FALSE(Shows("BT_Choose"));
}

TEST_F(ProfileJourney, OnlyAnOwnedFrameIsPutOn)
{
    StartAsNewcomer();
    OpenProfile(PlayerProfile::Instance().ID);
    Shot("profile-newcomer");
    Tap("BT_Change");
    EXPECT_FALSE(Shows("绿叶框"));
    Tap("节日框");
    Shot("profile-locked-frame");
    // The frame he lacks must not even be asked for. The owned one below sends exactly one request
    // and closes the chooser.
    EXPECT_EQ(Asked(2025), 0);
    EXPECT_TRUE(Shows("ProfileIconChooser"));
    Tap("木框"); // that of the first league
    EXPECT_FALSE(Shows("ProfileIconChooser"));
    EXPECT_EQ(Asked(2025), 1);
}

TEST_F(ProfileJourney, AnotherPlayersPowerIsTheOneThatListsTell)
{
    StartAsVeteran();
    std::vector<std::pair<int, std::string>> told;
    OnServer([&](Player& him) {
        // Goes up from the first ID until the server finds nobody, so the players' IDs must follow
        // each other without a gap.
        for (int id = kStrongest; const Maybe<Player> other = him.realm.Find(id); ++id) {
            told.emplace_back(other->Power(), other->Formation());
        }
    });
    // Without this an early gap would leave the loop below with little or nothing to compare, and
    // the test would pass.
    EXPECT_GT(told.size(), 10u);
    for (const auto& [power, formation] : told) {
        // The client calculates the power from the formation's text alone and must arrive at the
        // very number the server tells.
        EXPECT_EQ(PlayerPower::Instance().GetFormationPower(formation, 0), power);
    }
}

TEST_F(ProfileJourney, CollectionsShowTheirBestFirst)
{
    using Profile = UI_PlayerInformation;
    StartAsNewcomer();
    // A negative result puts the first argument ahead. Here the type outweighs the level: 74013 at
    // level 1 comes before 74001 at level 9.
    EXPECT_LT(Profile::SortTreasure({ .typeID = 74013, .level = 1 }, { .typeID = 74001, .level = 9 }), 0);
    EXPECT_GT(Profile::SortTreasure({ .typeID = 74001, .level = 2 }, { .typeID = 74002, .level = 2, .star = 1 }), 0);
    // A beast that is in battle comes first, even at level 1 against level 9.
    EXPECT_LT(
        Profile::SortBeast({ .typeId = 32001, .level = 1, .battleStatus = 2 }, { .typeId = 32002, .level = 9 }), 0);
    // At the same level the higher type is ahead, and so is the higher prop ID below.
    EXPECT_GT(Profile::SortBeast({ .typeId = 32001, .level = 1 }, { .typeId = 32002, .level = 1 }), 0);
    EXPECT_GT(Profile::SortProp({ .propId = 1 }, { .propId = 2 }), 0);
    EXPECT_LT(Profile::SortProp({ .propId = 1 }, { .propId = -5 }), 0);
}

}
