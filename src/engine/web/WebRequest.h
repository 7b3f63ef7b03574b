#pragma once

#include "base/Bytes.h"
#include "engine/object/Operation.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// What came back. `status` is 0 and `error` tells why when there was no whole reply.
struct WebReply {
    int status = 0;
    std::string error {};
    std::string body {};
    std::vector<std::pair<std::string, std::string>> headers {};
};

/// One HTTP exchange, done off the frame. It ends on the main thread, whatever happens:
///
///     const Ref<WebRequest> request = WebRequest::Get(address);
///     co_await Finished(request);
///     if (request->Status() == 200) …
///
/// It can be read until the end of the frame after the one in which it ended. Addresses are http or https; the server's
/// certificate is checked. Redirections are followed, but a body sent over https never goes on over http.
class WebRequest final : public Operation {
public:
    struct Form {
        std::string url;
        std::string method = "GET"; // GET, HEAD, POST, PUT or DELETE
        std::vector<std::pair<std::string, std::string>> headers {};
        std::string body {};
        float timeout = 0; // seconds for the whole exchange; 0: only connecting has a limit
        size_t maxSize = 256 << 20; // of the reply's body as it is delivered
        bool inflate = true; // off: a compressed body is delivered as it came, with its header
    };

    static Ref<WebRequest> Send(Form form);
    static Ref<WebRequest> Get(std::string_view url, float timeout = 0);
    static Ref<WebRequest> Post(std::string_view url, std::string_view body, std::string_view contentType = {});

    ~WebRequest() override;

    /// The reply's status code; 0 when there was no whole reply.
    int Status() const { return _reply.status; }
    /// Why there is no reply: no network, time-out, cancelled, too long. Empty when one arrived, whatever its status.
    const std::string& Error() const { return _reply.error; }
    const std::string& Text() const { return _reply.body; }
    ByteView Data() const { return AsBytes(_reply.body); }
    /// A header of the reply; the name's case doesn't matter. Empty when it is absent.
    std::string_view Header(std::string_view name) const;
    /// Ends it now, with an error.
    void Cancel();
    /// For the thread that does the exchange, by way of the main thread.
    void Complete(WebReply reply);

private:
    std::shared_ptr<struct WebTransfer> _transfer;
    WebReply _reply;
};
