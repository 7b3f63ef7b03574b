/*
 * Plays battles with their whole screen and checks what the player gets to see: damage numbers,
 * health bars, banners, the countdown, treasures, buttons and the heads of a versus battle. A test
 * enters a battle through the base fixture, sets something off by a hit, an event or a click, lets
 * time pass with Step and reads the nodes by their paths. Some helpers here fill the screen with
 * much that can show at once; others measure what lies over what. Many checks depend on how long
 * something stays, so the lengths of the steps are part of what is tested.
 */
#include "battle/BattleEvents.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/flow/PartLists.h"
#include "battle/sync/NetSync.h"
#include "battle/sync/SideState.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/GradientLabel.h"
#include "engine/widget/Sprite.h"
#include "screens/battle/UI_BattleScene.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tests/battle/bosses/BossFixtures.h"
#include "tests/battle/weapons/Throwing.h"
#include "tests/ui/BattleScreenFixture.h"
#include "ui/widgets/AnimalFaces.h"
#include "ui/widgets/FloatDamageItem.h"
#include "util/battle/BattleSync.h"
#include "util/battle/ReplayPower.h"
#include "util/text/Colors.h"

// The helpers are static and look at the screen that is open, so a battle must have been entered
// before they are called.
class BattleScreenTest : public BattleScreenFixture {
protected:
    static void ShowTreasuresAndBeasts()
    {
        for (const auto& formation :
            { PlayerBattle::Instance().GetLeftFormationData(), PlayerBattle::Instance().GetRightFormationData() }) {
            formation->treasureSkillList = { 10101, 10201, 10301, 10501 };
            GiveBeasts(*formation, { 32004, 32001, 32002 }, 3);
        }
        // The beasts were given after the battle had been entered. The manager is therefore
        // released and the start of the game told once more, so that the changed formations are
        // taken up.
        BeastBattleManager::Release();
        EventManager::Instance().SendEvent(EID_GameStart, nullptr, true);
        // Each state gets four seconds, so a caller finds the battle eight seconds further on.
        for (const int state : { 0, 3 }) {
            Tell<EventShowTreasureSkill>(EID_ShowTreasureSkill, [=](auto& record) { record.state = state; });
            Step(4);
        }
    }
    // Sets off the banner, the tip, a combo of three and the call to the player's turn together.
    // No time passes in here; the caller steps as far as it needs.
    static void ShowMessages()
    {
        Tell<EventPlayBattleEvent>(EID_PlayBattleEvent, [](auto& record) {
            record.content = "Hot tempers";
            record.des = "Two are left";
        });
        Tell<Event_ShowTips>(EID_ShowTips_PVP, [](auto& record) { record.label = "All fall asleep"; });
        Tell<EventComboChanged>(EID_ComboChanged, [](auto& record) { record.combo = 3; });
        EventManager::Instance().SendEvent(EID_PlayYourTurn, nullptr, true);
    }
    // Carries a box from a node's own coordinates into those of the interface root, where boxes of
    // different nodes can be compared.
    static Rect OnDisplay(const Node& node, const Rect& box)
    {
        const auto corner = [&](Vec2 local) { return Interface::Root().ToLocal(node.ToWorld(local)); };
        // The rectangle starts as a point at one corner and is widened to the other, so it doesn't
        // matter if a mirrored node swaps them. Two corners are enough as long as the node isn't
        // turned.
        return Rect { corner(box.min), corner(box.min) }.With(corner(box.max));
    }
    static bool BelongsToField(const Node& node)
    {
        // Branches that belong to the battlefield and may lie over an animal. A name counts
        // anywhere in the path, so whatever hangs below such a node is let through as well.
        constexpr std::string_view kField[] = { "FR_AnimalCanvas", "FieldEffects", "DialogParent", "HPBarParent",
            "PushBack_left", "PushBack_right", "Stage_1_Tutorial", "nightMode" };
        const std::string path = PathOf(node);
        return std::ranges::any_of(kField, [&](auto part) { return path.find(part) != std::string::npos; });
    }
    static std::string WhatCovers(Vec2 animal)
    {
        // Pictures and labels with this alpha or less don't count as covering anything.
        constexpr float kSeenThrough = 0.31f;
        std::string covers;
        // All paths are gathered instead of stopping at the first, so a failure names everything
        // that is in the way. An empty text means that the spot is free.
        for (const Ref<Widget>& widget : At("UI_BattleMain").AllBelow<Widget>(false)) {
            const Node& node = widget->GetNode();
            if ((node.Get<Sprite>() || node.Get<Label>()) && widget->FinalAlpha() > kSeenThrough
                && OnDisplay(node, widget->LocalBox()).Contains(animal) && !BelongsToField(node)) {
                covers += PathOf(node) + " ";
            }
        }
        return covers;
    }
    static std::string ButtonsOverEachOther()
    {
        std::string found;
        const std::vector<Ref<TouchArea>> areas = At("UI_BattleMain").AllBelow<TouchArea>(false);
        for (const Ref<TouchArea>& one : areas) {
            for (const Ref<TouchArea>& other : areas) {
                const Node &a = one->GetNode(), &b = other->GetNode();
                // Comparing the addresses takes each pair once and never an area with itself. Both
                // have to be listening, as a button that is off may share its place with another.
                if (&a < &b && one->Listening() && other->Listening()
                    && OnDisplay(a, one->Box()).Overlaps(OnDisplay(b, other->Box()))) {
                    found += PathOf(a) + " and " + PathOf(b) + "; ";
                }
            }
        }
        return found;
    }
    // Makes a record of the event's type, lets the caller fill in what matters and sends it. The
    // countdown test reads its label straight afterwards, so it relies on the screen having
    // answered when this returns.
    template <class Record, class Fill> static void Tell(EventID id, Fill fill)
    {
        auto record = MakePtr<Record>();
        fill(*record);
        EventManager::Instance().SendEvent(id, record, true);
    }
};

