/*
 * Checks the life of a formation: written as text, read back, repaired when the server's texts
 * arrive, tidied and sent. Tests build a FormationData with Place, hand it to the player through
 * Install, and then look at the player's current formation or at what was sent. Sending takes some
 * frames of the World, so Sent() runs these first and returns the recorded parameters.
 */
#include "core/player/FormationData.h"
#include "core/player/JsonEquipData.h"
#include "engine/object/World.h"
#include "engine/storage/Variables.h"
#include "features/BeastInfo.h"
#include "net/ActionParam.h"
#include "net/Net.h"
#include "tests/core/PlayerFixture.h"
#include "util/room/FormationJson.h"

namespace {

// Adds a recorder for formation packages and helpers that build formations to the player fixture.
// The recorder lives in Net and writes into this object.
class PlayerFormationsTest : public PlayerFixture {
protected:
    PlayerFormationsTest()
    {
        Variables::Set("CipherKey", "0123456789abcdef0123456789ABCDEF"); // nothing is sent without one
        // The base constructor has already made a player, before the key was set. The next call of
        // Player() makes a new one.
        PlayerData::Release();
        // The callback holds this object's address, so nothing may be sent through it once the
        // test has ended.
        Net::Instance().SetRecorder([this](const Ptr<SocketPackage>& package, const ActionParam& param) {
            // Other packages are ignored, so the sizes checked below count formation messages
            // alone.
            if (package->ActionId == 2003) {
                _sent.push_back(param);
            }
        });
    }
    ~PlayerFormationsTest() override
    {
        // This runs before the base destructor resets the managers, so frame work is dropped while
        // they still exist.
        World::Instance().Reset();
        Variables::Reload();
    }

    /// What the server was told about the formations, once the powers are worked out over some frames.
    const std::vector<ActionParam>& Sent()
    {
        constexpr int kFrames = 30;
        for (int i = 0; i < kFrames; ++i) {
            World::Instance().RunFrame(0.02);
        }
        // The list is not cleared between calls; a size covers the whole test so far.
        return _sent;
    }

    // The unit's class follows from the dictionary, so this serves animals and boards alike. The
    // type is not looked up in the tables, which lets tests place unknown or misplaced units.
    template <class Unit> static void Place(Dict<int, Ptr<Unit>>& places, int position, int typeId, int level = 1)
    {
        auto unit = MakePtr<Unit>();
        unit->typeId = typeId;
        unit->level = level;
        places.Set(position, unit);
    }
    // The formation goes through its text, as it would from the server. The player therefore holds
    // another object than the one given here, and tests have to read GetCurrentPlayerFormation.
    // The two other formations are defaults.
    static void Install(const FormationData& first)
    {
        const auto others = Player().GetDefualtFormationStr(false);
        Player().SetRoleInfo(Util::GetFormationToJson(first), others[1], others[2], 1, 500);
    }

private:
    std::vector<ActionParam> _sent;
};

}

