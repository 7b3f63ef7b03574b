/*
 * Plays through the room, where animals are hung up, levelled, evolved and dressed, by tapping and
 * dragging as a player would. A test starts as a veteran or a newcomer, often alters the server's
 * player through OnServer, acts on the screen, and then compares what is shown with the client's
 * singletons or the server's record. Many tests end with a restart, so that what is read
 * afterwards has to come from saved data rather than from the memory of the client. Refuse, Ignore
 * and AnswerAgain steer how the server replies, and AnswerAgain has to come before the step that
 * is meant to succeed.
 */
#include "app/LoginScene.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/field/HPBar.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/FormationLayout.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Widget.h"
#include "features/room/StrongWays.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/UnitRequests.h"
#include "protocol/account/LevelMessage.h"
#include "screens/room/RoomSkip.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/formation/RoomTree.h"
#include "screens/room/unit/GetPiecesBox.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/room/unit/UnitStats.h"
#include "screens/stages/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "standin/shops/paying/Payments.h"
#include "tables/ClientConfigTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/shops/ShopTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Players.h"
#include "ui/widgets/FormationSlots.h"
#include "util/room/FormationRules.h"

// Holds what the tests share: lookups in the current formation, paths of the room's widgets, and
// changes on the server that wait until the client has heard of them.
class RoomJourney : public Journey {
protected:
    static constexpr int kLion = Animals::Type(Species::Lion), kHeroLion = Animals::HeroType(Species::Lion),
                         kLionPieces = Animals::PieceItem(Species::Lion);
    static constexpr const char* kAwakening = "FR_TweenUnlock"; // the others are frames of the overlay

    // Gives the type at a place of the plan that is selected now, or 0 where nothing hangs. A test
    // that moves animals therefore has to read the types it wants to compare before the first
    // drag.
    static int AnimalAt(int place)
    {
        const Ptr<NewActorData> animal = PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic.Get(place);
        return animal ? animal->typeId : 0;
    }
    // Counts down from 10030 to the first type that hangs nowhere in the formation. If 10030 and
    // 10029 both hang, the result is 10028. The answer changes with each move, so callers keep it
    // in a constant.
    static int SomeoneWaiting()
    {
        int type = 10030;
        while (RoomUnit { type }.InFormation()) {
            --type;
        }
        return type;
    }
    /// The animals' places from left to right, as a battle hangs them up on the player's side.
    static Ints HungAnimals(int layout, int place = FormationLayout::kTopBoard)
    {
        // An animal's place ends the recursion. Any other place counts as a board, and its left
        // and right ends are followed in turn.
        if (FormationLayout::IsAnimal(place)) {
            return { place };
        }
        const FormationLayout::Slot& board = *FormationLayout::Find(layout, place);
        // The whole left side comes before the right one, and this order is what makes the result
        // run from left to right.
        Ints all = HungAnimals(layout, board.left);
        std::ranges::copy(HungAnimals(layout, board.right), std::back_inserter(all));
        return all;
    }
    static std::string Slot(int place) { return Format("FR_Tree/Animal_{0}/SP_Animal", place); }
    static std::string Cell(int type) { return Format("grid_unLock/{0}", type); }

    // Gives through the server and then settles, so that the next line of a test can already read
    // the new count on the client.
    void Give(int item, int count)
    {
        OnServer([=](Player& him) { Rewards::Give(him, { { item, count } }); });
        Settle();
    }
    // Writes one field of the lion on the server. Set changes only the server's record; without
    // Push the client would go on showing the old value. The player must own the lion as a plain
    // animal, since the result of Find is used unchecked.
    void SetLion(ActionParam::Name field, int value)
    {
        OnServer([=](Player& him) {
            ActionParam& lion = *Units::Find(him, Units::Animal, kLion);
            lion.Set(field, value);
            Units::Push(him, Units::Animal, lion);
        });
        Settle();
    }
    void OpenLion() { OpenAnimal(kLion); }
    // Opens the room directly on the information of one type, without the way through the home
    // screen.
    void OpenAnimal(int type)
    {
        const auto param = MakePtr<UISkipToMyRoomParam>();
        param->type = TobeStrongType::OnlyCheckInfo;
        param->typeId = type;
        Open(UIID_MyRoomNew, param);
        Wait(1);
    }
    // Waits for a celebration, photographs it and taps it away; it fails if the frame is still
    // there after the tap.
    void Celebrate(const char* name)
    {
        // The name is compared by address, not by its letters, so the awakening has to be passed
        // as kAwakening itself. Other frames are looked up as copies: "FR_UpStar" becomes
        // "FR_UpStar(Clone)".
        const std::string frame = std::string(name) + (name == kAwakening ? "" : "(Clone)");
        WaitFor(frame);
        Wait(1);
        Shot(name);
        TapAt({ 0, -300 });
        EXPECT_FALSE(Shows(frame));
    }
};

