/*
 * Runs HTTP exchanges side by side on one thread with libcurl's multi interface.
 * `WebRequest::Send` fills a `WebTransfer` and hands it to `WebThread`, whose loop prepares it,
 * drives it and collects its end. The curl callbacks fill the reply on that thread, and `End`
 * posts it to the main thread, where `WebRequest::Complete` takes it. After the hand-over the main
 * thread touches only the atomic `cancelled` until the reply is posted.
 */
#include "engine/web/WebRequest.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/object/Background.h"
#include "engine/web/Address.h"

#include <atomic>
#include <curl/curl.h>
#include <mutex>
#include <set>
#include <thread>

/// One exchange on its way through the web thread.
struct WebTransfer {
    Ref<WebRequest> owner; // for the main thread
    WebRequest::Form form;
    WebReply reply;
    std::atomic<bool> cancelled = false;
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    bool tooLong = false;
    double nextReport = 0;

    ~WebTransfer() { Free(); }
    // Can be called repeatedly, since `exchange` leaves null behind. The handle goes before the
    // header list that it points to.
    void Free()
    {
        curl_easy_cleanup(std::exchange(easy, nullptr));
        curl_slist_free_all(std::exchange(headers, nullptr));
    }
};

namespace {

constexpr long kConnectSeconds = 15;
constexpr long kRedirections = 10;
constexpr double kReportEvery = 0.1; // seconds

// libcurl passes 1 as the size, so `count` alone is the length in bytes.
size_t TakeBody(char* data, size_t, size_t count, void* user)
{
    auto& transfer = *static_cast<WebTransfer*>(user);
    // Subtracting avoids an overflow, and the body never exceeds `maxSize`, so the difference
    // can't wrap. With a limit of 100 and 90 bytes stored, 10 more fit and 11 are refused.
    if (count > transfer.form.maxSize - transfer.reply.body.size()) {
        transfer.tooLong = true;
        return 0; // ends the exchange
    }
    transfer.reply.body.append(data, count);
    return count;
}

// Called once for each header line. Only the first colon splits, so "Date: 10:30" gives "Date" and
// "10:30". The blank line at the end has no colon and is passed over.
size_t TakeHeader(char* data, size_t, size_t count, void* user)
{
    auto& reply = static_cast<WebTransfer*>(user)->reply;
    const std::string_view line(data, count);
    const size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
        reply.headers.clear(); // those of a redirection
    } else if (colon != std::string_view::npos) {
        reply.headers.emplace_back(Text::Trim(line.substr(0, colon)), Text::Trim(line.substr(colon + 1)));
    }
    return count;
}

int TakeProgress(void* user, curl_off_t downTotal, curl_off_t down, curl_off_t upTotal, curl_off_t up)
{
    auto& transfer = *static_cast<WebTransfer*>(user);
    // An upload takes precedence, so for a request with a body the share follows the sending and
    // not the reply. A total of 0 means that the size is unknown, and nothing is reported.
    const curl_off_t total = upTotal > 0 ? upTotal : downTotal;
    const double now = SteadySeconds();
    if (total > 0 && now >= transfer.nextReport) {
        transfer.nextReport = now + kReportEvery;
        const float share = static_cast<float>(upTotal > 0 ? up : down) / static_cast<float>(total);
        Background::Post([owner = transfer.owner, share] {
            if (owner) {
                owner->SetProgress(share);
            }
        });
    }
    // Anything but 0 makes curl end the exchange; this is how `Cancel` and the request's
    // destructor reach it.
    return transfer.cancelled;
}

std::string HostOf(const std::string& url)
{
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
    char* host = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK
        || curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK) {
        return {};
    }
    // curl allocated the name, so it is copied and given back with `curl_free`. An IPv6 address
    // keeps its brackets, which is why `IsThisMachine` compares with "[::1]".
    const std::string name = host;
    curl_free(host);
    return name;
}

bool IsThisMachine(std::string_view host) { return host == "localhost" || host.starts_with("127.") || host == "[::1]"; }

/// Whoever stands between can read and change what goes over http. Told once for each host.
void WarnOfHttp(const std::string& url)
{
    static std::set<std::string> told; // the web thread's own
    const std::string host = HostOf(url);
    // `insert` comes last, so a host is marked as told only when the warning is really given.
    if (Text::ToLower(url).starts_with("http://") && !IsThisMachine(host) && told.insert(host).second) {
        Log::Warning("{0} is asked over http, which protects nothing: its address should begin with https://", host);
    }
}

