#pragma once

#include "net/ActionParam.h"

#include <memory>
#include <optional>

class Journey;
class TcpSocket;

/// A second player, who has no screen: he speaks on the wire, on a connection of his own.
///
///     OtherPlayer bob(*this, "bob");
///     bob.Ask(2009, { { "role_name", "Bob" } });
///     Tap("BT_Send");
///     EXPECT_EQ(bob.Heard(2113).size(), 1u);
class OtherPlayer {
public:
    /// Logs in as the guest of the device with this name, who is made on his first login.
    OtherPlayer(Journey& journey, std::string_view device);
    ~OtherPlayer();

    int Id() const { return _id; }
    /// The fields go by their names on the wire, those of a service as "v_1", "v_2"… Nothing when he is refused. The
    /// client has taken in what it means for him when this returns.
    std::optional<ActionParam> Ask(int action, const ActionParam& fields = {});
    /// The pushes of an action since the last such call.
    std::vector<ActionParam> Heard(int action);
    void HangUp();

private:
    struct Received {
        int action = 0, id = 0;
        std::optional<ActionParam> values;
    };

    void Send(int action, const ActionParam& fields);
    void Receive();

    Journey& _journey;
    std::unique_ptr<TcpSocket> _socket;
    std::vector<Received> _received;
    std::string _session;
    int _id = 0;
    int _lastMessage = 0;
};
