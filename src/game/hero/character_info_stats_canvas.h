#pragma once
#include <array>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/hero/character_info_page.h"

class ButtonFace;
class Rect;
class Text;

/// The page on which the points of a mastery are spent. They are placed first, and then settled together.
class CharacterInfoStatsCanvas final : public SceneInstance<CharacterInfoStatsCanvas, CharacterInfoPage> {
public:
    enum eStatsType { Str, Dex, Int, Vit, Amount };

    static void Describe(Fields& fields);

    Ref<ButtonFace> resetButton;
    Ref<SceneObject> remainPointTextTransform;
    Ref<Text> remainPointNameText;
    Ref<Text> remainPointValueText;
    // By eStatsType.
    std::vector<Ref<SceneObject>> statsTextTransformList;
    std::vector<Ref<Text>> statsValueTextList;
    std::vector<Ref<Text>> statsGainTextList;  ///< what one more point does, or those that are placed
    std::vector<Ref<ButtonFace>> plusButtonList;
    std::vector<Ref<SceneObject>> minusButtonList;  ///< takes back what is only placed
    Color textGreenColor;                           ///< of a value with points that are not settled yet
    Ref<ButtonFace> applyButton;
    Ref<Rect> applyNameRect;
    Ref<Text> applyGainText;  ///< what all that are placed make of him

    void RefreshInfo() override;
    /// All that are left, as he has spent the others. Whoever wants it otherwise moves them.
    void PlaceAll();
    void OnClickStatsPlusButton(int index);
    void OnClickStatsMinusButton(int index);
    void OnClickApplyButton();
    void OnClickResetButton();
    void OnClickStatsDetailButton(int index);
    void OnClickLeftPointButton();

private:
    void ForgetPlaced();
    void ShowPoints();
    void ShowLeft(int left);
    CharacterData GrownBy(const std::array<int, Amount>& add) const;
    bool HasChanged() const { return _listAddStatPoint != std::array<int, Amount>{}; }
    void OnRecvApplyStatPoint(bool reset);

    std::array<int, Amount> _listAddStatPoint{};  // placed, not settled
    std::array<int, Amount> _suggested{};         // placed so before he has changed anything
    bool _isLed = false;                          // to points that were placed for him
};
