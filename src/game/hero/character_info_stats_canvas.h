#pragma once
#include <array>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/hero/character_info_page.h"

class ButtonFace;
class Text;

/// The page on which the points of a mastery are spent. They are placed first, and then settled together.
class CharacterInfoStatsCanvas final : public SceneInstance<CharacterInfoStatsCanvas, CharacterInfoPage> {
public:
    enum eStatsType { Str, Dex, Int, Vit, Amount };

    static void Describe(Fields& fields);

    Ref<ButtonFace> resetButton;
    Ref<SceneObject> remainPointTextTransform;
    Ref<Text> remainPointValueText;
    // By eStatsType.
    std::vector<Ref<SceneObject>> statsTextTransformList;
    std::vector<Ref<Text>> statsValueTextList;
    std::vector<Ref<Text>> statsGainTextList;  ///< what one more point does
    std::vector<Ref<ButtonFace>> plusButtonList;
    Color textGreenColor;  ///< of a value with points that are not settled yet
    Ref<ButtonFace> applyButton;

    void RefreshInfo() override;
    void OnClickStatsPlusButton(int index);
    void OnClickApplyButton();
    void OnClickResetButton();
    void OnClickStatsDetailButton(int index);
    void OnClickLeftPointButton();

private:
    void ShowRemainPoint();
    void ShowGains();
    int GetPlacedPoint(int index) const;
    int GetShownPoint(int index) const;
    bool HasChanged() const { return _listAddStatPoint != std::array<int, Amount>{}; }
    void OnRecvApplyStatPoint(bool reset);

    std::array<int, Amount> _listAddStatPoint{};  // placed, not settled
    int _remainStatPoint = 0;
};
