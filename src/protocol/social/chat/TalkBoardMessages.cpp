/*
 * Receives the lines of the chat boards and passes them to PlayerSocial, which keeps them. The
 * boards of the world, the guild and the city war share one wire format through TalkBoard, and
 * BoardLine turns each record into a WorldTalkInfo. The world's board alone filters its lines and
 * may announce a red packet in a floating text; following that text leads back to the main panel.
 * The remaining messages deal with older lines, a muted player and the list of chat rooms.
 */
#include "families/TalkBoardMessages.h"
#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/TalkRecords.h"
#include "features/social/chat/SocialEvents.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/Shortcuts.h"
#include "util/text/Language.h"
#include "util/text/StrangerText.h"

namespace {

using BoardLines = std::vector<Ptr<WorldTalkInfo>>;

/// What the messages of the talk boards share.
template <class Self, int Id> struct TalkBoard : Message<Self, Id> {
    using Field = Wire::Field;
    using enum Wire::Kind;
    // needFloatWorld has no place in WorldTalkInfo. BoardLine leaves it out, and 2038 reads it
    // from the record itself.
    static constexpr Field Line[] = { { "content", String }, { "type", Int32 }, { "replayKey", String },
        { "roleName", String }, { "timeData", Int64 }, { "talkID", Int32 }, { "role_id", Int32 },
        { "needFloatWorld", Int32 }, { "headID", Int32 }, { "isSystemTalk", Int32 }, { "talkBgIcon", String },
        { "speakerSex", Int32 }, { "blockId", Int32 } };
    static constexpr Field Request[] = { { "content", String }, { "replayKey", String }, { "type", Int32 },
        { "isSystem", Int32 }, { "talkBgIcon", String } };
    // The reply has this one list, which is why the handlers can call GetList without a name.
    static constexpr Field Reply[] = { { "Children_1", List, Line } };
};

// Each record gets an object of its own, held by pointer, so a handler can still correct it before
// the line is stored. The members are listed in the order of their declaration, as designated
// initializers demand.
Ptr<WorldTalkInfo> BoardLine(const ActionResult& line)
{
    return MakePtr<WorldTalkInfo>(WorldTalkInfo { .content = line.Get<std::string>("content"),
        .type = line.Get<WorldTalkType>("type"),
        .replayKey = line.Get<std::string>("replayKey"),
        .roleName = line.Get<std::string>("roleName"),
        .timeData = line.Get<int64_t>("timeData"),
        .talkID = line.Get<int>("talkID"),
        .roleID = line.Get<int>("role_id"),
        .headID = line.Get<int>("headID"),
        .isSystem = line.Get<int>("isSystemTalk"),
        .talkBgIcon = line.Get<std::string>("talkBgIcon"),
        .speakerSex = line.Get<int>("speakerSex"),
        .BlockId = line.Get<int>("blockId") });
}

// Takes the lines as they come, without the filter and the change of type that the world's board
// applies.
BoardLines AllBoardLines(const ActionResult& reply)
{
    BoardLines lines;
    std::ranges::transform(reply.GetList(), std::back_inserter(lines), BoardLine);
    return lines;
}

// Tells whether the player can be drawn away to a red packet: in the main scene, with a panel on
// top, outside a battle and with no battle key set. A true result also means that GetTopPanel is
// not null, on which FollowPacketNews relies.
bool IsAtLeisure()
{
    return Util::IsMainScene() && UIFactory::Instance().GetTopPanel() && !Util::IsFighting()
        && GameConfige::BattleKey().empty();
}

// Runs when the floating text is followed, which may be seconds after it appeared. The player may
// have entered a battle by then, so the state is tested again.
void FollowPacketNews()
{
    UIFactory& screens = UIFactory::Instance();
    if (!IsAtLeisure()) {
        return;
    }
    // With the main panel already on top there is nothing to open, and an event is enough.
    if (screens.GetTopPanel()->ResID() == UIID_Main) {
        EventManager::Instance().SendEvent(EID_GetFreeBattleInvite);
        return;
    }
    // Has to be read before the pop, because the comparison below needs the state from before it.
    const EUIResID left = screens.GetFinalPushEUIResID();
    screens.PopTopUI();
    // The id is unchanged although the top was popped, so the main panel is not pushed over what
    // remains.
    if (screens.GetFinalPushEUIResID() == left) {
        return; // it has more to show
    }
    auto param = MakePtr<OpenMainParam>();
    // Tells the main panel to go on to the red packet once it is opened.
    param->isOpenRedPacket = true;
    screens.PushGamePanel(UIID_Main, param);
}

// Announces a red packet from somebody else, and just to a player with 7 battles or more who is at
// leisure at this moment. If one condition fails, the news is dropped and not put off; the line
// itself stays on the board.
void TellOfPacket(const WorldTalkInfo& line)
{
    constexpr int kNews = 20114, kLeastBattles = 7;
    constexpr float kSeconds = 8;
    if (line.type == WorldTalkType::RedPacket && line.roleID != PlayerProfile::Instance().ID
        && PlayerScores::Instance().SumBattleTimesFromBeginning() >= kLeastBattles && IsAtLeisure()) {
        FloatWord::ShowText(Format(Util::GetLanguageStr(kNews), Defused(line.roleName)), FollowPacketNews, kSeconds);
    }
}

/// The world's board.
struct Action2038 final : TalkBoard<Action2038, 2038> {
    void Apply(const ActionResult& reply) override
    {
        BoardLines lines;
        for (const ActionResult& record : reply.GetList()) {
            const Ptr<WorldTalkInfo> line = BoardLine(record);
            // Empty lines are left out, and under APPLE_AUDIT so are those of all other players.
            // The skip comes before TellOfPacket, so a line that is left out is not announced
            // either.
            if (line->content.empty() || (GameDefines::APPLE_AUDIT && line->roleID != PlayerProfile::Instance().ID)) {
                continue;
            }
            // A line can arrive marked as the player's own although another wrote it. The name
            // decides: for a player called "Ann", a NormalTalk_self line by "Bob" becomes
            // NormalTalk_other.
            if (line->type == WorldTalkType::NormalTalk_self && line->roleName != PlayerProfile::Instance().Name) {
                line->type = WorldTalkType::NormalTalk_other;
            }
            lines.push_back(line);
            if (record.Get<int>("needFloatWorld") > 0) {
                TellOfPacket(*line);
            }
        }
        // Handed over once for the whole reply, even if the filter has left no lines.
        PlayerSocial::Instance().GetNewWorldTalk(lines);
    }
};

/// The guild's board.
struct Action2214 final : TalkBoard<Action2214, 2214> {
    void Apply(const ActionResult& reply) override { PlayerSocial::Instance().GetNewGuildTalk(AllBoardLines(reply)); }
};

/// The city war's board, which has two ids.
template <int Id> struct CityWarBoard final : TalkBoard<CityWarBoard<Id>, Id> {
    // Both ids feed the same list. The id is a template argument, so each one is a separate type
    // that the factory can register.
    void Apply(const ActionResult& reply) override { PlayerSocial::Instance().GetNewGVGTalk(AllBoardLines(reply)); }
};
using Action5067 = CityWarBoard<5067>;
using Action5068 = CityWarBoard<5068>;

/// Older lines of the world's board.
struct Action2144 final : Message<Action2144, 2144> {
    static constexpr Field Request[] = { { "current_talk_counts", Int32 } };
    static constexpr Field Reply[] = { { "hasMore", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // The reply carries no lines, just the word on whether more can be asked for.
        PlayerSocial::Instance().CanGetMoreTalk = reply.Get<int>("hasMore");
    }
};

/// A player was muted.
struct Action2654 final : Message<Action2654, 2654> {
    static constexpr Field Reply[] = { { "role_id", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        auto muted = MakePtr<EventSpeakerUserInfo>();
        muted->UserId = reply.Get<int>("role_id");
        // The lines go before the events are sent, so a view that redraws from the list no longer
        // finds them. The guild's and the city war's lines are not touched here.
        std::erase_if(
            PlayerSocial::Instance()._worldTalkList, [&](const auto& line) { return line->roleID == muted->UserId; });
        SendEvent(EID_NoSpeaker, muted);
        SendEvent(EID_GetAWorldTalk, MakePtr<Event_GetAWorldTalk>());
    }
};

/// The chat rooms.
struct Action2206 final : Message<Action2206, 2206> {
    static constexpr Field Room[]
        = { { "sectionID", Int32 }, { "channelID", Int32 }, { "name", String }, { "count", Int32 } };
    static constexpr Field Request[]
        = { { "request_type", Int32 }, { "change_to_channel", Int32 }, { "change_to_section", Int32 } };
    static constexpr Field Reply[] = { { "cur_chat_channel", Int32 }, { "cur_chat_section", Int32 },
        { "my_server_section", Int32 }, { "Children_1", List, Room } };

    void Apply(const ActionResult& reply) override
    {
        PlayerSocial& player = PlayerSocial::Instance();
        player.cur_chat_channel = reply.Get<int>("cur_chat_channel");
        player.cur_chat_section = reply.Get<int>("cur_chat_section");
        player.my_server_section = reply.Get<int>("my_server_section");
        // A reply without rooms still updates the current channel and section above, but keeps the
        // rooms already known. Clearing without this test would empty the list on such a reply.
        if (!reply.GetList().empty()) {
            player.ClearChannels();
        }
        for (const ActionResult& room : reply.GetList()) {
            // UpdateRoom takes the count before the name, while the record lists them the other
            // way round.
            player.UpdateRoom(room.Get<int>("sectionID"), room.Get<int>("channelID"), room.Get<int>("count"),
                room.Get<std::string>("name"));
        }
    }
};

}

void AddTalkBoardMessages(ActionFactory& factory)
{
    factory.Add<Action2038, Action2214, Action5067, Action5068, Action2144, Action2654, Action2206>();
}
