/*
 * Answers questions about the player's identity and keeps the derived texts in step with their
 * sources. Country, chat background and rating text are worked out on first use and kept while not
 * empty, so an empty result is looked up again at the next call.
 */
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerVip.h"
#include "engine/storage/Preferences.h"
#include "settings/VersionInfo.h"
#include "tables/role/RoleTables.h"
#include "util/Time.h"

const std::string& PlayerProfile::GetMyCountry()
{
    if (_mycountry.empty()) {
        // "France,Paris" gives "France". Without a comma, find returns npos and substr takes the
        // whole text.
        _mycountry = Province.substr(0, Province.find(','));
    }
    return _mycountry;
}

void PlayerProfile::SetHeadframe_ID(int id)
{
    _headframe_id = id;
    // The old picture must go first, because TalkBgIcon looks in the table only while the text is
    // empty.
    talk_bg_icon.clear();
    TalkBgIcon();
}

const std::string& PlayerProfile::TalkBgIcon()
{
    if (talk_bg_icon.empty()) {
        if (const auto frame = TableHeadFrame::Instance().GetData(_headframe_id)) {
            talk_bg_icon = frame->talk_bg_icon;
        }
    }
    return talk_bg_icon;
}

void PlayerProfile::SetLogin_Server_time(int64_t ticks)
{
    _server_time = ticks;
    // Positive when the server is ahead: server ticks of 1000 against 900 here give 100.
    Util::ServerToLocalTimeDelta = ticks - DateTime::UtcNow().Ticks();
}

const std::string& PlayerProfile::PingJiaData()
{
    if (pingJiaData.empty()) {
        if (Preferences::HasKey("PingJiaData")) {
            pingJiaData = Preferences::GetString("PingJiaData");
        } else {
            // The prompt starts counting today; this first answer stays empty.
            Preferences::SetString(
                "PingJiaData", Format("{0};{1}", VersionInfo::GetGameVersion(), DateTime::LocalNow().DayOfYear()));
        }
    }
    return pingJiaData;
}

bool PlayerProfile::PlayerHasHeadFrame(int id) const
{
    return std::any_of(headframes.begin(), headframes.end(), [=](const auto& frame) { return frame->ID == id; });
}

void PlayerProfile::UpdateHeadFrame(int id, int64_t getTime)
{
    // A frame already owned keeps its first time; the new one is ignored.
    if (!PlayerHasHeadFrame(id)) {
        headframes.push_back(MakePtr<HeadFrameData>(id, DateTime(getTime)));
    }
}

void PlayerProfile::UpdateTalks(std::string_view text)
{
    Battle_talks.clear();
    for (const std::string_view piece : Text::SplitViews(text, ',')) {
        // Pieces that aren't numbers are left out, so "3,x,7" gives 3 and 7.
        if (const auto id = ParseNumber<int>(piece)) {
            Battle_talks.push_back(*id);
        }
    }
}

bool PlayerProfile::HasTalk(int id) const
{
    // A VIP has every talk, whatever the list holds.
    return PlayerVip::Instance().IsVip()
        || std::find(Battle_talks.begin(), Battle_talks.end(), id) != Battle_talks.end();
}