TEST_F(RoomJourney, TheFormationThatWasDraggedTogetherFightsAfterARestart)
{
    StartAsVeteran();
    Tap("BT_Room");
    Wait(1);
    Shot("room");
    // The number of red points is taken first, because drags that end nowhere must neither add one
    // nor remove one.
    const int news = Count("FR_Tree/RedPoint");
    for (const int place : { 1, 2, 5 }) {
        Drag(Slot(place), "BT_Help"); // nobody there takes it
    }
    Wait(1);
    EXPECT_EQ(Count("FR_Tree/RedPoint"), news);
    const int coming = SomeoneWaiting(), other = AnimalAt(2);
    Drag(Cell(coming), Slot(1));
    EXPECT_EQ(AnimalAt(1), coming);
    EXPECT_FALSE(Shows(Cell(coming)));
    // Dropping one hung animal on another swaps them: the newcomer goes from 1 to 2, and the one
    // that hung at 2 comes to 1.
    Drag(Slot(1), Slot(2));
    EXPECT_EQ(AnimalAt(2), coming);
    EXPECT_EQ(AnimalAt(1), other);
    Drag("grid_unLock/[0]", "FR_Buttons/1"); // beside the tree
    EXPECT_EQ(AnimalAt(2), coming);
    Tap(Slot(2));
    Shot("room-slot");
    Tap("FR_Buttons/2"); // only ends the selection
    EXPECT_FALSE(Shows("FR_Tree/FR_Buttons_Obj"));

    UIFactory::Instance().PopGamePanel(UIID_MyRoomNew); // not by its button
    Wait(1);
    // The restart drops what the client remembers, so the formation that the practice fight loads
    // further down proves that the drags were saved.
    Restart();
    Tap("BT_Room");
    Tap("BT_Practice");
    AwaitTurn();
    EXPECT_EQ(PlayerBattle::Instance().GetLeftFormationData()->actorsDic.Get(2)->typeId, coming);

    GameManager& battle = *GameManager::Instance();
    ATKAndDamage& fallen = *battle._rightAnimalList[0]->Get<ATKAndDamage>();
    // Looks the bar up anew at each call, so the same lambda serves before and after the blow.
    const auto bar = [&] { return battle._HPBar->GetBar(fallen)->Get<Widget>()->Alpha(); };
    Tap("BT_HP");
    EXPECT_EQ(bar(), 1);
    Shot("practice-numbers");
    // Deals three times the Hp that is left, which is meant to kill at one blow; the bar must have
    // faded out completely 0.3 seconds later.
    fallen.TakeDamage(DamageInfo::Direct(3 * fallen.Hp), DamageType::石头, true, false);
    Wait(0.3f);
    Shot("practice-kill");
    EXPECT_EQ(bar(), 0);
}

TEST_F(RoomJourney, AMoveIsSavedSoonAndNobodyFightsTheTeamBeforeIt)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    // Bob asks to fight this player, and the answer tells whether he counts as busy. That makes
    // the state of the server visible from outside: busy means that a move is still waiting to be
    // saved.
    const auto isBusy = [&] {
        bob.Ask(2430, { { "InviteId", bob.Id() }, { "BeInvitedId", PlayerProfile::Instance().ID } });
        Settle();
        return bob.Heard(2431).at(0).Get<int>("isFighting") > 0;
    };
    Tap("BT_Room");
    Wait(1);
    EXPECT_FALSE(isBusy());
    const int moved = AnimalAt(1), other = AnimalAt(2);
    Drag(Slot(1), Slot(2));
    // Straight after the drag the old team is still the saved one, so a challenge has to be turned
    // away until the new one has arrived.
    EXPECT_TRUE(isBusy());
    Tap(Slot(1)); // a choice that is open holds nothing up, and stays open
    Wait(2);
    EXPECT_TRUE(Shows("tempInfoObj"));
    EXPECT_FALSE(isBusy());
    Tap("BT_Rune");
    Tap("BT_QuickWear");
    Wait(1);
    EXPECT_FALSE(isBusy()) << "though he stays with the badges";
    // The room is still open here, so nothing that happens on leaving it can have saved the move.
    Restart(); // out of the room
    EXPECT_EQ(AnimalAt(2), moved);
    EXPECT_EQ(AnimalAt(1), other);
}

TEST_F(RoomJourney, AMoveWhoseSavingALostLineSwallowedIsSavedWhenItIsBack)
{
    StartAsVeteran();
    Tap("BT_Room");
    Wait(1);
    const int moved = AnimalAt(1);
    // The server leaves the request for saving without an answer. The two seconds after the drag
    // give the client time to send it into the void.
    Ignore(2003);
    Drag(Slot(1), Slot(2));
    Wait(2);
    // Answers have to work again before the line is cut, or the second attempt to save after the
    // return would be lost as well.
    AnswerAgain();
    Wait(31); // a line lost right after the start is taken for the return from the background
    CutLine();
    // Asking for 9998 marks the return of the session; the pause after it leaves time for the move
    // to be sent once more.
    WaitUntil("the session's return", [this] { return Asked(9998) > 0; });
    Wait(2);
    Restart();
    EXPECT_EQ(AnimalAt(2), moved);
}

