/*
 * Checks how an animal's face reacts to wounds, hits, ice, sleep, moods, targets, tints and speech
 * while it is tied to an animal of a running battle. The fixture begins a battle with some places
 * left empty, then builds a small screen with two faces and a parent for speech bubbles. A test
 * fetches a face through Face(), which binds it to its animal, calls it directly, lets time pass
 * with Step and reads sprites, colours and angles by path. The last test needs no battle: it
 * compares the names in the face table with the pictures that exist.
 */
#include "ui/widgets/AnimalFaces.h"

#include "battle/rigging/QoStringJoint2D.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/Layers.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "settings/Animals.h"
#include "tables/room/UnitTables.h"
#include "tests/battle/BattleFixture.h"
#include "ui/widgets/AnimalPathDefines.h"
#include "util/text/Colors.h"

namespace {

using namespace AnimalPathDefines;

// The same numbers serve as the id for InitAnimal and, made unsigned, as the key into the face
// table.
constexpr int kSheep = Animals::Type(Species::Sheep), kLion = Animals::Type(Species::Lion),
              kPiglet = Animals::Type(Species::Piglet);

/// Faces on the animals of a battle, without the rest of its screen.
class AnimalFacesTest : public BattleFixture {
protected:
    AnimalFacesTest()
    {
        Device::Use(MakeMemoryDevice(1280, 720));
        Interface::SetScreen({ 1280, 720 });
        FormationData pair = Formation();
        // The places are emptied before Begin, so the battle is set up without them from the
        // start.
        for (const int place : { 1, 2, 8, 9 }) {
            pair.actorsDic.Remove(place);
        }
        Begin(pair);
        // The repeat fills the braces in the name and yields Face_0 and Face_1, the two names that
        // Face() looks up. DialogParent is where the speech test collects its labels.
        _screen = Build(LayoutLibrary::Instance().Read(R"(<screen name="Faces">
            <frame name="Canvas"><frame name="Holder"><AnimalFace name="Face_{}" repeat="0..1"/></frame></frame>
            <SpeechBubbles name="DialogParent"/></screen>)",
                            "test"),
            &Interface::Root());
    }
    // The device in use outlives the fixture, so it is taken back here and the next test doesn't
    // begin with this one's.
    ~AnimalFacesTest() override { Device::Use(nullptr); }

    /// One face for each side.
    AnimalFaces& Face(int id = kSheep, bool left = true)
    {
        // Each side has one widget. A second call for the same side initialises that widget again,
        // so references from earlier calls then show the new animal.
        AnimalFaces& face = *_screen->FindDeep(left ? "Face_0" : "Face_1")->Get<AnimalFaces>();
        // The side alone picks the animal on the field; the id only picks the look. A test can
        // thus put a lion's face on the same animal that wore a sheep's.
        ATKAndDamage& animal = Part(left ? 112000 : 12000);
        face.InitAnimal(id, 0, 1, animal.GetBodyTrans(), *TableAnimalFace::Instance()[static_cast<uint32_t>(id)], 0,
            animal.GetNode().Get<AnimalATKAndDamage>(), true);
        face.IsEnemy(!left);
        return face;
    }
    // Neither the node nor the sprite is checked, so the path must exist below the face and lead
    // to a sprite.
    static Sprite& At(const AnimalFaces& face, const char* path) { return *face.GetNode().Find(path)->Get<Sprite>(); }
    // Asks about the whole tree, so a sprite also counts as hidden when just a parent of it is
    // switched off.
    static bool Shows(const AnimalFaces& face, const char* path) { return At(face, path).GetNode().ActiveInTree(); }
    /// The pictures that the head shows, one after the other.
    std::vector<std::string> Heads(const AnimalFaces& face, float seconds)
    {
        // The list begins with the picture shown before any time passes. A picture is added when
        // it differs from the last one, so one that stays for several frames counts once and one
        // that comes back counts again.
        std::vector<std::string> heads { At(face, SPRITE_HEAD_PATH).SpriteName() };
        for (float time = 0; time < seconds; time += kFrame) {
            Step(kFrame);
            if (const std::string& head = At(face, SPRITE_HEAD_PATH).SpriteName(); head != heads.back()) {
                heads.push_back(head);
            }
        }
        return heads;
    }

