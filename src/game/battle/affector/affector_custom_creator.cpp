/*
 * Turns an effect type's number into a new effect object and tells whether that type lasts or acts
 * at once. A table indexed by the number is filled at compile time from one list of classes; each
 * entry holds a function that makes the object and a flag taken from the class's base. Both public
 * calls read it through one bounds-checked lookup, so an unknown number yields null and false.
 * AffectorProcessor asks for the flag first, then for the object, which it must still initialize.
 */
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/cold_affector.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/affector/teleport_affectors.h"

namespace {

struct Creator {
    // Stays null for a type without a class; CreateAffector then returns null.
    std::shared_ptr<AffectorBase> (*create)() = nullptr;
    bool isContinuous = false;
};

using Creators = std::array<Creator, std::size_t(eAffectorType::Amount)>;

// Each class picks its slot through its own kType, so the order of the list does not matter while
// the numbers differ. If two classes shared one, the later would win.
template <class... All>
constexpr Creators CreatorsOf() {
    // Value-initialized, so that numbers no listed class claims keep a null function and a false
    // flag.
    Creators creators{};
    ((creators[std::size_t(All::kType)] = {[]() -> std::shared_ptr<AffectorBase> { return std::make_shared<All>(); },
                                           std::is_base_of_v<ContinuousAffector, All>}),
     ...);
    // They would last, if they did anything.
    creators[std::size_t(eAffectorType::DotDamage)].isContinuous = true;
    // Set after the fold, which assigns whole entries and would overwrite the flag. While such an
    // entry has no create function, RunContinuous gets null and returns before it touches a list.
    creators[std::size_t(eAffectorType::AddAffectorHitObject)].isContinuous = true;
    return creators;
}

// A class has to be listed here to be created at all; having a number in eAffectorType is not
// enough.
constexpr Creators kCreators = CreatorsOf<
    // damage and defence
    BaseDamageAffector, CollisionDamageAffector, TransportAttackAffector, DelayedBaseDamageAffector,
    InstantDeathAffector, SuicideAffector, ReduceDamageAffector, ReduceContinuousDamageAffector, ReflectDamageAffector,
    EnlargeDamageAffector, DefenseStrongDamageAffector, StandFastAffector, ImmortalWillAffector, InvincibleAffector,
    InvincibleTortoiseAffector, CountBarrierAffector, ResurrectAffector, IgnoreEvadeVisualAffector,
    // status, HP and SP
    ChangeActorStatusAffector, OnMoveBuffAffector, PositionBuffAffector, TimeSlowAffector, DropAdjustAffector,
    AddAttackRangeAffector, AddAttackByHpAffector, AddCriticalDamageByTargetHpAffector,
    AddAttackByContinuousKillAffector, AddAttackOnSameTargetAffector, EchoAffector, AddSpGainByHpAffector,
    HitFlagAffector, HealAffector, HealForAttackerAffector, HealOverTimeAffector, HealSpOnDamageAffector,
    HealSpOnHitAffector, VampireAffector, PaybackSpAffector, PaybackSpFullAffector,
    // other effects
    DefaultContainerAffector, AddActorStateAffector, GiveAffectorValueAffector, CallAffectorValueAffector,
    ToolStrikeAffector,
    // attacks
    MonsterThroughHitObjectAffector, RicochetHitObjectAffector, RicochetDistanceHitObjectAffector,
    BounceWallQuadHitObjectAffector, ParallelHitObjectAffector, RepeatHitObjectAffector, DiagonalNwayGeneratorAffector,
    LeftRightNwayGeneratorAffector, BackNwayGeneratorAffector, AddGeneratorCreateCountAffector,
    ArcFormHitObjectAffector, StrikeFormAffector, WallThroughHitObjectAffector, LifeTimeHitObjectAffector,
    SlowHitObjectSpeedAffector, ChangeHitColliderSizeAffector, AttackWeightHitObjectAffector,
    CertainHpHitObjectAffector, RemoveColliderHitObjectAffector, ChangeAttackStateAffector,
    ChangeAttackStateByDistanceAffector, ChangeAttackStateByTimeAffector, CreateHitObjectAffector,
    CreateHitObjectMovingAffector, DelayedCreateHitObjectAffector, AttackOnMovingAffector, AutoSideAttackAffector,
    CreateWallAffector, TransportSummonAffector, OnOffColliderAffector,
    // control and movement
    ColdAffector, CannotActionAffector, CannotMoveAffector, RemoveCannotActionAffector, MonsterSleepingAffector,
    CastAffector, ChargingActionAffector, AddForceAffector, VelocityAffector, RotateAffector, RollAffector,
    RushAffector, JumpAffector, TeleportTargetPositionAffector, TeleportedAffector, TeleportingHitObjectAffector,
    BurrowAffector, BurrowOnStartAffector>();

/// Empty for numbers that tables may hold but nobody has given a meaning.
Creator CreatorOf(eAffectorType affectorType) {
    // The cast turns a negative number such as -1 into a huge one, so this one comparison catches
    // both ends of the range.
    return std::size_t(affectorType) < kCreators.size() ? kCreators[std::size_t(affectorType)] : Creator{};
}

}  // namespace

std::shared_ptr<AffectorBase> AffectorCustomCreator::CreateAffector(eAffectorType affectorType) {
    const Creator creator = CreatorOf(affectorType);
    return creator.create ? creator.create() : nullptr;
}

bool AffectorCustomCreator::IsContinuousAffector(eAffectorType affectorType) {
    return CreatorOf(affectorType).isContinuous;
}