TEST_F(RoomJourney, APlanIsUnlockedAndChosenOnlyWhenTheServerAgrees)
{
    StartAsVeteran();
    // Puts the player back to a single unlocked plan and gives the second one its default text.
    // The restart is needed for the client to load both.
    OnServer([](Player& him) {
        him.Set("formation_unlock_str", "1");
        him.Set("formation_info_str2", PlayerUnits::Instance().GetDefualtFormationStr(false)[1]);
    });
    Restart();
    const auto hung = [](size_t plan) { return PlayerUnits::Instance().playerFormationsList[plan]->actorsDic.Size(); };
    EXPECT_EQ(hung(1), 0u);
    Tap("BT_Room");
    Wait(1);
    Shot("room-plan-offered");
    EXPECT_TRUE(Shows("FR_ChangeFormat/2/FR_Frame_Unlock"));
    // The first tap only unlocks the plan and fills it with as many animals as the first one has.
    // Choosing it takes another tap.
    Tap("FR_ChangeFormat/2");
    EXPECT_FALSE(Shows("FR_ChangeFormat/2/FR_Frame_Unlock"));
    EXPECT_EQ(PlayerUnits::Instance().unlockMapCount, 2);
    EXPECT_EQ(hung(1), hung(0));
    // A refused choice must leave the first plan selected, so the client may not switch before the
    // server has agreed.
    Refuse(2686);
    Tap("FR_ChangeFormat/2");
    EXPECT_EQ(PlayerUnits::Instance().playerSelectMapID, 1);
    AnswerAgain();
    Tap("FR_ChangeFormat/2");
    Shot("room-plan-2");
    Tap("FR_ChangeFormat/2");
    Shot("room-plan-3");
    RoomTree& tree = *At("FR_Tree").Get<RoomTree>();
    for (const int layout : { 1, 2, 3 }) {
        // The map is sorted by the horizontal position on the screen, so its values are the places
        // in the order in which the eye meets them, whatever order the nodes have.
        std::map<float, int> shown;
        for (const Ref<CanReplacedObj>& slot : tree.GetNode().Find(ToText(layout))->AllBelow<CanReplacedObj>()) {
            // Boards can be replaced too and lie under the same node; only the animals' places are
            // to be compared.
            if (slot->info.beReplacedType == BeReplacedType::Animal) {
                shown[slot->GetNode().WorldPosition().x] = slot->info.posID;
            }
        }
        // The tree in the room has to agree with the boards of a battle, or an animal would hang
        // elsewhere in the fight than the player saw. A failure names the layout.
        EXPECT_TRUE(std::ranges::equal(shown | std::views::values, HungAnimals(layout))) << layout;
    }
    tree.Highlight(true, true);
    Shot("room-hints");
    EXPECT_EQ(Count("FR_Tree3_Animals/SP_Finger"), 6);
    tree.EndHighlight();
    EXPECT_FALSE(Shows("FR_Tree3_Animals"));
    Tap("FR_Buttons/4");
    Shot("room-pieces");
    EXPECT_EQ(Read("grid_unLock/50019/FR_Value"), "200/60");
    Tap("SP_BackIcon");
    Wait(1);
    Restart();
    EXPECT_EQ(PlayerUnits::Instance().playerSelectMapID, 2);
    EXPECT_EQ(PlayerUnits::Instance().GetPlayerTreeID(), 3);
    EXPECT_EQ(hung(1), hung(0));
}

TEST_F(RoomJourney, EverybodySeesTheSamePower)
{
    StartAsVeteran();
    Wait(1);
    int power = PlayerPower::Instance().GetPlayerPower();
    // Compares both directions: the client's sum for this player's formation with the server's,
    // and likewise for an invented player. The power is captured by reference, so a later call
    // checks the value that is current by then.
    const auto check = [&] {
        OnServer([&](Player& him) {
            EXPECT_EQ(him.Power(), power);
            EXPECT_EQ(PlayerPower::Instance().GetFormationPower(him.Formation(), 0), power);
            const Player& invented = *him.realm.Find(510);
            EXPECT_EQ(PlayerPower::Instance().GetFormationPower(invented.Formation(), 0), invented.Power());
        });
    };
    EXPECT_EQ(Read("BT_How/LB_Power"), ToText(power));
    Tap("BT_Room");
    Wait(1);
    const std::string ofUnits = Read("BT_ChangeTeam/LB_PowerDes"); // the room counts no other bonuses
    EXPECT_EQ(ofUnits, ToText(PlayerPower::Instance().GetRoomPower()));
    EXPECT_LT(NumberOr(ofUnits), power);
    Tap("BT_Rune");
    Tap("BT_QuickWear");
    Tap("UI_Runes/BT_Back");
    Wait(2);
    // Stores the new power and hands back the old one in a single step, so that check, which reads
    // the same variable, moves on to the new value.
    const int plain = std::exchange(power, PlayerPower::Instance().GetPlayerPower());
    EXPECT_GT(power, plain);
    check(); // before he leaves the room
    Tap("SP_BackIcon");
    Wait(1);

    PlayerUnits& units = PlayerUnits::Instance();
    // Takes an animal away on the client and sends the formation at once, without the room, to see
    // that a loss of power reaches the server as well as a gain.
    units.GetCurrentPlayerFormation()->actorsDic.Remove(1);
    units.SendFormationToServer(true);
    Wait(1);
    const int former = std::exchange(power, PlayerPower::Instance().GetPlayerPower());
    EXPECT_LT(power, former);
    check();
    Kit::OpenProfile(PlayerProfile::Instance().ID);
    Wait(1);
    EXPECT_EQ(Read("part_1/FR_Power/LB_Num"), ToText(power));
    EXPECT_EQ(Read("Sections/0/LB_PowerNum"), ToText(PlayerPower::Instance().GetRoomPower()));
    Shot("profile-team");
    constexpr int kInvented = 510;
    Kit::OpenProfile(kInvented);
    Wait(1);
    // The number is read from the screen while the lambda is being made, before the server runs
    // it, and is then compared with the server's own power.
    OnServer([shown = NumberOr(Read("part_1/FR_Power/LB_Num"))](
                 Player& him) { EXPECT_EQ(him.realm.Find(kInvented)->Power(), shown); });
}