TEST_F(BattleScreenTest, WhatTheOtherSideMendsIsSeen)
{
    BeginStage();
    AnimalATKAndDamage& koala = *Battle().Animals(false).front()->Get<AnimalATKAndDamage>();
    // Any animal of that side will do, since its type is simply overwritten. The check for the
    // koala's ability comes after this and needs it.
    koala.GetObjIndex().typeID = Animals::Type(Species::Koala);
    // The result of the search is used without a check, so the side must have a rope.
    ATKAndDamage& rope = **std::ranges::find(Battle().Parts(false), ObjType::Rope, &ATKAndDamage::Kind);
    rope.Hp = 1;
    // The battle has just begun and nobody has attacked yet, so the last attacker is set by hand
    // before the ability is checked.
    Battle()._lastAttacker = koala.GetNode();
    ASSERT_TRUE(Battle().Abilities().CheckKaoLaRecover());
    Battle().Abilities().CheckAnimation_KaoLaRecover(Battle().Objects(false));
    Step(0.1f);
    EXPECT_GT(rope.Hp, 1);
    EXPECT_FALSE(FloatDamage::ActiveDamages().empty());
}

/// The other client's account may know alive what has fallen here, so that the whole side is hung up anew, and it may
/// have woken and thawed whom this client hasn't seen hit.
TEST_F(BattleScreenTest, IceSleepPoisonAndWornRopesShowAsTheAccountHasThem)
{
    // Four signs read from three animals: 108 for ice, 109 for sleep and its dream effect, 105 for
    // poison. With the defaulted comparison one check covers all four.
    const struct Look {
        bool ice, sleep, dream, poison;
        bool operator==(const Look&) const = default;
    } all { true, true, true, true }, none {};
    const auto look = [] {
        const AnimalATKAndDamage& sleeper = Animal(109);
        return Look { Animal(108)._face->GetNode().Find("frozon")->ActiveInTree(), sleeper._face->currentSleep,
            ParticleManager::Instance().GetParticleByID(sleeper.SleepParticleID) != nullptr,
            Animal(105)._face->GetCurrentColor() == Util::BananaAttackColor };
    };
    // Lists the name of the object that each rope currently displays, in the order of the side's
    // parts. Parts that aren't ropes are passed over by the cast.
    const auto ropes = [] {
        std::vector<std::string> looks;
        for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
            if (const auto* rope = dynamic_cast<StringATKAndDamage*>(part.Get())) {
                looks.push_back(rope->_currentDisplayGameObj->Name());
            }
        }
        return looks;
    };
    const auto hear = [](AttackOverNetInfo& account) {
        // The account goes through its text form, so anything lost in writing or reading it would
        // show up here too.
        NetSync::Instance().AttackOverNetSet(Util::ConverToString_SyncAttackInfo(account, ','), "", false);
        Step(1);
    };
    BeginStage();
    for (const auto& [place, buff] :
        { std::pair { 108, BuffType::冰块 }, { 109, BuffType::睡眠 }, { 105, BuffType::毒蛇武器 } }) {
        PartLists::Give(Animal(place), { ._buffType = buff, ._damageCounts = 3 });
    }
    for (const Ref<ATKAndDamage>& part : ATKList(Battle().Parts(true))) {
        if (part->Kind() == ObjType::Rope) {
            // Takes 60 percent of what each rope has left, so that it is worn but not torn.
            part->TakeDamage(DamageInfo::Direct(part->Hp * 0.6f), DamageType::石头, true, false);
        }
    }
    Step(0.1f);
    EXPECT_EQ(look(), all);
    const std::vector<std::string> worn = ropes();
    // Has to be taken before 112 falls. Only then does it still know alive an animal that this
    // client has lost.
    AttackOverNetInfo account = SideState::GetInfo(true);
    // This reference turns empty when its node is destroyed, which tells a side that was hung anew
    // from one that was merely patched up.
    const Ref<Node> old = Animal(108).GetNode();
    Animal(112).TakeDamage(DamageInfo::Direct(DamageInfo::kDeadly), DamageType::石头, true, false);
    hear(account);
    EXPECT_FALSE(old) << "the side hangs anew";
    EXPECT_EQ(look(), all);
    EXPECT_EQ(ropes(), worn);

    // The entries stay in the account and only their counts become 0. Hearing it again must
    // therefore end all four signs.
    for (HpInfo& life : account._hpInfoList) {
        for (ContinueDamageInfo& buff : life.continueDamageList) {
            buff._damageCounts = 0;
        }
    }
    hear(account);
    EXPECT_EQ(look(), none);
}

