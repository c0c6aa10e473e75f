#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"

/// Heroes who don't lead spend the day on the Landing, others from day to day. Each child is a place for one, and bears
/// the name of what he does there; its child "Held" lies in his hand, on "Seat" he sits if there is one.
class LandingCompany final : public Component {
public:
    static void Describe(Fields&) {}

    void OnEnabled() override { _leader.clear(); }
    void OnUpdate() override;

private:
    std::vector<std::string> WhoIsFree() const;
    static Routine Seat(LandingCompany& company, Ref<SceneObject> place, std::string actorId);

    std::string _leader, _bearer;  // when they were seated
    int _seatings = 0;
    std::vector<Ref<SceneObject>> _seated;
};
