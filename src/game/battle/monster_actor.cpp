#include "game/battle/monster_actor.h"

#include <cmath>

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/account/client_save_data.h"
#include "game/account/open_water.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/group_monster.h"
#include "game/battle/hero_camp.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/idle_animator.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/rail_monster.h"
#include "game/battle/seen_shape.h"
#include "game/battle/shows_through.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"
#include "game/looks/elite_monster_rim.h"
#include "game/looks/material_copies.h"

namespace {

/// Dark, so that red is left to whoever is about to strike (`WindUp`). The more of it is there, the brighter is the
/// thin pale one around it: small foes are found on dark ground by that, and on pale ground by a broad dark one.
void DrawFoeLine(const SceneObject& foe, bool isBoss) {
    static const int s_color = ShaderPropertyId("_OutlineColor"), s_width = ShaderPropertyId("_OutlineWidth");
    struct Line {
        float part, width;
    };
    constexpr Line kOfBosses{0.6f, 1.6f}, kOnPale{0.3f, 2}, kOnDark{0.9f, 1.1f};
    const Line line = isBoss ? kOfBosses : EnvironmentSetting::IsGroundPale() ? kOnPale : kOnDark;
    for (const MaterialRef& material : OwnMaterialsWith(foe, s_color)) {
        material->SetColor(s_color, Color::Hex(0x1A0F24, line.part));
        material->SetFloat(s_width, line.width);
    }
    constexpr float kYields = 0.6f;  // less than what flies about him: he is found first
    std::vector<MeshRenderer*> parts;
    foe.GetAllInChildren(parts);
    for (MeshRenderer* part : parts) part->yields = isBoss ? 0 : kYields;
}

/// So long he bears blows as before, and from then on they hurt twice as much in so many seconds.
struct Stamina {
    float seconds, doublesIn;

    float TiredSince(double start) const {
        return start == 0 ? 1 : std::exp2(std::max(float(Time::now() - start) - seconds, 0.f) / doublesIn);
    }
    static Stamina Here(bool isBoss) {
        // Where it is blows that decide how far somebody gets, no room holds him up. Bosses do.
        if (StageManager::IsOnOpenWater()) return isBoss ? Stamina{25, 7} : Stamina{6, 1};
        if (isBoss) return {24, 6};  // nobody is held up for a minute
        const bool isLateRoad = StageManager::Exists() && !GentleBlows::AreHere();
        return isLateRoad ? Stamina{7, 3} : Stamina{20, 10};
    }
};

/// On Open Water rooms burst that he has left behind, or for which he has bought enough: nobody there has to be
/// answered.
bool IsOutgrownHere() {
    constexpr float kBursts = 0.35f;
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest || !StageManager::IsOnOpenWater()) return false;
    const float attack = guest->actorStatus->GetCachedValue(eActorStatus::Attack);
    const int lamp = StageManager::instance().playStage;
    return lamp <= OpenWater::LampsOutgrown(guest->actorId, attack) ||
           OpenWater::ShareKnownInRoom(guest->actorId, attack, lamp) < kBursts;
}

constexpr Stamina kOfTheLast{0.4f, 0.45f};  // who do nothing new
constexpr Stamina kInTheEnd{60, 15};        // also a boss who heals as quickly as he is hurt

}  // namespace

void MonsterActor::Describe(Fields& fields) {
    Actor::Describe(fields);
    fields.Add<&MonsterActor::monsterHpGaugeWidth, &MonsterActor::excludeMonsterCount, &MonsterActor::bold>();
    fields.AddOptional<&MonsterActor::bite>();
}

const MonsterTableData& MonsterActor::cachedMonsterTableData() {
    if (!_cachedMonsterTableData) _cachedMonsterTableData = TableDataManager::instance().FindMonsterTableData(actorId);
    if (!_cachedMonsterTableData) throw Missing("there is no row for the monster " + actorId);
    return *_cachedMonsterTableData;
}

const StageTableData* MonsterActor::stageRow() const {
    return StageManager::Exists() ? StageManager::instance().currentStageTableData : nullptr;
}

bool MonsterActor::countsAsEnemy() const {
    return team->teamId() == Team::DefaultMonster && !excludeMonsterCount;
}

// ---- Once

void MonsterActor::InitializeComponent() {
    Actor::InitializeComponent();
    actorStatus = object().GetOrAdd<ActorStatus>();
    object().GetOrAdd<NavigationAgent>();
    pathFinderController = object().GetOrAdd<PathFinderController>();
    monsterAI = object().GetOrAdd<MonsterAI>();
    _excludedByTemplate = excludeMonsterCount;
}

