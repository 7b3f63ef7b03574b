/*
 * Handles the messages about the player's own profile: looks, place, account, settings and
 * tutorial progress. Most replies are copied straight into a player singleton or a settings field,
 * and those that change something on screen then send an event. A few do more: a place name may
 * start a translation, and a tutorial reply may switch to the main scene. The server's answer is
 * what gets stored, not the value that was requested, so a change shows only once the reply is
 * applied. AddProfileMessages registers the types with the factory.
 */
#include "families/ProfileMessages.h"
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerWallet.h"
#include "engine/storage/Preferences.h"
#include "features/social/CricleOfFriends.h"
#include "net/requests/BattleRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewBeeManager.h"

namespace {

// Requests whose replies change nothing

struct Action2017 final : Message<Action2017, 2017> {
    static constexpr Field Request[] = { { "str_province", String } };
};
struct Action2101 final : Message<Action2101, 2101> {
    static constexpr Field Request[] = { { "device_token", String }, { "type", Int32 } };
};
struct Action2103 final : Message<Action2103, 2103> {
    static constexpr Field Request[] = { { "lanType", Int32 } };
};
struct Action2449 final : Message<Action2449, 2449> {
    static constexpr Field Request[] = { { "flagbit", Int32 } };
};
struct Action2614 final : Message<Action2614, 2614> {
    static constexpr Field Request[] = { { "guideId", Int32 } };
};
struct Action2093 final : Message<Action2093, 2093> {
    static constexpr Field Request[] = { { "user_id", Int32 } };
    // The fields are declared so that they can be decoded, but no Apply copies them into the
    // player's state.
    static constexpr Field Reply[] = { { "str_icon", String }, { "head_frame_id", Int32 } };
};

// The player's looks

struct Action2009 final : Message<Action2009, 2009> {
    static constexpr Field Request[] = { { "role_name", String } };
    static constexpr Field Reply[] = { { "role_name", String }, { "change_name_times", Int32 }, { "success", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Name and count are stored before the two events and the analytics start, so whatever
        // these read from the profile is already new.
        PlayerProfile::Instance().Name = reply.Get<std::string>("role_name");
        PlayerProfile::Instance().Change_name_time = reply.Get<int>("change_name_times");
        SendEvent(EID_Rename);
        SendEvent(EID_RefreshPlayerDataUI, MakePtr<Event_RefreshPlayerDataUI>(Event_RefreshPlayerDataUI::Name));
        QoDataAnalyticsManager::Instance().OnStart();
    }
};

struct Action2025 final : Message<Action2025, 2025> {
    static constexpr Field Request[] = { { "str_icon", String }, { "head_frame", Int32 } };
    static constexpr Field Reply[] = { { "str_icon", String }, { "headframe_id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // An empty icon means that there is none to change: the old one stays and no refresh of
        // the icon is sent. The frame below is handled on its own, so a reply may change either,
        // both or neither.
        if (const auto icon = reply.Get<std::string>("str_icon"); !icon.empty()) {
            PlayerProfile::Instance().Icon = icon;
            SendEvent(EID_RefreshPlayerDataUI, MakePtr<Event_RefreshPlayerDataUI>(Event_RefreshPlayerDataUI::Icon));
        }
        if (const int frame = reply.Get<int>("headframe_id"); frame > 0) {
            PlayerProfile::Instance().SetHeadframe_ID(frame);
        }
        // Sent in every case, even if neither value changed, so a screen that waits for the answer
        // can go on.
        SendEvent(EID_ChangeIcon);
    }
};

struct Action2081 final : Message<Action2081, 2081> {
    static constexpr Field Request[] = { { "_sex", Int32 } };
    static constexpr Field Reply[] = { { "_sex", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerProfile::Instance().Sex = reply.Get<int>("_sex");
        // Both flags go back to false with every reply, even if the sex is the same as before.
        CricleOfFriends::Instance().firstGetCricleData = CricleOfFriends::Instance().firstGetRedCricleData = false;
        SendEvent(EID_UpdateSex);
    }
};

struct Action2194 final : Message<Action2194, 2194> {
    static constexpr Field Request[] = { { "displayAchievemenIconStr", String } };
    static constexpr Field Reply[] = { { "displayAchievemenIconStr", String } };
    void Apply(const ActionResult& reply) override
    {
        // The selection is kept as the server's text, unparsed, and an empty text clears it.
        PlayerLevel::Instance().ShowAchieveStr = reply.Get<std::string>("displayAchievemenIconStr");
        SendEvent(EID_AchieveSelectUpdate);
    }
};

// Where the player is

struct Action2077 final : Message<Action2077, 2077> {
    static constexpr Field Request[] = { { "str_locate", String } };
    static constexpr Field Reply[] = { { "_locate", String } };
    void Apply(const ActionResult& reply) override
    {
        NetManager::RecievePlayerProvince(reply.Get<std::string>("_locate"));
    }
};

/// The name of a place in the player's language, or that it still has to be translated.
struct Action2203 final : Message<Action2203, 2203> {
    static constexpr Field Request[] = { { "key", String }, { "value", String }, { "isCity", Int32 } };
    static constexpr Field Reply[] = { { "key", String }, { "value", String }, { "isCity", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const auto value = reply.Get<std::string>("value");
        const bool isCity = reply.Get<int>("isCity") == 1;
        // The server answers with this fixed word when it has no name to give. Then the key is
        // handed on for translation, together with whether it is a city. So "Lyon" with isCity 1
        // goes to SetCity, while the fixed word with isCity 0 starts the translation of the key as
        // a country. With APPLE_AUDIT set, that second case does nothing.
        if (value != "translate_plz") {
            isCity ? GameRoot::SetCity(value) : GameRoot::SetCountry(value);
        } else if (!GameDefines::APPLE_AUDIT) {
            GameRoot::TranslateLocateInfo(reply.Get<std::string>("key"), isCity);
        }
    }
};

// The account

struct Action2090 final : Message<Action2090, 2090> {
    static constexpr Field Request[]
        = { { "doing_type", Int32 }, { "platform_id", Int32 }, { "user_id", String }, { "phone_number", String } };
    static constexpr Field Reply[] = { { "platform_id", Int32 }, { "phone_number", String }, { "candy_get", Bool },
        { "passport_id", String }, { "passwd", String }, { "lollipop_get_today_total", Int32 },
        { "lollipop_get_total", Int32 }, { "invateCode", String } };
    void Apply(const ActionResult& reply) override
    {
        const auto passport = reply.Get<std::string>("passport_id");
        const auto password = reply.Get<std::string>("passwd");
        // Passport and password are replaced only as a pair. If either is empty, the stored
        // account and login_mode stay as they are, so a reply without them cannot log the player
        // out of his account data. The lollipop totals below are taken from every reply.
        if (!passport.empty() && !password.empty()) {
            GameDefines::SetPassword(password);
            GameDefines::SetPid(passport);
            Preferences::SetInt("login_mode", reply.Get<int>("platform_id"));
        }
        PlayerWallet::Instance().Lollipop_getToday = reply.Get<int>("lollipop_get_today_total");
        PlayerWallet::Instance().Lollipop_getTotal = reply.Get<int>("lollipop_get_total");
    }
};

struct Action2205 final : Message<Action2205, 2205> {
    static constexpr Field Request[] = { { "name", String }, { "cid", String } };
    static constexpr Field Reply[] = { { "centificate_state", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerProfile::Instance().CentificateState = reply.Get<int>("centificate_state");
    }
};

// Settings

struct Action2091 final : Message<Action2091, 2091> {
    static constexpr Field Request[] = { { "is_show_province", Int32 }, { "is_show_addfriend_msg", Int32 } };
    // The reply names the first setting differently from the request and sends both as Bool
    // instead of Int32, so the two tables can't be shared.
    static constexpr Field Reply[] = { { "is_show_province_back", Bool }, { "is_show_addfriend_msg", Bool } };
    void Apply(const ActionResult& reply) override
    {
        GameConfige::PROVINCE_ENABLE = reply.Get<bool>("is_show_province_back");
        GameConfige::ADD_FRIEND_MESSAGE_ENABLE = reply.Get<bool>("is_show_addfriend_msg");
    }
};

struct Action2102 final : Message<Action2102, 2102> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "today_shared_count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The server sends the day's total, so it is assigned and not added to the old count.
        PlayerDaily::Instance().today_share_pic_times = reply.Get<int>("today_shared_count");
    }
};

/// Whether an offer may pop up by itself. The server keeps the opposite: whether it is hidden.
struct Action5038 final : Message<Action5038, 5038> {
    static constexpr Field Reply[] = { { "typeId", Int32 }, { "hidden", Int32 } };

