/*
 * Lends out a template node and its copies, hides each on its return for reuse, and keeps every
 * one of them either in `_using` or in `_free`.
 */
#include "ui/lists/GameObjectPool.h"

#include <algorithm>

GameObjectPool::GameObjectPool(Node& defaultObject)
    : Parent(defaultObject.Parent().Get())
    , _default(defaultObject)
{
    defaultObject.SetActive(false);
    _free.push_back(defaultObject);
}

Node& GameObjectPool::GetItem()
{
    if (_free.empty()) {
        _free.push_back(_default->Copy(Parent.Get()));
    }
    Node& item = *_free.back();
    _free.pop_back();
    _using.push_back(item);
    // `Parent` is public and may have changed since the item was last used.
    if (item.Parent().Get() != Parent.Get()) {
        item.SetParent(Parent.Get(), false);
    }
    item.SetActive(true);
    return item;
}

void GameObjectPool::Release(Node& item)
{
    const auto taken = std::find(_using.begin(), _using.end(), Ref<Node>(item));
    // A node that isn't in use is ignored, so a second release can't put it in `_free` twice.
    if (taken != _using.end()) {
        item.SetActive(false);
        _free.push_back(*taken);
        _using.erase(taken);
    }
}

void GameObjectPool::Release()
{
    while (!_using.empty()) { // the first one taken is the first to be taken again
        Release(*_using.back());
    }
}

void GameObjectPool::Reset()
{
    Release();
    std::erase_if(_free, [this](const Ref<Node>& item) {
        const bool isCopy = item != _default;
        if (isCopy && item) {
            item->Destroy();
        }
        return isCopy;
    });
}
