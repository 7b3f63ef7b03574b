/*
 * Takes in public and private chat lines, likes, praise, marquee lines and red packets, and
 * describes the requests that go with them. Public lines are read straight from the network reader
 * by ChatManager, while the other replies are decoded by field tables and then applied. Private
 * lines and red packets end up in PlayerSocial; private ones are also written to disk, a moment
 * later and in batches. Praise and marquee lines are just shown, and dropped if the current scene
 * doesn't suit them. AddChatMessages registers the types with the factory.
 */
#include "families/ChatMessages.h"
#include "app/BattleScene.h"
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Social.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "core/player/TalkRecords.h"
#include "engine/object/Routine.h"
#include "features/social/ChatManager.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/chat/SocialEvents.h"
#include "net/NetReader.h"
#include "net/requests/ChatRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "ui/framework/Overlays.h"
#include "ui/widgets/FloatWord.h"
#include "util/Shortcuts.h"
#include "util/text/StrangerText.h"

namespace {

Routine SaveTalkLater()
{
    // Gives further lines time to arrive, so that one save covers them too. What gets written is
    // the talk as PlayerSocial holds it after the wait, not as it was when the routine started.
    co_await UnscaledSeconds(1);
    PlayerSocial::Instance().SavePrivateTalk();
}

/// Lines often come in a row, and the disk takes its time. The server keeps them until they were shown.
void SaveTalkSoon()
{
    // Shared by all calls, so at most one save is waiting at a time. Lines at 0, 0.4 and 0.9
    // seconds start one routine, which saves at about 1 second; a line after that starts the next.
    static RoutineHandle saving;
    if (!saving.Running()) {
        saving = StartOnApp(&PlayerData::Instance(), SaveTalkLater());
    }
}

/// The channels of the public chat.
struct Action3499 final : Service<Action3499, 3499> {
    static constexpr Field Cleared[] = { { "channel", Int32 } };
    static constexpr Field Horns[] = { { "count", Int32 } };
    // SyncMessages has no field table because its lines are read by hand in DecodePackage.
    static constexpr Answer Replies[] = { { ChatFunctions::SyncMessages }, { ChatFunctions::ClearChannel, Cleared },
        { ChatFunctions::SyncSpeakers, Horns } };

    /// Lines are taken in as they are read, so that a bad one doesn't cost those before it.
    void DecodePackage(NetReader& reader) override
    {
        // Has to run first: the checks below rely on the result and the function it has decoded,
        // and the lines are read from where it left the reader.
        Service::DecodePackage(reader);
        if (actionResult && function == ChatFunctions::SyncMessages) {
            ChatManager::Instance().Receive(reader);
        }
    }