    Ref<Node> _screen;
};

using Names = std::vector<std::string>;

TEST_F(AnimalFacesTest, WoundsGrowWithEachLostQuarter)
{
    // The limits lie between neighbouring cases: 0.75 has no tear and 0.74 has one, 0.25 has no
    // bandage and 0.24 has one. The last case heals the same face, so a refresh must also take
    // wounds off.
    const struct {
        float share;
        bool tear, bump, bandage;
    } cases[] = { { 0.75f, false, false, false }, { 0.74f, true, false, false }, { 0.5f, true, false, false },
        { 0.25f, true, true, false }, { 0.24f, true, true, true }, { 1, false, false, false } };
    AnimalFaces& face = Face();
    for (const auto& c : cases) {
        face.RefreshState(c.share);
        EXPECT_EQ(Shows(face, SPRITE_TEAR_PATH), c.tear) << c.share;
        EXPECT_EQ(Shows(face, SPRITE_HURT_BUMP), c.bump) << c.share;
        EXPECT_EQ(Shows(face, SPRITE_FACE_PATH), c.bump) << c.share;
        EXPECT_EQ(Shows(face, SPRITE_BUNDAGE_PATH), c.bandage) << c.share;
    }
}

TEST_F(AnimalFacesTest, WincesWhenItLosesBloodAndWhileItIsFrozen)
{
    AnimalFaces& face = Face();
    face.Hurt(1, 1);
    EXPECT_FALSE(Shows(face, SPRITE_HURT_TOTAL)) << "nothing was lost";
    // A share of 0.6 is less than the 1 before it, which makes it a loss. It also lies in the
    // range that brings a tear, hence the tear once the wince is over.
    face.Hurt(0.6f, 0.5f);
    EXPECT_TRUE(Shows(face, SPRITE_HURT_TOTAL));
    EXPECT_FALSE(Shows(face, SPRITE_BODY_PATH));
    EXPECT_EQ(face.GetCurrentColor(), Util::ColorLight);
    Step(0.6f);
    EXPECT_TRUE(Shows(face, SPRITE_TEAR_PATH));
    EXPECT_EQ(face.GetCurrentColor(), Color());

    // Ice holds the wince for longer than a second and keeps a laugh from starting. One frame
    // after the thaw the wince must be gone.
    face.SetFrozen(true);
    face.Laugh(0);
    Step(1.1f);
    EXPECT_TRUE(Shows(face, SPRITE_HURT_TOTAL));
    EXPECT_EQ(face.curstate, AnimalFaces::animal_face_stage::normal);
    face.SetFrozen(false);
    Step(kFrame);
    EXPECT_FALSE(Shows(face, SPRITE_HURT_TOTAL));

    // Falling from 0.6 to 0.3 doesn't wake the sleeper, but a share of 0 shows through the sleep.
    face.SetSleep(true);
    face.Hurt(0.3f, 1);
    EXPECT_FALSE(Shows(face, SPRITE_HURT_TOTAL)) << "it sleeps on";
    face.Hurt(0, 1);
    EXPECT_TRUE(Shows(face, SPRITE_HURT_TOTAL));
}

TEST_F(AnimalFacesTest, AnArmThatRestsForwardsDoesntHideTheFace)
{
    for (const bool left : { true, false }) {
        const AnimalFaces& face = Face(Animals::Type(Species::Giraffe), left);
        QoStringJoint2D& joint = *face.aniAtk->GetNode().Find("arm_shot")->Get<QoStringJoint2D>();
        // The field's arm is turned far from its rest by hand. Even so, after three seconds the
        // hand on the face must hang within 10 of straight.
        joint.angle = -80;
        joint.ComputeAngle();
        Step(3);
        EXPECT_NEAR(face.GetNode().Find(TRANSFORM_HAND_LEFT)->Angle(), 0, 10) << left;
    }
}