/// A picture or an effect that is missing would be an error in the log.
TEST_F(BattleScreenTest, EveryWeaponAndEveryPropShows)
{
    BeginStage();
    const Vec2 corner = Camera::Main()->VisibleWorld().min;
    // Twelve cells make a row, and the rows go downwards. Index 0 lies 2.2 and 7.2 from the lower
    // left corner; index 13 is the second cell of the second row, at 3.25 and 6.3.
    const auto cell
        = [&](int index) { return corner + Vec2 { 2.2f + 1.05f * (index % 12), 7.2f - 0.9f * (index / 12) }; };
    for (int kind = 0; kind < Throwing::kPropKinds; ++kind) {
        // Kinds are numbered from 1. The props begin at cell 48, the start of the fifth row, which
        // leaves four rows for up to 48 weapons.
        Battle().InstantiateProp(kind + 1, false, 0)->SetWorldPosition(cell(48 + kind));
    }
    Node& thrower = Animal(108).GetNode();
    std::vector<Ref<Weapon>> weapons;
    for (const DataWeapons& row : TableWeapons::Instance().Values()) {
        if (const int id = static_cast<int>(row.id); id <= kLastWeapon) {
            // The cell follows from the number of weapons made so far, so ids that are passed over
            // leave no gaps.
            Weapon& weapon = MakeWeapon(id, cell(static_cast<int>(weapons.size())));
            weapon.GetNode().SetLayer(Layers::Number("LeftStone"), true);
            weapon.InitWeaponData(id, thrower, thrower, true, true);
            weapon.SetVelocity({ 2, 0.5f });
            weapon.OnFly1();
            weapons.push_back(weapon);
        }
    }
    // Just long enough for the flight to begin, so the picture finds the weapons still close to
    // their cells.
    Step(0.04f);
    Shot("duel-arsenal.png");

    AnimalATKAndDamage& target = *Battle().Animals(false).front()->Get<AnimalATKAndDamage>();
    for (const Ref<Weapon>& weapon : weapons) {
        // One animal takes the hits of all weapons. Its health is filled up before each, and the
        // weapon's damage factor is cut to a hundredth, so that it outlasts them.
        target.Hp = target.InitialHp;
        weapon->SetBase伤害倍数(0.01f);
        weapon->TakeDamage(target);
    }
    Step(0.2f);
}

TEST_F(BattleScreenTest, AHitShowsItsNumberAndABarThatGoesBackToThePool)
{
    BeginStage();
    AnimalATKAndDamage& first = Animal(108);
    // Half of the health makes a wound that is easy to see and doesn't kill.
    const float damage = std::floor(first.Hp / 2);
    first.TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
    Step(0.1f);
    const Ref<Node> bar = first._hpBar().Get();
    const auto fill = [&](std::string_view path) { return bar->Find(path)->Get<Sprite>()->FillAmount(); };
    // The fill drops to the new share at once, while the drain is still full after a tenth of a
    // second and so marks what was lost.
    EXPECT_FLOAT_EQ(fill("FR_HP/SP_Fill"), first.GetCurrentHpPercent());
    EXPECT_FLOAT_EQ(fill("FR_HP/SP_Fill/SP_Drain"), 1);
    EXPECT_NEAR(Interface::ToScreen(bar->WorldPosition()).x, PixelOf(first).x, 3);
    ASSERT_EQ(FloatDamage::ActiveDamages().size(), 1u);
    const GradientLabel& number = *FloatDamage::ActiveDamages()[0]->GetNode().GetBelow<GradientLabel>();
    // The number is compared with the health that is really gone, not with the damage asked for.
    // The added 0.01 covers a float difference that falls just short of a whole number.
    EXPECT_EQ(number.Text(), ToText(ToInt(first.InitialHp - first.Hp + 0.01f)));

    Step(4.1f);
    EXPECT_TRUE(FloatDamage::ActiveDamages().empty());
    EXPECT_EQ(bar->Get<Widget>()->Alpha(), 0);
    Animal(109).TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false);
    // The bar has faded and is free again, so another animal's hit gets the very same node.
    EXPECT_EQ(Ref<Node>(Animal(109)._hpBar().Get()), bar);
    EXPECT_FLOAT_EQ(fill("FR_HP/SP_Fill/SP_Drain"), 1); // nothing is left of the other's wound
}