TEST_F(RoomJourney, AWonHeroGoesOnFromTheAnimalsLevelAndFurtherOnesAreWorthTheirPieces)
{
    constexpr int kWholeLion = 30019, kWholeHero = 35019;
    StartAsVeteran();
    SetLion("level", 25);
    // Two different stores: the pieces that stars and evolving cost, and the stock of spare
    // animals that levels cost. Both are noted here because the hero has to inherit them
    // unchanged.
    const int pieces = RoomUnit { kLion }.Pieces(), stock = RoomUnit { kLion }.Owned()->pieceCount;
    OpenLion();
    Tap("TabContainer/2");
    EXPECT_TRUE(Shows("FR_Change"));
    Give(kWholeHero, 1);
    EXPECT_TRUE(Shows("FR_UpstarNew")) << "it has nothing to become any more";
    const RoomUnit hero { kHeroLion };
    EXPECT_EQ(hero.Level(), 25);
    EXPECT_EQ(hero.Pieces(), pieces);
    EXPECT_TRUE(PlayerHome::Instance().actorHangupMoneyDic.Contains(kHeroLion)); // it earns on
    // The formation must hold the hero with the level it took over, not an entry that still has
    // the lion's type or begins at the first level.
    EXPECT_TRUE(std::ranges::any_of(PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic,
        [&](const auto& place) { return place.value->typeId == kHeroLion && place.value->level == 25; }));
    Wait(1);
    OnServer([](Player& him) { // as his opponents see him
        const auto hung = Units::InFormation(him, Units::Animal);
        EXPECT_EQ(std::ranges::count(hung, kHeroLion, &Units::Hung::type), 1);
        EXPECT_EQ(std::ranges::count(hung, kLion, &Units::Hung::type), 0);
    });
    Give(kWholeHero, 1);
    // A second hero turns into as many pieces as combining one would need, while a plain lion won
    // later adds one to the hero's stock.
    EXPECT_EQ(hero.Pieces(), pieces + hero.Row().combineNeed);
    Give(kWholeLion, 1);
    EXPECT_EQ(hero.Owned()->pieceCount, stock + 1);
    Restart();
    EXPECT_EQ(hero.Level(), 25);
    EXPECT_TRUE(hero.InFormation());
}

TEST_F(RoomJourney, PiecesEnoughForAnAnimalThatIsMissingBecomeIt)
{
    constexpr int kPieceOfRabbit = 50000 + static_cast<int>(Species::Rabbit);
    StartAsNewcomer();
    const RoomUnit rabbit { Animals::Type(Species::Rabbit) };
    const int need = rabbit.Row().combineNeed;
    ASSERT_FALSE(rabbit.Owned());
    Give(kPieceOfRabbit, need - 1);
    EXPECT_FALSE(rabbit.Owned());
    // Now need + 2 pieces have been given in all. Becoming the rabbit uses up need of them, and 2
    // are left.
    Give(kPieceOfRabbit, 3);
    ASSERT_TRUE(rabbit.Owned());
    EXPECT_EQ(rabbit.Pieces(), 2);
    Give(kPieceOfRabbit, need);
    EXPECT_EQ(rabbit.Pieces(), need + 2) << "the next ones are for its hero";
}

// Follows three equal scarves by their uid through a move that is refused, one that is granted and
// a change of plan. None may end up on two animals or on none.
TEST_F(RoomJourney, EachPieceOfEquipmentKeepsOneWearer)
{
    StartAsVeteran();
    const int going = AnimalAt(1), coming = SomeoneWaiting(), outsider = 10002;
    constexpr int kGoldenScarf = 16501;
    int handed = 0, spare = 0, foreign = 0;
    OnServer([&](Player& him) {
        // Empties the client's bag of all equipment, so that dressing somebody from the bag can
        // only find the pieces added below.
        std::erase_if(PlayerBag::Instance().goodList, [](const auto& good) { return good->part() > 0; });
        for (int* uid : { &handed, &spare, &foreign }) { // the only pieces that the client knows
            const Gear::Piece& piece = Gear::Add(him, kGoldenScarf);
            *uid = piece.uid;
            Gear::Push(him, piece, Gear::New);
        }
        // One scarf goes to the animal at place 1 and one to an animal outside the formation. The
        // third stays in the bag as the spare one.
        for (const auto& [type, worn] : { std::pair { going, ToText(handed) }, { outsider, ToText(foreign) } }) {
            ActionParam& unit = *Units::Find(him, Units::Animal, type);
            unit.Set("equips", worn);
            Units::Push(him, Units::Animal, unit);
        }
    });
    // Returns the types of all animals that wear the piece. Comparing the whole list shows a
    // second wearer as well as a missing one.
    const auto wearers = [](int uid) {
        std::vector<int> types;
        for (const auto& [type, animal] : PlayerUnits::Instance()._newActorDic) {
            if (std::ranges::any_of(*animal->equipList, [=](const auto& piece) { return piece->uid == uid; })) {
                types.push_back(type);
            }
        }
        return types;
    };
    Tap("BT_Room");
    // While the server refuses, animal and scarf must both stay where they were; a scarf that
    // moved ahead of the answer would show in wearers.
    Refuse(2686);
    Drag(Cell(coming), Slot(1));
    EXPECT_EQ(AnimalAt(1), going);
    EXPECT_EQ(wearers(handed), std::vector { going });
    AnswerAgain();
    Drag(Cell(coming), Slot(1));
    EXPECT_EQ(AnimalAt(1), coming);
    EXPECT_EQ(wearers(handed), std::vector { coming });

    // In the second plan the heir of place 1 takes over, and somebody else is dressed from the bag.
    PlayerUnits& player = PlayerUnits::Instance();
    Tap("FR_ChangeFormat/2");
    EXPECT_EQ(player.playerSelectMapID, 1) << "so soon after another change";
    Wait(1);
    // Place 2 is emptied in the first plan, so 10003 finds nobody there to inherit from in the
    // second and is dressed from the bag. At place 1 the former animal succeeds the newcomer and
    // takes the scarf back from it.
    player.GetCurrentPlayerFormation()->actorsDic.Remove(2);
    player.playerFormationsList[1]->actorsDic
        = { { 2, player._newActorDic.Get(10003) }, { 1, player._newActorDic.Get(going) } };
    Tap("FR_ChangeFormat/2");
    EXPECT_EQ(wearers(handed), std::vector { going });
    EXPECT_EQ(wearers(spare), std::vector { 10003 });
    // The bag may give its spare scarf, but the one on the animal outside the formation must not
    // be taken from it.
    EXPECT_EQ(wearers(foreign), std::vector { outsider });
}

