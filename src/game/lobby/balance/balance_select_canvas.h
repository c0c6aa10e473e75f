#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/screens/lobby_screen.h"
#include "game/basics/widgets/cached_item_have.h"

class SwapCanvasListItem;

/// Chooses who gets the practice of the Scales: who fell behind furthest stands first.
class BalanceSelectCanvas final : public SceneInstance<BalanceSelectCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    /// Without an id the first one is chosen.
    void RefreshGrid(const std::string& selectActorId);
    void OnClickListItem(const std::string& actorId);
    void OnClickYesButton();
    const std::string& selectedActorId() const { return _selectedActorId; }

private:
    CachedItemHave<SwapCanvasListItem> _container;
    std::string _selectedActorId;
};
