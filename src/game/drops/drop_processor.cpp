/*
 * Turns rows of the drop table into a list of pieces and sets them on the ground one after
 * another. Drop takes a pooled processor, lets the rows fill its list and either starts it or
 * keeps it in s_prepared until StartDrop. From there a routine spills the list with short waits,
 * reserves pieces that wait for the end of the stage, and tells DropManager when the last
 * processor of the stage is through. The processor then switches itself off, and OnDisabled
 * empties it for its next use. Amounts are split or merged as they enter the list, so one entry is
 * one object on the ground.
 */
#include "game/drops/drop_processor.h"

#include "engine/core/random.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_object_group.h"

namespace {

constexpr const char* kTryOutDropId = "9752476";
constexpr const char* kFirstEquipId = "Equip3302";

/// The stage from which every player brings the first tool home.
bool IsFirstEquipStage() {
    return StageManager::Exists() && !ContentsManager::IsOpen(ContentsManager::TimeSpace) &&
           ContentsManager::IsDropChapterStage(StageManager::instance().playChapter,
                                               StageManager::instance().playStage);
}

/// Neither cut by the edge of the picture nor below the button of the ultimate.
bool IsWellSeen(const Vec3& place) {
    // Shares of the picture, except kAir, which multiplies the radius of the button. On a screen
    // 1000 wide a place counts as seen between 100 and 900.
    constexpr float kEdge = 0.1f, kAir = 1.4f, kBelow = 0.16f, kAbove = 0.84f;
    const Camera* camera = Camera::main();
    // Without a camera every place passes, so the searches that ask here accept their first try.
    if (!camera) return true;
    const Vec2 point(camera->WorldToScreenPoint(place));
    const RoundButton button = SkillSlotCanvas::IsShown() ? SkillSlotCanvas::instance().GetButton() : RoundButton();
    const Vec2 part = point / Vec2(Screen::size());
    return part.x > kEdge && part.x < 1 - kEdge && part.y > kBelow && part.y < kAbove &&
           glm::distance(point, button.middle) > kAir * button.radius;
}

/// Who falls at the edge of the picture leaves nothing there: from him towards its middle, no further than needed.
Vec3 FindWellSeen(const Vec3& place) {
    constexpr int kSteps = 10;
    const Camera* camera = Camera::main();
    if (!camera) return place;
    const Ray sight = camera->ScreenPointToRay(Vec2(Screen::size()) / 2.f);
    // Follows the line of sight down to height 0. From a height of 10 with a direction whose y is
    // -0.5 the quotient is -20, so the point lies 20 directions ahead.
    const Vec3 middle = sight.origin - sight.direction * (sight.origin.y / sight.direction.y);
    // Step 0 tries the place itself, and the last step goes nine tenths of the way. If none of
    // them is well seen, the place is kept as it was.
    for (int step = 0; step < kSteps; ++step)
        if (const Vec3 nearer = Lerp(place, middle, float(step) / kSteps); IsWellSeen(nearer)) return nearer;
    return place;
}

/// Where a lamp rises it would hide what lies there and behind it.
Vec3 BesidePost(const Vec3& place) {
    constexpr float kAside = 1.6f, kBefore = 1, kBehind = 3.5f;
    if (!StageManager::Exists()) return place;
    const Vec3 post = StageManager::instance().currentGatePillarSpawnPosition, away = place - post;
    // Only a strip around the post is cleared: 1.6 to either side, 1 before it and 3.5 behind it.
    if (std::fabs(away.x) > kAside || away.z < -kBefore || away.z > kBehind) return place;
    // Moves sideways only, to the side where the place already lies. With the post at x = 0, a
    // place at x = -0.5 goes to -1.6.
    return {post.x + std::copysign(kAside, away.x), place.y, place.z};
}

}  // namespace

Ref<DropProcessor> DropProcessor::Drop(Transform& rootTransform, const std::string& dropId,
                                       const std::string& addDropId, bool onAfterBattle, bool ignoreStartDrop) {
    const Ref<DropProcessor> processor = DropManager::instance().GetCachedDropProcessor(Flat(rootTransform.position()));
    if (!processor) return {};
    const TableDataManager& tables = TableDataManager::instance();
    if (const DropTableData* row = tables.FindDropTableData(dropId)) processor->DropRow(*row);
    // The row of kTryOutDropId is rolled only while there is an experienceActor; other additional
    // rows are always looked up. An id without a row adds nothing.
    if (addDropId != kTryOutDropId || BattleInstanceManager::instance().experienceActor)
        if (const DropTableData* row = tables.FindDropTableData(addDropId)) processor->DropRow(*row);
    // Has to come before OnAfterBattle, which books the list: a tool that is replaced here must
    // not have been saved already.
    if (!IsPacketMode() && IsFirstEquipStage()) processor->AdjustDrop();
    if (onAfterBattle) processor->OnAfterBattle();
    // A prepared processor stays filled but unseen. s_prepared has room for one, which StartDrop
    // or ForgetReward takes out again.
    if (ignoreStartDrop)
        s_prepared = processor;
    else
        processor->StartDrop();
    return processor;
}

