/*
 * Runs one drop from its jump until the player has it. Initialize resets the reused object and
 * starts the first jump; OnUpdate drives the jump and, after landing and the delay, the name, the
 * pull and the distance check that ends in GetDropObject. Drops with
 * getAfterAllDropAnimationInStage wait for two signals from DropManager, OnAfterBattle and then
 * OnAfterAllDropAnimation. The flags shared by these steps are set back only in Initialize, so a
 * new flag has to be reset there too.
 */
#include "game/drops/drop_object.h"

#include "engine/core/game_time.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/stay_readable.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_object_group.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"
#include "game/looks/disable_particle_emission.h"

namespace {

int LootEffectOfCharacter(const std::string& actorId) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // The index into the loot effects is twice the grade, so grade 1 uses entry 2. An unknown
    // character, or a grade outside this range, gives -1 for no glow.
    return row && row->grade >= Actor::Normal && row->grade <= Actor::Legendary ? 2 * row->grade : -1;
}

/// The last boss has left it, and no new hero is the news: the page of the victory asks whether he takes it.
bool IsPrizeToTake(const EquipTableData& row) {
    const StageManager& stage = StageManager::instance();
    const ActorTableData* newcomer = TableDataManager::instance().FindActorJoiningAt(stage.playChapter + 1);
    // A newcomer stands in the way only while the account does not have him yet.
    return !row.joinsInWith.empty() && DropManager::IsFirstPrize() && stage.playStage == stage.GetCurrentMaxStage() &&
           (!newcomer || PlayerData::instance().ContainsActor(newcomer->actorId));
}

/// From then on he holds it, or may choose to. All others help from their stands, and he sees nothing of them.
bool IsForHisHand(const EquipTableData& row) {
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row.equipType);
    // An equal value is not better: with 50 worn, a tool whose min is 50 ends here, and one with
    // 51 goes on.
    if (worn && row.min <= worn->mainStatusValue) return false;
    const EquipTableData* carried = WornTools::FindCarried();
    // It takes the place of the carried tool when there is none, when type and joinsInWith are
    // both the same, or when only the new one has a joinsInWith.
    const bool takesItsPlace = !carried ||
                               (carried->equipType == row.equipType && carried->joinsInWith == row.joinsInWith) ||
                               (carried->joinsInWith.empty() && !row.joinsInWith.empty());
    return takesItsPlace || IsPrizeToTake(row);
}

/// "Boathook" alone could be a weapon, a part or money. Boxes say it themselves.
std::string TellWhatItIs(const EquipTableData& row) {
    return GetString(IsForHisHand(row) ? "GameUI_FoundBetterTool" : "GameUI_FoundTool");
}

}  // namespace

void DropObject::Describe(Fields& fields) {
    DropObjectBase::Describe(fields);
    fields.Add<&DropObject::getAfterAllDropAnimationInStage, &DropObject::getDelay, &DropObject::useLootEffect,
               &DropObject::useIncreaseSearchRange, &DropObject::searchRangeAddSpeed>();
    fields.AddOptional<&DropObject::nameText, &DropObject::faceImage, &DropObject::glow, &DropObject::shade>();
}

void DropObject::OnCreated() {
    // Tools, names and coins are moved and scaled during use. These values from the prefab are
    // what later uses start from, so they are read once, before anything has moved.
    _defaultRotateTransformPositionY = rotateTransform->transform.localPosition().y;
    if (!nameCanvasRectTransform) return;
    _defaultNamePosition = nameCanvasRectTransform->transform.localPosition();
    _defaultNameScale = nameCanvasRectTransform->transform.localScale();
}

