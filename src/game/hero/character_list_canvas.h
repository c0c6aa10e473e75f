#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/showcase/character_order.h"
#include "game/showcase/character_show_canvas_base.h"

class ButtonFace;
class CatchUpButton;
class CharacterInfoCanvas;
class CharacterListCanvasFakeItem;
class Rect;
class SortButton;
class SwapCanvasListItem;

/// All characters, owned or not. The chosen one comes to the stage and is what all its pages are about.
class CharacterListCanvas final : public SceneInstance<CharacterListCanvas, CharacterShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Rect> panel;
    Ref<SortButton> sortButton;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<SceneObject> contentFakeItemPrefab;
    Ref<CatchUpButton> catchUpButton;  ///< beside whoever stands on the stage
    Ref<ButtonFace> showButton;        ///< golden where nobody has to catch up

    const std::string& selectedActorId() const { return _selectedActorId; }

    void OnClickListItem(const std::string& actorId);
    /// Shows the chosen character and opens its pages.
    void OnClickYesButton();
    void OnClickBackButton();
    void OnClickHomeButton();

    /// Of somebody who is not with the player yet.
    static void TellWhereToMeet(const std::string& actorId);
    /// His pages. One step back leads out of the list, too.
    static void ShowLeader();
    /// The page of that hero, and this one behind it.
    static void ShowHero(const std::string& actorId);
    static void ShowLeaderForMastery();
    static void ShowHeroForMastery(const std::string& actorId);
    static void ShowLeaderForPoints();
    /// Anew after a change of growth. With `onEnable` the main character is chosen.
    void RefreshGrid(bool onEnable);
    void RefreshAlarmList();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnPopStack();
    void OnChangedSortType(int sortType);
    void AddFakeItems(int ownedCount);
    void ShowPlayerActor(const Ref<PlayerActor>& playerActor);
    void BringToStage();
    void HopIn(PlayerActor& actor);
    /// Whether his pages were to open as soon as he is there.
    bool StopWaiting();
    static Routine LoadPlayerActor(Ref<CharacterListCanvas> self, std::string actorId);
    static void ShowCharacterInfoCanvas();
    static void ShowLeaderFor(void (CharacterInfoCanvas::*offer)());

    int _currentSortType = -1;  // before the first opening
    CachedItemHave<SwapCanvasListItem> _container;
    CachedItemHave<CharacterListCanvasFakeItem> _subContainer;
    std::vector<Ref<SwapCanvasListItem>> _listSwapCanvasListItem;
    std::vector<CharacterInfo> _listAllCharacterInfo;
    std::string _selectedActorId;
    bool _opensWhenThere = false;
    bool _isForMastery = false;  // the page that opens then
};