Ref<DropProcessor> DropProcessor::DropReward(const std::string& dropId, float range, const std::string& addDropId) {
    // Must precede the new roll, since it clears the lobby draws and puts away the processor
    // prepared before. Called afterwards, it would throw away the new reward.
    ForgetReward();
    const Ref<DropProcessor> processor =
        Drop(BattleInstanceManager::instance().transform(), dropId, addDropId, true, true);
    if (processor) {
        // The range can still be set after the roll because no position is drawn before StartDrop.
        processor->AdjustDropRange(range);
        processor->HideNeedlessPractice();
    }
    return processor;
}

void DropProcessor::ForgetReward() {
    DropManager::instance().ClearLobbyDropInfo();
    if (const Ref<DropProcessor> processor = std::exchange(s_prepared, {})) processor->object().SetActive(false);
}

void DropProcessor::DropSp(float dropSpValue) {
    if (dropSpValue == 0) return;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().fightingActor();
    // Goes straight to the player without a piece on the ground. With a rate of 0.2, a value of 10
    // gives 12.
    if (player)
        player->actorStatus->AddSP(dropSpValue * (1 + player->actorStatus->GetValue(eActorStatus::SpGainAddRate)));
}

float DropProcessor::ValueOfPlayer(int dropAdjustType) {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    return player ? DropAdjustAffector::GetValue(*player->affectorProcessor,
                                                 DropAdjustAffector::eDropAdjustType(dropAdjustType))
                  : 0;
}

bool DropProcessor::IsPlayerGleaning() {
    return ValueOfPlayer(DropAdjustAffector::GoldDropAmount) > 0;
}

// ---- The pieces

void DropProcessor::Add(eDropType dropType, float floatValue, int intValue, const std::string& stringValue) {
    Random& random = Random::global();
    switch (dropType) {
        case Gold: {
            int count = _adjustDropDelay > 0 ? random.Between(20, 29) : random.Between(4, 6);
            if (IsPlayerGleaning()) ++count;
            // The amount is shared out evenly, so the number of coins changes the look and not the
            // sum: 100 in 5 coins makes 20 each, and the additional coin of a gleaning player
            // makes each one smaller.
            _listDropObjectInfo.insert(_listDropObjectInfo.end(), std::size_t(count),
                                       {Gold, floatValue / float(count), 0, stringValue});
            break;
        }
        case Diamond: {
            int count = intValue <= 2 ? intValue : intValue <= 10 ? 3 : random.Between(3, 4);
            if (_adjustDropDelay >= 0.1f)
                count = random.Between(5, 9);
            else if (_adjustDropDelay > 0)
                count = random.Between(12, 19);
            // The first pieces take the remainder, so that the sum stays exact: 7 in 3 pieces
            // becomes 3, 2 and 2.
            for (int i = 0; i < count; ++i)
                _listDropObjectInfo.push_back(
                    {Diamond, 0, intValue / count + (i < intValue % count ? 1 : 0), stringValue});
            break;
        }
        case PowerPoint:  // one medal for each hero
            for (DropObjectInfo& other : _listDropObjectInfo)
                if (other.dropType == PowerPoint && other.stringValue == stringValue) {
                    // Points for a hero who is already listed are added to his entry, so 5 and
                    // then 3 leave one medal of 8.
                    other.intValue += intValue;
                    return;
                }
            [[fallthrough]];
        case Balance:
            _listDropObjectInfo.push_back({dropType, 0, intValue, stringValue});
            break;
        default:
            // One entry for each unit, every one with the full floatValue. The lower bound of 0
            // keeps a negative count from turning into a huge unsigned one.
            _listDropObjectInfo.insert(_listDropObjectInfo.end(), std::size_t(std::max(intValue, 0)),
                                       {dropType, floatValue, 1, stringValue});
    }
    if (dropType != Gacha) return;
    // Loaded now, so that it can be seen at once when it falls.
    if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(stringValue))
        AddressableAssetLoadManager::GetAddressableGameObject(row->prefabAddress);
}

