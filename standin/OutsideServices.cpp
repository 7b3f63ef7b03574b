/*
 * Answers by path with small made-up JSON replies: the first path that matches returns, and any
 * other gives nothing, so the caller can go on. The branches share `JsonReply`, which puts one
 * value at the place where the client looks for it.
 */
#include "standin/OutsideServices.h"

#include "base/Json.h"
#include "base/Text.h"

#include <nlohmann/json.hpp>

namespace {

std::string QueryValue(const HttpServer::Request& request, const std::string& key)
{
    for (const std::string_view pair : Text::SplitViews(request.query, '&')) {
        // The "=" belongs to the comparison, so that the key "q" does not match "query=1".
        if (pair.starts_with(key + "=")) {
            return Text::UnescapeUrl(pair.substr(key.size() + 1));
        }
    }
    return {};
}

/// Empty when it knows no word of the text.
std::string InChinese(const std::string& text)
{
    const std::string chinese = Text::Replace(Text::Replace(text, "Cloudland", "云之国"), "Ropetown", "绳子镇");
    // "Cloudland,.,Ropetown" becomes "云之国,绳子镇".
    return chinese == text ? "" : Text::Replace(chinese, ",.,", ",");
}

HttpServer::Reply JsonReply(const char* pointer, const nlohmann::json& value, nlohmann::json reply = {})
{
    // Missing levels are made on the way, and a number makes an array: "/trans_result/0/dst" gives
    // {"trans_result":[{"dst":value}]}.
    reply[nlohmann::json::json_pointer(pointer)] = value;
    // Bytes that are not UTF-8 are replaced, as `dump` would otherwise throw on them.
    return { .body = reply.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace), .type = "application/json" };
}

}

std::optional<HttpServer::Reply> AnswerAsOutsideService(const HttpServer::Request& request)
{
    if (request.path == "/check") {
        return JsonReply("/country_name", "Cloudland", { { "region_name", "Ropetown" } });
    }
    if (request.path == "/api/trans/vip/translate") {
        return JsonReply("/trans_result/0/dst", InChinese(QueryValue(request, "q")));
    }
    if (request.path == "/translate") {
        return JsonReply("/translateResult/0/0/tgt", InChinese(QueryValue(request, "i")));
    }
    if (request.path == "/moderate") {
        // Pictures and texts have their verdict in different places of the reply.
        const char* verdict
            = Text::Contains(request.body, "images=") ? "/antispam/0/action" : "/result/antispam/action";
        return JsonReply(verdict, Text::Contains(request.body, "badword") ? 2 : 0, { { "code", 200 } });
    }
    if (request.path == "/events") {
        return HttpServer::Reply { .status = ReadJson<nlohmann::json>(request.body).is_discarded() ? 400 : 200 };
    }
    return std::nullopt;
}
