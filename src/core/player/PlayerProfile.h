#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Who the player is, on which account and device.
class PlayerProfile {
public:
    /// Of the current `PlayerData`.
    static PlayerProfile& Instance();

    struct HeadFrameData {
        int ID = 0;
        DateTime getTime;
    };

    const std::string& GetMyCountry();
    int Headframe_ID() const { return _headframe_id; }
    void SetHeadframe_ID(int id);
    /// The picture behind the player's chat lines; it comes with the head frame.
    const std::string& TalkBgIcon();
    int64_t Login_Server_time() const { return _server_time; }
    /// Sets the server-corrected clock too.
    void SetLogin_Server_time(int64_t ticks);
    /// "version;day of the year" that the rating prompt waits for, -1 once the player has rated.
    const std::string& PingJiaData();
    void SetPingJiaData(std::string text) { pingJiaData = std::move(text); }
    bool PlayerHasHeadFrame(int id) const;
    bool PlayerIsUseHeadFrame(int id) const { return id == _headframe_id; }
    void UpdateTalks(std::string_view text);
    bool HasTalk(int id) const;
    void UpdateHeadFrame(int id, int64_t getTime);

    // The player
    int ID = 0;
    std::string Name, Icon;
    int Sex = 2;
    std::string Province; // "country,city"
    int Online_count = 0;
    int64_t RegisteTimeData = 0;
    int CentificateState = 0, FavoriteAnimalID = 0, Change_name_time = 0, InvateRewardIdxByte = 0,
        InvateOthersCounts = 0;
    std::vector<int> Battle_talks;
    bool InitedTeach = false;
    std::vector<Ptr<HeadFrameData>> headframes;

    // The account and the device
    std::string UID, PhoneNum, iconUrl, nameThirdPlatform, device_token, IP, curSectionName, curServerName,
        bulletinContent, channelUserID, bkUserID, device_type, Country, ShareUrl, NewVersion, ReportStr;
    int PlatformID = 0, CurScreenShotIndex = 1;
    DateTime roleCreateTime;
    bool isNewbeeCancelReconnect = false, IsTodayFirstLogin = false, ShowUpdateClientButton = false;

protected:
    ~PlayerProfile() = default;

private:
    std::string _mycountry;
    int _headframe_id = 0;
    std::string talk_bg_icon;
    int64_t _server_time = 0;
    std::string pingJiaData;
};
