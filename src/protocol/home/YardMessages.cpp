/*
 * Defines the messages about the pets in the yard and applies their replies: what the pets want,
 * how their health changed, what they earn and when their hair was picked up. Wishes and income
 * are kept in PlayerHome or on the friend's record in PlayerSocial, while some replies only pass
 * their values on in an event. SetIncome is the shared path for income: Action2801 calls it for
 * each pet in its list, and Action2803 for the single pet that its reply describes. State is
 * written before the event that announces it, since the listeners may read it at once.
 */
#include "families/YardMessages.h"
#include "core/events/Home.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/social/FriendVisitManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/MessageEvents.h"
#include "protocol/Service.h"

namespace {

// Requests whose effects come by other messages

struct Action2410 final : Message<Action2410, 2410> {
    static constexpr Field Request[]
        = { { "type", Int32 }, { "itemId", Int32 }, { "count", Int32 }, { "interactType", Int32 } };
};
struct Action2411 final : Message<Action2411, 2411> {
    static constexpr Field Request[] = { { "decreaseType", Int32 }, { "typeIdStr", String } };
};
struct Action2412 final : Message<Action2412, 2412> { };
struct Action2420 final : Message<Action2420, 2420> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "nickName", String } };
};
struct Action2453 final : Message<Action2453, 2453> { };
struct Action2454 final : Message<Action2454, 2454> { };
struct Action2456 final : Message<Action2456, 2456> { };

// What the pets want

struct Action2413 final : Message<Action2413, 2413> {
    static constexpr Field Request[] = { { "actorID", Int32 }, { "itemId", Int32 } };
    static constexpr Field Reply[] = { { "itemId", Int32 }, { "count", Int32 }, { "typeId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Nothing is stored here. The item, its count and the typeId travel only in the event's
        // parameter, so a listener has to take them from there.
        auto param = MakePtr<EventPassivityGet>();
        param->itemId = reply.Get<int>("itemId");
        param->count = reply.Get<int>("count");
        param->typeId = reply.Get<int>("typeId");
        SendEvent(EID_PassivityGet, param);
    }
};

struct Action2414 final : Message<Action2414, 2414> {
    static constexpr Field Passivity[] = { { "id", Int32 }, { "typeId", Int32 }, { "startTime", Ticks } };
    static constexpr Field Request[] = { { "type", Int32 }, { "passivityId", Int32 }, { "isNeedGuidePet", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Passivity } };
    void Apply(const ActionResult& reply) override
    {
        // Cleared even if the reply is empty, so an empty list means that no wishes are left.
        PlayerHome::Instance().petPassivityList.clear();
        for (const ActionResult& record : reply.GetList()) {
            // Each record needs an object of its own. The list holds pointers, so one shared
            // object would make all entries show the last record.
            auto info = MakePtr<PetPassivityInfo>();
            info->id = record.Get<int>("id");
            info->typeId = record.Get<int>("typeId");
            info->startTime = record.Get<DateTime>("startTime");
            PlayerHome::Instance().petPassivityList.push_back(info);
        }
        SendEvent(EID_PassivityUpdate);
    }
};

/// The wishes of a friend's pets.
struct Action2489 final : Message<Action2489, 2489> {
    static constexpr Field Passivity[] = { { "passivityId", Int32 }, { "passivityTypeId", Int32 } };
    static constexpr Field Reply[] = { { "id", Int32 }, { "Children", List, Passivity } };
    void Apply(const ActionResult& reply) override
    {
        const int id = reply.Get<int>("id");
        const auto& friends = PlayerSocial::Instance().server_friends;
        // Searches the friends one after another. The iterator points into server_friends, so that
        // list must not change until the wishes are filled in below.
        const auto known = std::find_if(friends.begin(), friends.end(), [&](const auto& f) { return f->id == id; });
        // An id below 1 or one that belongs to no friend ends here without an event. The test must
        // stay ahead of the lines below, which dereference the iterator.
        if (id < 1 || known == friends.end()) {
            return;
        }
        (*known)->petPassivityList.clear();
        // Fetched by name because this list is called Children. The replies in this file that are
        // read by GetList() without a name declare theirs as Children_1.
        for (const ActionResult& record : reply.GetList("Children")) {
            auto info = MakePtr<PetPassivityInfo>();
            // The field names differ from those in Action2414, and no start time comes along, so
            // startTime keeps the value that a new PetPassivityInfo has.
            info->id = record.Get<int>("passivityId");
            info->typeId = record.Get<int>("passivityTypeId");
            (*known)->petPassivityList.push_back(info);
        }
        auto param = MakePtr<FriendPassivityParam>();
        param->userId = id;
        SendEvent(EID_FriendPassivityUpdate, param);
    }
};

struct Action2429 final : Message<Action2429, 2429> {
    static constexpr Field Entry[]
        = { { "actorId", Int32 }, { "healthState", Int32 }, { "subType", Int32 }, { "changeTime", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // The records go to FriendVisitManager undecoded, so the names in Entry have to match the
        // ones that it reads. The event follows once they are handed over.
        FriendVisitManager::AddPetHealthLog(reply.GetList());
        SendEvent(EID_PetHealthLogUpdate);
    }
};

// What the pets give

constexpr Wire::Field kIncomePiece[] = { { "startTime", Wire::Ticks }, { "stepLength", Wire::Float },
    { "moneyGain", Wire::Int32 }, { "duration", Wire::Int32 }, { "rate", Wire::Float }, { "endTime", Wire::Int64 } };

/// The pieces replace what the pet has earned by so far.
void SetIncome(const ActionResult& pet)
{
    // Taken by reference so that clear and push_back work on the stored list. A copy would leave
    // PlayerHome unchanged.
    auto& incomes = PlayerHome::Instance().actorHangupMoneyDic[pet.Get<int>("typeId")];
    // Only this pet's pieces go. If it had 3 and the reply brings 2, it ends with 2; if the reply
    // brings none, it ends with an empty list. Other pets keep theirs.
    incomes.clear();
    for (const ActionResult& piece : pet.GetList("pieces")) {
        auto income = MakePtr<HuangUpMoneyInfo>();
        income->startTime = piece.Get<DateTime>("startTime");
        income->stepLength = piece.Get<float>("stepLength");
        income->moneyGain = piece.Get<int>("moneyGain");
        income->duration = piece.Get<int>("duration");
        income->rate = piece.Get<float>("rate");
        // endTime is a plain Int64 on the wire, unlike startTime, which comes as Ticks and is read
        // as a DateTime. The two can't be compared without converting one of them.
        income->endTime = piece.Get<int64_t>("endTime");
        incomes.push_back(income);
    }
}

/// What the pets earn while the player is away. Only the pets that were asked for are in it.
struct Action2801 final : Message<Action2801, 2801> {
    static constexpr Field Pet[] = { { "typeId", Int32 }, { "pieces", List, kIncomePiece } };
    static constexpr Field Reply[] = { { "pets", PlainList, Pet } };