TEST_F(RoomJourney, AUnitGrowsToTheTopThoughEachStepIsRefusedOnce)
{
    StartAsVeteran();
    SetLion("level", 1);
    SetLion("pieceCount", 1000);
    Give(kLionPieces, 300);
    OpenLion();
    Shot("room-level");
    // Current leads from the lion to the hero it becomes, so the same measure works before and
    // after the change.
    const auto damage = [] {
        const RoomUnit lion = RoomUnit { kLion }.Current();
        return UnitStats::Of(lion, lion.Level(), lion.Star())[2].value;
    };
    // Presses a button twice, first refused and then answered. The refusal may cost no pieces and
    // raise no power; the success has to raise the power. Without a celebration the damage is not
    // compared.
    const auto grow = [&](int action, const char* button, const char* celebration) {
        const int power = RoomUnit { kLion }.Current().Power(), hit = damage(), pieces = RoomUnit { kLion }.Pieces();
        Refuse(action);
        Tap(button);
        EXPECT_EQ(RoomUnit { kLion }.Current().Power(), power) << button;
        EXPECT_EQ(RoomUnit { kLion }.Pieces(), pieces) << button;
        AnswerAgain();
        Tap(button);
        if (celebration) {
            Celebrate(celebration);
            EXPECT_GT(damage(), hit) << button;
        }
        EXPECT_GT(RoomUnit { kLion }.Current().Power(), power) << button;
    };
    // Measured before the first level, because the number that floats up has to be the gain of the
    // whole team, not that of the lion alone.
    const int team = PlayerPower::Instance().GetPlayerPower();
    grow(2131, "BT_UpGrade", "FR_LevelUpAnimal");
    EXPECT_EQ(Read("FR_PowerUp/LB_ChangeNum"), "+" + ToText(PlayerPower::Instance().GetPlayerPower() - team));
    grow(2157, "BT_OneKeyUpGrade", "FR_LevelUpAnimal");
    Wait(3);
    Tap("UI_LevelUp/BT_OK"); // its levels have brought the player one
    Tap("BT_UpLevel/BT_Change");
    Shot("room-change");
    grow(2189, "FR_Change/FR_UpGrade", "FR_QualityUp");
    Tap("FR_NewbeeRabbit(Clone)/BT_Close"); // it explains the first one
    for (int star = 1; star <= 5; ++star) {
        Shot("room-star");
        grow(2186, "FR_UpstarNew/FR_UpGrade", "FR_UpStar");
    }
    // The fifth star brings two celebrations: grow has tapped away the one for the star, and the
    // awakening follows it.
    Celebrate(kAwakening);
    grow(6010, "BT_Break", nullptr);
    Shot("room-ability");
    const RoomUnit hero { kHeroLion };
    OnServer([&](Player& him) {
        const int cost = TableUnitExtraAbility_Level::Instance().actorDic.Get(2).front()->CostPiece;
        // Takes all pieces but the cost. With 100 pieces and a cost of 40 it takes 60, which
        // leaves exactly the 40 that the red notice has to call enough.
        Rewards::Take(him, { { hero.PieceItem(), hero.Pieces() - cost } });
    });
    Tap("FR_ExtraAbilityList/[1]");
    EXPECT_TRUE(Shows("FR_ExtraAbilityList/[1]/SP_RedNotice")) << "he has just enough";
    Tap("BT_Detail");
    Shot("room-star-list");

    const int power = RoomUnit { kHeroLion }.Power();
    Restart();
    EXPECT_EQ(RoomUnit { kHeroLion }.Star(), 5);
    EXPECT_EQ(RoomUnit { kHeroLion }.Power(), power);
    // The awakening stays noted across the restart, with one entry for the hero.
    EXPECT_EQ(PlayerPower::Instance().actorAbilityFlagList, std::vector { kHeroLion });

    const int pieces = hero.Pieces(), stock = hero.Owned()->pieceCount;
    // Both requests are sent without a button. Together they take one star back, return pieces and
    // use up one of the stock.
    NetManager::RequestHeroDevide(kHeroLion, 1);
    NetManager::RequestDevideObj("1", kHeroLion, 1, 0);
    Settle();
    EXPECT_EQ(hero.Star(), 4);
    EXPECT_GT(hero.Pieces(), pieces);
    EXPECT_EQ(hero.Owned()->pieceCount, stock - 1);
}