TEST_F(PlayerFormationsTest, TextsHoldWhatTheServerKeeps)
{
    FormationData formation;
    formation.formationID = 2;
    Place(formation.actorsDic, 5, 10005, 12);
    Place(formation.boardsDic, 3, 10010);
    auto good = MakePtr<GoodData>();
    good->uid = 9;
    good->itemId = 705;
    good->baseProperty = { { .id = 1, .value = 2.5f }, { .id = 3, .value = 10 } };
    good->gemList = { 5, 6 };
    // Equipment hangs on its unit in memory, but the text holds it in one list for the whole
    // formation, where PosID leads back to the board at 3. The unit's own equipList stays empty
    // there.
    formation.boardsDic.Get(3)->equipList->push_back(good);
    formation.friendAttributeDic[505] = { { 7, 0.5f } };
    // The noise of the float must not reach the text, which says 3.3.
    formation.gradeDic = { { 41, 3.3000002f } };
    // The beast is stored under 1 on purpose, while its own slot is 8. The text names only the
    // slot.
    formation.beastSkillDic.Set(1, MakePtr<BeastInfo>(3, 4, 0, 2, 1, 8));

    const std::string text = Util::GetFormationToJson(formation);
    EXPECT_EQ(text,
        R"({"formationID":2,"formationValue1":0,"formationValue2":0,"formationValue3":0,)"
        R"("boardList":[{"PosID":3,"KeyID":null,"TypeID":10010,"Level":1,"Star":0,"equipList":[]}],)"
        R"("actorList":[{"PosID":5,"KeyID":null,"TypeID":10005,"Level":12,"Star":0,"equipList":[]}],)"
        R"("equipList":[{"bOwnActor":1,"PosID":3,"UID":9,"itemID":705,"strongLevel":0,"breakLevel":0,)"
        R"("baseproperty":"1,2.5;3,10;","gem":"5,6"}],"attributeIDList":[],"attributeValueList":[],)"
        R"("friendAttributeDicStr":"505:7,0.5,;","abilityUnitLevelDicStr":"","propAttributeDicStr":"",)"
        R"("soulAttributeDicStr":"","guildSkillAttributeDicStr":"","starAttributeDicStr":"","leadAttributeDicStr":"",)"
        R"("treasureAttriDicStr":"","treasureSkillList":[],"beastAttributeDicStr":"",)"
        R"("beastList":[{"TypeID":3,"Level":4,"Star":2,"SubId":8}],"badgeAttributeDicStr":"","treasureList":[],)"
        R"("gradeAttributeDicStr":"41,3.3;","abilityLinkDicStr":""})");

    const auto read = Util::GetJosnToFormationData(text);
    EXPECT_EQ(read->beastSkillDic.Get(8)->typeId, 3); // now under the beast's own slot
    EXPECT_EQ(read->boardsDic.Get(3)->equipList->at(0)->baseProperty[1].value, 10);
    // With the beasts put back under their former key, the second text has to match in full, which
    // covers the other fields.
    read->beastSkillDic = formation.beastSkillDic;
    EXPECT_EQ(Util::GetFormationToJson(*read), text);

    // In order: no text, no object, no boards, null for boards, two units in one place, a value
    // that is no number, and equipment for a place without a unit. Reading must fail as a whole
    // and not return half a formation.
    for (const std::string_view broken : { "", "[]", R"({"actorList":[]})", R"({"actorList":[],"boardList":null})",
             R"({"actorList":[{"PosID":1},{"PosID":1}],"boardList":[]})",
             R"({"actorList":[],"boardList":[],"gradeAttributeDicStr":"1,x;"})",
             R"({"actorList":[],"boardList":[],"equipList":[{"PosID":1,"baseproperty":"","gem":""}]})" }) {
        EXPECT_ANY_THROW(Util::GetJosnToFormationData(broken)) << broken;
    }
}

// A player whose client has older tables than the server must not lose formations.
TEST_F(PlayerFormationsTest, KeepsUnitsThatTheTablesLack)
{
    FormationData formation;
    // The fixture's animals table has no 10099.
    Place(formation.actorsDic, 1, 10099, 30);
    Place(formation.actorsDic, 2, 10005);
    Install(formation);
    EXPECT_EQ(Player().GetCurrentPlayerFormation()->actorsDic.Get(1)->level, 30);
    // With nothing sent, the server's copy is not overwritten.
    EXPECT_TRUE(Sent().empty());
}

TEST_F(PlayerFormationsTest, RepairsOnlyWhatCannotBeRead)
{
    FormationData formation;
    Place(formation.actorsDic, 2, 10005, 30);
    const std::string good = Util::GetFormationToJson(formation);
    // The first text is broken and gets replaced by the first default. The good one goes back
    // unchanged in the same message, with its unit still at level 30.
    const auto defaults = Player().GetDefualtFormationStr(false);
    Player().SetRoleInfo("broken", good, defaults[2], 2, 500);
    ASSERT_EQ(Player().playerFormationsList.size(), 3u);
    EXPECT_EQ(Player().GetCurrentPlayerFormation()->actorsDic.Get(2)->level, 30);
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].Get<std::string>("formation_info_str1"), defaults[0]);
    EXPECT_EQ(Sent()[0].Get<std::string>("formation_info_str2"), good);
    EXPECT_EQ(Sent()[0].Get<int>("formation_id"), 2);
}

