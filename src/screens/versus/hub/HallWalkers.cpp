/*
 * Keeps a crowd of figures walking along a street, with the player's own figure among them.
 * Walkers come from the list in PlayerSocial; each is given a node, dressed and sent to a place,
 * and each frame moves him on. A walker's `startLocalPos` is where he is now and `endLocalPos`
 * where he is heading, and the searches for free room read both. Once he rests, the tick of
 * seconds counts his wait and sends him on, or takes him off when his time is over. Taps on the
 * street steer the player, and taps on a figure ask for that person's card.
 */
#include "screens/versus/hub/HallWalkers.h"

#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "features/role/LeadManager.h"
#include "features/social/Event_SimpleInfomation.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/FriendRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "tables/role/RoleTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Random.h"
#include "util/Time.h"

#include <numbers>

namespace {

constexpr float kWalkSpeed = 420; // a second
constexpr float kStreetEnd = 1560;
constexpr float kRoom = 150; // for a figure and the name below it
constexpr Vec2 kFeet { 0, -50 };

/// Below the islands, so that nobody stands on their names, nor holds his title in front of their plates.
Vec2 StreetPlace(float left, float right)
{
    return { static_cast<float>(Util::RandomRange(ToInt(left), ToInt(right) + 1)),
        static_cast<float>(Util::RandomRange(-30, -17)) };
}

/// Who has no clothes to show sends an animal.
void DressWalker(const NewModePlayerInfo& walker)
{
    // The user's ID picks the animal, so he keeps the same one on each visit: ID 9 leaves 2 when
    // divided by 7, which is the panda.
    constexpr std::string_view kMascots[] = { "fox", "shiba", "panda", "rabbit", "penguin", "koala", "piglet" };
    const View figure = View(*walker.moveTs).Show();
    const bool dressed = TableRoleClothes::Instance().ContainsKey(static_cast<uint32_t>(walker.leadId));
    // FigureOf finds a walker's node again by this name.
    figure.GetNode().SetName(ToText(walker.userId));
    figure.GetNode().SetPosition(walker.startLocalPos);
    figure["LB_Name"].Literal(walker.name);
    figure["SP_Mascot"].Show(!dressed).Picture(
        Format("portrait-{0}", kMascots[static_cast<size_t>(walker.userId) % std::size(kMascots)]));
    Util::SetPlayerSkelda(figure["SP_Champion"].Show(dressed).GetNode(), walker.leadId, 0, -200, 100, 100);
    Util::SetPlayerTitle(&figure["SP_Title"].GetNode(), walker.titleId);
}

void SetWalking(const NewModePlayerInfo& walker, bool walking)
{
    const View figure = View(*walker.moveTs)["FR_Figure"];
    figure.Get<TweenRotation>()->SetEnabled(walking);
    // The swing can stop at any tilt, so the figure is set upright by hand.
    figure.GetNode().SetAngle(0);
}

/// Turns him towards it; who will stand lower in the street is drawn in front.
void SendWalker(NewModePlayerInfo& walker, Vec2 target)
{
    // Each unit of height is worth ten depths: at y -30 the parts start from 2300, at -17 from
    // 2170. A figure of more than ten parts would reach into the depths of one standing a unit
    // lower.
    constexpr int kMiddleDepth = 2000, kDepthsOfWalker = 10;
    walker.endLocalPos = { std::clamp(target.x, -kStreetEnd, kStreetEnd), target.y };
    View(*walker.moveTs)["FR_Figure"].GetNode().SetScale({ walker.startLocalPos.x > target.x ? -1.f : 1.f, 1 });
    SetWalking(walker, true);
    int depth = kMiddleDepth - kDepthsOfWalker * static_cast<int>(target.y);
    for (const Ref<Widget>& part : walker.moveTs->AllBelow<Widget>(true)) {
        part->SetDepth(depth++);
    }
}

/// False once he is there.
bool AdvanceWalker(NewModePlayerInfo& walker)
{
    // `startLocalPos` moves along with him, so this is the way still left. Less than one unit
    // counts as arrived, which also keeps the division below away from zero.
    const Vec2 way = walker.endLocalPos - walker.startLocalPos;
    if (way.Length() < 1) {
        return false;
    }
    // The share of the way is capped at 1, so a long frame lands on the target and not past it.
    // With 100 units left, a frame of 0.02 seconds covers 8.4 of them, a share of 0.084.
    walker.startLocalPos += way * std::min(1.f, kWalkSpeed * Clock::Delta() / way.Length());
    walker.moveTs->SetPosition(walker.startLocalPos);
    return true;
}

/// The round buttons at both ends of the view stay free: he vanishes before them, and taps go to the street.
void VanishAtEdges(const Node& figure)
{
    constexpr float kButton = 180, kSeconds = 0.3f;
    const bool clear = std::abs(figure.WorldPosition().x) < Interface::Size().x / 2 - kButton;
    const Maybe<Widget> look = figure.Get<Widget>();
    // The look fades by a step each frame, a full change taking 0.3 seconds, so turning back at
    // the edge reverses the fade from where it is.
    look->SetAlpha(std::clamp(look->Alpha() + (clear ? 1 : -1) * Clock::Delta() / kSeconds, 0.f, 1.f));
    figure.Get<TouchArea>()->SetEnabled(look->Alpha() > 0);
}

}

