/*
 * Builds requests with the shared `NetWriter` and opens them as a server would, checking the
 * frame, the cipher, the encoding, the signature and the message ids. The writer keeps its state
 * between calls, so the fixture drops it after each test.
 */
#include "net/NetWriter.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Variables.h"
#include "net/HeadFormater.h"

#include <cstring>
#include <gtest/gtest.h>

namespace {

constexpr std::string_view kWriterKey = "0123456789abcdef0123456789ABCDEF";

class NetWriterTest : public testing::Test {
protected:
    NetWriterTest() { Variables::Set("CipherKey", kWriterKey); }
    ~NetWriterTest() override
    {
        // Without this the ids would go on from the last test, and the exact numbers expected here
        // would depend on the order of tests.
        NetWriter::Drop();
        Variables::Reload();
    }

    /// What a server finds in a frame.
    static std::string Open(const Bytes& frame)
    {
        int32_t length = 0;
        std::memcpy(&length, frame.data(), sizeof(length));
        // The length counts the cipher alone, not its own four bytes.
        EXPECT_EQ(static_cast<size_t>(length), frame.size() - 4);
        const auto plain = Cipher::DecryptAes(ByteView(frame).subspan(4), AsBytes(kWriterKey));
        return plain ? std::string(AsText(*plain)) : "";
    }
};

}

TEST_F(NetWriterTest, SignsEncodesEnciphersAndFramesARequest)
{
    NetWriter& writer = NetWriter::Instance();
    writer.writeInt32("actionId", 7);
    writer.writeString("text", "a b+/é");
    writer.writeString("raw", "1&2", false);
    // A value is escaped unless the third argument is false, which leaves the & in "1&2" bare. The
    // signature covers this text exactly as it stands.
    const std::string text = "MsgId=1&Sid=&Uid=0&St=&actionId=7&text=a+b%2b%2f%c3%a9&raw=1&2";
    EXPECT_EQ(Open(writer.PostData(true)), "?d=" + text + "&sign=" + NetWriter::getMd5String(text));
    // Here the whole text is escaped a second time, so %2b becomes %252b, but the signature is
    // still taken from the text escaped once.
    EXPECT_EQ(Open(writer.PostData(false)),
        "?d=MsgId%3d1%26Sid%3d%26Uid%3d0%26St%3d%26actionId%3d7%26text%3da%2bb%252b%252f%25c3%25a9%26raw%3d1%262%"
        "26sign%3d"
            + NetWriter::getMd5String(text));
    EXPECT_EQ(NetWriter::getMd5String("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST_F(NetWriterTest, EveryStartTakesAMessageId)
{
    NetWriter& writer = NetWriter::Instance();
    EXPECT_EQ(writer.MsgId(), 2);
    writer.setUserID(~uint64_t(0));
    writer.setSessionID("s");
    // `MsgId()` is one ahead of the request being written. The two setters have moved it from 2 to
    // 4, so the heartbeat below carries 3.
    EXPECT_EQ(writer.MsgId(), 4);
    const std::string beat = Open(DefaultHeadFormater().BuildHearbeatPackage());
    EXPECT_TRUE(beat.starts_with("?d=MsgId%3d3%26Sid%3ds%26Uid%3d18446744073709551615%26St%3d%26actionId%3d1%26sign"));
    EXPECT_EQ(writer.MsgId(), 5);
}

TEST_F(NetWriterTest, TheAddressDecidesTheTransport)
{
    // The second place begins with "http" but has no scheme, so it must still count as a socket.
    NetWriter& writer = NetWriter::Instance();
    for (const char* place : { "127.0.0.1:80", "http-box:9000" }) {
        writer.SetUrl(place);
        EXPECT_TRUE(writer.IsSocket()) << place;
    }
    writer.SetUrl("http://127.0.0.1/x");
    EXPECT_FALSE(writer.IsSocket());
    // The four bytes of a frame's length would leave a remainder of 4.
    EXPECT_EQ(writer.PostData(false).size() % 16, 0u) << "no frame around the cipher";
}