TEST_F(BattleScreenTest, BarsOfPartsThatAreHitTogetherStayBesideThem)
{
    BeginStage();
    CameraManager::Instance().SetWaitForInputSize(-100); // from afar they have the least room
    Step(0.6f);
    for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
        part->TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false);
    }
    Step(0.3f);
    std::vector<Vec2> shown;
    for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
        const Node& bar = *part->_hpBar();
        // Bar and body are both brought into the coordinates of the interface root, so the limits
        // below don't depend on how far away the camera is.
        const Vec2 place = Interface::Root().ToLocal(bar.WorldPosition());
        const Vec2 body = Interface::Root().ToLocal(
            CameraManager::Instance().GetWorldPosToWguiWorldPos(part->GetBodyTrans().WorldPosition()));
        // A part may go without a bar when many are hit together, but an animal may not.
        if (!bar.Active()) {
            EXPECT_NE(part->Kind(), ObjType::Animal) << "animals come first";
            continue;
        }
        EXPECT_LT(Vec2::Distance(place, body), 110) << part->ATKID;
        EXPECT_GE(place.y, body.y - 1) << part->ATKID << ": it would lie on a face";
        for (const Vec2 other : shown) {
            // Two bars are apart if they differ enough in one direction. Offsets of 60 and 45 pass
            // thanks to the height; 60 and 30 would fail.
            EXPECT_TRUE(std::abs(place.x - other.x) > 100 || std::abs(place.y - other.y) > 40) << part->ATKID;
        }
        shown.push_back(place);
    }
    // Without this the test would also pass if hardly any bar were shown.
    EXPECT_GE(shown.size(), 6u);
}

TEST_F(BattleScreenTest, ManyNumbersAtOnceCanEachBeRead)
{
    constexpr Vec2 kDigits { 0.9f, 0.75f }; // of a line
    constexpr float kBetween = 20; // side by side, 25 and 14 would read 2514
    BeginStage();
    const auto hit = [](ATKAndDamage& part) { part.TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false); };
    for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
        hit(*part);
    }
    // With the round before, this animal is hit six times, so several numbers start from the same
    // spot.
    for (int again = 0; again < 5; ++again) {
        hit(Animal(108));
    }
    Step(0.9f);
    std::vector<Rect> shown;
    for (const Ref<FloatDamageItem>& number : FloatDamage::ActiveDamages()) {
        Label& label = *number->GetNode().GetBelow<Label>();
        const Vec2 place = Interface::Root().ToLocal(label.GetNode().WorldPosition());
        // Digits fill less than their line, so the printed size is shrunk first and the gap is
        // added to the width afterwards. A print of 40 by 40 counts as 56 by 30.
        const Rect print = Rect::Around(place, label.PrintedSize() * kDigits + Vec2 { kBetween, 0 });
        EXPECT_LT(print.max.y, Interface::Size().y / 2);
        // Each number is compared with those before it, which covers every pair once.
        EXPECT_TRUE(std::ranges::none_of(shown, [&](const Rect& other) { return print.Overlaps(other); }));
        shown.push_back(print);
    }
    EXPECT_GT(shown.size(), 20u);
}

TEST_F(BattleScreenTest, InEveryBattleNumbersStayAtTheirTargetsWhenTheViewJumps)
{
    // The second battle starts with whatever the first one left behind, so anything that clings to
    // the old camera or screen shows up here.
    for (const int battle : { 1, 2 }) {
        BeginStage();
        AnimalATKAndDamage& target = Animal(108);
        target.TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false);
        CameraManager::Instance().SetLookAtPos(target.GetBodyTrans());
        for (int frame = 0; frame < 5; ++frame) {
            Step();
            const Vec2 number = FloatDamage::ActiveDamages().front()->GetNode().WorldPosition();
            // Measured in pixels after each of the five frames, so a number that catches up a
            // frame later fails as well.
            EXPECT_LT(Vec2::Distance(Interface::ToScreen(number), PixelOf(target)), 1) << battle;
        }
    }
}

TEST_F(BattleScreenTest, NumbersGiveWayToMessages)
{
    BeginStage();
    ShowMessages();
    Step(0.4f);
    for (const char* message : { "an_center/Prop", "an_center/combos/3" }) {
        const Node& node = At(message);
        // The message's place is taken back from the interface to the world, so the number starts
        // right on top of the message and has to move.
        const Vec2 there = Camera::Main()->ToWorld(Interface::ToScreen(node.WorldPosition()));
        FloatDamage::Spawn(1, 1, EFloatDamageType::normal, DamageAttributeType::Null, there, 0, 10, {});
        Step(0.9f);
        // The last number is the one just spawned; the one from the first message may still be
        // there.
        Label& number = *FloatDamage::ActiveDamages().back()->GetNode().GetBelow<Label>();
        const Rect words = Rect::Around(node.WorldPosition(), Vec2 { 100, 30 });
        EXPECT_FALSE(Rect::Around(number.GetNode().WorldPosition(), number.PrintedSize() * 0.9f).Overlaps(words))
            << message;
    }
}