// Makes a reused object as good as new. Kind and values are stored first, since the steps below
// choose text, model, size and colour by them.
void DropObject::Initialize(const DropProcessor::DropObjectInfo& info, bool forceAfterBattle) {
    _dropType = info.dropType;
    _floatValue = info.floatValue;
    _stringValue = info.stringValue;
    // Whoever is forced starts as if the battle were over. OnAfterBattle then returns early and
    // does not save the gain.
    _onAfterBattle = forceAfterBattle;
    _onAfterDropAnimation = _lastDropObject = _pullStarted = _increaseSearchRangeStarted = _onSearchRange = false;
    _searchRange = 0;
    _getDelay = getDelay;
    _gleaned = _dropType == DropProcessor::Gold && DropProcessor::IsPlayerGleaning();
    _pullSpeed = pullStartSpeed;
    // Gleaning or lying hidden may have switched parts off in the last use.
    SetShown(rotateTransform, true);
    SetShown(trailTransform, false);
    SetShown(nameCanvasRectTransform, false);
    if (nameCanvasRectTransform) nameCanvasRectTransform->transform.SetLocalPosition(_defaultNamePosition);
    rotateTransform->transform.SetLocalRotation(kNoRotation);

    int lootEffectIndex = -1;
    if (_dropType == DropProcessor::PowerPoint) ShowHero(info.intValue);
    if (_dropType == DropProcessor::Origin) lootEffectIndex = LootEffectOfCharacter(_stringValue);
    if (_dropType == DropProcessor::Gacha) lootEffectIndex = ShowEquip();
    ShowLootEffect(lootEffectIndex);

    _rotateEuler = DrawTumble();
    // Without a second jump the first is already the last, and so it does not tumble.
    _lastJump = !HasSecondJump();
    jumpTransform->transform.SetLocalPosition({0, jumpStartY, 0});
    // This comes after _dropType and _onAfterBattle are set, because IsUnderfoot and IsSpoils read
    // them.
    ShowUnderfoot();
    StartJump(jumpPower, jumpDuration);
    _initialized = true;
    // Signing in comes last, so the manager does not meet a half prepared drop.
    DropManager::instance().OnInitializeDropObject(*this);
}

/// Coins, seals and pearls come when the fight is over: until then nobody has to look at them.
bool DropObject::IsUnderfoot() const {
    // The answer changes during one life: it turns false with _onAfterBattle, and ShowUnderfoot is
    // then called again to undo the small and dim look.
    return getAfterAllDropAnimationInStage && !nameText && !_onAfterBattle && !CurrentScene::IsInLobby();
}

/// A tool that a boss leaves is what he was beaten for: nobody should have to look for it.
bool DropObject::IsSpoils() const {
    return _dropType == DropProcessor::Gacha && !CurrentScene::IsInLobby() && StageManager::Exists() &&
           StageManager::instance().bossStage();
}

/// What lies among fighters is small, as dim as the ground, and leaves figures and warnings free as a strike does. What
/// comes out of a box is all that there is to see.
void DropObject::ShowUnderfoot() {
    constexpr float kPrize = 1.7f, kSpoils = 2.2f, kSmall = 0.6f, kCoin = 0.7f;
    constexpr float kName = 1.75f;  // read in passing, whoever has left it
    constexpr Vec4 kDim{0.65f, 0.7f, 1, 1}, kDimGold{0.62f, 0.56f, 0.56f, 1};
    static const int s_color = ShaderPropertyId("_Color");
    const bool isUnderfoot = IsUnderfoot(), isGold = _dropType == DropProcessor::Gold;
    const float small = isGold ? kCoin : kSmall;
    // The first match wins: 1.7 in the lobby, 2.2 for what a boss leaves, 0.7 for a coin or 0.6
    // for other things underfoot, and otherwise 1.
    jumpTransform->transform.SetLocalScale(Vec3(CurrentScene::IsInLobby() ? kPrize
                                                : IsSpoils()              ? kSpoils
                                                : isUnderfoot             ? small
                                                                          : 1));
    if (nameCanvasRectTransform)
        nameCanvasRectTransform->transform.SetLocalScale(_defaultNameScale * (CurrentScene::IsInLobby() ? 1 : kName));
    // Undoes LieDown. Only what has lain down is put back, so the height that ShowEquip gave a
    // tool is kept.
    if (std::exchange(_lies, false)) {
        rotateTransform->transform.SetLocalPosition({0, _defaultRotateTransformPositionY, 0});
        rotateTransform->transform.SetLocalRotation(kNoRotation);
    }
    // Coins that LieDown hid beside another one become visible again, as they still have to fly to
    // the player.
    SetShown(jumpTransform, true);
    SetShown(shade, true);
    if (glow) glow->SetActive(!isUnderfoot);
    if (nameText) return;  // and what hangs there belongs to others
    jumpTransform->SetLayerOfTree(isUnderfoot ? Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) : object().layer);
    // When the drop is not underfoot the block stays empty and takes the place of a dim one set
    // earlier.
    PropertyBlock look;
    if (isUnderfoot) look.Set(s_color, isGold ? kDimGold : kDim);
    std::vector<MeshRenderer*> parts;
    jumpTransform->GetAllInChildren(parts);
    for (MeshRenderer* part : parts) part->SetPropertyBlock(look);
}

