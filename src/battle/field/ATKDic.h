/*
 * Maps field parts to values in a flat vector, comparing keys by address and scanning from the
 * front, so iteration follows the order of first use.
 */
#pragma once

#include "battle/field/ATKAndDamage.h"

/// Values by field object, in the order in which they came. Few objects are ever in one.
template <class V> class ATKDic {
public:
    struct Entry {
        Ref<ATKAndDamage> key;
        V value;
    };

    V& operator[](ATKAndDamage& atk)
    {
        if (const Maybe<V> found = Find(atk)) {
            return *found;
        }
        // V() starts a plain number at 0. The returned reference holds only until another
        // insertion, which may move the vector's storage.
        return _entries.emplace_back(Entry { atk, V() }).value;
    }
    Maybe<V> Find(const ATKAndDamage& atk)
    {
        const auto entry = std::find_if(_entries.begin(), _entries.end(), [&](Entry& e) { return e.key == &atk; });
        return entry == _entries.end() ? Maybe<V>() : Maybe<V>(entry->value);
    }
    bool Contains(const ATKAndDamage& atk) { return Find(atk) != nullptr; }
    void Clear() { _entries.clear(); }
    bool Empty() const { return _entries.empty(); }
    size_t Size() const { return _entries.size(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }

private:
    std::vector<Entry> _entries;
};
