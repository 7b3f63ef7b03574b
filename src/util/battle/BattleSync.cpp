/*
 * Turns one turn of a battle, the shot and then the state it leaves behind, into flat text and
 * back. The text holds bare values parted by a separator, without names or types, so a reader has
 * to take them in exactly the order in which they were written. Writer puts a count before each
 * list, and ReadList takes that count and calls a small reader once per entry. Whoever adds, drops
 * or moves a value must do it on both sides, or each value after it is read as something else.
 */
#include "util/battle/BattleSync.h"

#include "battle/sync/SyncRecords.h"
#include "util/ValueReader.h"

namespace {

// Puts the separator after each value and not between values, so callers can add without knowing
// what comes next: 1 and 2 with a comma give "1,2,".
class Writer {
public:
    explicit Writer(char separator)
        : _separator(separator)
    {
    }

    void Add(int value) { Append(ToText(value)); }
    void Add(size_t count) { Append(ToText(count)); }
    void Add(float value) { Append(ToText(value)); }
    void Add(double value) { Append(ToText(value)); }
    // Spins under 0.001 either way go out as plain 0, so -0.0004 leaves neither a sign nor a tail
    // of digits.
    void AddSpin(float spin) { Add(std::abs(spin) < 0.001f ? 0 : spin); }
    void Add(const QoVector3& vector)
    {
        for (const float value : { vector.x, vector.y, vector.z }) {
            Add(value);
        }
    }
    void Add(const QoVector4& vector)
    {
        for (const float value : { vector.x, vector.y, vector.z, vector.w }) {
            Add(value);
        }
    }
    // The count is that of vectors, not of numbers: two vectors make seven values, a 2 and then
    // six coordinates.
    void Add(const std::vector<QoVector3>& vectors)
    {
        Add(vectors.size());
        for (const QoVector3& vector : vectors) {
            Add(vector);
        }
    }
    // Each of the four lists in an object carries its own count, since their lengths may differ.
    // ReadObject is the counterpart.
    void Add(const std::vector<RigidbodyStateInfo>& objects)
    {
        Add(objects.size());
        for (const RigidbodyStateInfo& object : objects) {
            Add(object._psoID);
            Add(object._angularVelocity.size());
            for (const float spin : object._angularVelocity) {
                AddSpin(spin);
            }
            Add(object._velocity);
            Add(object._worldPos);
            Add(object._worldRot);
        }
    }

    /// With a separator at its end.
    std::string Text() && { return std::move(_text); }

private:
    void Append(std::string_view value)
    {
        _text += value;
        _text += _separator;
    }

    std::string _text;
    char _separator;
};

QoVector3 ReadVector3(ValueReader& reader)
{
    QoVector3 vector;
    for (TwoDecimals* value : { &vector.x, &vector.y, &vector.z }) {
        *value = reader.ReadFloat();
    }
    return vector;
}

// The first three are read in a statement of their own, so the fourth component is sure to be the
// value after them.
QoVector4 ReadVector4(ValueReader& reader)
{
    const QoVector3 first = ReadVector3(reader);
    return { first.x, first.y, first.z, reader.ReadFloat() };
}

/// As many as the next value says.
template <class Read> auto ReadList(ValueReader& reader, Read read)
{
    // The element type is whatever `read` returns; inside decltype the call isn't run, so it takes
    // nothing from the text.
    std::vector<decltype(read(reader))> list;
    // A count of zero or less gives an empty list.
    for (int rest = reader.ReadInt(); rest > 0; --rest) {
        list.push_back(read(reader));
    }
    return list;
}

RigidbodyStateInfo ReadObject(ValueReader& reader)
{
    RigidbodyStateInfo object;
    object._psoID = reader.ReadInt();
    object._angularVelocity = ReadList(reader, [](ValueReader& r) { return r.ReadFloat(); });
    object._velocity = ReadList(reader, ReadVector3);
    object._worldPos = ReadList(reader, ReadVector3);
    object._worldRot = ReadList(reader, ReadVector3);
    return object;
}

// The counterpart of the innermost loop in ConverToString_SyncAttackInfo.
ContinueDamageInfo ReadDamage(ValueReader& reader)
{
    ContinueDamageInfo damage;
    damage._damage = reader.Read<double>();
    damage._damageCounts = reader.ReadInt();
    damage._buffType = static_cast<BuffType>(reader.ReadInt());
    damage._waitTurns = reader.ReadInt();
    damage._tFromAniPosID = reader.ReadInt();
    return damage;
}

HpInfo ReadHp(ValueReader& reader)
{
    HpInfo info;
    info.atkID = reader.ReadInt();
    info.hp = reader.ReadFloat();
    info.dirDeath = reader.ReadInt();
    info.continueDamageList = ReadList(reader, ReadDamage);
    return info;
}

}