/// On edge coins looked like beans, and many of them like litter: one stands for all that fell around it.
void DropObject::LieDown() {
    constexpr float kLow = 0.1f, kAround = 2;
    if (_dropType != DropProcessor::Gold || _gleaned || !IsUnderfoot()) return;
    // This coin is in the manager's list itself, at distance 0. So the question comes before the
    // lines that change how it lies and shows.
    const bool isAlone = !DropManager::instance().HasCoinOnGround(transform().position(), kAround);
    // While this is set, OnUpdate leaves out Spin, which would turn the flat coin.
    _lies = true;
    rotateTransform->transform.SetLocalPosition({0, kLow, 0});
    rotateTransform->transform.SetLocalRotation(AngleAxis(90, kRight));
    SetShown(jumpTransform, isAlone);
    SetShown(shade, isAlone);
}

// ---- Practice of a hero

void DropObject::ShowHero(int practice) {
    if (nameText) SetLocalizedText(nameText, TellPractice(_stringValue, practice, true));
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(_stringValue);
    if (!faceImage || !row) return;
    // The portrait may arrive later. Until then a reused object must not show the face of the hero
    // before.
    faceImage->sprite = nullptr;
    AddressableAssetLoadManager::GetAddressableSprite(row->portraitAddress,
                                                      Bind([this, actorId = _stringValue](const Asset<Sprite>& sprite) {
                                                          // An answer for an earlier hero may come after the
                                                          // object has been given to another, so the id is
                                                          // compared.
                                                          if (actorId == _stringValue) faceImage->sprite = sprite;
                                                      }));
}

// ---- A tool

int DropObject::ShowEquip() {
    // A provisional height until the model is there. PlaceEquip works it out again with the pivot
    // of that model.
    const float middle = _defaultRotateTransformPositionY + 0.5f;
    rotateTransform->transform.SetLocalPosition({0, middle, 0});
    PlaceName(middle + 0.5f);
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(_stringValue);
    // An unknown tool gets no name, model or glow, but it still drops and can be collected.
    if (!row) return -1;
    if (nameText) {
        const std::string name = GetString(row->nameId);
        SetLocalizedText(nameText, CurrentScene::IsInLobby() ? name : TellWhatItIs(*row) + '\n' + name);
        nameText->color = GetGradeDropObjectNameColor(row->grade);
    }
    AddressableAssetLoadManager::GetAddressableGameObject(
        row->prefabAddress, Bind([this, equipId = _stringValue](const Ref<SceneObject>& prefab) {
            // It may have been collected meanwhile, and even be something else by now.
            if (object().activeInHierarchy() && equipId == _stringValue && !_currentEquipObject) PlaceEquip(prefab);
        }));
    // For tools the grade itself is the index of the loot effect, unlike the doubled grade of
    // characters.
    return row->grade;
}

void DropObject::PlaceEquip(const Ref<SceneObject>& prefab) {
    _currentEquipObject = BattleInstanceManager::instance()
                              .GetCachedObject(prefab, rotateTransform->children().at(0))
                              ->Get<EquipPrefabInfo>();
    _currentEquipObject->transform().SetLocalPosition(Vec3(0));
    _currentEquipObject->transform().SetLocalRotation(kNoRotation);
    const float pivot = _currentEquipObject->pivotOffset;
    const float middle = pivot + _defaultRotateTransformPositionY;
    rotateTransform->transform.SetLocalPosition({0, middle, 0});
    if (trailTransform) trailTransform->transform.SetLocalPosition({0, middle, 0});
    // The top of the tool in its present size. With a default height of 0.5, a pivot of 0.4 and a
    // scale of 2.2, middle is 0.9 and the name starts from 1.3 * 2.2 = 2.86.
    PlaceName((middle + pivot) * jumpTransform->transform.localScale().y);
}

