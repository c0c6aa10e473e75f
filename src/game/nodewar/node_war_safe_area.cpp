/*
 * Lets the player choose a level with his feet. He starts in a circle around the origin, and the
 * side on which he leaves it decides: positive x takes the right level, anything else the left
 * one. OnStart draws the circle, works out both levels and asks for the boost sign; OnUpdate fades
 * in the level texts and watches for the crossing. `_outOfSafeArea` is set once, at the crossing,
 * and from then on the texts and lines fade until they are hidden.
 */
#include "game/nodewar/node_war_safe_area.h"

#include <cmath>

#include "data/nodewar_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/field/power_source.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/node_war_boost_info_canvas.h"
#include "game/nodewar/node_war_processor.h"
#include "game/run/player_indicator_canvas.h"
#include "game/run/swap_canvas.h"

namespace {

// Used for the drawn line and for the test of the crossing, so that he leaves where he sees the
// edge.
constexpr float kRadius = 3;
constexpr float kFadeSpeed = 3;

/// One frame's way to a target alpha, ever slower.
float Approach(float alpha, float target) {
    // At 60 frames a second a step covers a twentieth of what is left: 1, 0.95, 0.9025 and so on.
    // That alone would never arrive, so the last hundredth is skipped; UpdateInfoAlpha relies on
    // getting exactly 0.
    return std::fabs(target - alpha) < 0.01f ? target : Lerp(alpha, target, Time::delta() * kFadeSpeed);
}

/// What the element of the day brings.
std::string GetNodeWarBonusString() {
    const std::string& element = PowerSource::Index2SmallName(PlayerData::instance().nodeWarBonusPowerSource);
    // The rate is a fraction, so a BonusAddRate of 1 reads as 100.
    return GetString("BonusUIName_One", GetString(element), int(std::lround(100 * NodeWarProcessor::BonusAddRate)));
}

void ShowLevel(const Ref<Text>& level, const Ref<Text>& challenge, int number, bool isNew) {
    level->text = FormatText("LEVEL {0}", {number});
    std::string words = GetString(isNew ? "GameUI_NodeWarChallenge" : "GameUI_NodeWarRepeat");
    const NodeWarTableData* row = TableDataManager::instance().FindNodeWarTableData(number);
    // The prize is named only for a level that exists and has not been cleared: with 4 cleared,
    // level 5 shows it and level 4 does not.
    if (row && number > PlayerData::instance().nodeWarClearLevel)
        (words += '\n') += GetString("GameUI_NodeWarFirstPrize", row->firstRewardDiamond);
    SetLocalizedText(challenge, words);
    level->object().SetActive(true);
}

}  // namespace

void NodeWarSafeArea::Describe(Fields& fields) {
    using N = NodeWarSafeArea;
    fields.Add<&N::worldCanvas, &N::safeAreaLineRenderer, &N::splitLineRendererObject, &N::safeAreaInfoText,
               &N::levelTextCanvasGroup, &N::centerLevelText, &N::centerChallengeText, &N::leftLevelText,
               &N::leftChallengeText, &N::rightLevelText, &N::rightChallengeText, &N::alreadyClearedTextObject,
               &N::boostSignObject>();
}

void NodeWarSafeArea::OnStart() {
    DrawCircle();
    SetLocalizedText(safeAreaInfoText, GetString("GameUI_StartOutOfLine") + "\n" + GetNodeWarBonusString());
    ShowLevels();
    _lineTint.Collect(safeAreaLineRenderer->object());
    _lineTint.Collect(*splitLineRendererObject);
    levelTextCanvasGroup->alpha = 0;
    // The texts start invisible, and UpdateLevelText holds them back until this has run out.
    _levelTextDelayTime = 1.5f;
    PlayerIndicatorCanvas::Show(true, BattleInstanceManager::instance().playerActor->object());
    ShowBoostOffer();
}

void NodeWarSafeArea::DrawCircle() {
    constexpr int kSegments = 80;
    // The points are relative to the object, while the crossing is measured from the world origin.
    // The object must therefore stand there for the two to match.
    safeAreaLineRenderer->worldSpace = false;
    // Runs to 80 inclusive, which makes 81 points; the last falls on the first and closes the
    // circle.
    for (int i = 0; i <= kSegments; ++i) {
        const float angle = float(i) / kSegments * 2 * kPi;
        safeAreaLineRenderer->SetPoint(i, Vec3(std::cos(angle), 0, std::sin(angle)) * kRadius);
    }
}