TEST_F(BattleScreenTest, WhatTheOpponentSaysDrivesNoNumberFromItsHit)
{
    BeginStage();
    // Head and speech are switched on by hand, so that they stand in the number's way.
    At("an_tr/FR_HeadStage").SetActive(true);
    At("an_tr/FR_HeadStage/TalkLabel").SetActive(true);
    const Vec2 belowHisName = Camera::Main()->ToWorld(Interface::ToScreen({ 407, 20 }));
    FloatDamage::Spawn(25, 1, EFloatDamageType::normal, DamageAttributeType::Null, belowHisName, 0, 100, {});
    Step(0.9f);
    const Node& number = FloatDamage::ActiveDamages().front()->GetNode();
    // The number's node stays with the hit, and the label below it is what gives way. The distance
    // between the two tells how far the number was pushed.
    EXPECT_LT(Vec2::Distance(number.GetBelow<Label>()->GetNode().WorldPosition(), number.WorldPosition()), 150);
}

TEST_F(BattleScreenTest, ANumberStaysWhileItsHitSwaysAtTheUpperEdge)
{
    BeginStage();
    Node& hit = Node::Make("balloon");
    // Hangs the balloon at a height counted from the upper edge, as the root's origin lies in the
    // middle of the display. Returns the label's height a tenth of a second later.
    const auto hangAt = [&](float aboveEdge) {
        const Vec2 place { 0, Interface::Size().y / 2 + aboveEdge };
        hit.SetWorldPosition(Camera::Main()->ToWorld(Interface::ToScreen(place)));
        Step(0.1f);
        const Node& number = FloatDamage::ActiveDamages().front()->GetNode();
        return Interface::Root().ToLocal(number.GetBelow<Label>()->GetNode().WorldPosition()).y;
    };
    FloatDamage::Spawn(25, 1, EFloatDamageType::normal, DamageAttributeType::Null, {}, 0, 100, hit);
    Step(0.5f);
    const float rest = hangAt(0);
    EXPECT_LT(rest, Interface::Size().y / 2);
    // The balloon moves by at most 10 from one step to the next. Its number may follow, but it has
    // to stay within 30 of where it came to rest.
    for (const float sway : { 5.f, -5.f, 5.f }) {
        EXPECT_NEAR(hangAt(sway), rest, 30) << sway;
    }
}

TEST_F(BattleScreenTest, HitsInARowAreToldBesideTheBeastsNameAndTheBanner)
{
    Enter(GameType::Relex, true, { .name = "Bob" }, true);
    ShowTreasuresAndBeasts();
    ShowMessages();
    Step(0.5f);
    // Measures the printed words and not the label's box, which can be larger than its text.
    const auto words
        = [](const Node& node) { return OnDisplay(node, Rect::Around({}, node.Get<Label>()->PrintedSize())); };
    const Rect hits = words(At("an_center/combos/3"));
    const Node& banner = At("an_center/Prop");
    EXPECT_FALSE(hits.Overlaps(words(At("an_tr/FR_BeastRight/SP_MainBeast/LB_Name"))));
    EXPECT_FALSE(hits.Overlaps(OnDisplay(banner, banner.Get<Widget>()->LocalBox())));

    Node& tools = At("an_b/FR_Tools"); // of the practice
    tools.SetActive(true);
    Step();
    // Each tool is compared on its own, since the words may well lie in a gap between two of them.
    for (const Ref<Widget>& part : tools.AllBelow<Widget>(false)) {
        EXPECT_FALSE(hits.Overlaps(OnDisplay(part->GetNode(), part->LocalBox()))) << part->GetNode().Name();
    }
}

TEST_F(BattleScreenTest, InEveryBattleNumbersLieOverTheBurstsOfTheHits)
{
    for (const int battle : { 1, 2 }) {
        BeginStage();
        Animal(108).TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false);
        const std::vector<Ref<DepthGroup>>& order = DepthGroup::InOrder();
        // Gives the place of the nearest depth group above a node. Both results point into the
        // same list, so they can be compared directly, and the later one lies on top.
        const auto placeOf = [&](const Node& node) {
            return std::ranges::find(order, Ref<DepthGroup>(node.GetAbove<DepthGroup>().Get()));
        };
        EXPECT_LT(placeOf(*Interface::Root().FindDeep("FieldEffects")),
            placeOf(FloatDamage::ActiveDamages().front()->GetNode()))
            << battle;
    }
}

TEST_F(BattleScreenTest, LightHitsAreGreyAndHeavyOnesTakeTheirElementsColours)
{
    BeginStage();
    // The limit between light and heavy depends on the battle's font factor, so the cases sit just
    // beside it. A limit of 30 would give 29 and 31.
    const float heavy = 6 * Battle().DamageFontSizeCOE();
    const std::tuple<int, DamageAttributeType, Color> cases[] = {
        { ToInt(heavy) - 1, DamageAttributeType::火焰伤害, { 0.5f, 0.5f, 0.5f } },
        { ToInt(heavy) + 1, DamageAttributeType::火焰伤害, { 1, 0, 0 } },
        { ToInt(heavy) + 1, DamageAttributeType::Null, { 1, 0.619f, 0 } },
    };
    for (const auto& [damage, element, top] : cases) {
        FloatDamage::Spawn(damage, 1, EFloatDamageType::normal, element, {}, 0, 100, Animal(108).GetBodyTrans());
        EXPECT_EQ(FloatDamage::ActiveDamages().back()->GetNode().GetBelow<GradientLabel>()->Top(), top) << damage;
    }
}

