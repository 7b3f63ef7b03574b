#pragma once

#include "standin/HttpServer.h"

#include <optional>

/// Plays the object storage for the pictures of posts, on the content server.
namespace PhotoStorage {

inline constexpr std::string_view kBucket = "moments", kKeyId = "stand-in";

/// Drawn anew at each start of the program; any thread may ask.
const std::string& SecretKey();

/// One of the pictures that need no upload: a PNG, and its public address.
std::string Sample(int number);
std::string SampleAddress(int number);

/// Takes a signed upload into `folder`, or serves one. Nothing for any other page.
std::optional<HttpServer::Reply> Answer(const HttpServer::Request& request, const std::string& folder);

}
