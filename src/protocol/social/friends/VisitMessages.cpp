/*
 * Handles visits between friends' yards: replies become static state in FriendVisitManager, and
 * then a scene load or an event makes them known. Action2421 builds the yard, sets the visiting
 * flag and loads the main scene, while the actions for taking hair and meeting wishes store what
 * the server returned and send an event. The visit log differs from the rest, since it grows by
 * merging instead of being replaced.
 */
#include "families/VisitMessages.h"
#include "app/MainScene.h"
#include "core/events/Social.h"
#include "core/player/PetRecords.h"
#include "features/social/FriendVisitManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "tables/modes/ModeShopTables.h"
#include "util/Shortcuts.h"
#include "util/text/ServerText.h"

namespace {

/// A friend's yard; the player goes there. A server that tells nothing of it leaves him where he is.
struct Action2421 final : Message<Action2421, 2421> {
    static constexpr Field Request[] = { { "userId", Int32 }, { "userName", String } };
    static constexpr Field Animal[] = { { "typeId", Int32 }, { "level", Int32 }, { "star", Int32 } };
    static constexpr Field Wish[] = { { "id", Int32 }, { "typeId", Int32 } };
    static constexpr Field Reply[] = { { "userId", Int32 }, { "name", String }, { "icon", String }, { "frame", Int32 },
        { "level", Int32 }, { "beHelpCount", Int32 }, { "animals", List, Animal }, { "wishes", List, Wish },
        { "exp", Int64 }, { "grade_id", Int32 }, { "top_rank", Int32 }, { "decorations", String } };

    void Apply(const ActionResult& reply) override
    {
        // A reply that arrives during a fight is dropped whole, so it can't pull the player out of
        // the battle; the yard isn't kept for later.
        if (reply.Get<int>("userId") > 0 && !Util::IsFighting()) {
            // The yard and the flag are static and Load gets no arguments, so both must be set
            // before the scene starts loading.
            FriendVisitManager::friendInteractionInfo = YardFrom(reply);
            FriendVisitManager::isVisitingFriend = true;
            MakePtr<MainScene>()->Load();
        }
    }

    static Ptr<FriendInteractionInfo> YardFrom(const ActionResult& reply)
    {
        auto yard = MakePtr<FriendInteractionInfo>();
        // Must exist before the next line takes a reference into it.
        yard->personInfo = MakePtr<PlayerDisplayInfo>();
        PlayerDisplayInfo& host = *yard->personInfo;
        yard->userId = host.role_id = reply.Get<int>("userId");
        yard->beHelpCount = reply.Get<int>("beHelpCount");
        host.role_name = reply.Get<std::string>("name");
        host.role_icon = reply.Get<std::string>("icon");
        host.head_frame_id = reply.Get<int>("frame");
        host.role_level = reply.Get<int>("level");
        host.role_exp = reply.Get<int64_t>("exp");
        host.grade_id = reply.Get<int>("grade_id");
        host.top_rank = reply.Get<int>("top_rank");
        for (const ActionResult& each : reply.GetList("animals")) {
            yard->actorList.push_back(
                { .typeId = each.Get<int>("typeId"), .level = each.Get<int>("level"), .star = each.Get<int>("star") });
        }
        for (const ActionResult& each : reply.GetList("wishes")) {
            yard->passivityList.push_back(
                MakePtr<PetPassivityInfo>(PetPassivityInfo { each.Get<int>("id"), each.Get<int>("typeId"), {} }));
        }
        // The decorations travel as one text, which is turned into numbers before the shop table
        // picks its entries for them.
        yard->decorationList
            = TableAchieveShop::Instance().OwnedWith(ServerText::Numbers(reply.Get<std::string>("decorations")));
        return yard;
    }
};

/// Hair is taken in a friend's yard.
struct Action2422 final : Message<Action2422, 2422> {
    static constexpr Field Request[] = { { "userId", Int32 } };
    static constexpr Field Reply[] = { { "userIds", String } };

    void Apply(const ActionResult& reply) override
    {
        // An empty text leaves the earlier list in place instead of clearing it. The event goes
        // out either way, so listeners can't take it as proof of a change.
        if (const auto ids = reply.Get<std::string>("userIds"); !ids.empty()) {
            FriendVisitManager::stealFrinedList = ServerText::Numbers(ids);
        }
        SendEvent(EID_FriendStealHairBack);
    }
};

/// The wish of a friend's animal is met.
struct Action2423 final : Message<Action2423, 2423> {
    static constexpr Field Request[] = { { "userId", Int32 }, { "actorID", Int32 }, { "itemId", Int32 } };
    static constexpr Field Reply[]
        = { { "helpFrinedCount", Int32 }, { "frientPassivityItemId", Int32 }, { "frientPassivityCount", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // The three values replace the old ones, so counting stays with the server and a repeated
        // reply doesn't count twice.
        FriendVisitManager::helpFrinedCount = reply.Get<int>("helpFrinedCount");
        FriendVisitManager::frientPassivityItemId = reply.Get<int>("frientPassivityItemId");
        FriendVisitManager::frientPassivityCount = reply.Get<int>("frientPassivityCount");
        SendEvent(EID_FriendPassivityBack);
    }
};

/// Who has been in the player's yard.
struct Action2424 final : Message<Action2424, 2424> {
    static constexpr Field Visit[] = { { "userId", Int32 }, { "name", String }, { "visitType", Int32 },
        { "valueStr", String }, { "visitTime", Ticks } };
    static constexpr Field Reply[] = { { "isNew", Int32 }, { "Children_1", List, Visit } };

    void Apply(const ActionResult& reply) override
    {
        auto& log = FriendVisitManager::visitLogInfoList;
        // Follows the server's word alone; whether the loop below adds a visit doesn't matter.
        FriendVisitManager::isHaveNewVisitLog = reply.Get<int>("isNew") > 0;
        for (const ActionResult& each : reply.GetList()) {
            const FriendVisitLogInfo visit { each.Get<int>("userId"), each.Get<std::string>("name"),
                each.Get<int>("visitType"), each.Get<std::string>("valueStr"), each.Get<DateTime>("visitTime") };
            // Compares the visits themselves, as two pointers to equal visits would differ. With
            // V1 and V2 known, a reply of V2 and V3 adds just V3; known visits that the reply
            // omits stay.
            if (std::ranges::none_of(log, [&](const auto& known) { return *known == visit; })) {
                log.push_back(MakePtr<FriendVisitLogInfo>(visit));
            }
        }
        SendEvent(EID_MyFriendVisitLogBack);
    }
};

}

// A further visit action must join this list, as the unnamed namespace hides it from other files.
void AddVisitMessages(ActionFactory& all) { all.Add<Action2421, Action2422, Action2423, Action2424>(); }
