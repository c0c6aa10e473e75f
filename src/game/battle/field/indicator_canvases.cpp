/*
 * Places and fills three kinds of callout on top of what ObjectIndicatorCanvas does for them. The
 * one with a description is placed anew in each late update, beside the corner button if it
 * explains that. The one with several lines looks for its place once after being switched on, so
 * that it does not cover a large foe. The one for the boss asks for a picture and shows its
 * information when that arrives; PreparePicture can ask for it earlier. Screen positions here are
 * in pixels with y going up, and lengths in canvas units are scaled before they are compared with
 * them.
 */
#include "game/battle/field/indicator_canvases.h"

#include <algorithm>
#include <utility>

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/callout_canvas.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"

void DescriptionObjectIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    using D = DescriptionObjectIndicatorCanvas;
    fields.Add<&D::contextText>();
    // A callout may lack these: without a plate, SetCalling and OnLateUpdate leave its looks and
    // place alone.
    fields.AddOptional<&D::plate, &D::callingSurface, &D::waitingSurface>();
}

/// Small letters are read best dark on gold and white on blue.
void DescriptionObjectIndicatorCanvas::SetCalling(bool isCalling) const {
    constexpr Color kDark = Color::Hex(0x43190A);
    constexpr float kBold = 1, kOutline = 4;
    if (!plate) return;
    plate->surface = isCalling ? callingSurface : waitingSurface;
    contextText->color = isCalling ? kDark : Color();
    contextText->outlineColor = kDark;
    contextText->outline = isCalling ? kBold : kOutline;
}

namespace {

/// Before everything else there, no higher than the button, and between it and the edge of the picture.
void StandBeside(const Area& button, Transform& box, const Rect& plate) {
    constexpr float kNear = 4, kMargin = 12;  // metres, units
    const Camera& camera = *Camera::main();
    // Pixels per canvas unit, and the pixels left of the button once the margin is taken off.
    const float unit = float(Screen::size().x) / Canvas::kWidth, room = button.min.x - kMargin * unit;
    const auto placeAt = [&](const Vec2& pixel) {
        const Ray ray = camera.ScreenPointToRay(pixel);
        return ray.origin + ray.direction * kNear;
    };
    box.SetPosition(placeAt(button.center()));
    // Last frame's scale must go before the width is measured, or the new scale would be worked
    // out from an already shrunken box.
    box.SetLocalScale(Vec3(1));
    const auto pixel = [&](float x) { return camera.WorldToScreenPoint(box.TransformPoint({x, 0, 0})).x; };
    const float width = pixel(plate.width()) - pixel(0);
    // The smallest of three widths wins. With a unit of 2, a plate of 300 by 100, and a button 180
    // pixels high that starts at x 1700, they are 600, 1676 and 540. So the box becomes 540 pixels
    // wide, and its centre goes to 1700 - 270 = 1430, which makes it end where the button begins.
    const float scale =
        std::min({unit * plate.width(), room, button.size().y * plate.width() / plate.height()}) / width;
    box.SetLocalScale(Vec3(scale));
    box.SetPosition(placeAt({button.min.x - width * scale / 2, button.center().y}));
}

}  // namespace

/// Beside its button it leaves the harbour free, unless cards lie in that place. Where another button stands, it waits.
/// It can be touched wherever they are.
void DescriptionObjectIndicatorCanvas::OnLateUpdate() {
    ObjectIndicatorCanvas::OnLateUpdate();
    if (!plate) return;
    // The place counts as taken once takenBelow reaches past the middle of the button. An empty
    // takenInCorner means that no button is shown.
    const bool isPlaceTaken = takenBelow > takenInCorner.center().y;
    const bool isButtonShown = takenInCorner != Area();
    hasWordsInCorner = explainsButton && isButtonShown && !isPlaceTaken && Camera::main();
    if (hasWordsInCorner)
        StandBeside(takenInCorner, contentGroupRectTransform->transform(), plate->Need<Rect>());
    else if (explainsButton)
        StandThereAtOnce();
    // Asked after StandBeside, because the answer depends on where the plate is now. A callout
    // that explains no button is not hidden by this.
    const bool isCovered = hasWordsInCorner && CalloutCanvas::IsAnyOver(plate->Need<Rect>());
    plate->object().SetActive((!explainsButton || isButtonShown) && !isCovered);
    BoxCollider& area = plate->Need<BoxCollider>();
    area.SetEnabled(Need<Canvas>().enabled());  // what is not seen hides nothing from his finger
    // The touch area follows the width and height of the plate and keeps its own depth.
    const Vec3 size(plate->Need<Rect>().size(), area.size().z);
    if (area.size() != size) area.SetSize(size);
}

void MultipleLineIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&MultipleLineIndicatorCanvas::contextText>();
}

void MultipleLineIndicatorCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    _isPlaced = false;
}

void MultipleLineIndicatorCanvas::OnLateUpdate() {
    ObjectIndicatorCanvas::OnLateUpdate();
    // Runs in the first late update after each switch-on, then the place stays. Foes who move
    // later do not shift it; HidesSomebody tells whether one has come behind.
    if (!std::exchange(_isPlaced, true)) FindPlace();
}

