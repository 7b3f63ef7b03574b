#pragma once

#include "standin/HttpServer.h"

#include <optional>

/// Plays the web services of others, for a client whose settings name the content server's address for them: location
/// (/check), the two translators, moderation (/moderate, which blocks what contains "badword") and statistics
/// (/events). Nothing for any other page.
std::optional<HttpServer::Reply> AnswerAsOutsideService(const HttpServer::Request& request);
