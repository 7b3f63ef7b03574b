#pragma once

#include "base/Maybe.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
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

private:
    struct Slot {
        uint32_t hash = 0;
        uint32_t place = kNone;
    };
    void Grow(size_t slots);
    void Put(Slot slot);

    std::vector<Slot> _slots;
    uint32_t _used = 0;
};

/// A map that keeps the order of insertion.
template <class K, class V> class Dict {
public:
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
    template <class Q> V& operator[](const Q& key)
    {
        uint32_t place = Place(key);
        if (place == DictIndex::kNone) {
            place = static_cast<uint32_t>(_entries.size());
            _entries.push_back(Entry { K(key), V() });
            _index.Add(Hash(key), place);
        }
        return _entries[place].value;
    }
    template <class Q> void Set(const Q& key, V value) { (*this)[key] = std::move(value); }
    template <class Q> Maybe<V> Find(const Q& key)
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? Maybe<V>() : Maybe<V>(_entries[place].value);
    }
    template <class Q> Maybe<const V> Find(const Q& key) const
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? Maybe<const V>() : Maybe<const V>(_entries[place].value);
    }
    /// A copy of the value, or `fallback`.
    template <class Q> V Get(const Q& key, V fallback = V()) const
    {
        const uint32_t place = Place(key);
        return place == DictIndex::kNone ? std::move(fallback) : _entries[place].value;
    }
    template <class Q> bool Contains(const Q& key) const { return Place(key) != DictIndex::kNone; }
    template <class Q> bool Remove(const Q& key)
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
    template <class Q> static uint64_t Hash(const Q& key)
    {
        if constexpr (std::is_same_v<K, std::string>) {
            return std::hash<std::string_view>()(key);
        } else {
            return std::hash<K>()(static_cast<K>(key)) * 0x9E3779B97F4A7C15ull;
        }
    }
    template <class Q> uint32_t Place(const Q& key) const
    {
        const uint64_t hash = Hash(key);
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
