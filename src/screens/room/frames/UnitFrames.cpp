/*
 * Fills the frames that celebrate a change: a level gained, a unit changed, a star gained,
 * equipment broken or a new team grade. All but the level-up go through CelebrateIn, which shows
 * the frame and runs a follow-up once it is closed; three of them also start a timed run of
 * sounds. The level-up frame handles its own closing: Open draws the gains, closeEnable announces
 * the end of the animation and lets the mask take clicks, and Close reports the new level and
 * hides the frame.
 */
#include "screens/room/frames/UnitFrames.h"

#include "core/events/Room.h"
#include "core/events/Tutorial.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerTutorial.h"
#include "engine/widget/Tween.h"
#include "features/NewbeeFlagBit.h"
#include "net/requests/ProfileRequests.h"
#include "protocol/account/LevelMessage.h"
#include "screens/account/UI_Get.h"
#include "screens/room/RoomLook.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/Animals.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/ItemLook.h"
#include "util/room/UnitPower.h"
#include "util/text/FixedText.h"

namespace {

struct TimedSound {
    float after = 0; // seconds since the one before
    int sound = 0;
};

// The routine holds only a span and reads it between waits, so the sounds must outlive the caller.
// That is why the arrays below are static.
Routine PlayMusic(std::span<const TimedSound> sounds)
{
    for (const TimedSound& each : sounds) {
        co_await Seconds(each.after);
        AudioManager::Instance().play(each.sound);
    }
}

// Each with what springs up in its frame, and over when that is closed.

Routine PlayChangeStarMusic()
{
    // The waits add up: 185 plays at 0.5 seconds, 187 at 0.9 and 186 right after it.
    static constexpr TimedSound kSounds[] { { 0.5f, 185 }, { 0.4f, 187 }, { 0, 186 } };
    return PlayMusic(kSounds);
}

Routine PlayEquipBreakMusic()
{
    // Adds up to sounds at 0.18, 0.30, 0.43, 0.56, 0.69 and 0.89 seconds.
    static constexpr TimedSound kSounds[] { { 0.18f, 163 }, { 0.12f, 183 }, { 0.13f, 183 }, { 0.13f, 183 },
        { 0.13f, 183 }, { 0.2f, 184 } };
    return PlayMusic(kSounds);
}

// The frame is hidden before onClosed runs, so anything that opens there does not find it still
// up. The frame is captured by reference and must live until then.
void CelebrateIn(TipFrame& frame, Callback<> onClosed = {})
{
    frame.Show();
    Kit::Celebrate(View(frame.GetNode())["Celebration"], [&frame, onClosed] {
        frame.Hide();
        onClosed();
    });
}

void ShowGain(View row, const std::string& name, int before, int after, bool withBadge)
{
    row["LB_Title"].Text(name);
    row["LB_Last"].Number(before);
    row["LB_Now"].Number(after).Tint(after > before ? "honey" : "paper-light");
    row["LB_Add"].Show(withBadge && after > before).Text(Format("+{0}", after - before));
}

struct Base {
    std::string name;
    float value = 0; // at a level value of 1
    bool grows = true;
};

// Boards have two values, animals four, three of which come from their weapon. The table rows are
// dereferenced unchecked, so the type must be known. The health of a rabbit does not grow with its
// level.
std::vector<Base> BasesOf(const RoomUnit& unit)
{
    constexpr float kHealth = 90;
    if (!unit.isAnimal) {
        const auto board = TableBoards::Instance()[unit.typeId];
        return { { Kit::Words("绳子生命"), board->rope_base_hp }, { Kit::Words("木板生命"), board->board_base_hp } };
    }
    const auto weapon = TableWeapons::Instance()[TableAnimals::Instance()[unit.typeId]->weapon_id];
    return { { Kit::Words("对绳伤害"), weapon->base_atn_to_rope },
        { Kit::Words("对板伤害"), weapon->base_atn_to_board }, { Kit::Words("对动物伤害"), weapon->base_atn_to_animal },
        { Kit::Words("动物生命"), kHealth, Animals::Of(unit.typeId) != Species::Rabbit } };
}

void ExplainFirstChange()
{
    constexpr int kExplanation = 510131;
    // The flag keeps this to the first time: when it is not yet done, it is requested along with
    // the showing of the text.
    if (!PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::ChangeIntro)) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::ChangeIntro);
        UI_Tips::Instance()->InitNewBeeIntro(Kit::Words(kExplanation));
    }
}

}

// --- levels

Node& UnitLevelUpFrame::Open(const RoomUnit& unit, int oldLevel, int newLevel)
{
    // The unit and the level are kept for Close, which has to report them after this call is long
    // over.
    _unit = unit;
    treeLevel = newLevel;
    AudioManager::Instance().play(AudioFile::PVP_Gold);
    AudioManager::Instance().play(AudioFile::Superman);
    // Stays raised until OnDisable lowers it.
    Action2072::isAnimalBoardLevelUpShowing = true;
    Show();
    const View frame = View(GetNode())["Celebration"].Show();
    RoomLook::ShowPicture(frame["SP_Item"], unit);
    frame["LB_LevelUp"].Text(Kit::Level(newLevel));
    ShowGain(frame["FR_Level"], Kit::Words("等级"), oldLevel, newLevel, false);
    Kit::Fill(frame["FR_Values"], BasesOf(unit), [&](View row, const Base& base) {
        // Scales the base by the level's growth and rounds up: a base of 90 with a growth of 1.25
        // gives 112.5, shown as 113. A base that does not grow gives the same number for both
        // levels, so its row has no badge.
        const auto at = [&](int level) {
            const float growth = base.grows ? Util::GetObjLevelValue(unit.typeId, level, unit.isAnimal) : 1;
            return ToInt(std::ceil(growth * base.value));
        };
        ShowGain(row, base.name, at(oldLevel), at(newLevel), true);
    });
    RestartTweensBelow(GetNode());
    // Takes away the click left from an earlier opening, so the frame cannot be closed through the
    // mask until GetCloseEventListener binds it again.
    frame["SP_BgMask"].Click({});
    // In a guide the mask takes clicks after about two seconds: one here and, if the guide still
    // runs, another in GetCloseEventListener. Otherwise there is no wait.
    if (Util::IsGuiding()) {
        Start(Wait2closeEnable());
    } else {
        closeEnable();
    }
    return frame.GetNode();
}