bool AddHeaders(WebTransfer& transfer)
{
    bool hasType = false;
    const auto add
        = [&](const std::string& line) { transfer.headers = curl_slist_append(transfer.headers, line.c_str()); };
    for (const auto& [name, value] : transfer.form.headers) {
        // A line break inside a name or value would start another header of its own.
        if ((name + value).find_first_of("\r\n") != std::string::npos) {
            return false;
        }
        hasType |= Text::ToLower(name) == "content-type";
        // In curl's notation "Name;" sends a header without a value, whereas "Name:" would remove
        // it.
        add(value.empty() ? name + ";" : name + ": " + value);
    }
    // A PUT is sent by way of curl's POST options, which would otherwise label the body as a web
    // form.
    if (!hasType && transfer.form.method == "PUT") {
        add("Content-Type: application/octet-stream");
    }
    add("Expect:"); // no second's wait before a long body
    curl_easy_setopt(transfer.easy, CURLOPT_HTTPHEADER, transfer.headers);
    return true;
}

/// Nothing when the exchange can start, else what is wrong with it.
std::string_view Prepare(WebTransfer& transfer)
{
    const WebRequest::Form& form = transfer.form;
    // Stored in the transfer right away, so that `Free` cleans up whichever way this function
    // returns.
    CURL* easy = transfer.easy = curl_easy_init();
    if (!easy) {
        return "no web client";
    }
    curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(easy, CURLOPT_URL, form.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    // A redirection may repeat the body, so one that began over https may only be led on to https.
    const bool isSealed = !form.body.empty() && Text::ToLower(form.url).starts_with("https://");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isSealed ? "https" : "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, kRedirections);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L); // a hanging name look-up holds up nobody else
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    // 2.5 seconds become 2500; 0 stays 0, which curl takes as no limit.
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(form.timeout * 1000));
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, &transfer);
    // Progress calls are off by default, and without them `cancelled` would never be looked at.
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    if (form.inflate) {
        // curl unpacks the body before `TakeBody` sees it, so `maxSize` counts the unpacked bytes.
        curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "gzip");
    }
    if (IsThisMachine(HostOf(form.url))) {
        curl_easy_setopt(easy, CURLOPT_PROXY, ""); // that is for the world outside
    }
    WarnOfHttp(form.url);
    if (form.method == "HEAD") {
        curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    } else if (form.method == "POST" || form.method == "PUT") {
        // curl doesn't copy the body: it must stay unchanged in `form` until the handle is freed.
        // The explicit size lets it contain zero bytes.
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.body.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, form.body.data());
    } else if (form.method != "GET" && form.method != "DELETE") {
        return "unknown method";
    }
    // Only the verb is replaced here: PUT otherwise runs as a POST, and DELETE as a GET, so a body
    // given with DELETE isn't sent.
    if (form.method == "PUT" || form.method == "DELETE") {
        curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, form.method.c_str());
    }
    return AddHeaders(transfer) ? "" : "a header has more than one line";
}

/// Hands the reply to the main thread.
void End(const std::shared_ptr<WebTransfer>& transfer)
{
    // Done here, on the web thread, since the posted function may be the last to hold the
    // transfer.
    transfer->Free();
    if (!transfer->reply.error.empty()) {
        transfer->reply.status = 0;
        transfer->reply.body.clear();
    }
    // curl has already unpacked the body; with the header left in, a reader might try to unpack it
    // again.
    if (transfer->form.inflate) {
        std::erase_if(transfer->reply.headers,
            [](const auto& header) { return Text::ToLower(header.first) == "content-encoding"; });
    }
    Background::Post([transfer] {
        if (transfer->owner) {
            transfer->owner->Complete(std::move(transfer->reply));
        }
    });
}

/// The thread on which all exchanges run side by side.
class WebThread {
public:
    static WebThread& Instance()
    {
        static WebThread thread;
        return thread;
    }
    // The order matters: once the thread is joined, nobody else uses `_running` or `_multi`. Each
    // handle is then taken out of the multi handle before it is freed, and the multi handle itself
    // goes last.
    ~WebThread()
    {
        _stopping = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        for (const auto& transfer : _running) {
            curl_multi_remove_handle(_multi, transfer->easy);
            transfer->Free();
        }
        curl_multi_cleanup(_multi);
    }

    void Add(std::shared_ptr<WebTransfer> transfer)
    {
        {
            const std::lock_guard lock(_mutex);
            _added.push_back(std::move(transfer));
        }
        // `curl_multi_wakeup` may be called from another thread. If the loop isn't sleeping yet,
        // its next poll returns at once, so the new transfer isn't left waiting.
        curl_multi_wakeup(_multi);
    }

private:
    WebThread()
    {
        curl_global_init(CURL_GLOBAL_ALL);
        _multi = curl_multi_init();
        // Started last, when `_multi` exists and the other members are ready for `Run`.
        _thread = std::thread([this] { Run(); });
    }

