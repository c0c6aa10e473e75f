/*
 * Turns the health of bosses into a length in lines and shows it after a card with the name. An
 * Initialize method switches the object on, Begin fixes the full health and the health per line,
 * and ShowName fills the card; this order matters, because OnEnabled resets the arrival that the
 * later steps adjust. OnChangedHP then moves the fills at each change, while OnLateUpdate runs the
 * arrival, the fading and the trailing loss. bossGaugeSequentialMonster decides whether a
 * spawner's sum counts or that of the registered bosses. OnDie switches the object off, and
 * OnDisabled clears the list for the next fight.
 */
#include "game/battle/gauges/boss_monster_gauge_canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/drop_in.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/gauge_bite.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sequential_monster.h"

namespace {

constexpr float kMostLines = 2;
// Slack for rounding: 2.005 lines still count as two.
constexpr float kNear = 0.01f;  // lines
constexpr float kLeastShake = 2, kMostShake = 14;
constexpr float kGreatBlow = 0.35f;  // lines
constexpr float kLeastSeen = 0.06f;  // of a line: a boss on his last legs doesn't look dead
constexpr float kFadeSeconds = 1 / 6.f;
constexpr float kLeastLoss = 0.0001f;  // of a line: less is no blow

/// 0 on stages that are not made for a boss.
float HpPer1Line() {
    return StageManager::Exists() ? StageManager::instance().currentBossHpPer1Line() : 0;
}

/// Whoever comes back to a boss finds him hurt as soon as he has landed. His gauge shows that from the start: nobody
/// has just struck him.
float ShareLeftBefore() {
    const ClientSaveData& save = ClientSaveData::instance();
    const bool isHurt = StageManager::Exists() && save.hurtBossStage() == StageManager::instance().playStage;
    return isHurt ? save.hurtBossHpRatio() : 1;
}

/// He stands there as one has left him: nobody wants to see him come a second time.
bool IsMetAgain() {
    return StageManager::Exists() && StageManager::instance().returnScrollUsed && ShareLeftBefore() < 1;
}

}  // namespace

void BossMonsterGaugeCanvas::Describe(Fields& fields) {
    using B = BossMonsterGaugeCanvas;
    fields.Add<&B::hpRatio1Slider, &B::lateFill1RectTransform, &B::hpRatio2Slider, &B::lateFill2RectTransform, &B::bite,
               &B::questionText, &B::questionSlider, &B::lateFillQuestionRectTransform, &B::shakeTween, &B::nameText,
               &B::namePlate, &B::ownerPlate, &B::ownerText, &B::gauge, &B::arrivalEffect, &B::tune, &B::lastTune>();
}

// ---- Who is shown

bool BossMonsterGaugeCanvas::IsOfOwningSpawner(const MonsterActor& monsterActor) {
    const Ref<SequentialMonster>& owner = BattleInstanceManager::instance().bossGaugeSequentialMonster;
    // The owner has to be there: a boss without a spawner would otherwise equal a missing owner
    // and be taken for one of its own.
    return owner && monsterActor.sequentialMonster == owner;
}

bool BossMonsterGaugeCanvas::IsRegistered(const MonsterActor& monsterActor) const {
    return std::find(_listMonsterActor.begin(), _listMonsterActor.end(), &monsterActor) != _listMonsterActor.end();
}

void BossMonsterGaugeCanvas::InitializeGauge(MonsterActor& monsterActor) {
    // While a spawner owns the gauge, its bosses are not registered one by one; their health comes
    // from the spawner's sum.
    if (BattleInstanceManager::instance().bossGaugeSequentialMonster) return;
    BossMonsterGaugeCanvas& self = instance();
    self.object().SetActive(true);
    self._listMonsterActor.push_back(&monsterActor);
    // Runs again for each boss that joins, with the sum of all so far: two of 500 make a full
    // gauge of 1000.
    self.Begin(self.SumHp());
    self.ShowName();
    if (!IsMetAgain()) return DropIn(monsterActor, 9, 0.3f, self.arrivalEffect);
    // Overrides what OnEnabled has just set. With no time left IsArriving is false at once, and
    // the next late update shows the gauge without a card.
    self._arrivalRemainTime = self.namePlate->alpha = 0;
}

