#pragma once

#include "base/Bytes.h"
#include "core/Manager.h"
#include "net/Endpoint.h"

#include <cstdint>
#include <string>
#include <string_view>

enum class ResponseContentType : int {
    Stream = 0, // encrypted requests, binary replies
    Json = 1,
};

/// Builds the text of one request at a time and turns it into what goes over the line: signed, URL-encoded, encrypted
/// and framed. Between two resets it holds exactly one request.
class NetWriter : public Singleton<NetWriter> {
public:
    NetWriter();

    /// Starts the next request. Each start takes a message id, and so does each of the `set` operations.
    void resetData();
    void setUserID(uint64_t value);
    void setSessionID(std::string_view sessionId);
    void setStime(std::string_view time);
    void SetMd5Key(std::string_view value) { _md5Key = value; }

    uint64_t UserID() const { return _userID; }
    const std::string& SessionID() const { return _sessionID; }
    const std::string& St() const { return _st; }
    /// One more than the id of the request that is being built.
    int MsgId() const { return _counter; }

    void SetUrl(std::string_view url, ResponseContentType type = ResponseContentType::Stream, bool isGet = false);
    const std::string& GetUrl() const { return _url; }
    /// "host:port" is a socket's address; one of the web is not.
    bool IsSocket() const { return !IsWebAddress(_url); }
    bool IsGet() const { return _isGet; }
    ::ResponseContentType ResponseContentType() const { return _responseType; }

    void writeInt32(std::string_view key, int32_t value);
    void writeInt64(std::string_view key, uint64_t value);
    void writeWord(std::string_view key, uint16_t value) { writeInt64(key, value); }
    void writeFloat(std::string_view key, float value);
    void writeString(std::string_view key, std::string_view value, bool encode = true);

    /// A whole body made elsewhere, in place of the text; until the next reset.
    void SetHeadBuffer(Bytes buffer) { _headBuffer = std::move(buffer); }
    void SetBodyData(Bytes buffer) { _bodyBuffer = std::move(buffer); }

    /// Finishes the request. `no_encode_str` leaves out the encoding of the signed text.
    Bytes PostData(bool no_encode_str);

    static std::string url_encode(std::string_view text);
    static std::string getMd5String(std::string_view text);

private:
    std::string Signed() const;
    Bytes Encrypted(bool no_encode_str) const;

    uint64_t _userID = 0;
    std::string _sessionID;
    std::string _st;
    std::string _md5Key;
    std::string _url;
    std::string _userData; // the request so far: "MsgId=…&Sid=…&Uid=…&St=…&key=value…"
    int _counter = 1;
    ::ResponseContentType _responseType = ::ResponseContentType::Stream;
    bool _isGet = false;
    Bytes _headBuffer;
    Bytes _bodyBuffer;
};
