/*
 * Sends the requests for the player's profile, settings, tutorial progress, role screen and small
 * daily resources. Most functions pass their arguments straight to Request, or to RequestQuietly
 * where no loading mask should show. Some do work first: a rename is checked and filtered, a
 * location is tested for its form, and tutorial flags are compared with the local PlayerTutorial
 * so that a known one isn't sent again. Callbacks wrapped in ForReply run for the reply alone,
 * while the others may run again on server pushes.
 */
#include "net/requests/ProfileRequests.h"

#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerTutorial.h"
#include "engine/storage/Preferences.h"
#include "net/LoginWatch.h"
#include "net/requests/Request.h"
#include "settings/PlayerSettings.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

namespace {

/// Chinese characters, ASCII letters, digits and '_'.
bool IsName(std::string_view text)
{
    // The first range covers common Chinese characters, both ends included. Spaces, punctuation,
    // emoji and accented letters are refused.
    const auto allowed = [](char32_t c) {
        return (c >= 0x4E00 && c <= 0x9FA5) || c == U'_' || (c >= U'0' && c <= U'9') || (c >= U'a' && c <= U'z')
            || (c >= U'A' && c <= U'Z');
    };
    // Decoding comes first because a Chinese character takes several bytes in the text; tested
    // byte by byte, it would fail every range.
    const std::u32string points = Text::ToCodePoints(text);
    // The empty check is needed because all_of is true for an empty range, which would let an
    // empty name pass.
    return !points.empty() && std::all_of(points.begin(), points.end(), allowed);
}

}

// Profile and settings

void NetManager::RequestRename(std::string_view name, ActionCallback callback)
{
    // A refused name shows a message and ends here: nothing is sent and the callback never runs.
    if (!IsName(name)) {
        FloatWord::text(Util::GetLanguageStr(20110));
        return;
    }
    // Length is counted in UTF-16 units. The characters that IsName lets through take one unit
    // each, so here this equals the number of characters. A name of exactly maxNameLength passes.
    if (Text::Utf16Length(name) > static_cast<size_t>(GameDefines::maxNameLength)) {
        FloatWord::text(Util::GetLanguageStr(20153));
        return;
    }
    // The request is sent from the filter's callback, so it goes out only once the filter delivers
    // its text. That text, and not the name as typed, becomes role_name. The lambda owns its
    // callback, as this function may have returned by then.
    Util::WordsFilter(std::string(name), [callback = std::move(callback)](const std::string& text) {
        Request(2009, { { "role_name", text } }, callback);
    });
}

void NetManager::RequestChangeIcon(std::string_view icon, int frameIcon)
{
    Request(2025, { { "str_icon", icon }, { "head_frame", frameIcon } });
}

void NetManager::ChangeSex(int sex) { Request(2081, { { "_sex", sex } }); }

void NetManager::RequestChangeProvince(std::string_view province) { Request(2017, { { "str_province", province } }); }

void NetManager::ReqeustUpdatePrivence(std::string_view privence)
{
    // Exactly one comma marks a country and a city: "A,B" is sent as it is, while "A" or "A,B,C"
    // is replaced by an empty text. The request is sent either way.
    const bool countryAndCity = std::count(privence.begin(), privence.end(), ',') == 1;
    Request(2077, { { "str_locate", countryAndCity ? privence : "" } });
}

void NetManager::RequestEnableProvince(bool bEnableShowProvince, bool bAddFriendEnable, ActionCallback callback)
{
    // Both switches travel together, so a caller that changes one must pass the current value of
    // the other too.
    Request(2091, { { "is_show_province", bEnableShowProvince }, { "is_show_addfriend_msg", bAddFriendEnable } },
        ForReply(std::move(callback)));
}

void NetManager::RequestSyncUserIcon(int userID, ActionCallback callback)
{
    // Goes out without the loading mask, so fetching another user's icon doesn't cover the screen.
    RequestQuietly(2093, { { "user_id", userID } }, std::move(callback));
}

void NetManager::RequestChangeDisplayAchieveIcon(std::string_view displayAchievemenIconStr)
{
    Request(2194, { { "displayAchievemenIconStr", displayAchievemenIconStr } });
}

void NetManager::ChangeLanguage(int type) { Request(2103, { { "lanType", type } }); }

void NetManager::RequestGetLanguageCache(std::string_view key, bool isCity)
{
    // Reading and storing share action 2203 and the same three keys; this one fills in isCity and
    // leaves the value empty.
    Request(2203, { { "key", key }, { "isCity", isCity }, { "value", "" } });
}

