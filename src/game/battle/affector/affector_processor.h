#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "game/battle/affector/affector_base.h"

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
    /// Runs a row built in code; `source` is who causes it, if there is somebody.
    std::shared_ptr<AffectorBase> ExecuteAffectorValueWithoutTable(eAffectorType affectorType,
                                                                   const AffectorValueLevelTableData& levelData,
                                                                   Actor* source, bool managed = false);
    /// What an effect gets to know when an actor causes it without an attack: his values now, and who he is.
    static HitParameter MakeHitParameter(const Actor& source, int skillLevel = 0);
    void AddActorState(const std::string& actorStateId, const HitParameter& hitParameter);
    const AffectorValueLevelTableData* GetAffectorValueLevelTableData(const std::string& affectorValueId,
                                                                      const HitParameter& hitParameter) const;

    bool IsContinuousAffectorType(eAffectorType affectorType) const { return GetFirstContinuousAffector(affectorType); }
    AffectorBase* GetFirstContinuousAffector(eAffectorType affectorType) const;
    /// In the order in which they came; some may have ended in this frame.
    const AffectorList& GetContinuousAffectorList(eAffectorType affectorType) const {
        return _dicContinuousAffector[std::size_t(affectorType)];
    }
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

    // For the questions that affector classes answer: First<CastAffector>() is the live one that was applied first, or
    // null; ForEach visits all live ones, also those that are added meanwhile.
    template <class T>
    T* First() const {
        return static_cast<T*>(GetFirstContinuousAffector(T::kType));
    }
    template <class T, class Visit>
    void ForEach(Visit visit) const {
        const AffectorList& list = GetContinuousAffectorList(T::kType);
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (list[i]->finalized()) continue;
            if constexpr (std::is_invocable_v<Visit, const T&>) {
                visit(static_cast<const T&>(*list[i]));
            } else {
                const std::shared_ptr<AffectorBase> affector = list[i];  // what it does may empty the list
                visit(static_cast<T&>(*affector));
            }
        }
    }
    /// One slot of their rows, added up.
    template <class T>
    float Sum(float AffectorValueLevelTableData::*slot) const {
        float sum = 0;
        for (const std::shared_ptr<AffectorBase>& affector : GetContinuousAffectorList(T::kType))
            if (!affector->finalized()) sum += static_cast<const T&>(*affector).row().*slot;
        return sum;
    }

private:
    std::shared_ptr<AffectorBase> RunShared(eAffectorType affectorType, const AffectorValueLevelTableData& levelData,
                                            const HitParameter& hitParameter);
    std::shared_ptr<AffectorBase> RunContinuous(eAffectorType affectorType,
                                                const AffectorValueLevelTableData& levelData,
                                                const HitParameter& hitParameter, bool managed);
    /// What an affector does may apply others, or empty the lists.
    template <class Call>
    void CallLive(Call call);

    std::map<eAffectorType, std::shared_ptr<AffectorBase>> _dicAffector;  // the shared ones
    std::array<AffectorList, std::size_t(eAffectorType::Amount)> _dicContinuousAffector;
    std::vector<eAffectorType> _usedTypes;  // in the order in which they came
    std::map<std::string, AffectorList> _dicActorStateInfo;
    std::map<std::pair<int, int>, double> _dicHitStayTime;
    bool _animatorSpeedModified = false;
    int _cannotActionRefCount = 0;
    float _cannotActionPrevSpeed = 1;
};
