#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/screens/control_options.h"
#include "game/basics/widgets/cached_item_have.h"

class Animator;
class PauseCanvasListItem;
struct LevelPackInfo;

/// Holds the fight: options, the perks of this run, the way back into it and the way out.
class PauseCanvas final : public SceneService<PauseCanvas, ControlOptions> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> baseRoot;
    float heightWithoutPerks = 0;
    Ref<SceneObject> battlePauseSimpleMenuRoot;
    Ref<SceneObject> levelPackNameLineObject;
    Ref<Text> levelPackNameText;
    Ref<Text> levelPackDescText;
    Ref<SceneObject> emptyLevelPackObject;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<SceneObject> stagePenaltyObject;
    Ref<Text> stagePenaltyText;

    /// True: only going on and the way to everything else, for a player who was called away.
    void ShowBattlePauseSimpleMenu(bool show);

    /// The perks that he has by now.
    void RefreshGrid();

    void OnClickBackButton();
    void OnClickHomeButton();
    void OnClickSimplePlayButton();
    void OnClickSimpleSettingButton() { ShowBattlePauseSimpleMenu(false); }
    /// Says what a perk does.
    void OnClickListItem(const LevelPackInfo& levelPackInfo);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void ShowOtherButtons(bool show);
    void StopFight();
    void FitCells(std::size_t perks) const;
    void RefreshStagePenalty();

    CachedItemHave<PauseCanvasListItem> _container;
    Ref<Animator> _prevAnimator;  // ran in real time
    float _prevTimeScale = 1;
    float _fullHeight = 0;
};
