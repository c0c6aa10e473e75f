#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Body;
class Collider;

/// Bursts into its pieces as soon as it is switched on, and may throw something out.
class AddForceObject final : public Component {
public:
    static void Describe(Fields& fields);

    float explosionCenterHeight = 1.5f;
    float explosionForce = 20;
    float explosionRadius = 3;
    float explosionUpwardsModifier = 0;
    bool dropUncommonObject = false;
    Ref<SceneObject> uncommonDropPrefab;
    /// Half the time instead, for heroes who have another attack every few blows.
    Ref<SceneObject> specialAttackDropPrefab;
    float dropForce = 20;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Piece {
        Ref<Body> body;
        Ref<Collider> collider;
        Vec3 position;
        Quat rotation;
    };
    void CollectPieces(SceneObject& parent);
    const Ref<SceneObject>& ChooseDrop() const;
    void DropUncommonObject();

    std::vector<Piece> _pieces;
};