void BossMonsterGaugeCanvas::ShowName() {
    const int stage = StageManager::Exists() ? StageManager::instance().playStage : 0;
    const MapTableData* map =
        stage > 0
            ? BattleInstanceManager::instance().GetCachedMapTableData(StageDataManager::instance().GetCachedMap(stage))
            : nullptr;
    // Without a stage, a map or a boss name the card stays hidden and the gauge bears the question
    // marks.
    const bool isNamed = map && !map->bossName.empty();
    const std::string name = isNamed ? GetString(map->nameId) : "? ? ?";
    namePlate->object().SetActive(isNamed);
    SetLocalizedText(nameText, name);
    SetLocalizedText(ownerText, name);
    if (isNamed) TellTrick(*map);
}

/// Once, as long as his name stands there: nobody has anything else to do. The first boss has lessons of his own.
void BossMonsterGaugeCanvas::TellTrick(const MapTableData& map) {
    constexpr float kRead = 2.6f, kLongest = 4;
    if (ContentsManager::IsTutorialChapter() || IsMetAgain()) return;
    _trick = GetString(map.descriptionId);
    // Replaces the 2.1 seconds from OnEnabled, since there is more to read. The banner's own four
    // seconds outlast it, so the text does not run out before the name.
    _arrivalRemainTime = kRead;
    BattleToastCanvas::instance().ShowWithArrival(_trick, kLongest);
}

void BossMonsterGaugeCanvas::InitializeSequentialGauge(SequentialMonster& sequentialMonster) {
    BossMonsterGaugeCanvas& self = instance();
    if (BattleInstanceManager::instance().bossGaugeSequentialMonster != &sequentialMonster) return;
    // Later calls of the same spawner change nothing: Begin would take what is left for the full
    // health and fill the gauge again. OnDisabled opens the way for the next fight.
    if (std::exchange(self._initializedSequentialGauge, true)) return;
    self.object().SetActive(true);
    self.Begin(sequentialMonster.GetSumBossCurrentHp());
    self.ShowName();
}

void BossMonsterGaugeCanvas::OnDie(MonsterActor& monsterActor) {
    if (!IsShow()) return;
    BossMonsterGaugeCanvas& self = instance();
    Ref<SequentialMonster>& owner = BattleInstanceManager::instance().bossGaugeSequentialMonster;
    if (IsOfOwningSpawner(monsterActor)) {
        if (!owner->IsLastAliveMonster(monsterActor) || !monsterActor.actorStatus->IsDie()) return;
        // Released here, or InitializeGauge would go on turning away single bosses.
        owner = nullptr;
        self.object().SetActive(false);
    } else if (self.IsRegistered(monsterActor) && ++self._dieCount == int(self._listMonsterActor.size())) {
        // _dieCount counts calls and not bosses, so each registered boss has to report his death
        // exactly once. With three on the gauge the third report closes it.
        self.object().SetActive(false);
    }
}

bool BossMonsterGaugeCanvas::IsLastAliveMonster(const MonsterActor& monsterActor) {
    if (!IsShow()) return false;
    if (IsOfOwningSpawner(monsterActor)) return monsterActor.sequentialMonster->IsLastAliveMonster(monsterActor);
    const std::vector<Ref<MonsterActor>>& all = instance()._listMonsterActor;
    // He himself is passed over, so the answer is the same just before his death and just after
    // it. Bosses that no longer exist count as fallen.
    return std::all_of(all.begin(), all.end(), [&](const Ref<MonsterActor>& other) {
        return !other || other == &monsterActor || other->actorStatus->IsDie();
    });
}

void BossMonsterGaugeCanvas::OnDisabled() {
    if (BattleToastCanvas::Exists()) BattleToastCanvas::instance().Withdraw(_trick);  // nobody needs it any more
    // List and count have to be cleared together, because OnDie compares the one with the size of
    // the other.
    _listMonsterActor.clear();
    _dieCount = 0;
    _initializedSequentialGauge = false;
}

// ---- What is shown

float BossMonsterGaugeCanvas::SumHp() const {
    float sum = 0;
    // Each boss counts for at least 0: one at -50 beside one at 300 leaves 300, not 250.
    for (const Ref<MonsterActor>& monster : _listMonsterActor)
        if (monster) sum += std::max(monster->actorStatus->GetHP(), 0.f);
    return sum;
}

