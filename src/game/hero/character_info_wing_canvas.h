#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/hero/character_info_page.h"

class PriceButton;
class Switch;
class Text;

/// The page on which a character gets its wings: a look, and powers that are drawn anew for diamonds.
class CharacterInfoWingCanvas final : public SceneInstance<CharacterInfoWingCanvas, CharacterInfoPage> {
public:
    enum eStatsType { AttackSpeed, CriticalRate, CriticalDamage, SpGain, Amount };
    /// What is drawn anew.
    enum eChangeType { LookAndOptions, Look, Options };

    static void Describe(Fields& fields);

    Ref<SceneObject> wingOptionTextTransform;
    Ref<SceneObject> noWingGroupObject;
    Ref<SceneObject> wingStatusGroupObject;
    // By eStatsType.
    std::vector<Ref<SceneObject>> statsGroupObjectList;
    std::vector<Ref<Text>> statsValueTextList;
    Ref<SceneObject> switchGroupObject;
    Ref<Switch> hideSwitch;
    Ref<Text> changeWingText;
    // By eChangeType.
    std::vector<Ref<SceneObject>> changeTextTransformList;
    std::vector<Ref<PriceButton>> priceButtonList;
    Ref<SceneObject> effectPrefab;

    static int GetPrice(eChangeType changeType);
    void RefreshInfo() override;
    void OnClickChangeButton(int changeType);
    void OnClickChangeTextButton(int changeType);
    void OnClickWingOptionTextButton();
    void OnClickStatsTextButton(int statsType);
    void OnSwitchOnHide() { HideWing(true); }
    void OnSwitchOffHide() { HideWing(false); }

private:
    void RefreshStats();
    void RequestChangeWing(eChangeType changeType);
    Routine ChangeWingProcess(eChangeType changeType);
    void HideWing(bool hide);
    static std::string GetGradeValueText(int wingType);

    bool _hideState = false;  // as the back end was told last
};