    // Callers pass isShow in its plain sense, and it is turned round only here, on its way to the
    // wire. A caller's true is written as 0 and false as 1, still under the name isShow. A caller
    // that negated it beforehand would get the opposite setting.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        static constexpr Field kWritten[] = { { "typeId", Int32 }, { "isShow", Int32 } };
        const ActionParam hidden { { "typeId", actionParam.Get<int>("typeId") },
            { "isShow", !actionParam.Get<bool>("isShow") } };
        // The locally declared table is used because the type has no `Request` table of its own;
        // it fixes the fields that are written.
        FieldCodec::WriteRequest(writer, kWritten, hidden);
    }
    void Apply(const ActionResult& reply) override
    {
        // Turns the server's sense back: hidden 0 gives true, hidden 1 gives false. From here on,
        // only the "show" sense is used.
        const bool show = reply.Get<int>("hidden") < 1;
        PlayerPurchases::Instance().PopGiftDict.Set(reply.Get<int>("typeId"), show);
        // The result gets the value too, so whoever handles it can read "show" without knowing
        // that the wire carries the opposite.
        actionResult->Set("show", show);
    }
};

// The tutorial

/// "1;2;3": the steps that are finished.
struct Action2094 final : Message<Action2094, 2094> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "finished", String } };
    void Apply(const ActionResult& reply) override
    {
        // Steps are only added: one that is missing from the text is not set back to unfinished.
        // The separator is given because this text uses semicolons, unlike the one of 2197.
        for (const int step : FieldCodec::Numbers(reply.Get<std::string>("finished"), ";")) {
            PlayerTutorial::Instance().SetNewbeeFinish(step);
        }
    }
};