TEST_F(BattleScreenTest, CountdownAndCombo)
{
    BeginStage();
    // The time is rounded up: 7.5 reads 8 and 4.2 reads 5. The warning is still off at 4.2 and on
    // at 3.9. Below zero the text is written, but the label is hidden.
    const std::tuple<float, const char*, bool, bool> cases[] = { { 7.5f, "8", true, false }, { 4.2f, "5", true, false },
        { 3.9f, "4", true, true }, { -1, "-1", false, false } };
    for (const auto& [timer, text, shown, warns] : cases) {
        Tell<EventInputTimerChanged>(EID_InputTimerChanged, [time = timer](auto& record) { record.timer = time; });
        EXPECT_EQ(Text("an_top/InputTimer"), text);
        EXPECT_EQ(Visible("an_top/InputTimer"), shown) << timer;
        EXPECT_EQ(Visible("an_top/InputTimer/Warning"), warns) << timer;
    }
    for (const int kills : { 3, 4, 7 }) {
        Tell<EventComboChanged>(EID_ComboChanged, [kills](auto& record) { record.combo = kills; });
        Step(0.9f);
    }
    // The combo of 4 was told 1.8 seconds ago and still shows, although 7 has come since. At 2.1
    // seconds it is gone.
    EXPECT_FALSE(Visible("an_center/combos/3"));
    EXPECT_TRUE(Visible("an_center/combos/4"));
    Step(0.3f);
    EXPECT_FALSE(Visible("an_center/combos/4"));
    Battle().OnRunAway(0);
    Step(0.5f);
    EXPECT_FALSE(Visible("an_center/combos/6")) << "nobody is praised for giving up";
}

TEST_F(BattleScreenTest, WhoIsPulledFallsSilentSoThatHisStrengthCanBeRead)
{
    BeginStage();
    AnimalFaces& face = *Animal(108)._face;
    // Five seconds are far more than this test lasts, so the silence further down can't come from
    // the speech running out.
    face.Talk("My turn!", 5);
    Step(0.5f);
    const auto speaks = [] { return !At("an_center/DialogParent").AllBelow<Label>(false).empty(); };
    ASSERT_TRUE(speaks());
    face.ShowLeftHand(false, true);
    Step(0.1f);
    EXPECT_TRUE(Visible("an_center/PushBack_left"));
    EXPECT_FALSE(speaks());
}

TEST_F(BattleScreenTest, EachBannerCoversTheOneBefore)
{
    BeginStage();
    const auto tell = [](std::string_view text) {
        Tell<EventPlayBattleEvent>(EID_PlayBattleEvent, [=](auto& record) {
            record.content = "Hot tempers";
            record.des = text;
        });
    };
    tell("Two are left");
    Step(2);
    tell("One is left");
    EXPECT_EQ(Text("an_center/Prop/LB_Des"), "One is left");
    // This is 2.8 seconds after the second banner and 4.8 after the first. The second is still up
    // and goes before 3.2, so its time is counted from its own start.
    Step(2.8f);
    EXPECT_TRUE(Visible("an_center/Prop"));
    Step(0.4f);
    EXPECT_FALSE(Visible("an_center/Prop"));
}

TEST_F(BattleScreenTest, ATipWithATitleStaysUntilItIsTapped)
{
    Enter(GameType::Rank, true, { .name = "Bob" }, true);
    Tell<Event_ShowTips>(EID_ShowTips_PVP, [](auto& record) { record.label = "All fall asleep"; });
    Step(7);
    EXPECT_FALSE(Visible("an_b/ModeTip"));
    // Event and wait are the same as above; the title alone makes the tip stay.
    Tell<Event_ShowTips>(EID_ShowTips_PVP, [](auto& record) {
        record.title = "The boss";
        record.label = "He eats what flies by";
    });
    Step(7);
    EXPECT_TRUE(Visible("an_b/ModeTip"));
    Click("an_b/ModeTip/Label");
    Step(1);
    EXPECT_FALSE(Visible("an_b/ModeTip"));
}

TEST_F(BattleScreenTest, HeroesPresentTheirTreasuresOnceAndATowersNextFloorOnlyShowsThese)
{
    BeginStage();
    ShowTreasuresAndBeasts();
    // Asks for the presentation a second time in the same battle, as a tower's next floor does.
    Tell<EventShowTreasureSkill>(EID_ShowTreasureSkill, [](auto& record) { record.state = 0; });
    for (int i = 0; i < 30; ++i) {
        Step(0.1f);
        // Looked at in every tenth of three seconds, since a hero who appears only briefly would
        // be missed by a single check at the end.
        ASSERT_EQ(At("an_center/FR_LeaderSkill/FR_LeftPlayer/FR_Role").Scale().x, 0) << i;
    }
    EXPECT_EQ(At("an_center/FR_LeaderSkill/FR_LeftPlayer/Grid").Child(0)->Scale().x, 1);
}