void NetManager::RequestSetLanguageCache(std::string_view key, std::string_view value)
{
    // The storing side sends the value and fixes isCity at 0.
    Request(2203, { { "key", key }, { "value", value }, { "isCity", 0 } });
}

void NetManager::ChangeSettings(int typeId, bool show, ActionCallback callback)
{
    Request(5038, { { "typeId", typeId }, { "isShow", show } }, std::move(callback));
}

void NetManager::RequestUpdateExp(int addexp) { Request(2045, { { "add_exp", addexp } }); }

void NetManager::RequestFreeAnis(int isOk) { Request(2039, { { "isOk", isOk } }); }

// Tutorial

void NetManager::RequestCancelNeeBee(int id) { RequestQuietly(2094, { { "id", id } }); }

void NetManager::RequestCheckShowNewBee(int id)
{
    // Named because two calls need it: the watch must wait for the very action that is sent below.
    constexpr int kCheckLesson = 2073;
    // The lesson check belongs to the way into the game only while the login scene is current. The
    // wait is registered before sending, as in RequestLoginStep, but the request goes out without
    // the mask.
    if (SceneLoadManager::Instance().GetCurrentScene<LoginScene>()) {
        LoginWatch::Instance().Await(kCheckLesson); // its reply leads on from there
    }
    // The lesson is marked finished when the server answers and not before, so without an answer
    // it stays open locally. The id is captured by value because the answer comes after this
    // function has returned.
    RequestQuietly(kCheckLesson, { { "id", id } }, [id] { PlayerTutorial::Instance().SetNewbeeFinish(id); });
}

void NetManager::RequestNewbeeFlagBit(int flagbit)
{
    PlayerTutorial& player = PlayerTutorial::Instance();
    // Sends a flag only the first time. It is set locally before the request goes out, so a second
    // call with the same flag does nothing, even if the reply is still on its way.
    if (!player.isNewbeeFlagBitDone(flagbit)) {
        player.SetNewbeeFlagBitDone(flagbit);
        RequestQuietly(2449, { { "flagbit", flagbit } });
    }
}

void NetManager::RequestChangeNewbeeFingerState(NewbeeFingerType type)
{
    Request(2197, { { "newbeeKeyString", type } });
}

void NetManager::RequestNewbeeGuideAddItem(int guildId, ActionCallback callback)
{
    // The number is sent under the key guideId, whatever the parameter is called.
    Request(2614, { { "guideId", guildId } }, std::move(callback));
}

void NetManager::UpdateNewbeeFormationUsed(int type) { Request(2795, { { "type", type } }); }

// Role screen

void NetManager::RequestRoleTalentAdd(ActionCallback callback) { Request(2630, {}, std::move(callback)); }

void NetManager::RequestRoleClothes(int type, int param, ActionCallback callback)
{
    Request(2634, { { "type", type }, { "param", param } }, std::move(callback));
}

void NetManager::RequestWearActiveSkill(std::string_view skillStr) { Request(2637, { { "skillStr", skillStr } }); }

void NetManager::RequestLeadTitleUpdate(int type, int titleId, ActionCallback callback)
{
    // ForReply limits the callback to this request's reply, so a title change pushed by the server
    // doesn't run it.
    Request(6014, { { "type", type }, { "titleId", titleId } }, ForReply(std::move(callback)));
}

// Daily resources, sharing and advertisements

void NetManager::RequestBuyVit() { Request(2606); }

void NetManager::RequestCostVit(int type) { Request(2607, { { "type", type } }); }

void NetManager::RequestUpdateResourceReturn(int type) { Request(2204, { { "act_type", type } }); }

void NetManager::SharePicSuccess(int shareType, ActionCallback callback)
{
    // Types 2 and above also store today's day locally, under a key that other code may read, so
    // keep its spelling. Types 0 and 1 leave the stored day alone.
    if (shareType >= 2) {
        Preferences::SetInt("last_seed_day", DateTime::LocalNow().Day());
    }
    // The message appears at once, without waiting for the server; only the callback depends on
    // the answer.
    FloatWord::text(Util::GetLanguageStr(20198));
    Request(2102, { { "type", shareType } }, std::move(callback));
}

void NetManager::RequsetAccountAdsAward(int awardID)
{
    // Both advertisement awards use action 2772 and differ in the type, 1 here and 3 below. The id
    // goes out as text because extraParam is a string: 5 becomes "5".
    Request(2772, { { "type", 1 }, { "extraParam", std::to_string(awardID) } });
}

void NetManager::RequsetMainUIAdsAward(int awardID)
{
    Request(2772, { { "type", 3 }, { "extraParam", std::to_string(awardID) } });
}