/// The first tool of all comes for certain, and alone.
void DropProcessor::AdjustDrop() {
    std::erase_if(_listDropObjectInfo, [](const DropObjectInfo& info) { return info.dropType == Gacha; });
    Add(Gacha, 0, 1, kFirstEquipId);
}

void DropProcessor::OnAfterBattle() {
    // Runs once for each use of the processor; a second call would book the same pieces again.
    if (std::exchange(_onAfterBattle, true)) return;
    // Pieces that were spilled earlier are left out here. With 3 of 5 on the ground, only the
    // entries 3 and 4 are booked.
    for (std::size_t i = _spilled; i < _listDropObjectInfo.size(); ++i) SaveGain(_listDropObjectInfo[i]);
    DropManager::instance().TakeChest();
}

void DropProcessor::SaveGain(const DropObjectInfo& gain) {
    if (IsPacketMode()) return;
    ClientSaveData& save = ClientSaveData::instance();
    if (gain.dropType == Gold) save.dropGold += gain.floatValue;
    // Adding 1 is enough because Add makes a separate entry for each seal.
    if (gain.dropType == Seal) save.dropSeal += 1;
    if (gain.dropType == Gacha) save.OnAddedDropItemId(gain.stringValue);
}

// ---- How they fall

bool DropProcessor::Holds(eDropType dropType) const {
    // Pieces already spilled count as well, since spilling leaves them in the list.
    return std::any_of(_listDropObjectInfo.begin(), _listDropObjectInfo.end(),
                       [&](const DropObjectInfo& piece) { return piece.dropType == dropType; });
}

/// It is booked all the same. What a box holds besides is seen alone.
void DropProcessor::HideNeedlessPractice() {
    const auto isPractice = [](const DropObjectInfo& piece) {
        return piece.dropType == PowerPoint || piece.dropType == Balance;
    };
    // A box with nothing but practice keeps it, or there would be nothing to show.
    if (IsPracticeMissing() || std::ranges::all_of(_listDropObjectInfo, isPractice)) return;
    std::erase_if(_listDropObjectInfo, isPractice);
}

void DropProcessor::StartDrop() {
    // From now on the processor is in use, and a later ForgetReward must not switch it off while
    // it spills.
    if (s_prepared == this) s_prepared = nullptr;
    if (!_listDropObjectInfo.empty()) {
        Scheduler::Run(DropProcess(this));
        return;
    }
    // Even a processor that rolled nothing may be the last of the stage. If it did not report, the
    // pieces waiting for that signal would go on waiting.
    DropManager& drops = DropManager::instance();
    if (drops.IsLastDropProcessorInStage(*this)) drops.ApplyLastDropObject();
    object().SetActive(false);
}

Routine DropProcessor::DropProcess(Ref<DropProcessor> self) {
    // Seconds between two pieces. Ten pieces at the usual 0.07 take nine waits, 0.63 seconds in
    // all.
    const float spacing = self->_adjustDropDelay > 0 ? self->_adjustDropDelay : 0.07f;
    Ref<DropObject> searching;  // waits for the end of the stage, and then until the player comes near
    for (std::size_t i = 0; i < self->_listDropObjectInfo.size(); ++i) {
        const Ref<DropObject> piece = self->Spill(self->_listDropObjectInfo[i]);
        // Moves on only after Spill, because GetDropPosition reads _spilled as the index of the
        // piece being placed. A piece that could not be made counts as spilled too.
        self->_spilled = i + 1;
        if (!piece) continue;
        if (piece->getAfterAllDropAnimationInStage) {
            if (piece->useIncreaseSearchRange)
                searching = piece;
            else
                DropManager::instance().ReserveLastDropObject(piece);
        }
        if (i + 1 == self->_listDropObjectInfo.size()) break;
        co_await Seconds(spacing);
        // The processor may have gone during the wait, so it is checked before its list is read
        // again.
        if (!self) co_return;
    }
    DropManager& drops = DropManager::instance();
    // A searching piece is reserved only when no other is, as it would hold up the end until the
    // player comes near.
    if (!drops.IsExistReservedLastDropObject() && searching) drops.ReserveLastDropObject(searching);
    if (drops.IsLastDropProcessorInStage(*self)) drops.ApplyLastDropObject();
    self->object().SetActive(false);
}

