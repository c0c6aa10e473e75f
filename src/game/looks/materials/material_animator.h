#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

class Renderer;

/// Drives one property of all materials below its object, from its start on. Those that are shared with other objects
/// get back what they had when this ends.
class MaterialAnimator : public Component {
public:
    static void Describe(Fields& fields);

    bool useSharedMaterials = false;

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    /// What it is after so many seconds.
    virtual Vec4 ValueAt(float seconds) const = 0;
    virtual int property() const = 0;
    virtual bool Drives(const Renderer& /*renderer*/) const { return true; }
    virtual Vec4 Read(const Material& material) const { return material.GetVector(property()); }
    virtual void Write(Material& material, const Vec4& value) const { material.SetVector(property(), value); }

private:
    struct Driven {
        MaterialRef material;
        Vec4 before;
    };
    std::vector<Driven> _cachedMaterials;
    double _startTime = 0;
};