TEST_F(PlayerFormationsTest, LogoutEndsSending)
{
    Install(FormationData());
    Player().SendFormationToServer(true);
    EXPECT_EQ(Sent().size(), 1u);
    // This message is still waiting for its frames when the player is released, so it must not add
    // to the one counted above.
    Player().SendFormationToServer(true);
    PlayerData::Release();
    EXPECT_EQ(Sent().size(), 1u);
}

TEST_F(PlayerFormationsTest, DefaultHasABeginnersAnimalAndPlainBoards)
{
    // The dictionary is returned by value, since the formation read here does not outlive the
    // lambda.
    const auto animals = [](const std::string& text) { return Util::GetJosnToFormationData(text)->actorsDic; };
    // No animal is owned yet, so there is none to place. Later, false fills only the first of the
    // formations with an animal, while true gives one to the second as well.
    EXPECT_TRUE(animals(Player().GetDefualtFormationStr(true)[0]).Empty());
    OwnAnimal(20001, 4);
    const auto texts = Player().GetDefualtFormationStr(false);
    EXPECT_EQ(animals(texts[0]).Get(2)->typeId, 20001);
    EXPECT_TRUE(animals(texts[1]).Empty());
    EXPECT_FALSE(animals(Player().GetDefualtFormationStr(true)[1]).Empty());
    EXPECT_EQ(Util::GetJosnToFormationData(texts[1])->boardsDic.Size(), 5u);
}

TEST_F(PlayerFormationsTest, TidiesBeforeSending)
{
    AddGood(1, 701);
    // The animal wears the good with uid 1. The formation below is built without equipment, so
    // what its first unit wears later comes from here.
    OwnAnimal(10001, 1, "1");
    FormationData formation;
    Place(formation.actorsDic, 1, 10001);
    Place(formation.actorsDic, 2, 10001);
    Place(formation.actorsDic, 5, 10005);
    Place(formation.actorsDic, 8, 10010); // an animal with the number of the plain board
    Place(formation.actorsDic, 9, 10010);
    Place(formation.boardsDic, 3, 10011, 9);
    // A second board of the same type is replaced by the plain one at level 1, not removed as a
    // second animal is. Plain boards themselves may repeat, as at 11 and 14, so all four places
    // stay filled.
    Place(formation.boardsDic, 7, 10011, 9);
    Place(formation.boardsDic, 11, 10010);
    Place(formation.boardsDic, 14, 10010);
    Install(formation);
    const auto current = Player().GetCurrentPlayerFormation();
    // Five entries that point to the same good.
    current->actorsDic.Get(5)->equipList->resize(5, AddGood(2, 702));

    // Tidying happens within this call and changes the current formation in place, so no frames
    // are needed before the checks.
    Player().SendFormationToServer(false);
    EXPECT_FALSE(current->actorsDic.Contains(2)); // the first one stays
    EXPECT_TRUE(current->actorsDic.Contains(8));
    EXPECT_FALSE(current->actorsDic.Contains(9));
    EXPECT_EQ(current->boardsDic.Get(3)->typeId, 10011);
    EXPECT_EQ(current->boardsDic.Get(7)->typeId, 10010);
    EXPECT_EQ(current->boardsDic.Get(7)->level, 1);
    EXPECT_EQ(current->boardsDic.Size(), 4u);
    EXPECT_TRUE(current->actorsDic.Get(5)->equipList->empty()); // not owned, and more than one can wear

    EXPECT_EQ(current->actorsDic.Get(1)->equipList->size(), 1u);
    OwnAnimal(10001, 1, ""); // takes it off, in the formation too
    EXPECT_TRUE(current->actorsDic.Get(1)->equipList->empty());
}

TEST_F(PlayerFormationsTest, AverageLevelCountsQualityAndIsKept)
{
    Place(Player()._leftFormation->actorsDic, 1, 10005, 10); // worth 4 levels more
    Place(Player()._leftFormation->boardsDic, 3, 10010, 1);
    // The animal counts as 10 + 4 and the board as 1, so the average is 15 / 2. After the animal
    // is gone a new count would give 1, but the first result is kept. A side without units gives
    // 0.
    EXPECT_EQ(Player().GetLeftAverageLevel(), 7.5f);
    Player()._leftFormation->actorsDic.Clear();
    EXPECT_EQ(Player().GetLeftAverageLevel(), 7.5f);
    EXPECT_EQ(Player().GetRightAverageLevel(), 0);
}
