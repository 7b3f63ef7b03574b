#pragma once

#include <string>

/// The forms of a moderation service, for texts and for pictures. `Util::genSignature` signs them, and
/// `GameRoot::PostCheckContentSafe` posts them.
namespace Util {

struct TalkCheckPostData {
    std::string secretId, businessId, timestamp, nonce, signature, dataId, content, version;
};

struct ImageCheckPostData {
    std::string secretId, businessId, timestamp, nonce, signature, images, version;
};

struct ImageDetailsData {
    std::string name;
    int type = 0;
    std::string data;
};

}