/// All of it over a tool that falls in a fight. What comes out of a box lies close together, each with its name at its
/// foot.
void DropObject::PlaceName(float top) {
    constexpr Vec3 kFoot{0, 0.35f, -0.25f};
    if (!nameCanvasRectTransform) return;
    Transform& name = nameCanvasRectTransform->transform;
    if (CurrentScene::IsInLobby()) return name.SetLocalPosition(kFoot);
    const float air = IsSpoils() ? 1.1f : 0.3f;  // it turns, and its end is seen above its middle
    // The position is the centre of the name, so half its height is added along its own tilted up
    // axis. Its lower edge then keeps the gap.
    name.SetLocalPosition(kUp * (top + air) + name.localRotation() * kUp * (NameSize().y / 2));
}

// ---- The glow around precious things

void DropObject::ShowLootEffect(int lootEffectIndex) {
    // Without a DropObjectGroup there are no effects to choose from. The index -1 then also keeps
    // DiableEffectObject from doing anything.
    _lootEffectIndex = useLootEffect && DropObjectGroup::Exists() ? lootEffectIndex : -1;
    if (_lootEffectIndex < 0) return;
    const auto& effects = DropObjectGroup::instance().lootEffectPrefabList;
    _lootEffectTransform = BattleInstanceManager::instance().GetCachedObject(effects.at(std::size_t(_lootEffectIndex)),
                                                                             transform().position(), kNoRotation);
}

// Puts an end effect where the glow was and stops the glow's emission, so particles already in the
// air can fade. Both CheckPull and GetDropObject may come here; the index set to -1 makes a second
// call harmless.
void DropObject::DiableEffectObject() {
    if (_lootEffectIndex < 0) return;
    const auto& effects = DropObjectGroup::instance().lootEndEffectPrefabList;
    const Ref<SceneObject> effect = std::exchange(_lootEffectTransform, {});
    BattleInstanceManager::instance().GetCachedObject(
        effects.at(std::size_t(_lootEffectIndex)), (effect ? effect->transform : transform()).position(), kNoRotation);
    if (effect) DisableParticleEmission::DisableEmission(*effect);
    _lootEffectIndex = -1;
}

// ---- Its way from the box to the ground

void DropObject::StartJump(float power, float duration) {
    _jumpRemainTime = duration;
    Jump(power, duration);
}

// Jump and delay run side by side: a delay of 1 second with a jump of 0.6 leaves 0.4 seconds of
// waiting on the ground.
void DropObject::OnUpdate() {
    if (!_initialized) return;
    if (!IsLanded())
        UpdateJump();
    else if (!_lies)
        Spin();
    if (_getDelay > 0) {
        _getDelay -= Time::delta();
        return;
    }
    if (!IsLanded()) return;
    UpdateName();
    UpdatePull();
    UpdateGleaning();
    UpdateSearchRange();
    // This has to stay last, as it may collect the drop and switch the object off.
    UpdateDistance();
}

void DropObject::UpdateJump() {
    if (!_lastJump) {
        const Vec3 turn = _rotateEuler * Time::delta();
        rotateTransform->transform.SetLocalRotation(rotateTransform->transform.localRotation() * Euler(turn));
    }
    _jumpRemainTime -= Time::delta();
    if (_jumpRemainTime > 0) return;
    rotateTransform->transform.SetLocalRotation(kNoRotation);
    // The first landing sets the flag and starts the second jump. The next landing finds it set
    // and goes on below.
    if (!std::exchange(_lastJump, true)) {
        StartJump(secondJumpPower, secondJumpDuration);
        return;
    }
    _jumpRemainTime = 0;
    LieDown();
    // ApplyLastDropObject may have come while this was still in the air, and then the release was
    // left to the landing.
    if (_lastDropObject) ReleaseAll();
    // ReleaseAll may just have started the pull of this very drop, and then its name is no longer
    // wanted.
    if (HasName() && !_pullStarted) ShowName();
    CheckPull();
}

