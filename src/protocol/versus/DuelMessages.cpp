/*
 * Describes the messages of a duel, from the found opponent to the final score, and registers them
 * under their numbers. A struct's Request table lists the named, typed fields that go out, its
 * Reply table those that Apply can read back by the same names. The Apply methods keep no battle
 * logic here: they hand values to NetManager, write them into the player singletons or raise
 * events for the screens. Action1015 alone holds a value between sending and reply. Actions 1008
 * and 1015 look at GameConfige::BattleKey() to learn whether this client is already in a battle.
 */
#include "families/DuelMessages.h"
#include "battle/BattleEvents.h"
#include "battle/modes/GameModes.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/events/Player.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "features/versus/DuelDay.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "settings/GameConfige.h"
#include "settings/PlayerSettings.h"
#include "util/battle/BattleStart.h"
#include "util/room/FormationRules.h"

namespace {

// The beginning

/// An opponent is found. `NetManager::matched_call_back` sets the battle up.
struct Action1001 final : Message<Action1001, 1001> {
    static constexpr Field Reply[] = { { "enemy_formation_str", String }, { "b_attack_first", Bool },
        { "enemy_name", String }, { "enemy_rank", Int32 }, { "enemy_score", Int32 }, { "enemy_icon", String },
        { "enemy_id", Int32 }, { "enemy_is_robot", Int32 }, { "muti_score", Float }, { "battle_key", String },
        { "battle_type", Int32 }, { "ai_iq", Float }, { "battle_server_url", String }, { "enemy_head_frame_id", Int32 },
        { "enemy_top_rank", Int32 }, { "enemy_grade", Int32 }, { "enemy_province", String },
        { "enemy_other_mode_win_streak", Int32 }, { "IsRevenge", Bool }, { "enemy_is_newbee", Bool },
        { "enemy_level", Int32 }, { "enemy_clothesId", Int32 }, { "enemy_titleId", Int32 }, { "arcade_mode", String },
        { "ai_attribute_decrease_coe_attack", Float }, { "ai_attribute_decrease_coe_hp", Float },
        { "ai_formation_similarity", Int32 }, { "ai_level", Int32 }, { "ai_score", Int32 },
        { "enemy_guildName", String }, { "enemy_guildIconId", Int32 }, { "robot_equip_id", Int32 },
        { "robot_max_attribute", Float }, { "robot_star", String }, { "robot_arm_total_level", Int32 },
        { "robot_power_rank", Int32 }, { "enemy_maxPower", Int32 }, { "extra_param", String } };
    // The reply is left unread here: this method merely counts, for the analytics, what the player
    // himself brings into the battle.
    void Apply(const ActionResult&) override
    {
        // A replay yields null on purpose, so that watching an old battle doesn't count the
        // current formation as fielded. The same null check then covers a player without a current
        // formation.
        const Ptr<FormationData> formation
            = GameConfige::isReplay() ? nullptr : PlayerUnits::Instance().GetCurrentPlayerFormation();
        if (!formation) {
            return;
        }
        // One event goes out per occupied place, not per kind: two animals with typeId 12 send
        // "animal12" twice. The boards below are counted in the same way.
        for (const auto& [place, animal] : formation->actorsDic) {
            QoDataAnalyticsManager::Instance().OnEvent(Format("animal{0}", animal->typeId));
        }
        for (const auto& [place, board] : formation->boardsDic) {
            QoDataAnalyticsManager::Instance().OnEvent(Format("board{0}", board->typeId));
        }
    }
};

// Without a Reply table or an Apply of its own, this one just sends. Whatever comes back is left
// to the base class.
struct Action1000 final : Message<Action1000, 1000> {
    static constexpr Field Request[] = { { "battle_key", String }, { "user_id", Int32 }, { "battle_type", Int32 } };
};
struct Action1014 final : Message<Action1014, 1014> {
    static constexpr Field Request[] = { { "battle_key", String } };
};
struct Action1017 final : Message<Action1017, 1017> {
    static constexpr Field Request[] = { { "battle_key", String }, { "user_id", Int32 } };
};

/// The server asks whether the player is free to fight.
struct Action1008 final : Message<Action1008, 1008> {
    // The roles are turned round in this message: Reply holds the server's question and Request
    // the client's answer.
    static constexpr Field Request[] = { { "can_fight", Int32 }, { "battle_key", String } };
    static constexpr Field Reply[] = { { "ask_client", Int32 }, { "battle_key", String },
        { "refresh_randomformation", Int32 }, { "power", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The two checks are independent of each other. A message with ask_client 0 gets no answer
        // from here, yet it can still refresh the formation below.
        if (reply.Get<int>("ask_client") > 0) {
            // The second argument is true only while no battle key is set, so a client that is
            // already in a battle reports itself as not free.
            NetManager::ReadyToBattle(reply.Get<std::string>("battle_key"), GameConfige::BattleKey().empty());
        }
        // Exactly 1 asks for a new random formation, built for the given power; other values leave
        // it as it is.
        if (reply.Get<int>("refresh_randomformation") == 1) {
            Util::RandomAIFormation(reply.Get<int>("power"));
        }
    }
};

// It carries no fields, since its arrival is the whole signal.
struct Action1009 final : Message<Action1009, 1009> {
    void Apply(const ActionResult&) override { NetManager::ReceiveBattleStart(); }
};

// A turn

struct Action1002 final : Message<Action1002, 1002> {
    static constexpr Field Request[] = { { "attack_str", RawString }, { "attack_str2", RawString },
        { "battle_key", String }, { "battle_turn", Int32 } };
};
struct Action1003 final : Message<Action1003, 1003> {
    static constexpr Field Reply[] = { { "attack_str_receive", String }, { "attack_str_receive2", String } };
    void Apply(const ActionResult& reply) override
    {
        // Both texts are passed on whatever they hold, unlike in Action1006, where an empty first
        // text ends the matter.
        NetManager::ReceieveEnemyAttack(
            reply.Get<std::string>("attack_str_receive"), reply.Get<std::string>("attack_str_receive2"));
    }
};

/// The sender's own reply has empty texts.
struct Action1006 final : Message<Action1006, 1006> {
    static constexpr Field Request[] = { { "send_sync_infos", RawString }, { "send_sync_infos2", RawString },
        { "battle_key", String }, { "battle_turn", Int32 }, { "other_param", String } };
    static constexpr Field Reply[]
        = { { "receive_sync_infos", String }, { "receive_sync_infos2", String }, { "other_param", String } };
    void Apply(const ActionResult& reply) override
    {
        // This tells the other side's data from the answer to the player's own sending, which must
        // not be applied as if the enemy had sent it. The first text alone decides; the second may
        // be empty and is still handed on.
        if (const auto first = reply.Get<std::string>("receive_sync_infos"); !first.empty()) {
            NetManager::ReceiveBattleSyncInfo(
                first, reply.Get<std::string>("receive_sync_infos2"), reply.Get<std::string>("other_param"));
        }
    }
};

struct Action1010 final : Message<Action1010, 1010> {
    static constexpr Field Reply[] = { { "battle_turn", Int32 }, { "sync_all_info", Bool } };
    void Apply(const ActionResult& reply) override
    {
        NetManager::ReceiveChangeTurn(reply.Get<int>("battle_turn"), reply.Get<bool>("sync_all_info"));
    }
};

struct Action1011 final : Message<Action1011, 1011> {
    static constexpr Field Reply[] = { { "battle_info", String } };
    void Apply(const ActionResult& reply) override
    {
        NetManager::ReceiveEnemySyncedInfo(reply.Get<std::string>("battle_info"));
    }
};

/// The animal that the other side has picked up, or put down again.
struct Action2128 final : Message<Action2128, 2128> {
    static constexpr Field Request[] = { { "ani_pos_id", Int32 }, { "is_cancel", Int32 }, { "battle_key", String } };
    static constexpr Field Reply[] = { { "ani_pos_id", Int32 }, { "is_cancel", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The event needs its own object because listeners get the parameter, not the reply. With
        // ani_pos_id 3 and is_cancel 1 they learn that the animal at place 3 was put down; with
        // is_cancel 0, that it was picked up.
        auto arm = MakePtr<EventParamGetDragArmInfo>();
        arm->posid = reply.Get<int>("ani_pos_id");
        arm->isCancel = reply.Get<int>("is_cancel") > 0;
        // Places count from 1 here, so a reply with 0 or a negative place tells the listeners
        // nothing.
        if (arm->posid > 0) {
            SendEvent(EID_GetDargArmInfo, arm);
        }
    }
};

/// The robot's steps wait for its reply.
struct Action3001 final : Message<Action3001, 3001> { };

// At any time

struct Action1004 final : Message<Action1004, 1004> {
    static constexpr Field Request[] = { { "battle_key", String }, { "send_msg_type", Int32 }, { "enemy_id", Int32 } };
    static constexpr Field Reply[] = { { "receive_msg_type", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Traced by value: -1 raises no event, 1 raises EID_OpenTalk and then
        // EID_ShowBattleEnemyTalk, and another number such as 5 raises just the second.
        constexpr int kNothing = -1, kGreeting = 1;
        auto talk = MakePtr<EventParamBattleTalk>();
        talk->id = reply.Get<int>("receive_msg_type");
        if (talk->id == kGreeting) {
            SendEvent(EID_OpenTalk, MakePtr<Event_OpenTalk>());
        }
        // This is a separate check rather than an else, because a greeting has to be shown as well
        // as open the talk.
        if (talk->id != kNothing) {
            SendEvent(EID_ShowBattleEnemyTalk, talk);
        }
    }
};

struct Action1020 final : Message<Action1020, 1020> {
    static constexpr Field Request[]
        = { { "battle_key", String }, { "user_id", Int32 }, { "is_disconnect", Int32 }, { "is_home", Int32 } };
    static constexpr Field Reply[] = { { "userID", Int32 }, { "isDisconnect", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The event speaks of the enemy, so news about the player himself must not raise it. If
        // his ID is 7, a reply for 7 or for 0 is dropped and one for 9 goes through.
        if (const int user = reply.Get<int>("userID"); user > 0 && user != PlayerProfile::Instance().ID) {
            auto change = MakePtr<EventEnemyConnectChanged>();
            change->bDisconnect = reply.Get<int>("isDisconnect");
            SendEvent(EID_BattleEnemyConnectChanged, change);
        }
    }
};

// The end

struct Action1012 final : Message<Action1012, 1012> {
    static constexpr Field Request[] = { { "battle_key", String } };
    static constexpr Field Reply[] = { { "is_win", Bool } };
    void Apply(const ActionResult& reply) override { NetManager::ReceiveBattleWinOrLose(reply.Get<bool>("is_win")); }
};
// It has neither fields nor an Apply of its own; the entry in AddDuelMessages is what ties the
// type to its number.
struct Action1016 final : Message<Action1016, 1016> { };
struct Action1013 final : Message<Action1013, 1013> {
    static constexpr Field Request[] = { { "is_pay", Int32 } };
};
struct Action1007 final : Message<Action1007, 1007> {
    static constexpr Field Reply[] = { { "key", String } };
    void Apply(const ActionResult& reply) override { NetManager::ReceiveEnemyRunAway(reply.Get<std::string>("key")); }
};

/// The battle is called off: by the server, or as this client has asked.
struct Action1015 final : Message<Action1015, 1015> {
    static constexpr Field Request[] = { { "battle_key", String }, { "decrease_score", Int32 } };
    static constexpr Field Reply[] = { { "bwin", Int32 } };
    // The key is noted on the way out because the reply brings only bwin and couldn't say which
    // battle it belongs to. The call to the base must stay, since it writes the request.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        _asked = actionParam.Get<std::string>("battle_key");
        Message::SendParameter(writer, actionParam);
    }
    void Apply(const ActionResult&) override
    {
        constexpr int kCalledOff = 20234;
        const std::string& running = GameConfige::BattleKey();
        const bool pushed = Net::Instance().AppliesPush(); // in a war it means a match that this client hasn't taken up
        // Suppose battle "A" is running. An answer to a request about "A" ends it, while a late
        // answer about an earlier "B" is ignored, so it can't throw the player out of the new
        // battle. A push has no request behind it, so _asked isn't consulted and the mode decides
        // instead. With no battle running there is nothing to leave.
        if (running.empty() || (pushed ? GameModes::Current().war : _asked != running)) {
            return;
        }
        if (GameConfige::_gameType == GameType::P2VE) {
            NetManager::Request2VETimeOut();
        }
        NetManager::LeaveDuel(kCalledOff);
    }

private:
    std::string _asked; // which one
};

// The client reports how the battle ended, and the server answers mostly with new totals. Apply
// therefore overwrites the stored values instead of adding to them; score_changes, a difference,
// goes only to the analytics.
struct Action1005 final : Message<Action1005, 1005> {
    static constexpr Field Request[] = { { "battle_result", Int32 }, { "money_get", Int32 }, { "diamond_get", Int32 },
        { "changed_actor_infos", String }, { "changed_board_infos", String }, { "exp_changed", Int32 },
        { "battle_key", String } };
    // The names are lookup keys, so a spelling such as totle_exp has to be the same here and in
    // Apply. The types must agree too: Int64 fields are read with int64_t.
    static constexpr Field Reply[] = { { "totle_exp", Int64 }, { "score", Int32 }, { "money_totle", Int64 },
        { "diamond_totle", Int32 }, { "score_changes", Int32 }, { "duel_money_rest", Int32 },
        { "duel_money_rest_friends", Int32 }, { "win_streak", Int32 }, { "win_streak_max", Int32 },
        { "friends_win_times", Int32 }, { "friends_lose_times", Int32 }, { "other_mode_win_streak", Int32 },
        { "champion_ship_win_count_daily", Int32 }, { "today_other_mode_battle_counts", Int32 }, { "chest_id", Int32 },
        { "exp_gain_today", Int32 }, { "battle_type", Int32 }, { "rest_win_times_get_video_award", Int32 },
        { "is_add_gift_package", Int32 }, { "is_super_rating", Int32 }, { "tutorial_str", String },
        { "cur_lose_streak", Int32 }, { "arcade_award_diamond", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerScores& player = PlayerScores::Instance();
        NetManager::ReceivePlayerScore(reply.Get<int>("score"));
        NetManager::ReceivePlayerExp(reply.Get<int64_t>("totle_exp"));
        // The server tells what may still be won today, while the client stores what has been won.
        // Were the maximum 500, a rest of 120 would give 380; a rest of -5 counts as 0 and gives
        // 500, so the result can't pass the maximum.
        PlayerDaily::Instance().TodayFreeBattleWinMoney
            = GameDefines::MAX_MONEY_FROM_FREEBATTLE - std::max(reply.Get<int>("duel_money_rest"), 0);
        player.OtherModeWinStreak = reply.Get<int>("other_mode_win_streak");
        player.TodayOtherModeBattleCounts = reply.Get<int>("today_other_mode_battle_counts");
        player.RankAndRelaxWinTimesToday = reply.Get<int>("champion_ship_win_count_daily");
        player.CurWinStreak = reply.Get<int>("win_streak");
        player.CurLoseStreak = reply.Get<int>("cur_lose_streak");
        player.MaxWinStreak = reply.Get<int>("win_streak_max");
        PlayerLevel::Instance().TodayGainExpFromFight = reply.Get<int>("exp_gain_today");
        // This has to follow the assignments above, so that the counts it may look at are already
        // those of this reply.
        DuelDay::Instance().OnCountsTold();
        PlayerTutorial::Instance().UpdateTutorialAward(reply.Get<std::string>("tutorial_str"));
        // Raised after the values are stored, so that a listener reading the singletons finds the
        // new ones.
        SendEvent(EID_PlayerBaseDataChanged);
        Net::Instance().CloseBattleSocketAfterFrame();

        // Stage battles are left out of the end-of-game record below; the other game types are
        // reported.
        constexpr GameType kStages[]
            = { GameType::Stage_tree, GameType::Stage_balloon, GameType::Stage_Boss, GameType::Stage_Daily };
        if (std::ranges::count(kStages, GameConfige::_gameType) == 0) {
            // The money gained is worked out as the new total less the amount noted at the start
            // of the battle: 1500 after 1200 reports 300. The subtraction is done in 64 bits
            // because the total is an Int64.
            Util::TAPointEndGame(GameConfige::isWin,
                reply.Get<int64_t>("money_totle") - PlayerBattle::Instance().battleStartMoney,
                reply.Get<int>("score_changes"), reply.Get<int>("chest_id"));
        }
    }
};

}

// The structs sit in an unnamed namespace, so no other file can register them. A new message needs
// both its struct above and its entry in this list.
void AddDuelMessages(ActionFactory& factory)
{
    factory.Add<Action1000, Action1001, Action1002, Action1003, Action1004, Action1005, Action1006, Action1007,
        Action1008, Action1009, Action1010, Action1011, Action1012, Action1013, Action1014, Action1015, Action1016,
        Action1017, Action1020, Action2128, Action3001>();
}
