/*
 * Shows the formation of a profile and copies it into one of the viewer's own plans. _step picks
 * the page: the team itself, the team with lacking units dimmed, or the choice of a plan to copy
 * into. Copying takes two stages: CopyInto asks the server to move the equipment and notes the
 * plan in _target, and OnHandedOver writes and sends the plan once the event arrives. Plans are
 * numbered from 1 here, while playerFormationsList is indexed from 0.
 */
#include "screens/role/profile/ProfileFormation.h"

#include "core/events/Room.h"
#include "core/player/PlayerUnits.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/MatchingRequests.h"
#include "screens/role/RoleLook.h"
#include "screens/room/RoomLook.h"
#include "screens/room/formation/RoomPlan.h"
#include "tables/ClientConfigTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FormationSlots.h"
#include "util/text/FixedText.h"

namespace {

/// The viewer lacks what hangs at this place.
bool LacksUnitAt(const FormationData& formation, int place)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    const Ptr<NewActorData> animal = formation.actorsDic.Get(place);
    const Ptr<NewBoardData> board = formation.boardsDic.Get(place);
    // An animal with a typeId of 0 or less counts as an empty place, and a place with neither unit
    // lacks nothing.
    return (animal && animal->typeId > 0 && !player.GetActorIsUnlock(animal->typeId))
        || (board && !player.GetBoardIsUnlock(board->typeId));
}

template <class Unit> Ptr<Unit> OwnUnitAt(const Dict<int, Ptr<Unit>>& owned, int type, int place)
{
    // Makes a new unit, so the posId set here does not move the one the player owns. A type that
    // is not owned comes out at level 1 without the player's stars and equipment.
    auto unit = MakePtr<Unit>();
    unit->typeId = type;
    unit->posId = place;
    unit->level = 1;
    if (const Ptr<Unit> own = owned.Get(type)) {
        unit->level = own->level;
        unit->star = own->star;
        unit->equipList = own->equipList;
    }
    return unit;
}

// Plan 2 has a condition of its own; every other number falls to Wave.
int UnlockOf(int number) { return number == 2 ? +UnLockType::TriangleFormation : +UnLockType::Wave; }

std::string SlotUnlockText(int number)
{
    const auto row = TableUnlockLevel::Instance()[UnlockOf(number)];
    return row ? Util::WordsOf(row->unlock_des) : std::string();
}

}

FormationData ProfileFormation::Copied(FormationData target, const FormationData& model)
{
    constexpr int kPlainBoard = 10010;
    const PlayerUnits& player = PlayerUnits::Instance();
    // Animals are taken over from the model as a whole, but boards keep the places of the target,
    // since its shape may differ.
    target.actorsDic.Clear();
    for (const auto& [place, animal] : model.actorsDic) {
        if (Util::IsActorPos(place) && animal->typeId > 0) {
            target.actorsDic.Set(place, OwnUnitAt(player._newActorDic, animal->typeId, place));
        }
    }
    // If the target has boards at places 1 to 3 and the model at 2 to 4, place 1 gets the plain
    // board, 2 and 3 get the model's types, and the board at 4 is dropped.
    for (auto& [place, board] : target.boardsDic) {
        const Ptr<NewBoardData> wanted = model.boardsDic.Get(place);
        board = OwnUnitAt(
            player._newBoardDic, wanted ? wanted->typeId : RoomUnit { kPlainBoard, false }.Current().typeId, place);
    }
    return target;
}

void ProfileFormation::OnShow()
{
    ProfileBox::OnShow();
    Listen(EID_ChangeFormationNew, EventCallBack::Of<&ProfileFormation::OnHandedOver>(this));
}

void ProfileFormation::Refresh()
{
    Ui("LB_Title").Text(Kit::Words(_step == Step::Room ? "阵容" : _step == Step::Lack ? "还缺一些" : "复制到哪里"));
    // The room stays visible in the Lack step too, because its tree is where the lacking units are
    // dimmed.
    Ui("Room_Page").Show(_step != Step::Copy);
    Ui("Copy_Page").Show(_step == Step::Copy);
    // Only a press on a slot's BT_Check shows this tree, so each refresh starts with it hidden.
    Ui("LookTree").Hide();
    Ui("BT_Copy").Show(_step == Step::Room && !Info().isSelf).Click([this] { OnFormationCopyClick(); });
    Ui("Lack_Page").Show(_step == Step::Lack)["BT_Confirm"].Click([this] { Hide(); });
    if (_step == Step::Copy) {
        Kit::FillRows(Ui("Slots"), static_cast<int>(PlayerUnits::Instance().playerFormationsList.size()),
            [this](View slot, int index) { ShowSlot(slot, index + 1); });
    } else {
        ShowTree(Ui("Room_Page")["FR_Tree"], Formation().formationID, _step == Step::Lack);
    }
}

