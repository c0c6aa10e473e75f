#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

class Image;
class Text;
class TweenAnimation;
struct ActorTableData;
struct ChapterTableData;
struct EquipTableData;

/// What the end of a road is remembered for. It falls before the hero with all its weight, and the page says what it
/// does; whatever else the walk has brought is small beside it. A chest waits until the player opens it.
class ResultPrize final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> chestPrefab;  // with a lid that flies
    Ref<SceneObject> dustPrefab;   // where it lands
    Ref<SceneObject> burstPrefab;  // when it opens
    Ref<SceneObject> glowObject;   // where it will fall: seen as soon as the page is
    Ref<SceneObject> starObject;   // the thing alone, large
    Ref<Image> starImage;
    Ref<SceneObject> medalObject;  // behind the face of who joins
    Ref<Text> starText;
    Ref<TweenAnimation> fallTween;
    Ref<TweenAnimation> leapTween;  // out of the chest
    Ref<SceneObject> cardObject;
    Ref<Image> pictureImage;
    Ref<Image> frameImage;
    Ref<Text> nameText;
    Ref<Text> useText;
    Ref<SceneObject> gainRoot;  // a row of small things
    Ref<SceneObject> gainPrefab;
    Ref<SceneObject> alsoObject;  // tools beside who joins: they bear a name, and are no part of him
    Ref<SceneObject> openObject;  // lies over the page until the chest is open

    Ref<SceneObject> hurryObject;  ///< of the page: whoever touches it has seen enough

    /// One of them is the prize: who joins, else what lies in the chest, else the first tool.
    struct Content {
        const ActorTableData* whoJoins = nullptr;
        const ChapterTableData* chest = nullptr;
        std::vector<EquipDataPtr> tools;  ///< the best one first
        HeroGrowth growth;                ///< by all tools that he has found
    };
    /// What it holds is known now.
    Action opened;

    void Prepare(Content content) { _content = std::move(content); }
    /// Ends once all of it can be read.
    static Routine Present(Ref<ResultPrize> self);

    void OnClickOpen();

private:
    const EquipTableData* Tool() const;
    auto Pause(float seconds);
    void ShowStar();
    void OpenChest();
    std::string TellUse() const;
    void ShowCard();
    static void ShowGain(SceneObject& gain, const std::string& sprite, const std::string& words);
    void AddGain(const std::string& sprite, const std::string& words);
    void ShowTools();

    Content _content;
    Ref<SceneObject> _chest;
    bool _opened = false;
};
