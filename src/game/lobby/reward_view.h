#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Image;
class Text;

struct CurrencyReward;

/// "400 Gold, 20 Pearls"
std::string TellReward(const CurrencyReward& reward);

/// What a letter or a gift brings: a sum of money, an equipment box or a tool.
class RewardView final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> goldIconObject;
    Ref<SceneObject> diaIconObject;
    Ref<SceneObject> energyIconObject;
    Ref<SceneObject> returnScrollIconObject;
    Ref<SceneObject> equipBoxObject;
    Ref<Image> equipIconImage;
    Ref<Text> countText;
    Ref<Text> nameText;
    // The grade of the box.
    Ref<SceneObject> addObject;
    Ref<Text> addText;
    Ref<SceneObject> lightObject;  ///< the ground of the best tools

    /// Any other code than those of gold, diamonds and energy is a return scroll.
    void ShowCurrency(const std::string& code, int count);
    void ShowEquipBox(const std::string& grade);
    /// False when there is no such tool.
    bool ShowEquip(const std::string& equipId);

private:
    void ShowOnly(const Ref<SceneObject>& picture);

    std::string _iconAddress;
};