void ProfileFormation::ShowTree(View tree, int shape, bool marksLacking)
{
    constexpr float kLacking = 0.4f;
    // The shape is changed on a copy, so the same team can be previewed in the shape of another
    // plan.
    FormationData shown = Formation();
    shown.formationID = shape;
    Kit::ShowFormation(tree, shown);
    for (const Ref<CanReplacedObj>& slot : tree.GetNode().AllBelow<CanReplacedObj>()) {
        for (const Ref<Sprite>& sprite : slot->GetNode().AllBelow<Sprite>()) {
            // Full alpha is set explicitly, so sprites dimmed by an earlier call recover.
            sprite->SetAlpha(marksLacking && LacksUnitAt(shown, slot->info.posID) ? kLacking : 1);
        }
    }
}

void ProfileFormation::ShowSlot(View slot, int number)
{
    constexpr int kShapePicture = 20489;
    const PlayerUnits& player = PlayerUnits::Instance();
    const int shape = player.playerFormationsList[static_cast<size_t>(number - 1)]->formationID;
    // With an unlockMapCount of 2, plans 1 and 2 are open and 3 is locked.
    const bool unlocked = number <= player.unlockMapCount;
    slot["SP_BA"].Tint(unlocked ? "sky-light" : "lilac-light");
    slot["FormationSprite"].Picture(Kit::Words(kShapePicture, shape)).Tint(unlocked ? "paper-light" : "lilac");
    slot["FR_Frame_Locked"].Show(!unlocked)["LB_Need"].Text(RoomLook::PlanCondition(UnlockOf(number)));
    slot["BT_Choose"].Click([=, this] { unlocked ? CopyInto(number) : Kit::Say(SlotUnlockText(number)); });
    RoleLook::OnPress(slot["BT_Check"], [=, this](bool down) {
        // Letting go hides the preview again; a locked plan tells its condition on the press and
        // stays silent on the release.
        if (Ui("LookTree").Show(down && unlocked).Shown()) {
            ShowTree(Ui("LookTree/FR_Tree"), shape, false);
        } else if (down) {
            Kit::Say(SlotUnlockText(number));
        }
    });
}

void ProfileFormation::OnFormationCopyClick()
{
    const auto isLacking = [this](const auto& entry) { return LacksUnitAt(Formation(), entry.key); };
    // One lacking animal or board is enough to lead to the Lack step instead of the choice of a
    // plan.
    const bool lacks = std::ranges::any_of(Formation().actorsDic, isLacking)
        || std::ranges::any_of(Formation().boardsDic, isLacking);
    _step = lacks ? Step::Lack : Step::Copy;
    Refresh();
}

/// The copied team takes over what the present one wears, as when a plan is chosen in the room.
void ProfileFormation::CopyInto(int number)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    const FormationData& target = *player.playerFormationsList[static_cast<size_t>(number - 1)];
    const RoomPlan::HandOver texts = RoomPlan::Switch(*player.GetCurrentPlayerFormation(), Copied(target, Formation()));
    const auto request = [&] {
        // Noted with the request, because the event that answers it does not say which plan was
        // meant.
        _target = number;
        NetManager::RequestChangeFormationEquip(
            texts.oldActorStr, texts.oldBoardStr, texts.newActorStr, texts.newBoardStr);
    };
    // With _target back at 0, OnHandedOver ignores any later event.
    Send(request, [this] { _target = 0; });
}

void ProfileFormation::OnHandedOver()
{
    constexpr int kCopied = 450360;
    // Taking the number resets it, so one copy is finished only once, and an event that no copy is
    // waiting for stops below.
    const int number = std::exchange(_target, 0);
    if (number == 0) {
        return;
    }
    PlayerUnits& player = PlayerUnits::Instance();
    FormationData& target = *player.playerFormationsList[static_cast<size_t>(number - 1)];
    // Copied runs again instead of reusing the first result, so that the units are built from what
    // the player owns after the change.
    target = Copied(target, Formation());
    player.playerSelectMapID = number;
    // Sent only after the plan is written and selected, so that both are in place by then.
    player.SendFormationToServer(true);
    Hide();
    Kit::Say(Kit::Words(kCopied));
}
