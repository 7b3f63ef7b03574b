#pragma once

#include "base/Dict.h"
#include "standin/HttpServer.h"

#include <memory>
#include <optional>
#include <string>

/// Plays the content server: the version file, the table index, the tables and the bulletins. Its tables are those that
/// ship with the program, packed when the first one is asked for; bulletins are text files.
class ContentServer {
public:
    struct Settings {
        std::string bulletins; // folder
        std::string photos; // folder for those that players post
        std::string gameServer; // the address that the version file tells
        uint16_t port = 0; // 0: any free one
    };

    explicit ContentServer(Settings settings);
    ~ContentServer();

    /// "http://127.0.0.1:port"
    std::string Address() const { return _server.Address(""); }

private:
    HttpServer::Reply Answer(const HttpServer::Request& request);
    std::optional<std::string> TableFile(const std::string& file);
    std::string VersionFile() const;

    Settings _settings;
    std::string _index; // of the tables, once it was asked for
    std::shared_ptr<const Dict<std::string, std::string>> _tables; // once one of them was
    HttpServer _server; // last: its threads use the others
};
