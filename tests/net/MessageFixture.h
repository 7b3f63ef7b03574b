/*
 * Runs the client's `Net` without a network. A recorder notes outgoing requests in `sent`, while
 * `Push` and `Reply` parse hand-built bytes with the real `NetReader` and pass them to the
 * callbacks of `Net`. A test lets the client ask first and then answers, because `Reply` looks for
 * an earlier request of that action; `Push` needs none. `Listener` delivers the event bus itself
 * before it tells its count.
 */
#pragma once

#include "core/EventManager.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "net/ActionParam.h"
#include "net/GameAction.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "protocol/ActionFactory.h"
#include "tests/TempFolder.h"
#include "tests/net/WireBytes.h"

#include <gtest/gtest.h>

/// A fresh client that sends to nobody: what it sends is written down, and what comes back is put together by hand.
class MessageFixture : public testing::Test {
protected:
    // `param` is a copy from the time of sending, while `package` is the object that `Net` itself
    // uses.
    struct Request {
        int action = 0;
        bool hasLoading = false;
        ActionParam param;
        Ptr<SocketPackage> package;
    };

    MessageFixture()
    {
        Preferences::Reload();
        Variables::Set("CipherKey", "0123456789abcdef0123456789ABCDEF");
        PlayerData::Release();
        Net::Instance().SetRecorder([this](const Ptr<SocketPackage>& package, const ActionParam& param) {
            sent.push_back({ package->ActionId, package->HasLoading, param, package });
        });
    }
    ~MessageFixture() override
    {
        World::Instance().Reset();
        ResetAllManagers();
        Variables::Reload();
    }

    static PlayerData& Player() { return PlayerData::Instance(); }

    /// The server sends this unasked.
    static void Push(int action, const WireBytes& body)
    {
        SocketPackage package;
        Read(package, body.Reply(action));
        Net::Instance().OnPushCallback(package);
    }
    /// The server answers the latest request of this action.
    void Reply(int action, const WireBytes& body = {}, int status = 0)
    {
        // Searched from the back: after two requests of one action, the newer one gets the answer.
        const auto request
            = std::find_if(sent.rbegin(), sent.rend(), [&](const Request& r) { return r.action == action; });
        ASSERT_NE(request, sent.rend()) << action << " wasn't sent";
        // A pointer of our own, since a callback may send again and a growing `sent` would move
        // its requests in memory.
        const Ptr<SocketPackage> package = request->package;
        // Filled into the recorded package under its own `MsgId`, so `Net` gets back the object
        // that it handed out.
        Read(*package, body.Reply(action, package->MsgId, status));
        Net::Instance().OnSocketRespond(*package);
    }
    std::vector<int> Actions() const
    {
        std::vector<int> actions;
        for (const Request& request : sent) {
            actions.push_back(request.action);
        }
        return actions;
    }

    std::vector<Request> sent;

private:
    static void Read(SocketPackage& package, const WireBytes& reply)
    {
        package.Reader = MakePtr<NetReader>(MakePtr<DefaultHeadFormater>());
        ASSERT_TRUE(package.Reader->pushNetStream(reply.bytes, NetworkType::Socket, ResponseContentType::Stream));
        package.ActionId = package.Reader->ActionId();
        package.ErrorCode = package.Reader->StatusCode();
    }

    TempFolder _device;
};

/// Counts how often an event comes.
class Listener : public Tracked {
public:
    explicit Listener(EventID event)
    {
        EventManager::Instance().RegisterEvent(event, EventCallBack::Of<&Listener::On>(this));
    }
    /// After the bus has delivered what waits.
    int Count()
    {
        EventManager::Instance().Update();
        return _count;
    }

private:
    void On() { ++_count; }
    int _count = 0;
};