    void Run()
    {
        while (!_stopping) {
            StartAdded();
            int running = 0;
            curl_multi_perform(_multi, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
                if (message->msg == CURLMSG_DONE) {
                    // Handle and result are passed on by value, because `message` is no longer
                    // valid once the handle is removed.
                    EndTransfer(message->easy_handle, message->data.result);
                }
            }
            constexpr int kLongestSleep = 1000;
            // Sleeps until a socket has something to do, a wake-up comes or a second has passed.
            curl_multi_poll(_multi, nullptr, 0, kLongestSleep, nullptr);
        }
    }

    void StartAdded()
    {
        std::vector<std::shared_ptr<WebTransfer>> added;
        {
            const std::lock_guard lock(_mutex);
            // Swapped out under the lock, so that preparing the transfers doesn't hold up `Add`.
            added.swap(_added);
        }
        for (const auto& transfer : added) {
            transfer->reply.error = Prepare(*transfer);
            if (transfer->reply.error.empty()) {
                curl_multi_add_handle(_multi, transfer->easy);
                _running.push_back(transfer);
            } else {
                End(transfer);
            }
        }
    }

    // Relies on `StartAdded` having put each handle it gave to curl into `_running`, so the search
    // finds it.
    void EndTransfer(CURL* easy, CURLcode result)
    {
        const auto found
            = std::find_if(_running.begin(), _running.end(), [=](const auto& t) { return t->easy == easy; });
        // Copied before `erase`: if the request is gone, the list may hold the last reference.
        const std::shared_ptr<WebTransfer> transfer = *found;
        _running.erase(found);
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        transfer->reply.status = static_cast<int>(status);
        const char* lastUrl = nullptr; // a redirection may have led to http
        if (curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &lastUrl) == CURLE_OK && lastUrl) {
            WarnOfHttp(lastUrl);
        }
        if (result != CURLE_OK) {
            // curl reports a refused body only as a failed write, so `tooLong` supplies the real
            // reason.
            transfer->reply.error = transfer->tooLong ? "the reply is too long" : curl_easy_strerror(result);
        }
        curl_multi_remove_handle(_multi, easy);
        End(transfer);
    }

    CURLM* _multi = nullptr;
    std::atomic<bool> _stopping = false;
    std::vector<std::shared_ptr<WebTransfer>> _running; // the thread's own
    std::mutex _mutex;
    std::vector<std::shared_ptr<WebTransfer>> _added; // guarded by `_mutex`
    std::thread _thread;
};

}

Ref<WebRequest> WebRequest::Send(Form form)
{
    const Ref<WebRequest> request = StartOperation<WebRequest>();
    request->_transfer = std::make_shared<WebTransfer>();
    // Owner and form must be set before `Add`, as the web thread may start on them immediately.
    request->_transfer->owner = request;
    request->_transfer->form = std::move(form);
    WebThread::Instance().Add(request->_transfer);
    return request;
}

Ref<WebRequest> WebRequest::Get(std::string_view url, float timeout)
{
    return Send({ .url = std::string(url), .timeout = timeout });
}

Ref<WebRequest> WebRequest::Post(std::string_view url, std::string_view body, std::string_view contentType)
{
    Form form { .url = std::string(url), .method = "POST", .body = std::string(body) };
    if (!contentType.empty()) {
        form.headers.emplace_back("Content-Type", contentType);
    }
    return Send(std::move(form));
}

WebRequest::~WebRequest()
{
    if (_transfer) {
        _transfer->cancelled = true;
    }
}

// The first header that matches wins. The view points into the stored reply, so it lives no longer
// than that.
std::string_view WebRequest::Header(std::string_view name) const
{
    const std::string wanted = Text::ToLower(name);
    for (const auto& [header, value] : _reply.headers) {
        if (Text::ToLower(header) == wanted) {
            return value;
        }
    }
    return {};
}

// The request ends right here, while the exchange stops at its next progress call. The reply it
// still posts is ignored by `Complete`.
void WebRequest::Cancel()
{
    _transfer->cancelled = true;
    Complete({ .error = "cancelled" });
}

void WebRequest::Complete(WebReply reply)
{
    // The first ending counts, be it the reply or `Cancel`; later ones change nothing.
    if (!Done()) {
        _reply = std::move(reply);
        Finish();
    }
}
