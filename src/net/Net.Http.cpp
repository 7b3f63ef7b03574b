/*
 * Carries a request over HTTP and brings its reply to the same OnRespond that socket replies
 * reach. HttpRequest writes the message, sends it and starts a routine that waits for the end.
 * OnHttpRespond then settles the request with RequestGuard, and ReadHttp passes the reply on only
 * if it arrived in time, unpacks, parses and reports success.
 */
#include "net/Net.h"
#include "engine/object/Clock.h"
#include "net/GameAction.h"
#include "net/HttpPackage.h"
#include "net/NetWriter.h"
#include "net/RequestGuard.h"

std::optional<Bytes> HttpPackage::GetResponse() const
{
    const ByteView data = WwwObject->Data();
    if (WwwObject->Header("CONTENT-ENCODING") == "gzip") {
        return NetReader::Decompression(data);
    }
    // Copied because `data` is only a view, while the caller moves the result on into the reader.
    return Bytes(data.begin(), data.end());
}

namespace {

WebRequest::Form FormOf(const NetWriter& writer, const Bytes& request)
{
    // `inflate` is off because GetResponse looks at the encoding and unpacks gzip itself.
    WebRequest::Form form { .url = writer.GetUrl(), .maxSize = SocketConnect::kMaxFrame, .inflate = false };
    if (writer.IsGet()) {
        // The URL must not have a query yet: with the request `a=1`, a URL U becomes `U?a=1`.
        form.url += "?" + std::string(AsText(request));
    } else {
        form.method = "POST";
        form.body = AsText(request);
    }
    return form;
}

// The package is taken by value: HttpRequest returns while this still waits, and a reference to
// its local would dangle.
Routine HttpGetRequest(Ref<Net> net, Ptr<HttpPackage> package, bool showLoading)
{
    // Compared with OVER_TIME only once the request has finished: a reply after 31 seconds is
    // still waited for, but then counts as an error.
    const double start = Clock::UnscaledNow();
    const auto notify = [](Net& net, Net::Status status, bool wanted) {
        if (wanted && net.RequestNotify) {
            net.RequestNotify(status);
        }
    };
    notify(*net, Net::Status::eStartRequest, showLoading);
    co_await Finished(package->WwwObject);
    // Needs the same flag as the start, or the count of HTTP masks in Net wouldn't return to zero.
    notify(*net, Net::Status::eEndRequest, showLoading);
    package->IsOverTime = Clock::UnscaledNow() - start > Net::OVER_TIME;
    net->OnHttpRespond(*package);
}

}

void Net::HttpRequest(const Ptr<GameAction>& action, const ActionParam& actionParam, bool bShowLoading)
{
    auto package = MakePtr<HttpPackage>();
    package->ActionId = action->ActionId();
    package->Action = action;
    package->Reader = MakePtr<NetReader>(HeadFormater);
    package->WwwObject = WebRequest::Send(FormOf(NetWriter::Instance(), Write(*action, actionParam)));
    // Noted only after the message has been written and sent, so an exception on the way leaves no
    // request open in the guard.
    RequestGuard::OnSent(*action, false);
    Start(HttpGetRequest(this, package, bShowLoading));
}

void Net::OnHttpRespond(HttpPackage& package)
{
    // The request is closed in the guard before its reply is applied; the callback from there runs
    // only on failure.
    const Callback<> failed = RequestGuard::OnEnded(*package.Action);
    if (!ReadHttp(package)) {
        failed();
    }
}

bool Net::ReadHttp(HttpPackage& package)
{
    if (const std::string error = package.error(); !error.empty()) {
        OnNetError(package.ActionId, error);
        return false;
    }
    std::optional<Bytes> response = package.GetResponse();
    if (!response) {
        OnNetError(package.ActionId, "the reply can't be unpacked");
        return false;
    }
    const auto contentType = NetWriter::Instance().ResponseContentType();
    if (!package.Reader->pushNetStream(std::move(*response), NetworkType::Http, contentType)) {
        return false;
    }
    if (package.Reader->Success()) {
        return OnRespond(package);
    }
    OnNetError(package.ActionId, package.Reader->Description());
    return false;
}