    // There is no Request table here. WriteAll gets only the parameter, so what goes out, and thus
    // which pets are asked for, depends on what the caller put in.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        FieldCodec::WriteAll(writer, actionParam);
    }
    void Apply(const ActionResult& reply) override
    {
        // Gathers the pieces of all pets in reply order, next to the lists stored for each pet.
        // Pets with 2 and 3 pieces give 5 entries, which no longer tell whose they are.
        ActionResult::List all;
        for (const ActionResult& pet : reply.GetList("pets")) {
            SetIncome(pet);
            std::ranges::copy(pet.GetList("pieces"), std::back_inserter(all));
        }
        // Tests the pets, not the pieces: a pet without pieces still sets Children_1 to an empty
        // list, while a reply without pets doesn't set it at all.
        if (!reply.GetList("pets").empty()) {
            actionResult->Set("Children_1", all);
        }
    }
};

/// A thirsty pet gets water.
struct Action2802 final : Message<Action2802, 2802> {
    static constexpr Field Request[] = { { "id", Int32 } };
};

/// A hungry pet gets food, and earns faster for a while.
struct Action2803 final : Message<Action2803, 2803> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "typeId", Int32 }, { "pieces", List, kIncomePiece } };
    // The reply itself has the layout of one pet in Action2801, typeId and pieces, so it can go to
    // SetIncome as it is. No event is sent.
    void Apply(const ActionResult& reply) override { SetIncome(reply); }
};

struct Action2457 final : Message<Action2457, 2457> {
    static constexpr Field Reply[] = { { "money", Int32 }, { "kind", Int32 }, { "actorId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // A reply with 0 or less is dropped silently, so listeners of this event can count on
        // getMoney being positive.
        if (reply.Get<int>("money") > 0) {
            auto param = MakePtr<EventMainMoneyGet>();
            param->getMoney = reply.Get<int>("money");
            param->getType = reply.Get<int>("kind");
            param->actorId = reply.Get<int>("actorId");
            SendEvent(EID_MainMoneyGet, param);
        }
    }
};

struct Action2460 final : Message<Action2460, 2460> {
    static constexpr Field Reply[] = { { "mode", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Must be stored before the event, which doesn't carry the mode.
        PlayerEvents::Instance().CollectMoneyType = reply.Get<int>("mode");
        SendEvent(EID_CollectionMoney);
    }
};

/// The pets' hair was picked up.
struct Action5000 final : Service<Action5000, 5000> {
    enum Agency { PickHair = 2 };
    static constexpr Field Picked[] = { { "time", Ticks } };
    // Ties the agency number 2 to the fields in Picked. A further agency needs its own entry here.
    static constexpr Answer Replies[] = { { PickHair, Picked } };
    Ptr<ActionResult> Response() override
    {
        // The decoded fields are read from actionResult, as Response has no reply argument. The
        // time is stored first and then returned from the stored field, so caller and PlayerHome
        // get the same value.
        PlayerHome::Instance().LastGetHairTime = actionResult->Get<DateTime>("time");
        return MakePtr<ActionResult>(ActionResult::Of(PlayerHome::Instance().LastGetHairTime));
    }
};

}

void AddYardMessages(ActionFactory& factory)
{
    // Lists the plain messages and the one Service alike. A struct left out here stays unknown to
    // the factory.
    factory.Add<Action2410, Action2411, Action2412, Action2420, Action2453, Action2454, Action2456, Action2413,
        Action2414, Action2489, Action2429, Action2457, Action2460, Action2801, Action2802, Action2803, Action5000>();
}
