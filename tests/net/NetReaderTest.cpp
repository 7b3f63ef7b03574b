/*
 * Feeds `NetReader` hand-built replies, good and bad, and checks what it reads and when it gives
 * up. `Parses` goes through the head as a real reply does, while `Reader` starts at the body. Bad
 * sizes show in two ways: a wrong head makes `pushNetStream` return false, and a wrong size in the
 * body sets `Broken()`, which callers ask after reading.
 */
#include "net/NetReader.h"
#include "engine/storage/Gzip.h"
#include "net/NetWriter.h"
#include "tests/net/WireBytes.h"

#include <gtest/gtest.h>

namespace {

NetReader Reader(const WireBytes& body)
{
    NetReader reader(MakePtr<DefaultHeadFormater>());
    reader.SetBuffer(body.bytes);
    return reader;
}

bool Parses(NetReader& reader, const Bytes& reply)
{
    return reader.pushNetStream(reply, NetworkType::Socket, ResponseContentType::Stream);
}

}

TEST(NetReader, TakesAReplyApart)
{
    NetReader reader(MakePtr<DefaultHeadFormater>());
    EXPECT_EQ(reader.StatusCode(), 10000);
    // The first four bytes count themselves: 24 for the head, 2 for "no" and 11 for the body make
    // 37.
    ASSERT_TRUE(Parses(reader, WireBytes().Int(5).Text("né").Reply(2034, 7, 3, "no").bytes));
    EXPECT_EQ(reader.ActionId(), 2034);
    EXPECT_EQ(reader.RmId(), 7);
    EXPECT_EQ(reader.StatusCode(), 3);
    EXPECT_EQ(reader.Description(), "no");
    EXPECT_EQ(reader.getInt(), 5);
    EXPECT_EQ(reader.readString(), "né");
    EXPECT_FALSE(reader.Broken());
}

TEST(NetReader, RefusesAHeadThatLies)
{
    const Bytes good = WireBytes().Int(1).Reply(2, 3, 0, "text").bytes;
    // The whole reply has 32 bytes, so each shorter cut contradicts the length at its front.
    for (size_t length = 0; length < good.size(); ++length) {
        Bytes cut(good.begin(), good.begin() + static_cast<ptrdiff_t>(length));
        NetReader reader(MakePtr<DefaultHeadFormater>());
        EXPECT_FALSE(Parses(reader, cut)) << length;
        if (length >= 4) {
            cut[0] = static_cast<uint8_t>(length); // now the length is right, and a field may not fit
            // The result isn't checked: from 28 bytes on the head is whole and only the body is
            // short. What counts is that no read leaves the buffer.
            Parses(reader, cut);
        }
    }
    Bytes huge = good;
    // Length, status and message id fill bytes 0 to 11. The four set here make 2147483647, which
    // overflows an int once an offset is added.
    huge[12] = huge[13] = huge[14] = 0xFF; // the description's length
    huge[15] = 0x7F;
    NetReader reader(MakePtr<DefaultHeadFormater>());
    EXPECT_FALSE(Parses(reader, huge));
}

TEST(NetReader, RecordsEndWhereTheySay)
{
    const auto inner = WireBytes().Int(2).Int(99);
    // A record's size counts its own four bytes: the inner one says 12, the outer one 24.
    NetReader reader = Reader(WireBytes().Record(WireBytes().Int(1).Record(inner).Int(98)).Int(7));
    EXPECT_TRUE(reader.recordBegin());
    EXPECT_EQ(reader.getInt(), 1);
    EXPECT_TRUE(reader.recordBegin());
    EXPECT_EQ(reader.getInt(), 2);
    reader.recordEnd(); // 99 wasn't read
    reader.recordEnd(); // nor 98
    EXPECT_EQ(reader.getInt(), 7);

    // a server that knows fewer fields
    reader = Reader(WireBytes().Record(WireBytes().Int(1)).Int(7));
    reader.recordBegin();
    EXPECT_EQ(reader.getInt(), 1);
    // Past the end of a record the reader gives zeros and empty texts and isn't broken, so the 7
    // behind it stays out of reach until `recordEnd`.
    EXPECT_EQ(reader.getInt(), 0);
    EXPECT_EQ(reader.readString(), "");
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 7);
    EXPECT_FALSE(reader.Broken());
}

TEST(NetReader, SizesThatCannotBeBreakTheReply)
{
    const auto broken = [](const WireBytes& body, auto read) {
        NetReader reader = Reader(body);
        read(reader);
        return reader.Broken();
    };
    const auto text = [](NetReader& reader) { reader.readString(); };
    const auto record = [](NetReader& reader) { reader.recordBegin(); };
    const auto list = [](NetReader& reader) { EXPECT_EQ(reader.CheckCount(reader.getInt(), 4), 0); };
    EXPECT_TRUE(broken(WireBytes().Int(-1).Int(0), text));
    EXPECT_TRUE(broken(WireBytes().Int(5).Int(0), text));
    EXPECT_TRUE(broken(WireBytes().Int(-8).Int(0), record));
    // Nine includes the size itself, so five more bytes are wanted and four are there.
    EXPECT_TRUE(broken(WireBytes().Int(9).Int(0), record));
    EXPECT_TRUE(broken(WireBytes().Int(0x7FFFFFFF).Int(0), list));
    // Here the bytes are really present, so only a limit on the count can refuse it.
    EXPECT_TRUE(broken(WireBytes().Int(10'001).Raw(Bytes(4 * 10'001)), list)) << "no server has so much to tell";
    // Half an int breaks the reply, while nothing left at all, as on the next line, doesn't.
    EXPECT_TRUE(broken(WireBytes().Short(1), [](NetReader& reader) { reader.getInt(); }));
    EXPECT_FALSE(broken(WireBytes(), text));
    EXPECT_FALSE(broken(WireBytes().Int(-1), list)) << "fewer than none is none";
}

TEST(NetReader, UnpacksWithinBounds)
{
    const Bytes plain(1000, 'x');
    EXPECT_EQ(NetReader::Decompression(Gzip::Deflate(plain)), plain);
    // Zeros pack into very little, so the limit has to hold for the unpacked size.
    EXPECT_FALSE(NetReader::Decompression(Gzip::Deflate(Bytes(NetReader::kMaxSize + 1))));
    EXPECT_FALSE(NetReader::Decompression(AsBytes("\x1F\x8B\x08")));
}