Ref<DropObject> DropProcessor::Spill(const DropObjectInfo& info) {
    // Indexed by the value of the drop type, so the order must follow the enum, and a new type
    // needs its name here.
    static constexpr const char* kNames[] = {
        "",         "DropExp",     "DropGold",   "DropLevelPack",  "DropHeart",   "DropGacha",       "DropUltimate",
        "DropSeal", "DropDiamond", "DropOrigin", "DropPowerPoint", "DropBalance", "DropReturnScroll"};
    if (!DropObjectGroup::Exists()) return {};
    const bool noHit = info.dropType == LevelPack && info.floatValue > 0;
    const Ref<SceneObject> prefab = DropObjectGroup::instance().GetDropObjectPrefab(
        noHit ? "NoHitDropLevelPack" : kNames[std::size_t(info.dropType)]);
    if (!prefab) return {};
    const Ref<DropObject> piece =
        BattleInstanceManager::instance().GetCachedObject(prefab, GetDropPosition(), kNoRotation)->Get<DropObject>();
    piece->Initialize(info, _onAfterBattle);
    return piece;
}

/// Rewards lie around the player, each apart from the others and inside the picture. Where many coins come too, they
/// fall beside what has a name. What falls in a fight leaves room for the lamp that rises after it.
Vec3 DropProcessor::GetDropPosition() const {
    // There are two ways to a place. A reward with few enough pieces puts them on a ring, evenly
    // by angle; everything else is drawn at random around the processor until a free place turns
    // up.
    constexpr std::size_t kMostAround = 12, kMostWithCoins = 8;  // more than that, and names cover each other
    constexpr float kUsualRange = 2, kApart = 1.2f;
    constexpr Vec3 kRound{1.6f, 0, 2.4f}, kMiddle{0, 0, 0.1f};  // the picture is narrow
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const bool isReward = _adjustDropRange > 0 && player;
    // Beyond 8 pieces, gold and diamonds lose their seat on the ring and are scattered. Of 12
    // pieces with 9 coins only 3 stay on it, at 0, 120 and 240 degrees.
    const bool isCrowded = _listDropObjectInfo.size() > kMostWithCoins;
    const auto isAround = [=](const DropObjectInfo& info) {
        return !isCrowded || (info.dropType != Gold && info.dropType != Diamond);
    };
    const auto pieces = _listDropObjectInfo.begin();
    const auto count = std::count_if(pieces, _listDropObjectInfo.end(), isAround);
    const auto placeAround = [&](std::ptrdiff_t index) {
        const float angle = 360 * float(index) / float(count);
        return Flat(player->transform().position()) + kMiddle + kRound * (AngleAxis(angle, kUp) * kForward);
    };
    const bool hasRing = isReward && count <= std::ptrdiff_t(kMostAround);
    // The seat is the number of ring pieces before this one. As this piece is itself one of them,
    // count is at least 1 and the angle never divides by zero.
    if (hasRing && isAround(_listDropObjectInfo[_spilled]))
        return placeAround(std::count_if(pieces, pieces + std::ptrdiff_t(_spilled), isAround));

    const auto isFree = [&](const Vec3& place) {
        // Keeps clear of every seat on the ring, including those whose pieces have yet to fall.
        for (std::ptrdiff_t i = 0; hasRing && i < count; ++i)
            if (Length(place - placeAround(i)) < kApart) return false;
        return IsWellSeen(place);
    };
    const float range = _adjustDropRange > 0 ? _adjustDropRange : kUsualRange;
    const Vec3 middle = FindWellSeen(transform().position());
    Vec3 place;
    // The tries are limited, so a crowded or badly seen spot cannot hang the game; after the
    // twelfth the last place is taken as it is.
    for (int attempt = 0; attempt < 12; ++attempt) {
        const Vec2 side = Random::global().InsideCircle() * Random::global().Range(0.2f, 1) * range;
        place = middle + Vec3(side.x, 0, side.y);
        if (isReward) {
            const Vec3 away = place - Flat(player->transform().position());
            // Pushes a place too close to the player outwards to a distance of 1.2: one at 0.5
            // moves by 0.7, one farther off stays.
            place += Normalize(away) * std::max(kApart - Length(away), 0.f);
        } else {
            place = BesidePost(place);
        }
        if (isFree(place)) break;
    }
    return place;
}

void DropProcessor::OnDisabled() {
    _adjustDropRange = 0;
    _adjustDropDelay = 0;
    // If this stayed set, OnAfterBattle would return at once in the next use and book nothing.
    _onAfterBattle = false;
    // The list and _spilled are reset together, as the one is an index into the other.
    _listDropObjectInfo.clear();
    _spilled = 0;
}
