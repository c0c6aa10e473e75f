#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Gradient;
class Image;
class Text;
struct LevelPackTableData;

/// The card of one level pack: what it is called, what it does, how often it is taken.
class LevelUpIndicatorButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> descriptionText;
    Ref<Image> iconImage;
    Ref<Gradient> gradient;
    Ref<Text> levelText;
    Ref<Text> partnerText;                 // one that he has and it goes with
    std::vector<Ref<Image>> levelPipList;  // one for each time that it can be taken
    Ref<SceneObject> coloredObject;        // the mark of special ones
    Ref<SceneObject> newObject;            // of those that the chapter brings

    /// `level` is how often the character has it then.
    void SetInfo(const LevelPackTableData& levelPackTableData, int level);
    void OnClickButton();

    void OnEnabled() override;

private:
    void ShowLevel(int level, int max);

    std::string _id;
    double _shownTime = 0;
};
