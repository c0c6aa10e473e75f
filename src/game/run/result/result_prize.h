#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"

class Image;
class Text;
class TweenAnimation;
struct ActorTableData;
struct ChapterTableData;
struct EquipTableData;

/// What the end of a road is remembered for. It falls before the hero with all its weight, and the page says what it
/// does. A chest opens as soon as it lies there. Other tools that he has found are put to use without a word.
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
    Ref<TweenAnimation> fallTween;
    Ref<TweenAnimation> leapTween;  // out of the chest
    Ref<SceneObject> cardObject;
    Ref<Image> pictureImage;
    Ref<Image> frameImage;
    Ref<Text> nameText;
    Ref<Text> useText;
    Ref<SceneObject> gainRoot;  // a row of small things
    Ref<SceneObject> gainPrefab;

    Ref<SceneObject> hurryObject;  ///< of the page: whoever touches it has seen enough of what it shows

    struct Content {
        const ActorTableData* whoJoins = nullptr;  ///< the prize, if there is somebody
        const ChapterTableData* chest = nullptr;
        int pearls = 0;                           ///< in it, where nothing else has to be read
        const EquipTableData* tool = nullptr;     ///< else the prize; none where it is Pearls
        const EquipTableData* carried = nullptr;  ///< from now on, if that changes
    };
    /// What it holds is known now.
    Action opened;

    void Prepare(const Content& content) { _content = content; }
    /// Ends once all of it can be read.
    static Routine Present(Ref<ResultPrize> self);

private:
    void ShowStar();
    void OpenChest();
    std::string TellUse() const;
    void ShowCard();

    Content _content;
    Ref<SceneObject> _chest;
};
