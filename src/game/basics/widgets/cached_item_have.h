#pragma once
#include <vector>

#include "engine/core/scene.h"

/// The rows of a list. Before it is filled anew all are hidden; then each row takes the first one that is free.
///
///     _items.HideAll();
///     for (const MyMailData& mail : mails) _items.GetCachedItem(itemPrefab, contentRoot)->Initialize(mail);
template <class T>
class CachedItemHave {
public:
    void HideAll() {
        for (const Ref<T>& item : _listCachedItem) item->object().SetActive(false);
    }
    Ref<T> GetCachedItem(const Ref<SceneObject>& cachedObjectPrefab, const Ref<SceneObject>& parent) {
        for (const Ref<T>& item : _listCachedItem)
            if (!item->object().activeSelf()) {
                item->object().SetActive(true);
                return item;
            }
        const Ref<SceneObject> object = Instantiate(cachedObjectPrefab, parent.Get());
        object->SetActive(true);
        _listCachedItem.push_back(object->template Get<T>());
        return _listCachedItem.back();
    }
    const std::vector<Ref<T>>& items() const { return _listCachedItem; }

private:
    std::vector<Ref<T>> _listCachedItem;
};
