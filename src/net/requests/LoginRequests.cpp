#include "net/requests/LoginRequests.h"

#include "net/requests/Request.h"

// Login and account

void LoginRequests::RequestOldPlayerInfo(std::string_view pid) { Request(10015, { { "passport", pid } }); }

void LoginRequests::RequestBindOstrelPhone() { Request(2217); }

void LoginRequests::RequestSendDeviceToken(std::string_view token, int type)
{
    Request(2101, { { "device_token", token }, { "type", type } });
}

// Connection, clock and debug

void LoginRequests::RequestServerTime() { Request(2119); }

void LoginRequests::RequestOnlineCount(ActionCallback callback) { RequestQuietly(2015, {}, std::move(callback)); }

void LoginRequests::RequestCancelReconnect() { Request(2459); }