TEST_F(AnimalFacesTest, OneArmRestsWhetherItIsHitOrNot)
{
    AnimalFaces& face = Face();
    // Adds the arm on the field to the hand on the face. The sum must stay 1: with 0 the arm would
    // be missing, with 2 it would be drawn twice.
    const auto arms = [&] {
        const Node& onField = *face.aniAtk->GetNode().Find("arm_shot");
        return static_cast<int>(onField.Get<PictureDrawable>()->Enabled()) + Shows(face, SPRITE_LEFT_HAND_PATH);
    };
    EXPECT_EQ(arms(), 1);
    face.Hurt(0.6f, 0.5f);
    EXPECT_EQ(arms(), 1);
    Step(0.6f);
    EXPECT_EQ(arms(), 1);
}

TEST_F(AnimalFacesTest, MoodsPassAndAWoundedLionStaysAngry)
{
    AnimalFaces& face = Face(kLion);
    face.Scare();
    // The first entry is read before any Step, so the scare must show at once. Nothing may come
    // between it and the calm head, not even a blink.
    EXPECT_EQ(Heads(face, 2.1f), (Names { "face-scared", "face-calm0" }));
    face.RefreshState(0.9f);
    face.Laugh(0);
    Step(1);
    EXPECT_EQ(At(face, SPRITE_HEAD_PATH).SpriteName(), "face-happy");
    // Entry 1 is the first picture after the laugh. If none came, at() throws instead of reading
    // past the end.
    EXPECT_EQ(Heads(face, 2.1f).at(1), "face-calm_cry0");
    face.SetSleep(true);
    face.Scare();
    EXPECT_EQ(Heads(face, 0.1f).back(), "face-calm2");
}

TEST_F(AnimalFacesTest, BlinksWithinTenSeconds)
{
    Names heads = Heads(Face(), 9.8f);
    // Later pictures, such as those of a second blink, are cut off. If fewer than five were seen,
    // empty names fill the list and the comparison fails.
    heads.resize(5);
    EXPECT_EQ(heads, (Names { "face-calm0", "face-calm1", "face-calm2", "face-calm1", "face-calm0" }));
}

TEST_F(AnimalFacesTest, ThePigletEatsInsteadOfWincing)
{
    AnimalFaces& face = Face(kPiglet);
    face.Hurt(0.5f, 1);
    EXPECT_FALSE(Shows(face, SPRITE_HURT_TOTAL));
    face.PigEat(false, true);
    const Names heads = Heads(face, 66 * kFrame);
    // The first picture and 32 changes make 33, about one change in every two of the 66 frames.
    ASSERT_EQ(heads.size(), 33u);
    EXPECT_EQ(heads[5], "pig_eat1");
    EXPECT_EQ(heads.back(), "pig_normal0");
}

TEST_F(AnimalFacesTest, EyesAndHeadFollowATargetOnBothSides)
{
    Node& stone = Node::Make("Stone");
    for (const bool left : { true, false }) {
        AnimalFaces& face = Face(kSheep, left);
        const Node& eye = *face.GetNode().Find(TRANSFORM_EYE_LEFT);
        const Node& head = *face.GetNode().Find(TRANSFORM_HEAD);
        const Vec2 rest = eye.Position();
        face.LookAt(stone);
        for (const float up : { 1.f, -1.f }) {
            // The stone goes to 21.3, then to 15.3. Multiplying by the sign lets one comparison
            // serve for looking up and down.
            stone.SetPosition({ 28, 18.3f + up * 3 });
            Step(0.8f);
            EXPECT_GT((eye.Position() - rest).x, 2) << left;
            EXPECT_GT((eye.Position() - rest).y * up, 1) << left;
            EXPECT_GT(head.Angle() * up, 5) << left;
        }
        stone.SetLayer(Layers::Number("CannotSee"));
        Step(kFrame);
        EXPECT_EQ(eye.Position(), rest);
        // The same stone is the target for the other side in the next round, so it has to be
        // visible again.
        stone.SetLayer(0);
        EXPECT_EQ(Shows(face, SPRITE_EYE_LEFT), left) << "opponents have no pupils";
    }
}