/// All that a battle can show at once, with the other side's tree whole and the own one's heavier half sunk.
TEST_F(BattleScreenTest, NothingLiesWhereAnAnimalCanHang)
{
    // Each row is one display and one kind of battle. The height is always 720, so the width
    // decides how much room there is at the sides. A row that names no stage gets the first.
    const struct {
        const char* name;
        int width;
        GameType type;
        bool left;
        int layout;
        int stage = 1;
    } battles[] = {
        { "narrow", 960, GameType::Rank, true, 1 },
        { "from the right", 1280, GameType::Relex, false, 2 },
        { "wide", 1560, GameType::Relex, true, 3 },
        { "stage", 1280, GameType::Stage_tree, true, 1 },
        { "practice", 1280, GameType::Stage_tree, true, 3, GameDefines::PracticeStageID },
    };
    for (const auto& battle : battles) {
        SCOPED_TRACE(battle.name);
        // The display gets its size before the battle is entered, so the screen is built for it.
        Display(battle.width, 720);
        const bool versus = battle.type != GameType::Stage_tree;
        // Every versus battle here is fought against the computer, so one flag serves for both.
        Enter(battle.type, battle.left, { .name = "Bob" }, versus, battle.layout, battle.stage);
        ShowTreasuresAndBeasts();
        // Turn and state are set by hand, so that it is the player's own turn on whichever side he
        // stands: 0 for the left, 1 for the right.
        Battle().SetTurns(battle.left ? 0 : 1);
        Battle().SetGameState(battle.left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
        HeadlessBattle::Part(battle.left ? 116000 : 16000)
            .TakeDamage(DamageInfo::Direct(DamageInfo::kDeadly), DamageType::石头, true, false);
        // Gives the tree time to sink to where it comes to rest before the animals' places are
        // read.
        Step(5);
        ShowMessages();
        Step(0.5f);
        Shot(Format("field-{0}.png", battle.name));
        for (const bool left : { true, false }) {
            for (const Ref<Node>& animal : Battle().Animals(left)) {
                const Vec2 place = Interface::FromScreen(PixelOf(*animal->Get<ATKAndDamage>()));
                const std::string covers = WhatCovers(place);
                EXPECT_TRUE(
                    covers.empty() || (left != battle.left && Text::Contains(covers, "ModeTip"))) // for a moment
                    << covers << place.x << " " << place.y;
                // On the player's own side, an animal's spot must not be taken by a touch area
                // either. WhatCovers looks at visible pictures and labels, so an invisible area
                // would escape it.
                EXPECT_TRUE(left != battle.left || !Input::HitAt(place)) << place.x << " " << place.y;
            }
        }
        EXPECT_EQ(ButtonsOverEachOther(), "");
    }
}

TEST_F(BattleScreenTest, TheHintsStandBetweenTheWayOutAndTheSkippedTurnOnEveryDisplay)
{
    for (const int width : { 960, 1560 }) {
        Display(width, 720);
        Enter(GameType::Stage_tree, true, {});
        // Hints and skip button are switched on by hand, so that both have to find room at the
        // same time.
        Node& help = At("an_b/Help");
        help.SetActive(true);
        At("an_br/BT_SkipRound").SetActive(true);
        Step();
        EXPECT_FLOAT_EQ(help.WorldPosition().x, At("an_tr/Back").WorldPosition().x) << width;
        EXPECT_EQ(ButtonsOverEachOther(), "") << width;
    }
}

TEST_F(BattleScreenTest, BackPausesUntilThePlayerDecidesAndSkipPassesTheTurn)
{
    BeginStage();
    // Leaving asks first. The battle stands still while the question is open, and cancelling must
    // bring back the state from before.
    Click("an_tr/Back");
    EXPECT_EQ(Battle().GameState(), GameState::Pause);
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Cancel");
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);

    Click("an_br/BT_SkipRound");
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(Battle().Turns(), 1);
    EXPECT_TRUE(Visible("an_tr/Back"));

    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    Click("an_tr/Back");
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    const auto stage = PlayerData::Instance().GetStage(1);
    // The end is recorded exactly five seconds after the start, not at the moment of giving up.
    EXPECT_EQ(stage->replayLocalEndTime, stage->replayLocalStartTime.AddSeconds(5));
}

