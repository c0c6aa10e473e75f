#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class OnOffColliderArea;
class Portal;

/// Where a map has a portal, and where that leads.
class PortalSpawn final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> targetTransform;
    bool checkWall = false;

    void OnUpdate() override;
    void OnDisabled() override;

private:
    Ref<Portal> _portal;
};

/// Where a map has a place that shows hidden monsters.
class OnOffColliderAreaSpawn final : public Component {
public:
    void OnEnabled() override { StartAgain(); }
    void OnStart() override;
    void OnDisabled() override;

private:
    Ref<OnOffColliderArea> _onOffColliderArea;
};
