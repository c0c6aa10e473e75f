#include "game/battle/field/indicator_canvases.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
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
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"

void DescriptionObjectIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    using D = DescriptionObjectIndicatorCanvas;
    fields.Add<&D::contextText>();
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

/// It can be touched wherever its words are.
void DescriptionObjectIndicatorCanvas::OnLateUpdate() {
    ObjectIndicatorCanvas::OnLateUpdate();
    if (!plate) return;
    BoxCollider& area = plate->Need<BoxCollider>();
    const Vec3 size(plate->Need<Rect>().size(), area.size().z);
    if (area.size() != size) area.SetSize(size);
}

void MultipleLineIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&MultipleLineIndicatorCanvas::contextText>();
}

void BossDescriptionObjectIndicatorCanvas::Describe(Fields& fields) {
    using B = BossDescriptionObjectIndicatorCanvas;
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&B::bossNameText, &B::trickText, &B::infoRootObject, &B::imageRootTransform>();
}

void BossDescriptionObjectIndicatorCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    _shownAt = Time::now();
    RefreshBossInfo();
}

void BossDescriptionObjectIndicatorCanvas::OnDisabled() {
    s_shownFor += Time::now() - _shownAt;
    infoRootObject->SetActive(false);
}

namespace {

template <class Use>
void LoadPictureOf(const MapTableData& map, const Use& use) {
    const std::string address = "Indicator_" + map.bossName;
    AddressableAssetLoadManager::GetAddressableGameObject(address, use);
}

}  // namespace

double BossDescriptionObjectIndicatorCanvas::s_shownFor = 0;

bool BossDescriptionObjectIndicatorCanvas::WasRead() {
    constexpr double kTwoLines = 1.2;
    return s_shownFor >= kTwoLines;
}

void BossDescriptionObjectIndicatorCanvas::PreparePicture() {
    s_shownFor = 0;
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
    return hero && hero->powerLevel < level ? GetString("GameUI_LevelAdvised", level) : "";
}

/// On a road what to do against him. On Open Water how far one is from beating him, and what for: what to do comes with
/// him.
std::string TellOf(const MapTableData& boss) {
    if (!StageManager::IsOnOpenWater()) return GetString(boss.descriptionId);
    const int lamp = StageManager::instance().NextStage();
    const std::string advice = TellIfTooWeak(lamp);
    return (advice.empty() ? "" : advice + "\n") + "<b>" + OpenWater::TellSpoils(lamp) + "</b>";
}

}  // namespace

void BossDescriptionObjectIndicatorCanvas::RefreshBossInfo() {
    if (_cachedImageObject) _cachedImageObject->SetActive(false);
    _cachedImageObject = nullptr;
    const MapTableData* map = StageManager::instance().nextBossMapTableData();
    if (!map) return;
    LoadPictureOf(*map, Bind([this](const Ref<SceneObject>& prefab) {
        if (!activeAndEnabled()) return;
        _cachedImageObject = UIInstanceManager::instance().GetCachedObject(prefab, imageRootTransform);
        infoRootObject->SetActive(true);
    }));
    SetLocalizedText(bossNameText, GetString(map->nameId));
    SetLocalizedText(trickText, TellOf(*map));
}
