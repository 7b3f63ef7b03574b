#pragma once

#include "base/Maybe.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

/// Where the entries of a `Dict` stand, by hash; it knows nothing of keys and values.
class DictIndex {
public:
    static constexpr uint32_t kNone = UINT32_MAX;

    /// Walks the places that may hold `hash`: start with cursor 0, go on until `kNone`.
    uint32_t Next(uint64_t hash, uint32_t& cursor) const;
    void Add(uint64_t hash, uint32_t place);
    /// Forgets `place` and moves all later places one down.
    void Remove(uint32_t place);
    void Clear();
    /// Another number in each process.
    static uint64_t Seed();

private:
    struct Slot {
        uint32_t hash = 0;
        uint32_t place = kNone;
    };
    void Grow();
    void Put(Slot slot);

    std::vector<Slot> _slots; // a power of two, never full; collisions go to the next free slot
    size_t _used = 0;
};

/// A map that keeps the order of insertion. Removing costs a pass over the entries.
template <class K, class V> class Dict {
public:
    /// What look-ups take: text keys are found without making a string.
    using Key = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;
    struct Entry {
        K key;
        V value;
    };

    Dict() = default;
    Dict(std::initializer_list<Entry> entries)
    {
        for (const Entry& entry : entries) {
            Set(entry.key, entry.value);
        }
    }

    /// The value of `key`, made empty when it wasn't there.
    V& operator[](Key key)
    {
        const uint64_t hash = Hash(key); // the key may lie in a value here, which moves when the entries grow
        uint32_t place = Place(key, hash);
        if (place == DictIndex::kNone) {
            place = static_cast<uint32_t>(_entries.size());
            _entries.push_back(Entry { K(key), V() });
            _index.Add(hash, place);
        }
        return _entries[place].value;
    }
    void Set(Key key, V value) { (*this)[key] = std::move(value); }
    Maybe<V> Find(Key key)
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? Maybe<V>() : Maybe<V>(_entries[place].value);
    }
    Maybe<const V> Find(Key key) const
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? Maybe<const V>() : Maybe<const V>(_entries[place].value);
    }
    /// A copy of the value, or `fallback`.
    V Get(Key key, V fallback = V()) const
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? std::move(fallback) : _entries[place].value;
    }
    bool Contains(Key key) const { return Place(key) != DictIndex::kNone; }
    bool Remove(Key key)
    {
        const uint32_t place = Place(key);
        if (place == DictIndex::kNone) {
            return false;
        }
        _entries.erase(_entries.begin() + place);
        _index.Remove(place);
        return true;
    }
    void Clear()
    {
        _entries.clear();
        _index.Clear();
    }

    size_t Size() const { return _entries.size(); }
    bool Empty() const { return _entries.empty(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    /// Spreads the keys, and in each process otherwise, so that nobody can send keys that collide.
    static uint64_t Hash(Key key)
    {
        constexpr uint64_t kSpread = 0x9E3779B97F4A7C15;
        const uint64_t hash = (std::hash<std::remove_cvref_t<Key>>()(key) ^ DictIndex::Seed()) * kSpread;
        return (hash ^ hash >> 32) * kSpread;
    }
    uint32_t Place(Key key) const { return Place(key, Hash(key)); }
    uint32_t Place(Key key, uint64_t hash) const
    {
        uint32_t cursor = 0;
        uint32_t place = _index.Next(hash, cursor);
        while (place != DictIndex::kNone && !(_entries[place].key == key)) {
            place = _index.Next(hash, cursor);
        }
        return place;
    }

    std::vector<Entry> _entries;
    DictIndex _index;
};
