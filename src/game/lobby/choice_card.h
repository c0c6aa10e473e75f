#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/currency_data.h"

class Image;
class Rect;
class Text;

/// One of the things between which one chooses on the Landing: what it is, and how one then fights.
class ChoiceCard final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> face;
    Ref<Image> picture;
    Ref<Text> nameText;
    Ref<Text> useText;
    Ref<SceneObject> pearlObject;  ///< on what takes Pearls: nobody should spend them in passing
    Ref<SceneObject> firstObject;  ///< on what helps more than the road
    Ref<SceneObject> priceObject;
    Ref<Image> priceIcon;
    Ref<Text> priceText;

    struct Choice {
        std::string picture;  ///< address
        std::string name;
        std::string use;  ///< one line, or up to three
        int price = 0;
        CurrencyData::eCurrencyType currency = CurrencyData::Gold;
        bool isFirst = false;  ///< before all else
    };
    /// Where there is no other one it lies flat and wide, so that more of the Landing stays free.
    void Show(const Choice& choice, bool isAlone);
    /// As high as the one beside it.
    void GrowTo(float height);

private:
    float CountLines(const std::string& use, float width, bool isAlone) const;
};
