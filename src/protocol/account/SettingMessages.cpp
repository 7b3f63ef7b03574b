/*
 * Handles the replies to a gift code, to a change of the talk and notice settings, and to a change
 * of the black list. A code can lead to a new login through NetManager, while the black list is
 * rebuilt in PlayerData and then announced by an event. The settings reply is only described, not
 * applied.
 */
#include "families/SettingMessages.h"
#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/player/PlayerData.h"
#include "core/player/TalkRecords.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"

namespace {

/// A gift code. Some stand for an account, to which the login then leads.
struct Action2059 final : Message<Action2059, 2059> {
    static constexpr Field Request[] = { { "key", String } };
    static constexpr Field Reply[] = { { "b_success", Bool }, { "uid", String } };

    void Apply(const ActionResult& reply) override
    {
        const auto uid = reply.Get<std::string>("uid");
        // A uid takes precedence and b_success isn't looked at then. Without one, a failure shows
        // a text and a success stays silent.
        if (!uid.empty()) {
            // Has to be set before the relogin is requested, because that login is to use it.
            NetManager::cdkeyloginuid = uid;
            NetManager::RequestRelogin();
        } else if (!reply.Get<bool>("b_success")) {
            constexpr int kWrongCode = 21225;
            FloatWord::text(Util::GetLanguageStr(kWrongCode));
        }
    }
};

/// Whether strangers may write (type 1), and the four kinds of notices.
struct Action2116 final : Message<Action2116, 2116> {
    static constexpr Field Request[] = { { "is_allowed", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[] = { { "is_ban", Int32 } };
};

/// The black list after a change.
struct Action2145 final : Message<Action2145, 2145> {
    static constexpr Field Blocked[] = { { "user_id", String }, { "user_name", String } };
    static constexpr Field Request[]
        = { { "target_role_id", Int32 }, { "is_delete", Int32 }, { "target_role_name", String } };
    static constexpr Field Reply[] = { { "canTalkTimeData", Int64 }, { "Children_1", List, Blocked } };

    void Apply(const ActionResult& reply) override
    {
        PlayerData& player = PlayerData::Instance();
        player.canTalkTimeData = reply.Get<int64_t>("canTalkTimeData");
        // The reply brings the whole list, not the change. Without clearing, someone just taken
        // off would stay blocked: from A and B to B alone, A would remain.
        player.blackDic.Clear();
        for (const ActionResult& blocked : reply.GetList("Children_1")) {
            player.UpdataBlackDic(blocked.Get<std::string>("user_id"), blocked.Get<std::string>("user_name"));
        }
        // The event is sent without data of its own, after the list is complete; listeners have to
        // look in PlayerData.
        EventManager::Instance().SendEvent(EID_GetAWorldTalk, MakePtr<Event_GetAWorldTalk>());
    }
};

}

void AddSettingMessages(ActionFactory& factory) { factory.Add<Action2059, Action2116, Action2145>(); }