TEST_F(AnimalFacesTest, TintsGiveWayToATwinkleAndAReusedFaceIsClean)
{
    AnimalFaces& face = Face();
    face.TurnToColor(Util::BananaAttackColor);
    face.TurnDark(true);
    face.TurnDark(false);
    EXPECT_EQ(face.GetCurrentColor(), Util::BananaAttackColor);
    face.SetTwinkle(2);
    face.SetUnderLightning();
    EXPECT_EQ(face.GetCurrentColor(), Util::ColorTwinkle);
    face.SetDefence(true, true);
    face.SetFrozen(true);
    face.SetAlpha(0.5f);
    EXPECT_EQ(face.GetCurrentAlpha(), 0.5f) << "the arm on the field";

    // Switching the node off and on and then asking for the left face again reuses the widget, so
    // the old reference shows whether anything was left over.
    face.GetNode().SetActive(false);
    face.GetNode().SetActive(true);
    Face(kLion);
    EXPECT_EQ(face.GetCurrentColor(), Color());
    EXPECT_FALSE(Shows(face, SPRITE_WUGUI_REBOUND_PATH) || Shows(face, "frozon") || Shows(face, SPRITE_HURT_TOTAL));
    EXPECT_EQ(At(face, SPRITE_BODY_PATH).SpriteName(), "animal-lion");
}

TEST_F(AnimalFacesTest, AHitsFlashWipesOffNoSootAndPoisonShowsAgainAfterIt)
{
    for (const Color own : { Color(), Util::BananaAttackColor }) {
        AnimalFaces& face = Face();
        face.TurnToColor(own);
        face.Hurt(0.9f, 1);
        face.SetUnderLightning();
        Step(0.2f);
        // The second hit falls 0.2 seconds after the lightning. At 0.4 the soot must be back, and
        // at 1.6 the face has its own colour again.
        face.Hurt(0.8f, 1);
        Step(0.2f);
        EXPECT_EQ(face.GetCurrentColor(), Util::ColorBlack);
        Step(1.2f);
        EXPECT_EQ(face.GetCurrentColor(), own);
    }
}

TEST_F(AnimalFacesTest, SpeakersShareBubblesAndCloseOnlyTheirOwn)
{
    const auto said = [this] {
        Names texts;
        for (const Ref<Label>& label : _screen->Find("DialogParent")->AllBelow<Label>(false)) {
            texts.push_back(label->Text());
        }
        return texts;
    };
    AnimalFaces& one = Face();
    AnimalFaces& other = Face(kLion, false);
    one.Talk("a", 0.1f);
    one.Talk("b", 0.4f);
    other.Talk("", 1);
    EXPECT_EQ(said(), Names { "b" });
    // By now the 0.1 seconds of "a" are over, yet they mustn't close "b", which took its place. At
    // 0.5 "b" has ended too, while "c" has to stay open beside the new "d".
    Step(0.2f);
    other.Talk("c", 1);
    Step(0.3f);
    one.Talk("d", 1);
    EXPECT_EQ(said(), (Names { "c", "d" }));
}

TEST(AnimalFaceTableTest, EveryPictureOfTheSampleFacesIsDrawn)
{
    LoadTables();
    for (const DataAnimalFace* row : TableAnimalFace::Instance().Where([](const DataAnimalFace&) { return true; })) {
        const std::string head = row->head_normal[0][0];
        // Some columns hold a full name, others a stem to which a number or an ending is added, so
        // the names are put together here before they are looked up.
        Names names { head + "0", head + "1", head + "2", row->addition_hurt_mouth[0][0] + "1", row->body[0][0],
            row->hurt_total_glass[0][0], row->head_laugth[0][0], row->head_hurt[0][0],
            Text::Replace(row->hang_leg_info[0][0], "hang", "shot") };
        if (row->can_be_angry) {
            names.insert(names.end(), { head + "_cry2", row->eye_icon[0] + "_cry", row->eye_bg_normal[0][0] + "_cry" });
        }
        for (const std::string& name : names) {
            EXPECT_TRUE(Pictures::Instance().Exists(name)) << name;
        }
    }
}

}