/// Names that would cover each other stand in a column.
void DropObject::ShowName() {
    static std::vector<Ref<DropObject>> s_named;
    // The list is shared by the drops. It loses what is gone or no longer shows a name, and this
    // drop too, so that it is not measured against itself.
    std::erase_if(s_named, [this](const Ref<DropObject>& other) {
        return !other || other.Get() == this || !other->object().activeInHierarchy() ||
               !other->nameCanvasRectTransform->activeSelf();
    });
    SetShown(nameCanvasRectTransform, true);
    _nameShownFor = 0;
    // UpdateName may have faded the text out before.
    nameText->color.a = nameText->outlineColor.a = 1;
    Transform& name = nameCanvasRectTransform->transform;
    const Vec2 size = NameSize();
    if (const Camera* camera = Camera::main()) {
        const Vec3 place = name.position();
        const float middle = camera->WorldToScreenPoint(place).x;
        const float half = camera->WorldToScreenPoint(place + kRight * (size.x / 2)).x - middle;
        // Turns the way on the screen back into metres. If half the name is 80 pixels or 1 metre
        // wide, a way of 40 pixels moves it by 0.5. The test of half also prevents a division by
        // zero.
        if (half > 0) name.SetPosition(place + kRight * (StayReadable::WayInside(middle, half) / half * size.x / 2));
    }
    // How far it has to rise to stand above the other; nothing where both have room.
    const auto missing = [&](const DropObject& other) {
        const Vec3 away = name.position() - other.nameCanvasRectTransform->transform.position();
        const Vec2 needed = (size + other.NameSize()) / 2.f;
        const float above = glm::dot(away, name.up());
        // With 0.6 needed and the name 0.2 above the other, 0.4 is missing. If it is 0.2 below,
        // 0.8 is missing, so it still moves up past the other and not down.
        return std::fabs(away.x) < needed.x && std::fabs(above) < needed.y ? needed.y - above : 0;
    };
    const auto covered = [&] {
        // Rounding may leave a tiny rest after a move. Without this limit the loop below could go
        // on for ever.
        constexpr float kLeast = 0.001f;
        return std::find_if(s_named.begin(), s_named.end(),
                            [&](const auto& other) { return missing(*other) > kLeast; });
    };
    // Rising above one name may bring it in front of the next, so the search starts again after
    // each move. Names already standing stay where they are.
    for (auto other = covered(); other != s_named.end(); other = covered())
        name.SetPosition(name.position() + name.up() * missing(**other));
    s_named.emplace_back(this);
}

/// Once read, or when a foe comes near, it leaves the picture to those who are still there, and comes back when they
/// are gone.
void DropObject::UpdateName() {
    constexpr float kRead = 2.5f, kFade = 3;  // seconds; a second
    constexpr float kNear = 3;                // metres from its name, which is seen further up
    if (_onAfterBattle || CurrentScene::IsInLobby() || !HasName() || !nameCanvasRectTransform->activeSelf()) return;
    const Vec3 place = transform().position() + kForward;
    const auto isNear = [&](const Ref<MonsterActor>& foe) {
        return foe && SquaredLength(Flat(foe->transform().position() - place)) < kNear * kNear;
    };
    _nameShownFor += Time::delta();
    // A foe nearby makes the name count as read, and it stays so when he leaves. Fading from full
    // takes a third of a second.
    if (std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), isNear)) _nameShownFor = kRead;
    if (_nameShownFor < kRead) return;
    nameText->color.a = nameText->outlineColor.a = MoveTowards(nameText->color.a, 0, Time::delta() * kFade);
    if (nameText->color.a <= 0) SetShown(nameCanvasRectTransform, false);
}

/// In metres, with some air around it.
Vec2 DropObject::NameSize() const {
    constexpr Vec2 kAir{14, 12};
    const float width = nameCanvasRectTransform->Need<Rect>().width();
    // Text of 186 by 38 with the air is 200 by 50, and at a scale of 0.01 that makes 2 by 0.5
    // metres.
    return (nameText->Measure(width) + kAir) * nameCanvasRectTransform->transform.scale().x;
}

bool DropObject::HasName() const {
    return nameText && !nameText->text.empty();
}

// ---- Its release

void DropObject::OnAfterBattle() {
    // The exchange lets only the first signal through, so the gain is saved once.
    if (!getAfterAllDropAnimationInStage || std::exchange(_onAfterBattle, true)) return;
    // The flag is set by now, so this gives the drop its full size and colours.
    ShowUnderfoot();
    // What is still in the air gets its name on landing, in UpdateJump.
    if (HasName() && IsLanded()) ShowName();
    DropProcessor::SaveGain({_dropType, _floatValue, 1, _stringValue});
}