TEST_F(RoomJourney, AUnitsWindowBeginsWithoutThePageOfTheLastOne)
{
    StartAsVeteran();
    Give(35000 + static_cast<int>(Species::Lion), 1);
    OnServer([](Player& him) {
        ActionParam& hero = *Units::Find(him, Units::Animal, kHeroLion);
        hero.Set("star", 5);
        Units::Push(him, Units::Animal, hero);
    });
    Settle();
    OpenAnimal(kHeroLion);
    Tap("TabContainer/2");
    WaitFor("FR_ExtraAbility");
    // Copied after the hero's awakening has been noted. Opening another unit must add nothing,
    // which it would if the page of the hero were still at work.
    const std::vector<int> celebrated = PlayerPower::Instance().actorAbilityFlagList;
    EXPECT_EQ(std::ranges::count(celebrated, kHeroLion), 1);
    UnitDetail& detail = UIFactory::Instance().GetTopPanel().As<UI_MyroomNew>()->Detail();
    detail.Close();
    // Emptied on the client alone and before the window opens, so that the cost appears in red.
    // The server's purse keeps its sum, and the gift of a single gold has to turn the cost green
    // without reopening.
    PlayerWallet::Instance().Money = 0;
    detail.Open(RoomUnit { SomeoneWaiting() });
    Wait(1);
    EXPECT_EQ(PlayerPower::Instance().actorAbilityFlagList, celebrated);

    EXPECT_TRUE(Shows("FR_Gold/LB_CostRed"));
    Give(Rewards::kGold, 1);
    EXPECT_TRUE(Shows("FR_Gold/LB_CostGreen"));
}

TEST_F(RoomJourney, ALevelIsCelebratedThoughTheDetailIsClosedAtOnce)
{
    StartAsVeteran();
    SetLion("level", 1);
    SetLion("pieceCount", 1000);
    OpenLion();
    UnitDetail& detail = At("FR_DetailInfo").GetAbove<UI_MyroomNew>()->Detail();
    Tap("BT_UpGrade");
    // The celebration must not have begun yet, or closing the detail afterwards would prove
    // nothing.
    ASSERT_FALSE(Shows("FR_LevelUpAnimal(Clone)"));
    detail.Close();
    Celebrate("FR_LevelUpAnimal");
    EXPECT_FALSE(Shows("FR_DetailInfo"));
}

TEST_F(RoomJourney, ALevelUpListsEveryFigure)
{
    StartAsVeteran();
    for (const Species species : { Species::Rabbit, Species::Lion }) { // no level makes a rabbit healthier
        const int type = Animals::Type(species);
        OnServer([=](Player& him) {
            ActionParam& animal = *Units::Find(him, Units::Animal, type);
            animal.Set("level", 1);
            animal.Set("pieceCount", 1000);
            Units::Push(him, Units::Animal, animal);
        });
        Settle();
        OpenAnimal(type);
        Tap("BT_UpGrade");
        WaitFor("FR_LevelUpAnimal(Clone)");
        const std::string health = "FR_LevelUpAnimal(Clone)/动物生命";
        // For the rabbit the two figures must be equal and for the lion they must differ. Reading
        // them also shows that a figure without a gain still has its row.
        EXPECT_EQ(Read(health + "/LB_Now") == Read(health + "/LB_Last"), species == Species::Rabbit);
        Celebrate("FR_LevelUpAnimal");
        GoHome();
    }
}

TEST_F(RoomJourney, ThePlayersLevelIsToldAfterTheAnimalsWithoutAnEmptyVeil)
{
    StartAsVeteran();
    SetLion("level", 1);
    SetLion("pieceCount", 1000);
    OnServer([](Player& him) {
        const auto next = Rules::First<TableExp>([&](const DataExp& row) { return row.level == him.Level(); });
        // Leaves the player one point short of the next level. If the row asks for 100 and he has
        // 30, he gets 69, and the experience from the lion's level carries him over.
        Rewards::Give(him, { { Rewards::kExperience, static_cast<int>(next->upgrade_exp - him.Number("exp")) - 1 } });
    });
    OpenLion();
    const int level = PlayerLevel::Instance().Level;
    Tap("BT_UpGrade");
    // Eight looks, a quarter of a second apart, cover the two seconds in which the animal's
    // celebration comes first and the player's veil must not show yet.
    for (int i = 0; i < 8; ++i) {
        Shot(Format("room-two-levels-{0}", i));
        EXPECT_FALSE(Shows("UI_LevelUp/FR_Ground")) << i;
        Wait(0.25f);
    }
    ASSERT_EQ(PlayerLevel::Instance().Level, level + 1);
    EXPECT_TRUE(Shows("FR_LevelUpAnimal(Clone)"));
    Celebrate("FR_LevelUpAnimal");
    Wait(0.3f);
    Shot("room-two-levels-told");
    EXPECT_TRUE(Shows("PlayerLevelShow/LevelUp"));
    Node& okay = At("PlayerLevelShow/BT_OK");
    Wait(1);
    // Calls the button's handler directly and looks again after 0.04 seconds, to catch the short
    // time in which the screen is closing.
    okay.Get<ClickListener>()->onClick(okay);
    Wait(0.04f);
    EXPECT_FALSE(Shows("UI_LevelUp/FR_Ground")) << "no rays stay behind while the screen closes";
}