/// "3,5": which hints with the finger were given.
struct Action2197 final : Message<Action2197, 2197> {
    static constexpr Field Request[] = { { "newbeeKeyString", Int32 } };
    static constexpr Field Reply[] = { { "keys", String } };
    void Apply(const ActionResult& reply) override
    {
        // The list is replaced as a whole, so the reply must name every hint given so far and not
        // just the latest.
        NewBeeFingerManager::Instance().newBeeKeyList = FieldCodec::Numbers(reply.Get<std::string>("keys"));
    }
};

/// Whether the server wants the player to go through a part of the tutorial; if not, he goes to the main scene.
struct Action2073 final : Message<Action2073, 2073> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "isShow", Int32 }, { "id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The numbers show the path in the log: 005 and 006 mean the tutorial part was shown, 005
        // and 007 that the main scene was loaded.
        Log::Info("Action10002.CallBackStages 005");
        if (reply.Get<int>("isShow") > 0) {
            Log::Info("Action10002.CallBackStages 006");
            NewBeeManager::Instance().ShowNewBee(reply.Get<int>("id"));
            // Leaving here keeps the tutorial from being marked as done and the main scene from
            // loading over it.
            return;
        }
        Log::Info("Action10002.CallBackStages 007");
        // The mark is written to the preferences before the scene loads, so code that runs during
        // loading already finds the tutorial done.
        Preferences::SetInt("NEWBEE_IS_DONE", 1);
        MakePtr<MainScene>()->Load();
    }
};

}

void AddProfileMessages(ActionFactory& factory)
{
    // A message type has to be named in this list to be registered; declaring the struct alone is
    // not enough.
    factory.Add<Action2017, Action2101, Action2103, Action2449, Action2614, Action2093, Action2009, Action2025,
        Action2081, Action2194, Action2077, Action2203, Action2090, Action2205, Action2091, Action2102, Action5038,
        Action2094, Action2197, Action2073>();
}