Routine UnitLevelUpFrame::Wait2closeEnable()
{
    co_await Seconds(1);
    closeEnable();
}

void UnitLevelUpFrame::closeEnable()
{
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ActorAnimationPlayEnd);
    Start(GetCloseEventListener(Util::IsGuiding() ? 1 : 0));
}

Routine UnitLevelUpFrame::GetCloseEventListener(float seconds)
{
    if (seconds > 0) {
        co_await Seconds(seconds);
    }
    View(GetNode())["SP_BgMask"].Click([] { UI_Tips::Instance()->ClickCloseAnim(); });
}

void UnitLevelUpFrame::Close()
{
    // The event is filled from what Open stored and sent before the frame hides.
    const auto closed = MakePtr<EventTreeLevelParam>();
    closed->level = treeLevel;
    closed->typeid_ = _unit.typeId;
    closed->isActor = _unit.isAnimal;
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ActorAnimationPlayClose, closed);
    Hide();
}

/// A logout takes the frame away without closing it.
void UnitLevelUpFrame::OnDisable()
{
    Action2072::isAnimalBoardLevelUpShowing = false;
    if (const Maybe<UI_Tips> tips = UI_Tips::Instance()) {
        tips->isGuidePlayAni = false;
    }
}

// --- the others

void UnitChangeFrame::Open(const RoomUnit& origin)
{
    const View frame = GetNode();
    RoomLook::ShowPicture(frame["SP_Icon_Normal"], origin);
    RoomLook::ShowPicture(frame["FR_Finish/SP_Item"], origin.Hero());
    const View shadow = frame["SP_Icon_Shadow"];
    RoomLook::ShowPicture(shadow, origin);
    // The shadow is the same picture as the origin, with a tint on the part that fits its kind.
    shadow[origin.isAnimal ? "SP_Icon" : "SP_Board"].Tint("plum");
    frame["FR_Start/LB_Name"].Text(origin.Name());
    frame["FR_Finish/LB_Name"].Text(origin.Hero().Name());
    // Handed over as the follow-up, so the explanation comes after the frame is closed and not on
    // top of it.
    CelebrateIn(*this, ExplainFirstChange);
    Start(PlayChangeStarMusic());
}

void UnitStarUpFrame::Open(const RoomUnit& hero)
{
    const View frame = GetNode();
    RoomLook::ShowPicture(frame["SP_Item"], hero);
    frame["LB_Name"].Text(hero.Name());
    CelebrateIn(*this, [] { EventManager::Instance().SendEvent(EID_AbilityUnlock); });
    // Expects a unit that already has its new star and works out the old count by taking one away.
    // At 3 stars it shows 2 and then 3; at 1 star the old side shows SP_None.
    Kit::ShowUnitStars(frame["FR_Start/parent"], hero.Star() - 1);
    frame["FR_Start/SP_None"].Show(hero.Star() <= 1);
    Kit::ShowUnitStars(frame["FR_Finish/parent"], hero.Star());
    Start(PlayChangeStarMusic());
}

void EquipBrokenFrame::Open(const GoodData& piece, Callback<> action, int returnedStones)
{
    constexpr int kStrengtheningStone = 81112;
    const View frame = GetNode();
    // Without a table row the icon and name are left as they were, but the celebration and its
    // follow-up still run.
    if (const auto row = TableEquipment::Instance()[piece.eItemId()]) {
        frame["SP_EquipmentIcon"].Picture(row->icon);
        frame["LB_Name"]
            .Text(Kit::Words(Util::WordsOf(row->name)) + (piece.breakLevel > 0 ? Format("+{0}", piece.breakLevel) : ""))
            .Tint(Util::GetQualityColor(row->quality));
    }
    // The caller's action runs first, then the reward for returned stones, and with 0 stones no
    // reward is shown.
    CelebrateIn(*this, [action, returnedStones] {
        action();
        if (returnedStones > 0) {
            UIFactory::Instance().RewardPanel->Get<UI_Get>()->ShowReward(kStrengtheningStone, returnedStones);
        }
    });
    Start(PlayEquipBreakMusic());
}

void TeamGradeFrame::Open(int oldLevel, int newLevel, const std::string& rank)
{
    const View frame = GetNode();
    frame["LB_Title"].Text(rank.empty() ? Kit::Words("战队评级") : rank);
    // The icon's name is built from the grade, so grade 3 needs a picture called UI_TeamGrade_3.
    frame["FR_Old/SP_TeamGradeIcon"].Picture(Format("UI_TeamGrade_{0}", oldLevel));
    frame["FR_New/SP_TeamGradeIcon"].Picture(Format("UI_TeamGrade_{0}", newLevel));
    CelebrateIn(*this);
}