TEST_F(RoomJourney, ADefeatRecommendsNoWayThatOpensLater)
{
    StartAsNewcomer();
    EXPECT_TRUE(Util::CanToBeStrong(TobeStrongType::Level));
    EXPECT_FALSE(Util::CanToBeStrong(TobeStrongType::EquipStrong));
    PlayerLevel::Instance().Level = 3; // which opens the adventure
    EXPECT_TRUE(Util::CanToBeStrong(TobeStrongType::EquipStrong));
}

TEST_F(RoomJourney, MissingPiecesAreSweptFromAnEliteStage)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Takes exactly what he owns, so that the cost reads 0/60 and the button leads to the
        // sources of pieces.
        Rewards::Take(him, { { kLionPieces, static_cast<int>(Rewards::Count(him, kLionPieces)) } });
    });
    Settle();
    OpenLion();
    Tap("TabContainer/2");
    EXPECT_EQ(Read("FR_Change/FR_CostBg"), "0/60");
    Tap("FR_Change/FR_UpGrade");
    Tap("好呀");
    Shot("room-piece-sources");
    Refuse(2196);
    Tap("BT_QuickBattleAll");
    AnswerAgain();
    Tap("BT_QuickBattleAll");
    Wait(2);
    Shot("room-swept");
    const int pieces = RoomUnit { kLion }.Pieces();
    EXPECT_GT(pieces, 0);
    // Taps the windows with the rewards away one by one. It stops as soon as the close button can
    // be reached or no such window is left.
    while (!CanTap("UIHowHero(Clone)/BT_Close") && Shows("UI_Get")) {
        TapAt({ 0, -330 });
        Wait(1);
    }
    EXPECT_EQ(Read("LB_Have"), Format("拥有：{0}", pieces));
    Tap("UIHowHero(Clone)/BT_Close");
    EXPECT_EQ(Read("FR_Change/FR_CostBg"), Format("{0}/60", pieces));

    Tap("FR_Animal_IconPlus");
    Tap("BT_QuickBattle"); // the day's sweeps are used up
    EXPECT_TRUE(Says("执照1级"));
    Tap("算了");
    OnServer([](Player& him) { Payments::AddVipExp(him, 1000); });
    Tap("BT_QuickBattle");
    Tap("确定");
    EXPECT_EQ(
        StageRows::FightsLeft(TableStage::Instance().GetElitePieceList(kLionPieces).at(0)->id, StageRows::kElite), 1);
    Tap("FR_Jump");
    EXPECT_EQ(Top(), UIID_StageNew);
}

TEST_F(RoomJourney, SoulsFillJustWhatTheNextLevelLacks)
{
    StartAsVeteran();
    SetLion("level", 15);
    SetLion("pieceCount", 1);
    OpenLion();
    Tap("BT_Soul");
    Shot("room-soul");
    Tap("FR_Soul/BT_Okay");
    // The stock started at 1 and has to end at the cost of the next level exactly, neither short
    // of it nor beyond. With nothing lacking, the button for souls disappears.
    EXPECT_EQ(RoomUnit { kLion }.Owned()->pieceCount, RoomUnit { kLion }.LevelCost().stock);
    EXPECT_FALSE(Shows("BT_Soul"));

    Tap("BT_Fetters");
    Tap("猫科聚会(2/2)");
    Shot("room-groups");
    EXPECT_TRUE(Says("对动物伤害+5%"));
    Tap("FR_GroupList/SP_Close");
    Tap("BT_Fetters/RedPoint");
    Tap("FR_GroupList/SP_Close");
    Tap("BT_ValueDetail");
    Shot("room-attributes");

    Tap("FR_ValueList/SP_Close");
    Tap("TabContainer/1");
    EXPECT_FALSE(Shows("wealthbar/3SP_Seed")); // stones take its place
    // Closed while the second tab is open, so that the reopened room shows whether the wealth bar
    // went back to seeds.
    UIFactory::Instance().PopGamePanel(UIID_MyRoomNew);
    Open(UIID_MyRoomNew);
    Wait(1);
    EXPECT_TRUE(Shows("wealthbar/3SP_Seed"));
}

TEST_F(RoomJourney, NoSkillHealsItsUnitWhole)
{
    StartAsVeteran();
    constexpr int kLevel = 30;
    for (const RoomUnit& unit : { RoomUnit { 10006, false }, RoomUnit { 10020 }, RoomUnit { 10025 } }) {
        const std::string skill = TableShopItem::Getdetails2Str(*unit.ShopRow(), kLevel, 0, 0, 0);
        // Takes the first number in the skill's text; stoi stops at the first character that is no
        // digit. A text without digits makes substr throw, which fails the test too.
        const int healing = std::stoi(skill.substr(skill.find_first_of("0123456789")));
        EXPECT_GT(healing, 0) << skill;
        // Healing has to stay below half of the unit's health at the same level: with 1000 health,
        // 499 passes and 500 does not.
        EXPECT_LT(healing, UnitStats::Of(unit, kLevel, 0).back().value / 2) << skill;
    }
}

