#pragma once

#include "base/Bytes.h"
#include "engine/object/Operation.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// One HTTP exchange, done off the frame. It ends on the main thread, whatever happens:
///
///     const Ref<WebRequest> request = WebRequest::Get(address);
///     co_await Finished(request);
///     if (request->Status() == 200) …
///
/// It can be read until the end of the frame after the one in which it ended. Addresses are http or https; the server's
/// certificate is checked. Redirections are followed.
class WebRequest final : public Operation {
public:
    struct Form {
        std::string url;
        std::string method = "GET"; // GET, POST, PUT, HEAD or DELETE
        std::vector<std::pair<std::string, std::string>> headers {};
        std::string body {};
        float timeout = 0; // seconds for the whole exchange; 0: none but the 15 s for connecting
        size_t maxSize = 256 << 20; // a longer reply, counted as delivered, is an error
        bool inflate = true; // off: a compressed reply is delivered as it came, with its header
    };

    static Ref<WebRequest> Send(Form form);
    static Ref<WebRequest> Get(std::string_view url, float timeout = 0);
    static Ref<WebRequest> Post(std::string_view url, std::string_view body, std::string_view contentType = {});

    explicit WebRequest(Form form);
    ~WebRequest() override;

    const std::string& Url() const { return _form.url; }
    /// The reply's status code; 0 when there was no whole reply.
    int Status() const { return _status; }
    /// Why there is no reply: no network, time-out, cancelled, too long. Empty when one arrived, whatever its status.
    const std::string& Error() const { return _error; }
    const std::string& Text() const { return _reply; }
    ByteView Data() const { return AsBytes(_reply); }
    /// A header of the reply; the name's case doesn't matter. Empty when it is absent.
    std::string_view Header(std::string_view name) const;
    /// Ends it now, with an error.
    void Cancel();

private:
    struct Result;
    friend class WebWorker;
    void Complete(Result result);

    Form _form;
    uint64_t _id = 0;
    int _status = 0;
    std::string _error;
    std::string _reply;
    std::vector<std::pair<std::string, std::string>> _replyHeaders;
};