/// Before the first victory, and at the highest level, there is nothing to choose.
void NodeWarSafeArea::ShowLevels() {
    const PlayerData& player = PlayerData::instance();
    const int current = player.nodeWarCurrentLevel;
    const int highest = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxNodeWarLevel");
    // With a highest level of 10, current level 4 gives 4 on the left and 5 on the right. Current
    // level 0 gives 1 on both sides, and 10 gives 10 on both.
    const bool split = current > 0 && current < highest;
    _leftLevel = std::max(current, 1);
    // Without a split both sides hold the same level, so the crossing needs no special case.
    _rightLevel = split ? current + 1 : _leftLevel;
    // All are switched off first; ShowLevel brings back the one or two that are needed.
    for (const Ref<Text>& text : {centerLevelText, leftLevelText, rightLevelText}) text->object().SetActive(false);
    splitLineRendererObject->SetActive(split);
    // The next level can have been cleared already, since the current level can be lowered after a
    // failure: cleared 5, current 4, and 5 is on the right again.
    alreadyClearedTextObject->SetActive(split && player.nodeWarClearLevel >= _rightLevel);
    if (!split) return ShowLevel(centerLevelText, centerChallengeText, _leftLevel, current == 0);
    ShowLevel(leftLevelText, leftChallengeText, _leftLevel, false);
    ShowLevel(rightLevelText, rightChallengeText, _rightLevel, true);
}

void NodeWarSafeArea::ShowBoostOffer() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "NodeWarBoostIndicator", Bind([this](const Ref<SceneObject>& prefab) {
            // The prefab may arrive late. If he has left the circle by then, the sign would turn
            // up in the middle of the fight with nothing left to take it away.
            if (!activeAndEnabled() || _outOfSafeArea) return;
            _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(prefab, boostSignObject);
        }));
}

void NodeWarSafeArea::OnUpdate() {
    UpdateLevelText();
    UpdateSafeLineArea();
    UpdateInfoAlpha();
}

void NodeWarSafeArea::UpdateLevelText() {
    if (_levelTextDelayTime > 0) _levelTextDelayTime -= Time::delta();
    // The same value brings the texts in after the delay and takes them out after the crossing.
    const bool shown = !_outOfSafeArea && _levelTextDelayTime <= 0;
    levelTextCanvasGroup->alpha = Approach(levelTextCanvasGroup->alpha, shown ? 1 : 0);
}

void NodeWarSafeArea::UpdateSafeLineArea() {
    const Vec3 player = BattleInstanceManager::instance().playerActor->transform().position();
    // Squares are compared, so the limit is 9 and no root is needed. The flag lets what follows
    // happen only once.
    if (_outOfSafeArea || SquaredLength(player) < kRadius * kRadius) return;
    _outOfSafeArea = true;
    // He may walk with one thumb and open something with the other.
    if (SwapCanvas::IsShown()) SwapCanvas::instance().object().SetActive(false);
    if (NodeWarBoostInfoCanvas::IsShown()) NodeWarBoostInfoCanvas::instance().object().SetActive(false);
    PlayerIndicatorCanvas::Show(false);
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    _objectIndicatorCanvas = nullptr;
    boostSignObject->SetActive(false);
    safeAreaInfoText->object().SetActive(false);
    // At (-2, 0, 2.5) the square is 10.25, so he is out, and x below 0 means the left level.
    // Exactly 0 counts as left too.
    BattleManager::instance().OnSelectedNodeWarLevel(player.x > 0 ? _rightLevel : _leftLevel);
}

void NodeWarSafeArea::UpdateInfoAlpha() {
    // Nothing fades before the crossing. Once the alpha is 0 the lines are hidden, and later
    // frames end here.
    if (!_outOfSafeArea || _infoAlpha == 0) return;
    _infoAlpha = Approach(_infoAlpha, 0);
    _lineTint.SetAlpha(_infoAlpha);
    if (_infoAlpha == 0) Hide();
}

void NodeWarSafeArea::Hide() {
    worldCanvas->SetActive(false);
    safeAreaLineRenderer->object().SetActive(false);
    splitLineRendererObject->SetActive(false);
}