// Position and velocity alternate prop by prop under one count, so a prop takes seven numbers,
// four and three. The separator at the very end stays on, unlike in ConverToString_SyncAttackInfo.
std::string Util::ConvertToString_AttackInfo(const AttackNetInfo& info, char separator)
{
    const QoVector3 kFalling { 0, -100, 0 }; // of a prop whose speed isn't known
    Writer writer(separator);
    writer.Add(info._dir);
    writer.Add(info._magnitude);
    writer.Add(info._pelkoID);
    writer.Add(info._propPosList.size());
    for (size_t i = 0; i < info._propPosList.size(); ++i) {
        writer.Add(info._propPosList[i]);
        // The velocity list may be shorter than the list of positions. Something has to be written
        // all the same, as the reader takes seven numbers for each prop.
        writer.Add(i < info._propVelocityList.size() ? info._propVelocityList[i] : kFalling);
    }
    writer.Add(info._stonePos);
    writer.Add(info._objList);
    return std::move(writer).Text();
}

Ptr<AttackNetInfo> Util::ConvertToInfo_AttackInfo(std::string_view text, char separator)
{
    ValueReader reader(text, separator);
    auto info = MakePtr<AttackNetInfo>();
    info->_dir = ReadVector3(reader);
    info->_magnitude = reader.ReadFloat();
    info->_pelkoID = reader.ReadInt();
    // Both lists come out equally long, even if the sender had fewer velocities.
    for (int rest = reader.ReadInt(); rest > 0; --rest) {
        info->_propPosList.push_back(ReadVector4(reader));
        info->_propVelocityList.push_back(ReadVector3(reader));
    }
    info->_stonePos = ReadVector3(reader);
    info->_objList = ReadList(reader, ReadObject);
    return info;
}

std::string Util::ConverToString_SyncAttackInfo(AttackOverNetInfo& info, char separator)
{
    Writer writer(separator);
    writer.Add(info._objList);
    writer.Add(info._hpInfoList.size());
    for (HpInfo& object : info._hpInfoList) {
        writer.Add(object.atkID);
        // 0.4 goes out as 1, while 0 and less stay as they are. Only the text gets the raised
        // value; `info` keeps its own.
        writer.Add(object.hp > 0 && object.hp < 1 ? 1 : object.hp); // nobody dies of rounding
        writer.Add(object.dirDeath);
        writer.Add(object.continueDamageList.size());
        for (ContinueDamageInfo& damage : object.continueDamageList) {
            // Written back into `info`, so that both sides go on with the same number: 0.0005
            // becomes 0 here too.
            damage._damage = damage._damage < 0.001 ? 0 : damage._damage;
            writer.Add(damage._damage);
            writer.Add(damage._damageCounts);
            writer.Add(static_cast<int>(damage._buffType));
            writer.Add(damage._waitTurns);
            writer.Add(damage._tFromAniPosID);
        }
    }
    writer.Add(info._getOneMoreAttackThisAround);
    writer.Add(info._forceInsProp);
    writer.Add(info._JuJiTimes);
    writer.Add(info._hasTuziDeathThisAround);
    writer.Add(info._beastPower);
    std::string text = std::move(writer).Text();
    // Takes off the last separator. The text can't be empty, because the values after the lists
    // are written for every turn.
    text.pop_back();
    return text;
}

Ptr<AttackOverNetInfo> Util::ConvertToInfo_SyncAttackInfo(std::string_view text, char separator)
{
    ValueReader reader(text, separator);
    auto info = MakePtr<AttackOverNetInfo>();
    info->_objList = ReadList(reader, ReadObject);
    info->_hpInfoList = ReadList(reader, ReadHp);
    info->_getOneMoreAttackThisAround = reader.ReadInt();
    info->_forceInsProp = reader.ReadInt();
    info->_JuJiTimes = reader.ReadInt();
    info->_hasTuziDeathThisAround = reader.ReadInt();
    // Only the end of the text tells that this value is absent, so it has to stay behind the ones
    // that are always there.
    info->_beastPower = reader.AtEnd() ? 0 : reader.ReadInt(); // older replays don't have it
    return info;
}
