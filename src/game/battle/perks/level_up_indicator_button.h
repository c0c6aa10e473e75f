#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Gradient;
class Image;
class Rect;
class Text;
struct LevelPackTableData;

/// The card of one level pack: what it is called, what it does, how often it is taken.
class LevelUpIndicatorButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> words;
    Ref<Text> nameText;
    Ref<Text> descriptionText;
    Ref<Image> iconImage;
    Ref<Gradient> gradient;
    Ref<Text> partnerText;                         // one that he has and it goes with
    std::vector<Ref<Image>> levelPipList;          // one for each time that it can be taken
    std::vector<Ref<SceneObject>> coloredObjects;  // what marks special ones
    Ref<SceneObject> newObject;                    // of those that the chapter brings
    Ref<SceneObject> betterObject;                 // of those that he has

    /// `level` is how often the character has it then.
    void SetInfo(const LevelPackTableData& levelPackTableData, int level);
    /// The cards lie below each other, the first on top; in a window with room for it they stand side by side.
    void Place(int index, bool isSpread);
    void OnClickButton();

    void OnEnabled() override;

private:
    void ShowLevel(int level, int max);
    void ShareLines();

    std::string _id;
    bool _isSpread = false;
    double _shownTime = 0;
};
