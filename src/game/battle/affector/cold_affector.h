#pragma once
#include "game/battle/affector/continuous_affector.h"

/// Cold: each application makes the owner slower, the third wraps it in ice. A blow on the ice bursts it and strikes
/// all around, and so does the owner's death in there. Bosses only stand still in it. Whoever comes out is warm for
/// some seconds: nobody is kept in the ice for ever.
///
/// fValue1 seconds until it is warm again · iValue1 how many applications it counts for · fValue2 how much slower each
/// makes it · fValue3 seconds in the ice · iValue3 1: bursts ice · sValue1 hit of the burst · sValue2 the one of
/// attackers who bear a mark of that name · sValue3 effect while cold · sValue4 effect of the ice
///
/// One of them holds all the cold of its owner, wherever it comes from.
class ColdAffector final : public Continuous<eAffectorType::Cold> {
public:
    /// Taken off the speed of its steps and its attacks.
    static float GetSlowness(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override { Add(row, hitParameter); }
    void Update() override;
    void Undo() override;
    void Ended() override;

    void Add(const Row& row, const HitParameter& hitParameter);
    void Freeze(const Row& row);
    void Burst();
    void Thaw();
    bool isFrozen() const { return _hold != nullptr; }

    int _count = 0;
    float _slowness = 0;
    int _attackerInstanceId = 0;
    double _frozenTime = 0, _thawTime = 0;
    bool _burst = false, _isWarm = false;
    std::shared_ptr<AffectorBase> _hold;
    Ref<SceneObject> _ice;
};