void MonsterActor::InitializeActor() {
    Actor::InitializeActor();
    const bool ally = reservedAllyTeam;
    team->SetTeamId(ally ? Team::DefaultAlly : Team::DefaultMonster, true, object(),
                    ally ? Team::TEAM0_ACTOR_LAYER : Team::TEAM1_ACTOR_LAYER, true);
    bossMonster = cachedMonsterTableData().boss;
    if (object().parent()) group = object().parent()->Get<GroupMonster>();
    if (bossMonster) object().GetOrAdd<SeenShape>();
    if (ally) {
        targetingProcessor->sphereCastRadiusForCheckWall = 0.1f;
        targetingProcessor->checkNavMeshReachable = true;
        targetingProcessor->checkBurrow = true;
        targetingProcessor->checkGhost = true;
    }
    InitializeMonster();
}

// ---- Each life
//
// It begins in the start slot, also for a monster that is used again: whoever has called it has marked it by then, and
// all monsters of a map come in the order in which they were switched on.

void MonsterActor::OnEnabled() {
    ++_life;
    if (_started) StartAgain();
}

void MonsterActor::OnStart() {
    if (!TableDataManager::instance().FindMonsterTableData(actorId)) {
        Log::Error("MonsterTable has no \"{}\".", actorId);
        return object().SetActive(false);
    }
    if (std::exchange(_started, true))
        ReinitializeActor();
    else
        InitializeActor();
}

void MonsterActor::ReinitializeActor() {
    if (actionController->animator) actionController->animator->speed = 1;  // it may have been stopped at its end
    actionController->PlayActionByActionName("Idle");
    if (actionController->idleAnimator) actionController->idleAnimator->SetEnabled(true);
    HitObject::EnableRigidbodyAndCollider(true, GetRigidbody(), GetCollider());
    ResetAdjustMass();
    monsterAI->SetEnabled(true);
    InitializeMonster();
}

void MonsterActor::InitializeMonster() {
    _hurtSince = _leftSince = 0;
    _cameAt = Time::now();
    s_struckAt = std::min(s_struckAt, Time::now());  // clocks begin anew with a game
    _bitten = nullptr;
    _toldFury = false;
    if (!reservedAllyTeam) DrawFoeLine(object(), bossMonster);  // whom one pool brings to dark ground and to ice
    CheckEliteMonster();
    actorStatus->InitializeMonsterStatus(eliteMonster, bossMonster);
    InitializePassiveSkill();
    monsterAI->InitializeAI();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (bossMonster && !battle.bossGaugeSequentialMonster) BossMonsterGaugeCanvas::InitializeGauge(*this);
    if (bossMonster) HeroCamp::instance().Watch();
    monsterAI->OnEventAnimatorParameter(MonsterAI::fHpRatio, actorStatus->GetHPRatio());
    InitializeDropSp();
    const bool ridesOverHeroes = object().parent() && object().parent()->Get<RailMonster>();
    ShowsThrough::Open(object(), ridesOverHeroes);
    if (BattleManager::Exists()) BattleManager::instance().OnSpawnMonster(*this);
    battle.OnInitializeMonster(*this);
    battle.OnInitializePathFinderAgent(pathFinderController->agent()->agentTypeId);
    _inBattle = true;
    _needNavMeshAgentWarp = true;
}

// The index counts those that can become elite, so that a resumed run marks the same ones again.
void MonsterActor::CheckEliteMonster() {
    const float rate = stageRow() ? stageRow()->createEliteRate : 0;
    if (!countsAsEnemy() || summonMonster || sequentialMonster || rate <= 0) return;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    ClientSaveData& save = ClientSaveData::instance();
    if (battle.useCachedEliteInfo) {
        const std::vector<int>& saved = save.GetCachedEliteMonsterIndexList();
        eliteMonster = std::find(saved.begin(), saved.end(), battle.monsterIndex) != saved.end();
    } else {
        eliteMonster = rate >= Random::global().Value();
        if (eliteMonster) save.OnAddedEliteMonsterIndex(battle.monsterIndex);
    }
    ++battle.monsterIndex;
    if (eliteMonster) EliteMonsterRim::ShowRim(object());
}

void MonsterActor::InitializePassiveSkill() {
    const std::vector<std::string>& ids = cachedMonsterTableData().passiveAffectorValueId;
    if (ids.empty()) return;
    HitParameter hitParameter;
    hitParameter.statusBase = actorStatus->statusBase();
    SkillProcessor::CopyEtcStatus(hitParameter.statusStructForHitObject, *this);
    for (const std::string& id : ids) {
        const auto affector = affectorProcessor->ApplyAffectorValue(id, hitParameter);
        if (!affector || affector->affectorType() == eAffectorType::CreateHitObject) continue;
        if (!AffectorCustomCreator::IsContinuousAffector(affector->affectorType()))
            Log::Error("Non-continuous affector in a monster's passive skill! / AffectorValueId = {}", id);
    }
}