TEST_F(BattleScreenTest, OnTheRightOfAVersusBattleThePlayerSeesTheOpponentsArmAndMayGiveUp)
{
    // The player stands on the right here, so the opponent's 1500 has to appear at the left head.
    BattleScene::my_formation_power = 1200;
    BattleScene::enemy_formation_power = 1500;
    Enter(GameType::Rank, false,
        { .name = "Momo",
            .province = "",
            .score = 950,
            .icon = "animal-lion",
            .id = 100077,
            .rank = 3,
            .topRank = 3,
            .level = 30,
            .guildName = "Ropes" });
    EXPECT_EQ(Text("an_tl/FR_Head/LB_Name"), "[FFF600]Momo[-]");
    // The name above carries its colour as a tag. Without this style the player would read the
    // brackets as text.
    EXPECT_TRUE(At("an_tl/FR_Head/LB_Name").Get<Label>()->Style().tags);
    EXPECT_EQ(PlayerData::Instance()._leftName, "Momo");
    EXPECT_FALSE(At("an_tl/FR_Head/SP_GuildIcon").Active()) << "a guild without a badge";
    EXPECT_EQ(Text("an_tr/FR_Head/LB_Level"), "28");
    EXPECT_EQ(Text("an_center/GameStart/FR_Head_l/FR_TeamPower/LB_Strength"), "1500");
    EXPECT_TRUE(At("an_center/GameStart/FR_Head_r/SP_YOU").Active());
    EXPECT_FALSE(At("an_center/GameStart/FR_Head_l/SP_YOU").Active());
    EXPECT_EQ(PlayerData::Instance()._leftUserID, 100077);
    EXPECT_FALSE(Visible("an_tr/Back"));

    Step(2.5f);
    EXPECT_TRUE(Visible("an_center/GameStart/FR_Head_l/FR_TeamPower"));
    Shot("duel-versus.png");

    ASSERT_TRUE(StepUntil(GameState::WaitingForEmReady));
    // No other client takes part, so the opponent's turn is set by hand.
    Battle().SetGameState(GameState::WaitingForLeftInput);
    // Tells the screen which arm the opponent is pulling or, with cancel, letting go of.
    const auto take = [](int place, bool cancel) {
        Tell<EventParamGetDragArmInfo>(EID_GetDargArmInfo, [=](auto& record) {
            record.posid = place;
            record.isCancel = cancel;
        });
        Step(0.3f);
    };
    const auto stretched
        = [](int place) { return Animal(place).GetNode().Find("pelkoBody/arm_long/arm_long")->Active(); };
    take(8, false); // not its turn
    EXPECT_FALSE(stretched(8));
    take(108, false);
    EXPECT_TRUE(stretched(108));
    // The other arm is taken without a cancel for the first, which must be let go all the same.
    take(105, false);
    EXPECT_FALSE(stretched(108));
    EXPECT_TRUE(stretched(105));
    take(105, true);
    EXPECT_FALSE(stretched(105));

    Click("an_tr/FR_Head");
    Shot("duel-menu.png");
    Click("an_top/Functions/RightFunction_Me/BT_TouXiang");
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    EXPECT_TRUE(Battle().IRunAway);
    EXPECT_FALSE(Visible("an_top/Functions/RightFunction_Me"));
}

TEST_F(BattleScreenTest, ARecordKeepsEachSidesScoreAgainstTheComputerToo)
{
    const PlayerData& player = PlayerData::Instance();
    for (const bool left : { true, false }) {
        // The computer plays in both rounds. The player's own score has to stand on his side and
        // the opponent's 950 on the other, whichever side he is on.
        Enter(GameType::Rank, left, { .name = "Bob", .score = 950 }, true);
        EXPECT_EQ(left ? player._leftScore : player._rightScore, ToText(player.Score_normal)) << left;
        EXPECT_EQ(left ? player._rightScore : player._leftScore, "950") << left;
    }
}

TEST_F(BattleScreenTest, AFarStrongerComputerUnderstatesItself)
{
    GameConfige::_gameType = GameType::Rank;
    GameConfige::_isPlayWithAI = true;
    BattleScene::my_formation_power = 1000;
    ATKAndDamage& part = Node::Make("part").Add<ATKAndDamage>();
    part.Level = 10;
    // Each row holds a part's id, the opponent's power and the level shown. Against a power of
    // 1000, a rival with 1500 shows 8 instead of 10, while one with 1200 keeps the true level. So
    // does 102000, a part of the left side.
    const std::tuple<int, int, int> levels[] = { { 2000, 1500, 8 }, { 2000, 1200, 10 }, { 102000, 1500, 10 } };
    for (const auto& [id, power, shown] : levels) {
        part.ATKID = id;
        BattleScene::enemy_formation_power = power;
        EXPECT_EQ(UI_BattleScene::GetHPBarDisplayLevel(part), shown) << id << " " << power;
    }

    // In these cases the stronger side is understated when its own id is 0. The other side's id
    // adds its last digits: 3000 becomes 2383 against 100005 and 2417 against 100039. A stronger
    // side with an id of its own keeps its 3000.
    EXPECT_EQ(ReplayPower::Flatter({ 2000, 3000 }, 100005, 0).right, 2398 + 5 - 20);
    EXPECT_EQ(ReplayPower::Flatter({ 3000, 2000 }, 0, 100039).left, 2398 + 39 - 20);
    EXPECT_EQ(ReplayPower::Flatter({ 3000, 2000 }, 100005, 0).left, 3000);
}

TEST_F(BattleScreenTest, AResultThatNeverComesLeavesAWayOut)
{
    BeginStage();
    Battle()._forcePushAccountTimer = -2; // the battle has given up waiting
    UIFactory::Instance().PushGamePanel(UIID_StageAccount);
    // The event carries no record, so the panel is told that the account is due but not how the
    // battle ended. It must offer a button without announcing a win.
    EventManager::Instance().SendEvent(EID_StageAccount);
    Step(0.4f);
    EXPECT_TRUE(Visible("8_Replay/1"));
    EXPECT_FALSE(Visible("WinP"));
}
