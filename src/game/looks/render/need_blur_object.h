#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/looks/render/custom_renderer.h"

/// Something that shows the scene behind it: while it is on, the render path makes the picture that it needs. Each
/// remembers where it has counted itself, so that it never takes back what it has not given.
class NeedPictureObject : public Component {
public:
    void OnEnabled() override { IncreaseRefCount(); }
    void OnDisabled() override { DecreaseRefCount(); }

protected:
    virtual int& CountOf(CustomRenderer& renderer) const = 0;

private:
    void IncreaseRefCount() {
        if (!CustomRenderer::Exists()) return;
        _counted = &CustomRenderer::instance();
        ++CountOf(*_counted);
    }
    void DecreaseRefCount() {
        if (_counted) --CountOf(*_counted);
        _counted = nullptr;
    }

    Ref<CustomRenderer> _counted;
};

/// A frosted panel.
class NeedBlurObject final : public NeedPictureObject {
public:
    static void Describe(Fields& fields) { fields.Add<&NeedBlurObject::useStrongBlur>(); }

    bool useStrongBlur = false;

private:
    int& CountOf(CustomRenderer& renderer) const override {
        return useStrongBlur ? renderer.needStrongBlur_refCount : renderer.needBlur_refCount;
    }
};

/// Glass, water: what bends the scene behind it.
class NeedGrabObject final : public NeedPictureObject {
private:
    int& CountOf(CustomRenderer& renderer) const override { return renderer.needGrab_refCount; }
};