bool MultipleLineIndicatorCanvas::HidesSomebody() const {
    if (!Camera::main()) return false;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Rect& plate = *Rect::Around(*contextText->object().parent());
    const Vec2 middle(plate.transform().position());
    const Vec2 half =
        Vec2(plate.width(), plate.height()) / 2.f * contextText->object().GetInParents<Canvas>()->scaleFactor();
    // Compares the feet's x with the width of the plate, and the span from feet to head with its
    // height. With the middle at y 900 and half a height of 100, a figure from 700 to 850 is
    // behind it, and one from 700 to 790 is not.
    const auto isBehind = [&](const Actor& actor) {
        const FigureOnScreen figure(actor);
        return std::fabs(figure.feet.x - middle.x) < half.x && figure.feet.y < middle.y + half.y &&
               figure.head.y > middle.y - half.y;
    };
    return (battle.playerActor && isBehind(*battle.playerActor)) ||
           std::ranges::any_of(battle.GetLiveMonsterList(), [&](const Ref<MonsterActor>& monster) {
               // Small monsters, and those without an AI, do not count; the hero does at any size.
               return monster && monster->monsterAI && monster->monsterAI->isLarge() && isBehind(*monster);
           });
}

/// "Take the portal to the big foe" covered that foe.
void MultipleLineIndicatorCanvas::FindPlace() {
    constexpr float kAir = 16, kLowest = 0.6f;  // units; of the picture: below there is the hero
    const Rect& plate = *Rect::Around(*contextText->object().parent());
    Transform& place = plate.transform();
    if (!_usualPlace) _usualPlace = place.localPosition();
    // Starts from the remembered place, or each showing would begin where the last one was pushed
    // to.
    place.SetLocalPosition(*_usualPlace);
    if (!Camera::main()) return;
    const float unit = contextText->object().GetInParents<Canvas>()->scaleFactor();
    // Half the plate plus some air, in pixels: at a height of 100 units and a scale of 1.5 it is
    // (50 + 16) * 1.5 = 99.
    const float half = (plate.height() / 2 + kAir) * unit;
    const Vec3 usual = place.position();
    float y = usual.y;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->monsterAI || !monster->monsterAI->isLarge()) continue;
        const FigureOnScreen foe(*monster);
        // With the usual y at 980 and half at 99, a foe from 850 to 1200 overlaps, so y becomes
        // 751. Of several such foes the one with the lowest feet decides.
        if (foe.feet.y < usual.y + half && foe.head.y > usual.y - half) y = std::min(y, foe.feet.y - half);
    }
    // On a picture 1080 high the limit is 648: a y of 751 is taken, but feet at 740 would give
    // 641, and then the plate stays at its usual place.
    if (y > kLowest * float(Screen::size().y)) place.SetPosition({usual.x, y, usual.z});
}

void BossDescriptionObjectIndicatorCanvas::Describe(Fields& fields) {
    using B = BossDescriptionObjectIndicatorCanvas;
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&B::bossNameText, &B::prizeText, &B::infoRootObject, &B::imageRootTransform>();
}

void BossDescriptionObjectIndicatorCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    RefreshBossInfo();
}

void BossDescriptionObjectIndicatorCanvas::OnDisabled() {
    // The next showing begins without the information, until RefreshBossInfo has the picture for
    // it.
    infoRootObject->SetActive(false);
}

namespace {

// Preparing and showing both go through here, so they ask for the same address.
template <class Use>
void LoadPictureOf(const MapTableData& map, const Use& use) {
    const std::string address = "Indicator_" + map.bossName;
    AddressableAssetLoadManager::GetAddressableGameObject(address, use);
}

}  // namespace

void BossDescriptionObjectIndicatorCanvas::PreparePicture() {
    const MapTableData* map = StageManager::instance().nextBossMapTableData();
    if (!map) return;
    LoadPictureOf(*map, [](const Ref<SceneObject>& prefab) {
        const Image* picture = prefab->Get<Image>();
        if (picture && picture->sprite) picture->sprite->IsThere();  // asks for it
    });
}

namespace {

/// On Open Water the level with which the boss of that lamp is mostly beaten; empty for whoever has it.
std::string TellIfTooWeak(int lamp) {
    const Ref<PlayerActor>& walker = BattleInstanceManager::instance().playerActor;
    const CharacterDataPtr hero = walker ? PlayerData::instance().GetCharacterData(walker->actorId) : nullptr;
    const int level = OpenWater::LevelToWin(lamp);
    // A hero at the advised level gets no advice, nor is there any while the walker or his data
    // are absent.
    return hero && hero->powerLevel < level ? GetString("GameUI_LevelAdvised", level) : "";
}

/// How far one is from beating him, and what for.
std::string TellPrize() {
    const int lamp = StageManager::instance().NextStage();
    const std::string advice = TellIfTooWeak(lamp);
    return (advice.empty() ? "" : advice + "\n") + "<b>" + OpenWater::TellSpoils(lamp) + "</b>";
}

}  // namespace

void BossDescriptionObjectIndicatorCanvas::RefreshBossInfo() {
    // Hidden before anything is loaded, so the former boss is not seen while the new picture is on
    // its way, or when there is no next boss.
    if (_cachedImageObject) _cachedImageObject->SetActive(false);
    _cachedImageObject = nullptr;
    const MapTableData* map = StageManager::instance().nextBossMapTableData();
    if (!map) return;
    LoadPictureOf(*map, Bind([this](const Ref<SceneObject>& prefab) {
        // The picture may arrive after the callout has been switched off; then nothing is shown.
        if (!activeAndEnabled()) return;
        _cachedImageObject = UIInstanceManager::instance().GetCachedObject(prefab, imageRootTransform);
        infoRootObject->SetActive(true);
    }));
    SetLocalizedText(bossNameText, GetString(map->nameId));
    prizeText->object().SetActive(StageManager::IsOnOpenWater());
    if (StageManager::IsOnOpenWater()) SetLocalizedText(prizeText, TellPrize());
}
