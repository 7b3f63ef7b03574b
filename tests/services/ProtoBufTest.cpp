/*
 * Sends values through ProtoObject and ProtoBufUtils and back, then feeds the reader damaged bytes
 * and bytes packed several times over.
 */
#include "engine/storage/Gzip.h"
#include "services/protobuf/ProtoBufUtils.h"
#include "services/protobuf/ProtoObject.h"

#include <gtest/gtest.h>

TEST(ProtoBufTest, EveryKindComesBack)
{
    const ProtoObject::Variant values[]
        = { {}, uint8_t(0), false, int16_t(-3), 0, int64_t(1) << 40, 1.5f, ProtoObject::Decimal { "0.1" }, 0.1, u'猫',
              DateTime(2027, 1, 4), Bytes { 0, 255 }, std::u16string(u"绳"), std::string(20000, 'a') };
    for (const auto& value : values) {
        const Bytes bytes = ProtoBufUtils::ProtobufSerialize(ProtoObject(value));
        EXPECT_TRUE(ProtoBufUtils::Deserialize<ProtoObject>(bytes).Value == value) << value.index();
        // The text of 20000 letters is the one std::string in the list, so it alone must come out
        // compressed.
        EXPECT_EQ(ProtoBufUtils::IsCompressed(bytes), std::holds_alternative<std::string>(value));
    }
    // 0x28 is field 5 as a varint, and 0x96 0x01 holds 22 + 1 * 128 = 150.
    EXPECT_EQ(ProtoObject(150).ToProto(), "\x28\x96\x01");
}

TEST(ProtoBufTest, BrokenAndEndlesslyWrappedRecordsAreRefused)
{
    EXPECT_THROW(
        ProtoBufUtils::Deserialize<ProtoObject>(AsBytes("\x2A\x01x")), std::runtime_error); // a text for a number
    // The length 0x7F announces 127 bytes, but one follows.
    EXPECT_THROW(ProtoBufUtils::Deserialize<ProtoObject>(AsBytes("\x72\x7Fx")), std::runtime_error); // cut off
    Bytes bytes = ProtoBufUtils::Serialize(ProtoObject(7), false);
    const auto wrap = [&](int times) {
        while (times-- > 0) {
            bytes = Gzip::Deflate(bytes);
            bytes.insert(bytes.begin(), 4, 0);
        }
    };
    wrap(2);
    EXPECT_EQ(ProtoBufUtils::Deserialize<ProtoObject>(bytes).ToString(), "7");
    // These three layers lie on top of the first two, so five are refused.
    wrap(3);
    EXPECT_THROW(ProtoBufUtils::Deserialize<ProtoObject>(bytes), std::runtime_error);
}
