/*
 * Keeps the hero's talents, clothes, active skills and titles in LeadManager in step with the
 * server. The plain requests store nothing themselves; the state comes through the messages with
 * an Apply, which overwrite the old values and then send an event of their own. The title list
 * does more: it finds out which titles are new, marks them, and passes on the change of power they
 * bring.
 */
#include "families/RoleMessages.h"
#include "core/events/Role.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/role/LeadManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/ListedIds.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "protocol/account/Snapshot.h"
#include "tables/role/RoleTables.h"

namespace {

// Describes list entries that consist of an id alone, shared by the clothes and the active skills.
// It stands outside the message structs, so the Wire names have to be written out.
constexpr Wire::Field kId[] = { { "id", Wire::Int32 } };

// Requests; the new state comes with the messages below

struct Action2630 final : Message<Action2630, 2630> { };
struct Action2634 final : Message<Action2634, 2634> {
    static constexpr Field Request[] = { { "type", Int32 }, { "param", Int32 } };
};
struct Action2637 final : Message<Action2637, 2637> {
    static constexpr Field Request[] = { { "skillStr", String } };
};

// What LeadManager keeps

struct Action2631 final : Message<Action2631, 2631> {
    static constexpr Field Reply[] = { { "stage", Int32 }, { "step", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Stage and step belong together, so both are set before the one event that announces
        // them.
        LeadManager::Instance().talentStage = reply.Get<int>("stage");
        LeadManager::Instance().talentStep = reply.Get<int>("step");
        SendEvent(EID_RoleTalentUpdate);
    }
};
struct Action2633 final : Message<Action2633, 2633> {
    static constexpr Field Reply[] = { { "worn", Int32 }, { "owned", List, kId } };
    void Apply(const ActionResult& reply) override
    {
        LeadManager::Instance().currentClothesId = reply.Get<int>("worn");
        // The owned clothes are replaced as a whole, so an id that the server no longer sends is
        // gone from the list.
        LeadManager::Instance().clothesList = ListedIds(reply.GetList("owned"));
        SendEvent(EID_RoleClothesUpdate);
    }
};
struct Action2638 final : Message<Action2638, 2638> {
    static constexpr Field Reply[] = { { "Children_1", List, kId } };
    void Apply(const ActionResult& reply) override
    {
        LeadManager::Instance().activeSkillList = ListedIds(reply.GetList());
        SendEvent(EID_RoleActiveSkillUpdate);
    }
};
struct Action6014 final : Message<Action6014, 6014> {
    static constexpr Field Request[] = { { "type", Int32 }, { "titleId", Int32 } };
    static constexpr Field Reply[] = { { "worn", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        LeadManager::Instance().currentTitleId = reply.Get<int>("worn");
        SendEvent(EID_RoleTitleWearUpdate);
    }
};
struct Action6015 final : Message<Action6015, 6015> {
    static constexpr Field Title[] = { { "id", Int32 }, { "endTime", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Title } };
    void Apply(const ActionResult& reply) override
    {
        LeadManager& hero = LeadManager::Instance();
        const bool hasTeam = bool(PlayerUnits::Instance().GetCurrentPlayerFormation()); // it may still be on its way
        // The power must be read before the new titles are stored, because ChangePower needs the
        // earlier value. Without a formation it is not asked for, and the 0 is never used.
        const int oldPower = hasTeam ? PlayerPower::Instance().GetPlayerPower() : 0;
        // The new list is built aside while `hero` still holds the old titles. GetTitleInfo in the
        // loop can so tell a new title from a known one; filling the hero's list directly would
        // spoil that comparison.
        std::vector<LeadTitleInfo> titles;
        bool anyNew = false;
        for (const ActionResult& record : reply.GetList()) {
            const int id = record.Get<int>("id");
            titles.push_back({ id, record.Get<DateTime>("endTime") });
            if (hero.GetTitleInfo(id)) {
                continue;
            }
            anyNew = true;
            // Only the first new title of a type is marked, and an earlier mark stays. If 11 and
            // 12 are both new and of type 2, titleNewDic gets 2 to 11. A title without a table row
            // gets no mark but still counts as new for the power below.
            if (const auto row = TableTitle::Instance()[id]; row && !hero.titleNewDic.Contains(row->TitleType)) {
                hero.titleNewDic.Set(row->TitleType, id);
            }
        }
        hero.titleList = std::move(titles);
        // Runs after the list is stored, so the power is compared with the new titles in place.
        // Titles that merely ran out do not lead here, as nothing new was found.
        if (anyNew && hasTeam) {
            RolePowerChangeManager::Instance().ChangePower(PowerChangeType::Beast, oldPower, false);
            PlayerUnits::Instance().SendFormationToServer(Action10002::LOGIN_OKAY); // others see his new power
        }
        SendEvent(EID_RoleTitleListUpdate);
    }
};
struct Action6017 final : Message<Action6017, 6017> {
    static constexpr Field Reply[] = { { "onekeyUnload", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        LeadManager::Instance().onekeyUnload = reply.Get<int>("onekeyUnload") > 0;
        SendEvent(EID_OneKeyLoadUpdate);
    }
};

}

void AddRoleMessages(ActionFactory& factory)
{
    // Each type has to be named here as well, or the factory is not given it.
    factory.Add<Action2630, Action2634, Action2637, Action2631, Action2633, Action2638, Action6014, Action6015,
        Action6017>();
}