void HallWalkers::Initialize()
{
    Ui().Click([this] { WalkTo(GetNode().ToLocal(Input::LastWorldPosition())); });
    // The player's figure is a copy of the same template that FigureOf copies for the others.
    _myMoveInfo.moveTs = Ui("FR_Lead").GetNode().Copy(&GetNode());
}

void HallWalkers::OnShow()
{
    Listen(EID_NewModePlayer, EventCallBack::Of<&HallWalkers::PlaceWalkers>(this));
    Listen(EID_SecondTicking, EventCallBack::Of<&HallWalkers::CheckWalkers>(this));
    Listen(EID_SimpleInfomation, EventCallBack::Of<&HallWalkers::ShowWalkerCard>(this));
    _myMoveInfo.userId = PlayerProfile::Instance().ID;
    _myMoveInfo.name = PlayerProfile::Instance().Name;
    _myMoveInfo.leadId = LeadManager::Instance().currentClothesId;
    _myMoveInfo.titleId = LeadManager::Instance().currentTitleId;
    // The player starts from the middle each time the page shows; equal ends mean that he stands
    // still.
    _myMoveInfo.startLocalPos = _myMoveInfo.endLocalPos = {};
    DressWalker(_myMoveInfo);
    // Known walkers are placed at once. With an empty list they are asked for, and
    // EID_NewModePlayer places them.
    if (PlayerSocial::Instance().newModePlayerList.empty()) {
        NetManager::RequestNewModeAIInfo();
    } else {
        PlaceWalkers();
    }
}

void HallWalkers::OnFrame()
{
    if (AdvanceWalker(_myMoveInfo)) {
        // The marks double as the sign that he was walking: the first frame after his arrival
        // hides them and stops the swing, and later frames find nothing to do.
        HidePassedDots();
    } else if (const View marks = Ui("MyMoveTips"); marks.Shown()) {
        marks.Hide();
        SetWalking(_myMoveInfo, false);
    }
    for (const Ptr<NewModePlayerInfo>& walker : PlayerSocial::Instance().newModePlayerList) {
        if (!walker->moveTs || !walker->moveTs->Active()) {
            continue;
        }
        const bool rests = !AdvanceWalker(*walker);
        VanishAtEdges(*walker->moveTs);
        // The exchange reports only a change between walking and resting, so the wait starts from
        // zero on arrival and the swing isn't reset in each frame. CheckWalkers counts the wait
        // while `canAddTime` is set.
        if (std::exchange(walker->canAddTime, rests) != rests) {
            walker->waitTime = 0;
            SetWalking(*walker, !rests);
        }
    }
}