void MonsterActor::InitializeDropSp() {
    _dropSpValue = cachedMonsterTableData().initialDropSp;
    _dropSpRefreshPeriod = 0;
    if (stageRow() && !BattleManager::IsNodeWar()) {
        _dropSpValue *= stageRow()->initialDropSpAdjustment;
        _dropSpRefreshPeriod = stageRow()->spDecreasePeriod;
    }
    _nextDropSpRefreshTime = Time::now() + _dropSpRefreshPeriod;
}

void MonsterActor::OnDisabled() {
    if (team && !countsAsEnemy()) LeaveBattle();
    ReleaseOwnGauge();
    if (group) group->CheckAllDisable();
    sequentialMonster = nullptr;
    summonMonster = false;
    eliteMonster = false;
    excludeMonsterCount = _excludedByTemplate;
}

void MonsterActor::EnableAI(bool enable) {
    if (!enable) monsterAI->ResetPath();
    monsterAI->SetEnabled(enable);
}

void MonsterActor::AdjustMass(float rate) {
    Body* body = GetRigidbody();
    if (!body) return;
    if (!std::exchange(_adjustMassState, true)) _origMass = body->mass();
    body->SetMass(_origMass * rate);
}

void MonsterActor::ResetAdjustMass() {
    if (std::exchange(_adjustMassState, false)) GetRigidbody()->SetMass(_origMass);
}

// ---- Each frame

void MonsterActor::OnUpdate() {
    if (std::exchange(_needNavMeshAgentWarp, false)) pathFinderController->agent()->Warp();
    UpdateDropSp();
    UpdateBite();
    TellFury();
    // Whoever keeps away has never been struck: it is enough that the fight was on while he stood there.
    constexpr int kShown = 2;  // strikes: nobody can miss what he does
    const bool hasFought = (_hurtSince != 0 || s_struckAt > _cameAt) && !HasYetToStrike(kShown);
    if (_leftSince == 0 && hasFought && (IsLeftOver(*this) || HoldsUpOthers() || IsBeatenBoss()))
        _leftSince = Time::now();
    if (checkOverlapPositionFrameCount <= 0) return;
    --checkOverlapPositionFrameCount;
    const Vec3 position = transform().position();
    if (position.y > 0) transform().SetPosition(Flat(position));
}

void MonsterActor::UpdateDropSp() {
    if (_dropSpValue == 0 || _dropSpRefreshPeriod == 0 || Time::now() <= _nextDropSpRefreshTime) return;
    _dropSpValue *= BattleInstanceManager::instance().GetCachedGlobalConstantFloat("SpDecreaseRate");
    _nextDropSpRefreshTime += _dropSpRefreshPeriod;
}

// ---- HP

// A boss has the large gauge. Only in a group that does not share its health each has a small one besides.
bool MonsterActor::hasOwnGauge() const {
    return !bossMonster || (group && !group->shareCurrentHp);
}

void MonsterActor::OnChangedHP() {
    Actor::OnChangedHP();
    const float hpRatio = actorStatus->GetHPRatio();
    if (hpRatio < 1) BeginToTire(), s_struckAt = Time::now();
    if (bossMonster) BossMonsterGaugeCanvas::OnChangedHP(*this);
    if (hasOwnGauge() && !_monsterHPGauge && BattleManager::Exists()) {
        if (const Ref<SceneObject>& prefab = BattleManager::instance().monsterHPGaugePrefab)
            _monsterHPGauge = UIInstanceManager::instance().GetCachedGauge(prefab)->Get<MonsterHPGauge>();
        if (_monsterHPGauge) _monsterHPGauge->InitializeGauge(*this);
    }
    if (_monsterHPGauge) _monsterHPGauge->OnChangedHP(hpRatio);
    monsterAI->OnEventAnimatorParameter(MonsterAI::fHpRatio, hpRatio);
}

void MonsterActor::GoOnTired() {
    _hurtSince = Time::now() - Stamina::Here(bossMonster).seconds;
}

/// Those who stand together tire together: two strong ones, one after the other, would else last twice as long.
void MonsterActor::BeginToTire() {
    if (_hurtSince != 0) return;
    _hurtSince = Time::now();
    if (!countsAsEnemy()) return;
    for (const Ref<MonsterActor>& other : BattleInstanceManager::instance().GetLiveMonsterList())
        if (other && other->bossMonster == bossMonster && other->countsAsEnemy() && other->_hurtSince == 0)
            other->_hurtSince = _hurtSince;
}

