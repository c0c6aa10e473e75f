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

    Ref<Rect> picture, words, foot;
    Ref<Text> nameText;
    Ref<Text> descriptionText;
    Ref<Image> iconImage;
    Ref<Gradient> gradient;
    Ref<SceneObject> raysObject;                   // behind what changes how he strikes
    std::vector<Ref<Image>> signs;                 // below the picture: what it is good for, one to three of them
    Ref<Text> signText;                            // and that in a word
    Ref<Text> partnerText;                         // at the foot: what it does with one that he has
    std::vector<Ref<SceneObject>> coloredObjects;  // what marks special ones
    Ref<SceneObject> newObject;                    // of those that the chapter brings
    Ref<SceneObject> betterObject;                 // of those that he has

    /// For a character who has so many steps of it.
    void SetInfo(const LevelPackTableData& levelPackTableData, int have);
    /// Side by side, the picture above the words and its gain; in a wide window the words stand beside both.
    void Place(int index, bool isSpread);
    void OnClickButton();

private:
    void ShowSigns(const LevelPackTableData& row, int have);

    std::string _id;
};
