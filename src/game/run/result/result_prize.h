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
/// does. Before it comes each tool that he has never had, in the same way. A chest waits until the player opens it.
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
    Ref<SceneObject> openObject;  // lies over the page until the chest is open

    Ref<SceneObject> hurryObject;  ///< of the page: whoever touches it has seen enough of what it shows

    /// One of them is the prize: who joins, else what lies in the chest, else the first tool.
    struct Content {
        const ActorTableData* whoJoins = nullptr;
        const ChapterTableData* chest = nullptr;
        std::vector<EquipDataPtr> tools;  ///< the best one first
        std::vector<const EquipTableData*> newTools;
        HeroGrowth growth;  ///< by all tools that he has found
    };
    /// What it holds is known now.
    Action opened;

    void Prepare(Content content) { _content = std::move(content); }
    /// Ends once all of it can be read.
    static Routine Present(Ref<ResultPrize> self);

    void OnClickOpen();

private:
    /// Pearls, if it is neither.
    struct Gift {
        const ActorTableData* hero = nullptr;
        const EquipTableData* tool = nullptr;
    };
    Gift Prize() const;
    auto Pause(float seconds);
    static Routine Give(Ref<ResultPrize> self, Gift gift);
    void ShowStar(const Gift& gift);
    void OpenChest();
    std::string TellUse(const Gift& gift) const;
    void ShowCard(const Gift& gift);
    void AddGain(const std::string& sprite, const std::string& words);
    void ShowGains();

    Content _content;
    Ref<SceneObject> _chest;
    bool _opened = false;
};
