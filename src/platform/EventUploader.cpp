/*
 * Turns events into JSON texts, queues them and posts them in batches from one routine. `Add`
 * starts `Upload` when it isn't running; the routine goes on until the queue is empty and puts
 * back a batch that failed.
 */
#include "platform/EventUploader.h"

#include "engine/web/WebRequest.h"
#include "net/ActionParam.h"
#include "services/OutsideService.h"

#include <nlohmann/json.hpp>

namespace {

constexpr float kSecondsBetweenBatches = 10;
constexpr size_t kMostEventsKept = 1000;

std::string Dump(const nlohmann::json& json)
{
    // On one line. Broken UTF-8 is replaced, where the default handling would throw.
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void PutValues(nlohmann::json& json, const ActionParam& values)
{
    values.Foreach([&](std::string_view name, const ActionParam::Value& value) {
        const auto put = [&]<class T>(const T& held) {
            // Values of other types are left out, name and all.
            if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
                json[std::string(name)] = held;
            } else if constexpr (std::is_same_v<T, DateTime>) {
                json[std::string(name)] = held.ToString();
            }
        };
        std::visit(put, value);
        return true;
    });
}

}

void EventUploader::Start(std::string address, std::string appKey)
{
    _address = std::move(address);
    _appKey = std::move(appKey);
}

void EventUploader::Add(std::string_view name, int64_t time, const ActionParam& common, const ActionParam& properties)
{
    if (!Started()) {
        return;
    }
    nlohmann::json event { { "name", name }, { "time", time } };
    PutValues(event["properties"], common);
    // Comes second, so that it overwrites common values of the same name.
    PutValues(event["properties"], properties);
    _events.push_back(Dump(event));
    // The limit is kept here alone: when 1000 events come back after a failure and 5 have been
    // added meanwhile, the next `Add` makes 1006 and drops the oldest 6.
    while (_events.size() > kMostEventsKept) {
        _events.pop_front();
    }
    if (!_upload.Running()) {
        _upload = StartOnApp(this, Upload());
    }
}

Routine EventUploader::Upload()
{
    while (!_events.empty()) {
        // Waits before it collects, so that events close together share one request.
        co_await UnscaledSeconds(kSecondsBetweenBatches);
        const std::vector<std::string> batch(_events.begin(), _events.end());
        _events.clear();
        WebRequest::Form form { .url = _address,
            .method = "POST",
            .timeout = OutsideService::kTimeout,
            .maxSize = OutsideService::kLargestReply };
        form.headers.emplace_back("Content-Type", "application/json");
        // The events are JSON already, so they are joined as they are; the key still needs its
        // quotes and escapes.
        form.body = "{\"app\":" + Dump(_appKey) + ",\"events\":[" + Text::Join(batch, ",") + "]}";
        const Ref<WebRequest> request = WebRequest::Send(std::move(form));
        co_await Finished(request);
        if (!OutsideService::Succeeded(*request)) {
            // At the front, since events added during the request are newer.
            _events.insert(_events.begin(), batch.begin(), batch.end());
        }
    }
}