bool MonsterActor::IsLeftOver(const Actor& actor, int few) {
    return actor.IsMonsterActor() && static_cast<const MonsterActor&>(actor).countsAsEnemy() &&
           BattleManager::Exists() && !BattleManager::IsNodeWar() &&
           BattleManager::instance().GetSpawnedMonsterCount() <= few && !StageManager::instance().bossStage() &&
           !BattleInstanceManager::instance().AreMoreToCome();
}

/// The next ones wait until it has fallen.
bool MonsterActor::HoldsUpOthers() const {
    constexpr double kSeconds = 2;  // a strong one who comes alone shows what he can do
    const BattleManager* battle = BattleManager::Exists() ? &BattleManager::instance() : nullptr;
    return battle && !BattleManager::IsNodeWar() && !StageManager::instance().bossStage() && !bossMonster &&
           battle->GetSpawnedMonsterCount() == 1 && Time::now() > _hurtSince + kSeconds;
}

bool MonsterActor::IsBeatenBoss() const {
    constexpr float kRest = 0.1f;
    return bossMonster && actorStatus->GetHPRatio() < kRest;
}

bool MonsterActor::HasYetToStrike(int times) const {
    constexpr double kInVain = 12;  // seconds: whoever can't reach anybody holds nobody up
    return bold && monsterAI->timesStruck() < times && Time::now() < _cameAt + kInVain && !IsOutgrownHere();
}

float MonsterActor::Bear(float damage) const {
    constexpr float kAtOnce = 0.3f, kSeconds = 6;  // of his HP; from the first wound of anybody there
    constexpr float kFelt = 0.01f;                 // no blow is for nothing
    if (!HasYetToStrike(1)) return damage;
    const float since = _hurtSince == 0 ? 0 : float(Time::now() - _hurtSince);
    const float least = 1 - kAtOnce - since * (1 - kAtOnce) / kSeconds;
    const float most = std::max(actorStatus->GetHPRatio() - least, kFelt);
    return std::min(damage, most * actorStatus->GetValue(eActorStatus::MaxHp));
}

float MonsterActor::weariness() const {
    // Where nothing else limits what he loses, no scratch fells him.
    const bool isPaced = StageManager::Exists() && StageManager::instance().bossesMatchGuest();
    const float mostOfBoss = isPaced ? 16 : 4;
    const float tired = Stamina::Here(bossMonster).TiredSince(_hurtSince) * kOfTheLast.TiredSince(_leftSince);
    return bossMonster ? std::min(tired, mostOfBoss * kInTheEnd.TiredSince(_hurtSince)) : tired;
}

/// Only whoever runs away meets it. A boss often can't be reached, and whom he has nearly felled can't be any quicker.
float MonsterActor::fury() const {
    if (_hurtSince == 0 || bossMonster || GentleBlows::AreHere()) return 1;
    const double leftAloneSince = std::max(_hurtSince, s_struckAt);
    if (StageManager::IsOnOpenWater()) return std::pow(Stamina::Here(false).TiredSince(leftAloneSince), 0.1f);
    constexpr Stamina kPatience{10, 8};
    constexpr float kMost = 2;
    return std::min(kPatience.TiredSince(leftAloneSince), kMost);
}

float MonsterActor::FuryOf(const Actor* attacker) {
    return attacker && attacker->IsMonsterActor() ? static_cast<const MonsterActor&>(*attacker).fury() : 1;
}

bool MonsterActor::IsBoss(const Actor& actor) {
    return actor.IsMonsterActor() && static_cast<const MonsterActor&>(actor).bossMonster;
}

/// Whoever strikes all the time can't be any quicker.
void MonsterActor::TellFury() {
    constexpr float kFelt = 1.3f;  // early enough to do something about it
    constexpr double kRunsAway = 3;
    if (_toldFury || !countsAsEnemy() || Time::now() - s_struckAt < kRunsAway || fury() <= kFelt) return;
    _toldFury = true;
    const std::string text = GetString("GameUI_FightDrags");
    BattleToastCanvas& notice = BattleToastCanvas::instance();
    if (!BattleToastCanvas::HasJustSpoken() && !notice.WasShownLately(text)) notice.ShowToast(text, 3, 1, this);
}

void MonsterActor::ReleaseOwnGauge() {
    if (_monsterHPGauge) _monsterHPGauge->object().SetActive(false);
    _monsterHPGauge = nullptr;
}