// --- the others

std::vector<const NewModePlayerInfo*> HallWalkers::OthersThan(const NewModePlayerInfo& walker) const
{
    // The player comes first in the list, so the others keep clear of him too.
    std::vector<const NewModePlayerInfo*> others { &_myMoveInfo };
    for (const Ptr<NewModePlayerInfo>& other : PlayerSocial::Instance().newModePlayerList) {
        if (other.Get() != &walker && other->moveTs && other->moveTs->Active()) {
            others.push_back(other.Get());
        }
    }
    return others;
}

/// Of a few places the one with most room beside it.
Vec2 HallWalkers::RoomiestPlace(const NewModePlayerInfo& walker) const
{
    constexpr int kTries = 8;
    // Room is the distance to the nearest end of anybody's way: for a place at 100 and a walker
    // going from 300 to 150 it is 50, not 200.
    const auto room = [others = OthersThan(walker)](Vec2 place) {
        float least = kStreetEnd;
        for (const NewModePlayerInfo* other : others) {
            least = std::min(
                { least, std::abs(place.x - other->startLocalPos.x), std::abs(place.x - other->endLocalPos.x) });
        }
        return least;
    };
    Vec2 best = StreetPlace(-kStreetEnd, kStreetEnd);
    for (int i = 1; i < kTries; ++i) {
        const Vec2 place = StreetPlace(-kStreetEnd, kStreetEnd);
        best = room(place) > room(best) ? place : best;
    }
    return best;
}

/// Between his neighbours, so that he never covers anybody's name. Without room there he stays.
Vec2 HallWalkers::NextPlace(const NewModePlayerInfo& walker) const
{
    // Neighbours are sorted by where they are now, but both ends of their way bound the gap. For a
    // walker at 0, with one going from -600 to -400 and one from 500 to 300, the gap runs from
    // -250 to 150.
    float left = -kStreetEnd, right = kStreetEnd;
    for (const NewModePlayerInfo* other : OthersThan(walker)) {
        const auto [low, high] = std::minmax(other->startLocalPos.x, other->endLocalPos.x);
        if (other->startLocalPos.x < walker.startLocalPos.x) {
            left = std::max(left, high + kRoom);
        } else {
            right = std::min(right, low - kRoom);
        }
    }
    return left < right ? StreetPlace(left, right) : walker.startLocalPos;
}

/// By the player, who goes where he likes.
bool HallWalkers::IsCovered(const NewModePlayerInfo& walker) const
{
    // Measured against the player's destination, so a walker makes way before the player gets
    // there.
    return std::abs(walker.startLocalPos.x - _myMoveInfo.endLocalPos.x) < kRoom;
}

/// His own from before, else one that is free, else a new one.
Node& HallWalkers::FigureOf(int userId)
{
    Node& crowd = Ui("OtherPlayerMove").GetNode();
    if (const Maybe<Node> own = crowd.Find(ToText(userId))) {
        return *own;
    }
    for (size_t i = 0; i < crowd.ChildCount(); ++i) {
        if (!crowd.Child(i)->Active()) {
            return *crowd.Child(i);
        }
    }
    return Ui("FR_Lead").GetNode().Copy(&crowd);
}

void HallWalkers::PlaceWalkers()
{
    for (const Ptr<NewModePlayerInfo>& walker : PlayerSocial::Instance().newModePlayerList) {
        const View figure = FigureOf(walker->userId);
        walker->moveTs = figure.GetNode();
        // Both ends at zero mean a walker who has had no place yet. StreetPlace gives heights
        // below zero, so a drawn place can't be taken for this. Walkers placed before keep their
        // spot when the list comes again.
        if (walker->startLocalPos == Vec2() && walker->endLocalPos == Vec2()) {
            walker->startLocalPos = walker->endLocalPos = RoomiestPlace(*walker);
        }
        // Dressing shows and names the figure, so it must happen before the next turn of the loop,
        // where FigureOf could hand out the same hidden node again.
        DressWalker(*walker);
        SendWalker(*walker, NextPlace(*walker));
        figure.Click([this, figure, id = walker->userId] { ClickWalker(id, figure); });
    }
}

