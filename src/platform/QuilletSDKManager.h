#pragma once

#include "core/Manager.h"

#include <string_view>

class DataRecharge;

/// The game's side of the publisher's services on the phone: accounts, payments, pages and reports. Nothing here gives
/// a result; answers come later as messages of the phone (see `SDKManager`). Without such services every call does
/// nothing.
class QuilletSDKManager : public Singleton<QuilletSDKManager> {
public:
    static QuilletSDKManager& getInstance() { return Instance(); }

    // pages
    void QUILLET_SDK_SHOWPRIVACY(int type); // 1 the terms of use, 2 privacy
    void QUILLET_SDK_SHOWCOSTOMERCENTER();
    void QUILLET_SDK_SHOWUSERCENTER();
    void QUILLET_SDK_WENJUANDIAOCHA(std::string_view key, std::string_view payload, std::string_view notifyUrl);

    // the account
    void QUILLET_SDK_LOGIN();
    void QUILLET_SDK_LOGOUT();
    void QUILLET_SDK_EXIT();
    void QUILLET_SDK_BIND_PHONE();
    /// Tells who plays: 0 after a new level, 1 in the main scene, 2 after the login.
    void QUILLET_SDK_UPDATE_ROLE(int updateType);

    // payments
    void QUILLET_SDK_PAY(const DataRecharge& pay, std::string_view attach_data);

    // reports
    void QUILLET_SDK_MARKPOINT(int point); // a step of the road into the game
    void QUILLET_SDK_EVENT(int type, std::string_view param);
    void QUILLET_SDK_CUSTOMEVENT(std::string_view eventData);
    void CHECK_LEBIAN_UPDATE();

    /// Runs `callback` once the player lets the program read and write pictures.
    void CheckPermission(Callback<> callback);
};