TEST_F(RoomJourney, TheFreeAnimalComesOnceADay)
{
    StartAsVeteran();
    const int stock = RoomUnit { 10001 }.Owned()->pieceCount;
    // Both rounds expect the same stock: the first request adds one, and the second on the same
    // day must add nothing.
    for (int asked = 0; asked < 2; ++asked) {
        NetManager::RequestFreeAnis(1);
        Settle();
        EXPECT_EQ(RoomUnit { 10001 }.Owned()->pieceCount, stock + 1); // what a second one of a kind is worth
    }
}

TEST_F(RoomJourney, ANewcomerSeesWhatIsLockedAndCannotEvolveYet)
{
    StartAsNewcomer();
    Wait(3);
    Open(UIID_MyRoomNew);
    Wait(1);
    Shot("room-newcomer");
    Tap("grid_locked/[0]");
    Shot("room-locked");
    EXPECT_NE(Read("FR_Locked/LB_Word"), "") << "where it comes from";
    EXPECT_FALSE(Shows("TabContainer/2"));
    Tap("BT_CantCombine");
    Shot("room-get-pieces");
    EXPECT_TRUE(Says("伙伴不足了"));
    EXPECT_FALSE(Shows("FR_Method_3"));
    // Asks for the box directly with 7 missing pieces, and the notice has to name the same number.
    At("FR_GetPieces").Get<GetPiecesBox>()->GetPiecesShowUpStar({ kLion }, 7);
    EXPECT_EQ(Read("LB_Notice"), "碎片不足了！你还需要7个吼吼碎片");
    EXPECT_FALSE(Shows("FR_Method_4"));
    EXPECT_TRUE(CanTap("FR_Method_3/BT_Goto"));

    TapAt({ -620, 0 }); // beside it
    Tap("FR_DetailInfo/SP_Close");
    Tap(Slot(1));
    Tap("tempInfoObj/BT_Info");
    Tap("TabContainer/2");
    EXPECT_TRUE(Says(Format("{0}级", GameDefines::unitChangeLevel())));
    EXPECT_TRUE(Shows("FR_UnitInformation"));
    Shot("room-too-early");
}

TEST_F(RoomJourney, TheTeamsGradeRisesAndItsRewardIsTakenOnce)
{
    StartAsVeteran();
    Tap("BT_Room");
    // Switched on by hand, so that the test does not depend on whether the room offers the button
    // to this player.
    At("an_right").Find("BT_PowerTeam")->SetActive(true);
    Tap("BT_PowerTeam");
    Tap("FR_Right/BT_Okay");
    Celebrate("FR_TeamGradeUp");
    Shot("room-team-grade");
    Tap("FR_Left/BT_Okay");
    EXPECT_TRUE(PlayerEvents::Instance().PowerTeamGet);
    EXPECT_FALSE(Shows("FR_PowerTeam/FR_Left/BT_Okay"));
}

TEST_F(RoomJourney, NewsOfATitleAndOfABossCanBePutAway)
{
    StartAsVeteran();
    Wait(2);
    UI_Tips::Instance()->ShowLeadNewTitle(1);
    Wait(1);
    Shot("room-title");
    EXPECT_TRUE(UI_Tips::Instance()->isShowingTitleGet);
    // A tap beside the news has to end it and clear the flag as well, not just hide the picture.
    TapAt({ -600, 0 });
    EXPECT_FALSE(UI_Tips::Instance()->isShowingTitleGet);

    UI_Tips::Instance()->Show2VEBossUnlockAnimaltion1(Table2VEBattleStage::Instance().Values()[0].stageID);
    Wait(1);
    Shot("room-boss-envelope");
    Tap("拆开看看");
    Wait(1);
    Shot("room-boss-letter");
    Tap("FR_Mail/LB_OK");
    EXPECT_FALSE(Shows("FR_Mail"));
}

TEST_F(RoomJourney, AFingerShowsTheWayOnFromALevelUpThatStaysOpen)
{
    StartAsVeteran();
    UI_Tips::Instance()->PlayLevelUpAnimation({ .typeID = kLion, .beReplacedType = BeReplacedType::Animal }, 5, 6);
    Wait(2);
    // The finger may not come at once: after two seconds it is still missing, and only the wait
    // below has to find it.
    EXPECT_FALSE(Shows("Celebration/Finger"));
    WaitFor("Celebration/Finger", 3);
}

TEST_F(RoomJourney, NewsThatALogoutCutsShortHoldsNothingUpForTheNextPlayer)
{
    StartAsVeteran();
    UI_Tips::Instance()->PlayLevelUpAnimation({ .typeID = kLion, .beReplacedType = BeReplacedType::Animal }, 5, 6);
    UI_Tips::Instance()->ShowLeadNewTitle(1);
    EXPECT_TRUE(Action2072::isAnimalBoardLevelUpShowing);
    // Loads the login while both pieces of news are still running. Neither can end by itself any
    // more, so the change of scene has to clear their flags, or the next player's news would wait
    // for them.
    MakePtr<LoginScene>()->Load();
    WaitUntil("the login", [&] { return Top() == UIID_Login; });
    EXPECT_FALSE(Action2072::isAnimalBoardLevelUpShowing);
    EXPECT_FALSE(UI_Tips::Instance()->isShowingTitleGet);
}