void HallWalkers::CheckWalkers()
{
    bool someoneLeft = false;
    for (const Ptr<NewModePlayerInfo>& walker : PlayerSocial::Instance().newModePlayerList) {
        if (!walker->moveTs || !walker->moveTs->Active()) {
            continue;
        }
        if (Util::GetCurrentDateTime() > walker->endTime) {
            // The entry lets go of its node as the node is hidden: the loops then skip this
            // walker, and FigureOf may give the figure to someone else.
            std::exchange(walker->moveTs, {})->SetActive(false);
            // However many leave in one tick, the list is asked for once.
            someoneLeft = true;
        } else if (walker->canAddTime && (++walker->waitTime >= walker->walkTime || IsCovered(*walker))) {
            // Where NextPlace finds no gap it returns his own spot, so he goes on resting there.
            SendWalker(*walker, NextPlace(*walker));
        }
    }
    if (someoneLeft) {
        NetManager::RequestNewModeAIInfo();
    }
}

void HallWalkers::ClickWalker(int userId, View figure)
{
    constexpr int kNobodyToSee = 3091007, kSmallCard = 2;
    if (!GameDefines::IsRealPlayer(userId)) {
        Kit::Say(Kit::Words(kNobodyToSee));
    } else if (userId != PlayerProfile::Instance().ID) {
        // The card comes later by an event, and ShowWalkerCard needs to know beside which figure
        // to put it.
        _lastClickItem = figure;
        PlayerSocial::Instance().addFriendType = AddFriendType::排位;
        Send([userId] { NetManager::RequestWatchOtherPlayerInfo(userId, "", kSmallCard); });
    }
}

void HallWalkers::ShowWalkerCard(Maybe<EventParam> param)
{
    if (const auto card = param.As<Event_SimpleInfomation>(); card && card->info && _lastClickItem) {
        UI_Tips::Instance()->ShowPlayerSimpleInfomation(*card, &_lastClickItem.GetNode());
    }
}

// --- the player's own way

void HallWalkers::WalkTo(Vec2 target)
{
    constexpr float kDotDistance = 50;
    // SendWalker must come first, because it clamps the target to the street; the marks are laid
    // to the clamped end.
    SendWalker(_myMoveInfo, target);
    const Vec2 way = _myMoveInfo.endLocalPos - _myMoveInfo.startLocalPos;
    const View marks = Ui("MyMoveTips").Show();
    marks["FR_Destination"].GetNode().SetPosition(_myMoveInfo.endLocalPos + kFeet);
    Node& path = marks["ArrowGrid"].GetNode();
    path.SetPosition(_myMoveInfo.startLocalPos + kFeet);
    path.SetAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    // One dot for each full 50 units and one more: a way of 230 gets 5 dots.
    Kit::FillRows(marks["offset"], static_cast<int>(way.Length() / kDotDistance) + 1, [](View, int) { });
}

void HallWalkers::HidePassedDots()
{
    const Node& dots = Ui("offset").GetNode();
    const float ahead = _myMoveInfo.endLocalPos.x - _myMoveInfo.startLocalPos.x;
    for (size_t i = 0; i < dots.ChildCount(); ++i) {
        Node& dot = *dots.Child(i);
        // The product is negative when the dot lies on the other side of him than the target.
        // Heading right with 200 to go, a dot 10 to his left gives -2000 and goes out.
        if ((dot.WorldPosition().x - _myMoveInfo.moveTs->WorldPosition().x) * ahead <= 0) {
            dot.SetActive(false);
        }
    }
}