float BossMonsterGaugeCanvas::GetHpRatio() {
    if (!IsShow() || instance()._fullHp <= 0) return 1;
    // Until the spawner has begun, its sum is not asked for and the gauge counts as full.
    if (const Ref<SequentialMonster>& owner = BattleInstanceManager::instance().bossGaugeSequentialMonster)
        return owner->HasBegun() ? owner->GetSumBossCurrentHp() / instance()._fullHp : 1;
    return instance()._listMonsterActor.empty() ? 1 : instance().SumHp() / instance()._fullHp;
}

void BossMonsterGaugeCanvas::Begin(float hp) {
    const float usual = HpPer1Line();
    if (usual <= 0) return Log::Error("Invalid Data! BossHpPer1Line is 0.");
    _fullHp = hp;
    // A whole number of lines, at least two, so that an unhurt boss fills them exactly. With 300
    // usual per line, 1000 health makes three lines of 333.3 and 350 makes two of 175.
    _hpPerLine = hp / std::max(std::round(hp / usual), kMostLines);
    // The full health stays as it is and only the fill starts lower: three lines at a share of 0.5
    // begin at 1.5. When his health then drops to that value, OnChangedHP sees no loss and nothing
    // shakes.
    _lastHpLineRatio = hp / _hpPerLine * ShareLeftBefore();
    _lateFill.Reset(_lastHpLineRatio);
    bite->Forget();
    RefreshBossHpGauge(_lastHpLineRatio);
    const bool last =
        StageManager::Exists() && StageManager::instance().playStage == StageManager::instance().GetCurrentMaxStage();
    tune->SetActive(!last);
    lastTune->SetActive(last);
}

void BossMonsterGaugeCanvas::OnChangedHP(MonsterActor& monsterActor) {
    if (!IsShow() || instance()._hpPerLine <= 0) return;
    BossMonsterGaugeCanvas& self = instance();
    const bool isOfOwner = IsOfOwningSpawner(monsterActor);
    if (!isOfOwner && !self.IsRegistered(monsterActor)) return;
    const float hp = isOfOwner ? monsterActor.sequentialMonster->GetSumBossCurrentHp() : self.SumHp();
    const float ratio = hp / self._hpPerLine;
    const float before = self._lastHpLineRatio;
    // Only a loss shakes and bites; healing just moves the fill.
    if (before - ratio > kLeastLoss) {
        // A loss of 0.07 lines is a fifth of a great blow and shakes by 2 + 0.2 * 12 = 4.4. From
        // 0.35 lines on it stays at 14.
        self.shakeTween->to.x = Lerp(kLeastShake, kMostShake, Clamp01((before - ratio) / kGreatBlow));
        self.shakeTween->Restart();
        // The bite is measured on the bar that is visible after the blow. One from 2.3 to 1.7
        // lines is cut at two and goes from 1 to 0.85 of the pair.
        if (ratio > kMostLines)
            self.bite->Take(self.ShareBeyond(before), self.ShareBeyond(ratio));
        else
            self.bite->Take(std::min(before, kMostLines) / kMostLines, ratio / kMostLines);
    }
    self._lateFill.Follow(ratio);
    self._lastHpLineRatio = ratio;
    self.RefreshBossHpGauge(ratio);
}

void BossMonsterGaugeCanvas::RefreshBossHpGauge(float hpLineRatio) {
    const bool isBeyond = hpLineRatio > kMostLines + kNear;
    hpRatio1Slider->object().SetActive(!isBeyond);
    hpRatio2Slider->object().SetActive(!isBeyond);
    questionText->SetActive(isBeyond);
    // The two lines are hidden now, so their sliders may keep old values; they are set again as
    // soon as the rest beyond them is gone.
    if (isBeyond) return questionSlider->SetValue(ShareBeyond(hpLineRatio));
    hpRatio1Slider->SetValue(hpLineRatio > 0 ? std::clamp(hpLineRatio, kLeastSeen, 1.f) : 0);
    // The second line empties before the first: 1.4 lines fill the first and leave 0.4 in the
    // second.
    hpRatio2Slider->SetValue(std::max(hpLineRatio - 1, 0.f));
}

float BossMonsterGaugeCanvas::ShareBeyond(float hpLineRatio) const {
    const float all = _fullHp / _hpPerLine - kMostLines;
    // With five lines in all, three lie beyond, so 3.5 lines give 1.5 / 3 = 0.5. A boss of just
    // two lines has nothing there, and the check keeps the division from zero.
    return all > kNear ? Clamp01((hpLineRatio - kMostLines) / all) : 0;
}

