#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "game/affector/affector_base.h"

class Animator;

/// All effects on one actor: creates, refreshes, steps and drops them, and answers which are in force.
class AffectorProcessor final : public Component {
public:
    using AffectorList = std::vector<std::shared_ptr<AffectorBase>>;

    Ref<Actor> actor;
    /// A character that is swapped out keeps its effects; a monster that goes back to its pool drops them.
    bool dontClearOnDisable = false;

    std::shared_ptr<AffectorBase> ApplyAffectorValue(const std::string& affectorValueId,
                                                     const HitParameter& hitParameter, bool managed = false);
    std::shared_ptr<AffectorBase> ExcuteAffectorValue(const std::string& affectorValueId, int affectorValueLevel,
                                                      const HitParameter& hitParameter, bool managed = false);
    std::shared_ptr<AffectorBase> ExcuteAffector(eAffectorType affectorType,
                                                 const AffectorValueLevelTableData& levelData,
                                                 const HitParameter& hitParameter, bool managed = false);
    /// Runs a row built in code; `source` is who causes it.
    std::shared_ptr<AffectorBase> ExecuteAffectorValueWithoutTable(eAffectorType affectorType,
                                                                   const AffectorValueLevelTableData& levelData,
                                                                   Actor& source, bool managed = false);
    void AddActorState(const std::string& actorStateId, const HitParameter& hitParameter);
    const AffectorValueLevelTableData* GetAffectorValueLevelTableData(const std::string& affectorValueId,
                                                                      const HitParameter& hitParameter) const;

    bool IsContinuousAffectorType(eAffectorType affectorType) const { return GetFirstContinuousAffector(affectorType); }
    /// May hold finished members; null when the type was never applied.
    const AffectorList* GetContinuousAffectorList(eAffectorType affectorType) const;
    AffectorBase* GetFirstContinuousAffector(eAffectorType affectorType) const;
    bool IsContinuousAffectorValueId(const std::string& affectorValueId) const;
    bool IsActorState(const std::string& actorStateId) const;
    /// Lets a repeated hit of that creator through once an interval, and remembers when.
    bool CheckHitStayInterval(int hitStayIdForIgnoreDuplicate, float hitStayInterval, int creatorActorInstanceId);

    // Several stuns share the stopped animator; the last one to end gives it its speed back.
    void SavePrevSpeed(float speed);
    void RestorePrevSpeed(Animator& animator, bool restoreForDie);
    void OnModifyAnimatorSpeed(bool on) { _animatorSpeedModified = on; }

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;
    void OnDisabled() override;

    /// For the static questions of affector classes: each live one of a type. The list may grow meanwhile.
    template <class T, class Visit>
    void ForEachLive(eAffectorType affectorType, Visit visit) const {
        const AffectorList& list = _dicContinuousAffector[std::size_t(affectorType)];
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i]->finalized()) visit(static_cast<T&>(*list[i]));
    }
    template <class T>
    T* FirstLive(eAffectorType affectorType) const {
        return static_cast<T*>(GetFirstContinuousAffector(affectorType));
    }

private:
    int GetAffectorValueLevel(const AffectorValueTableData& data, const HitParameter& hitParameter) const;

    std::map<eAffectorType, std::shared_ptr<AffectorBase>> _dicAffector;
    std::array<AffectorList, std::size_t(eAffectorType::Amount)> _dicContinuousAffector;
    std::map<std::string, AffectorList> _dicActorStateInfo;
    std::map<std::pair<int, int>, double> _dicHitStayTime;
    bool _animatorSpeedModified = false;
    int _cannotActionRefCount = 0;
    float _cannotActionPrevSpeed = 1;
};