    Ptr<ActionResult> Response() override
    {
        // SyncMessages matches neither branch, since its lines were already handed over while
        // decoding.
        if (function == ChatFunctions::ClearChannel) {
            ChatManager::Instance().Clear(actionResult->Get<EChatChannel>("channel"));
        } else if (function == ChatFunctions::SyncSpeakers) {
            // The server sends the total, which replaces the stored number.
            PlayerWallet::Instance().WorldSpeakers = actionResult->Get<int>("count");
            SendEvent(EID_SyncWorldSpeakers);
        }
        return nullptr;
    }
};

/// A private line. The reply to one's own names no sender.
struct Action2114 final : Message<Action2114, 2114> {
    static constexpr Field Request[]
        = { { "recipient_role_id", Int32 }, { "content", String }, { "content_type", Int32 } };
    static constexpr Field Reply[] = { { "content", String }, { "sender_id", Int32 }, { "timeData", Int64 },
        { "role_name", String }, { "content_type", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        using Kind = PrivateTalkInfo::ChatType;
        const int sender = reply.Get<int>("sender_id");
        // A sender of 0 or below marks the answer to the player's own line. It must stop here, or
        // the line would be stored under a partner that doesn't exist.
        if (sender <= 0) {
            return;
        }
        // Each sender is noted once, however many lines come in: after lines from 7, 7 and 9 an
        // empty list holds 7 and 9.
        if (std::vector<int>& kept = NetManager::ToDeleteChatList; std::ranges::count(kept, sender) == 0) {
            kept.push_back(sender);
        }
        // Comes from the network and may lie outside the enum. When the record is built, anything
        // not between Chat and Thank is turned into Chat, so later code meets known kinds.
        const auto kind = reply.Get<Kind>("content_type");
        auto param = MakePtr<Event_GetNewPrivateTalk>();
        param->info = MakePtr<PrivateTalkInfo>(PrivateTalkInfo { .id = sender,
            .name = reply.Get<std::string>("role_name"),
            .timeData = reply.Get<int64_t>("timeData"),
            .content = reply.Get<std::string>("content"),
            .isSelf = sender == PlayerProfile::Instance().ID,
            .isNew = true,
            .content_type = kind >= Kind::Chat && kind <= Kind::Thank ? kind : Kind::Chat });
        // The line must be in PlayerSocial before the save is scheduled and the event goes out, as
        // both work from what is stored. The event carries the same record that is stored here.
        PlayerSocial::Instance().UpdatePrivateTalkData(sender, param->info, false);
        SaveTalkSoon();
        SendEvent(EID_GetNewPrivateTalk, param);
        FriendSystemManager::Instance().SetNewMsgState(sender);
    }
};

/// Whether a player may be written to.
struct Action2115 final : Message<Action2115, 2115> {
    static constexpr Field Request[] = { { "requested_role_id", Int32 }, { "is_friend", Int32 } };
    static constexpr Field Reply[] = { { "isSuccess", Int32 } };
};

/// A partner's lines have arrived; the server may forget them.
struct Action2118 final : Message<Action2118, 2118> {
    // Has a request and no reply table, so nothing is read back.
    static constexpr Field Request[] = { { "id", Int32 } };
};

/// A private line by the partner's name.
struct Action2051 final : Message<Action2051, 2051> {
    static constexpr Field Request[] = { { "str_rolename", String }, { "str_msg", String } };
    static constexpr Field Reply[] = { { "str_rolename", String }, { "str_msg", String } };
};

/// A like for a line.
struct Action2060 final : Message<Action2060, 2060> {
    static constexpr Field Liked[] = { { "id", Int64 } };
    static constexpr Field Request[] = { { "talk_id", Int64 }, { "add_zan_user_id", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", PlainList, Liked } };

    void Apply(const ActionResult& reply) override
    {
        // The reply may name several lines, and each is passed on by its 64-bit id. No event is
        // sent from here.
        for (const ActionResult& line : reply.GetList()) {
            PlayerSocial::Instance().AddZanList(line.Get<int64_t>("id"));
        }
    }
};

/// Praise from another player.
struct Action5022 final : Message<Action5022, 5022> {
    static constexpr Field Request[] = { { "RoleId", Int32 }, { "content", String } };
    static constexpr Field Reply[] = { { "content", String } };

    void Apply(const ActionResult& reply) override
    {
        // Outside the main scene the praise is dropped, not kept for later. The text was written
        // by another player, so it goes through Defused before it is shown.
        if (Util::IsMainScene()) {
            FloatWord::text(Defused(reply.Get<std::string>("content")));
        }
    }
};

/// Lines for the marquee.
struct Action5023 final : Message<Action5023, 5023> {
    // Apply uses five of these fields: content, type, RoleId, delay and isFrist.
    static constexpr Field Line[] = { { "content", String }, { "type", Int32 }, { "replayKey", String },
        { "RoleName", String }, { "timeData", Int64 }, { "TalkId", Int32 }, { "RoleId", Int32 },
        { "needFloatWorld", Int32 }, { "roleHeadID", Int32 }, { "isSystemTalk", Int32 }, { "talkBgIcon", String },
        { "speakerSex", Int32 }, { "delay", Float }, { "isFrist", Bool }, { "blockid", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Line } };

    void Apply(const ActionResult& reply) override
    {
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        const Maybe<PlayerNews> tips = PlayerNews::Instance();
        // The marquee may not exist, and it isn't used during a battle or at login. In these cases
        // the whole reply is dropped, and its lines aren't shown later.
        if (!tips || scenes.GetCurrentScene<BattleScene>() || scenes.GetCurrentScene<LoginScene>()) {
            return;
        }
        for (const ActionResult& line : reply.GetList()) {
            const auto type = line.Get<WorldTalkType>("type");
            // Lines of other types are skipped without notice.
            if (type == WorldTalkType::WorldOrGuildSpeaker || type == WorldTalkType::WorldPvBoss) {
                // A line is put first if the server says so or if it is the player's own: with
                // isFrist false and RoleId equal to the player's ID, first is still true.
                const bool first = line.Get<bool>("isFrist") || line.Get<int>("RoleId") == PlayerProfile::Instance().ID;
                tips->SendHorseRaceLamp(line.Get<std::string>("content"), line.Get<float>("delay"), first);
            }
        }
    }
};

/// The card of the player's guild goes into the chat.
struct Action6018 final : Message<Action6018, 6018> {
    static constexpr Field Request[] = { { "contents", String } };
};

/// Red packets that the player has got (with their row) or handed out (with 0).
struct Action2052 final : Message<Action2052, 2052> {
    static constexpr Field Packet[] = { { "id", Int32 }, { "logic_id", Int32 } };
    static constexpr Field Request[] = { { "use_packet_id", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Packet } };

    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& packet : reply.GetList()) {
            // The row decides what happens: (12, 3) adds packet 12 with row 3, (12, 0) deletes
            // packet 12, and a negative row does nothing.
            if (const int row = packet.Get<int>("logic_id"); row > 0) {
                PlayerSocial::Instance().AddRedPacket(packet.Get<int>("id"), row);
            } else if (row == 0) {
                PlayerSocial::Instance().DeleteRedPacket(packet.Get<int>("id"));
            }
        }
        // Sent once after the whole list, so listeners see the final state and not each step.
        SendEvent(EID_UpdateRedPacket);
    }
};

/// A red packet in the chat is opened.
struct Action2053 final : Message<Action2053, 2053> {
    static constexpr Field Share[]
        = { { "user_id", Int32 }, { "got_money", Int32 }, { "user_name", String }, { "index", Int32 } };
    static constexpr Field Request[] = { { "packet_id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "packet_logic_id", Int32 }, { "packet_from_name", String }, { "Children_1", List, Share } };

    void Apply(const ActionResult& reply) override
    {
        std::vector<PlayerSocial::PacketUser> users;
        // Keeps the order of the reply; the index that comes with each share isn't passed on.
        for (const ActionResult& share : reply.GetList()) {
            users.push_back(
                { share.Get<int>("user_id"), share.Get<std::string>("user_name"), share.Get<int>("got_money") });
        }
        // The list is moved, so users must not be read after this call.
        PlayerSocial::Instance().UpdateOnePacketInfo(
            std::move(users), reply.Get<std::string>("packet_from_name"), reply.Get<int>("packet_logic_id"));
    }
};

/// A red packet is bought; it arrives by 2052.
struct Action2117 final : Message<Action2117, 2117> { };

}

void AddChatMessages(ActionFactory& factory)
{
    // Each type of this unnamed namespace is listed, including those without a handler of their
    // own, so that the factory knows their numbers too.
    factory.Add<Action3499, Action2114, Action2115, Action2118, Action2051, Action2060, Action5022, Action5023,
        Action6018, Action2052, Action2053, Action2117>();
}