void DropObject::OnAfterAllDropAnimation() {
    if (!getAfterAllDropAnimationInStage) return;
    _onAfterDropAnimation = true;
    CheckPull();
}

void DropObject::ApplyLastDropObject() {
    _lastDropObject = true;
    // If it has not landed yet, UpdateJump finds the flag and releases the others then.
    if (_initialized && IsLanded()) ReleaseAll();
}

void DropObject::ReleaseAll() {
    if (getAfterAllDropAnimationInStage && _onAfterBattle) DropManager::instance().OnFinishLastDropAnimation();
}

bool DropObject::IsAcquirableForEnd() const {
    // Only a drop that still waits for the end of the battle does not hold up the end of the run.
    return _pullStarted || _increaseSearchRangeStarted || !getAfterAllDropAnimationInStage || _onAfterBattle;
}

// ---- Its way to the player

void DropObject::CheckPull() {
    // Called on landing, on release and when the search range reaches the player. Whichever comes
    // last gets past this line, so the order of the signals does not matter.
    if (_pullStarted || !IsReleased() || !IsLanded()) return;
    if (useIncreaseSearchRange && !_onSearchRange) {
        // With a search range the first pass only lets it grow. UpdateSearchRange sets
        // _onSearchRange and calls again for the real start.
        _increaseSearchRangeStarted = true;
        return;
    }
    _pullStarted = true;
    _pullSpeed = pullStartSpeed;
    _pullDelay = pullStartDelay;
    SetShown(trailTransform, true);
    // With a delay the name stays until UpdatePull has counted it down.
    if (_pullDelay <= 0) SetShown(nameCanvasRectTransform, false);
    DiableEffectObject();
}

bool DropObject::IsReleased() const {
    // Both signals are needed: the battle is over, and the last drop has landed.
    return !getAfterAllDropAnimationInStage || (_onAfterBattle && _onAfterDropAnimation);
}

Vec3 DropObject::OffsetToPlayer() const {
    return Flat(BattleInstanceManager::instance().playerActor->transform().position() - transform().position());
}

void DropObject::UpdatePull() {
    if (!_pullStarted) return;
    if (_pullDelay > 0) {
        _pullDelay -= Time::delta();
        if (_pullDelay <= 0) SetShown(nameCanvasRectTransform, false);
        return;
    }
    Pull(OffsetToPlayer(), _pullSpeed);
}

/// Who gleans sees his coins come at once. They count with all others, when the stage is won.
void DropObject::UpdateGleaning() {
    constexpr float kPocket = 0.5f;
    if (!_gleaned || _pullStarted) return;
    // The coin hides within half a metre and keeps following. It is not collected yet, since
    // UpdateDistance waits for IsReleased, and it shows again if the player gets ahead.
    const bool isOnItsWay = Length(OffsetToPlayer()) > kPocket;
    SetShown(rotateTransform, isOnItsWay);
    SetShown(trailTransform, isOnItsWay);
    Pull(OffsetToPlayer(), _pullSpeed);
}

void DropObject::UpdateSearchRange() {
    if (!_increaseSearchRangeStarted || _pullStarted) return;
    // The circle grows from 0 around the drop. At a speed of 4, a player 6 metres away is reached
    // after 1.5 seconds.
    _searchRange += searchRangeAddSpeed * Time::delta();
    if (SquaredLength(OffsetToPlayer()) >= _searchRange * _searchRange) return;
    _onSearchRange = true;
    CheckPull();
}

void DropObject::UpdateDistance() {
    const float range = BattleInstanceManager::instance().playerActor->actorRadius + getRange;
    // Standing on a drop is not enough: until it is released it stays where it is.
    if (IsReleased() && SquaredLength(OffsetToPlayer()) < range * range) GetDropObject();
}

void DropObject::OnDisabled() {
    if (_currentEquipObject) _currentEquipObject->object().SetActive(false);
    // ShowEquip places a model only while this is null, so a reference left here would keep the
    // next tool from appearing.
    _currentEquipObject = nullptr;
}