void BossMonsterGaugeCanvas::OnEnabled() {
    constexpr float kArrival = 2.1f;
    // A starting value for every arrival; TellTrick lengthens it and a second meeting sets it to
    // zero, both after the object is switched on.
    _arrivalRemainTime = kArrival;
    gauge->SetActive(false);
    _nameReadFor = 0;
    namePlate->alpha = 1;
}

/// His name, or what stands below it: far up the screen he is there.
bool BossMonsterGaugeCanvas::IsCardOnBoss() const {
    if (!Camera::main()) return false;
    const Rect& name = namePlate->Need<Rect>();
    const Rect& lowest = BattleToastCanvas::IsShown()
                             ? *Rect::Around(*BattleToastCanvas::instance().messageText->object().parent())
                             : name;
    const float low = lowest.transform().TransformPoint({0, lowest.area().min.y, 0}).y;
    const float high = name.transform().TransformPoint({0, name.area().max.y, 0}).y;
    // Only heights are compared, wherever he stands sideways. With his head at 400 and his feet at
    // 200 he reaches down to 170. Bosses of a spawner are not registered and so do not count.
    return std::ranges::any_of(_listMonsterActor, [&](const Ref<MonsterActor>& monster) {
        if (!monster) return false;
        constexpr float kBelowFeet = 0.15f;  // of his height: a broad body is nearer than the place where he stands
        const FigureOnScreen boss(*monster);
        return boss.head.y > low && boss.feet.y - kBelowFeet * (boss.head.y - boss.feet.y) < high;
    });
}

/// Far up the screen his head is there: everybody knows his name by then.
bool BossMonsterGaugeCanvas::HidesFace() const {
    constexpr float kHalfLine = 0.6f;
    if (!Camera::main()) return false;
    const float scale = Need<Canvas>().scaleFactor();
    const Vec2 name(ownerText->transform().position());
    // Text is measured in canvas units and figures on the screen, hence the scale: a size of 30 at
    // scale 2 reaches 36 up and down from the middle.
    const Vec2 half = Vec2(ownerText->Measure().x / 2, ownerText->size * kHalfLine) * scale;
    return std::ranges::any_of(_listMonsterActor, [&](const Ref<MonsterActor>& monster) {
        if (!monster) return false;
        const FigureOnScreen boss(*monster);
        return std::fabs(boss.head.x - name.x) < half.x && boss.head.y > name.y - half.y &&
               boss.feet.y < name.y + half.y;
    });
}

void BossMonsterGaugeCanvas::OnLateUpdate() {
    _arrivalRemainTime -= Time::delta();
    // His name would lie on the red ground.
    if (WarnedGround::instance().IsAny()) _arrivalRemainTime = std::min(_arrivalRemainTime, kFadeSeconds);
    constexpr float kRead = 1.2f;
    // Reading time counts only while the parent group is visible, since the card cannot be read
    // before that.
    if (namePlate->object().parent()->Need<CanvasGroup>().alpha > 0) _nameReadFor += Time::delta();
    // The minimum can only shorten the arrival. Cutting it to the fade time and not to zero lets
    // the card fade out instead of vanishing.
    if (_nameReadFor > kRead && IsCardOnBoss()) _arrivalRemainTime = std::min(_arrivalRemainTime, kFadeSeconds);
    gauge->SetActive(_arrivalRemainTime <= 0);
    const float step = Time::delta() / kFadeSeconds;
    // The fade fills the last sixth of a second, so the card is gone about when the gauge appears.
    // At 60 frames a second each step is 0.1.
    namePlate->alpha = MoveTowards(namePlate->alpha, _arrivalRemainTime > kFadeSeconds ? 1 : 0, step);
    // The small name waits until the large one has faded completely, so the two are not read at
    // once.
    const bool makesRoom = HidesFace() || namePlate->alpha > 0;
    ownerPlate->alpha = MoveTowards(ownerPlate->alpha, makesRoom ? 0 : 1, step);
    _lateFill.Update(kNear);
    // The trailing loss is split like the fill: at 1.4 the first strip is whole and the second
    // reaches 0.4.
    lateFill1RectTransform->SetAnchors(Vec2(0), {Clamp01(_lateFill.value()), 1});
    lateFill2RectTransform->SetAnchors(Vec2(0), {Clamp01(_lateFill.value() - 1), 1});
    if (questionText->activeSelf())
        lateFillQuestionRectTransform->SetAnchors(Vec2(0), {ShareBeyond(_lateFill.value()), 1});
}
