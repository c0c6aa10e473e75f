/*
 * Brings blending, culling, depth, colour and stencil settings of OpenGL to what a DrawState asks
 * for. Apply compares it with the state applied last and sends only the parts that differ, or all
 * of them for another context or after Forget. Whoever changes these settings directly has to call
 * Forget, or the comparison is made with a state that no longer holds.
 */
#include "engine/render/draw_state.h"

#include <GLES3/gl3.h>

#include "engine/render/graphics_device.h"

namespace {

DrawState s_current;
int s_context = 0;

void Switch(unsigned what, bool on) {
    on ? glEnable(what) : glDisable(what);
}

void ApplyBlend(eBlend blend) {
    Switch(GL_BLEND, blend != eBlend::None);
    switch (blend) {
        case eBlend::None:
            break;
        case eBlend::Alpha:
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
            break;
        case eBlend::Premultiplied:
            // With an alpha of 0 the colour is purely added to what is there.
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            break;
        case eBlend::Multiplied:
            // Colour 0.5 with alpha 0.5 leaves the picture as it is; 1 with 1 doubles it.
            glBlendFunc(GL_DST_COLOR, GL_SRC_ALPHA);
            break;
    }
}

void ApplyCull(eCull cull) {
    Switch(GL_CULL_FACE, cull != eCull::None);
    if (cull != eCull::None) glCullFace(cull == eCull::Back ? GL_BACK : GL_FRONT);
}

void ApplyKeepFree(eKeepFree keepFree) {
    // One bit for each claim, so that several can lie on the same place.
    constexpr unsigned kWarning = 1, kOnce = 2, kFigure = 4, kBehind = 8, kWater = 16, kCovered = 32, kSafe = 64,
                       kAll = 0xff;
    // The reference is what gets written, and only the bits in read are compared. For
    // ClaimedByWarning that is 1 & 80 = 0, so it passes where neither water nor safe is set, then
    // sets bit 1 and leaves the rest.
    const auto apply = [](unsigned test, unsigned read, unsigned written) {
        glStencilFunc(test, int(written), read);
        glStencilOp(GL_KEEP, GL_KEEP, written ? GL_REPLACE : GL_KEEP);
        glStencilMask(written ? written : kAll);  // clearing heeds it too
    };
    Switch(GL_STENCIL_TEST, keepFree != eKeepFree::Ignored);
    switch (keepFree) {
        case eKeepFree::Ignored:
            // The test is off here, but the call still opens the mask for clearing.
            return apply(GL_ALWAYS, kAll, 0);
        case eKeepFree::ClaimedByWater:
            return apply(GL_ALWAYS, kAll, kWater);
        case eKeepFree::ClaimedByWarning:
            return apply(GL_EQUAL, kWater | kSafe, kWarning);
        case eKeepFree::ClaimedByFigure:
            return apply(GL_ALWAYS, kAll, kFigure);
        case eKeepFree::ClaimedAsSafe:
            return apply(GL_EQUAL, kWater, kSafe);
        case eKeepFree::Respected:
            return apply(GL_EQUAL, kWarning | kFigure, 0);
        case eKeepFree::Inside:
            // Compared with 0, so either of the two bits is enough.
            return apply(GL_NOTEQUAL, kWarning | kFigure, 0);
        case eKeepFree::Once:
            // The first fragment that passes sets the bit, which turns away later ones at that
            // place.
            return apply(GL_NOTEQUAL, kOnce, kOnce);
        case eKeepFree::Beside:
            return apply(GL_EQUAL, kOnce, 0);
        case eKeepFree::BehindFigures:
            return apply(GL_EQUAL, kFigure | kWarning, kBehind);
        case eKeepFree::UnderWarnings:
            apply(GL_EQUAL, kFigure | kWarning, kBehind);
            // Replaces only the comparison: 9 & 5 = 1 wants a warning without a figure. kBehind is
            // not compared, but must be in the reference because that is what gets written.
            return glStencilFunc(GL_EQUAL, kWarning | kBehind, kFigure | kWarning);
        case eKeepFree::OnThose:
            apply(GL_EQUAL, kBehind, 0);
            // Without anything to write, the reference above is 0; this one asks for the bit to be
            // set instead.
            return glStencilFunc(GL_EQUAL, kBehind, kBehind);
        case eKeepFree::OnFloor:
            return apply(GL_EQUAL, kWarning | kFigure | kWater, 0);
        case eKeepFree::OnFigures:
            apply(GL_EQUAL, kFigure | kWater | kSafe, 0);
            // Needs the figure bit set and those of water and safe clear.
            return glStencilFunc(GL_EQUAL, kFigure, kFigure | kWater | kSafe);
        case eKeepFree::BesideFigures:
            return apply(GL_EQUAL, kFigure | kWater | kSafe, 0);
        case eKeepFree::ClaimedAsCovered:
            return apply(GL_ALWAYS, kAll, kCovered);
        case eKeepFree::CoveredByScenery:
            return apply(GL_EQUAL, kFigure, kCovered);
        case eKeepFree::OnCovered:
            apply(GL_EQUAL, kCovered, 0);
            return glStencilFunc(GL_EQUAL, kCovered, kCovered);
    }
}

}  // namespace

void DrawState::Apply() const {
    const bool fresh = s_context != GraphicsDevice::context();
    if (fresh) {
        s_context = GraphicsDevice::context();
        // Outward triangles of our left-handed world run clockwise on the screen.
        glFrontFace(GL_CW);
    }
    if (fresh || blend != s_current.blend) ApplyBlend(blend);
    if (fresh || cull != s_current.cull) ApplyCull(cull);
    if (fresh || depthTest != s_current.depthTest) Switch(GL_DEPTH_TEST, depthTest);
    // A closed depth mask also keeps glClear from clearing the depth.
    if (fresh || depthWrite != s_current.depthWrite) glDepthMask(depthWrite);
    if (fresh || colors != s_current.colors) glColorMask(colors, colors, colors, colors);
    // Equal depth passes in the usual case, so the same surface can be drawn again over itself.
    if (fresh || hidden != s_current.hidden) glDepthFunc(hidden ? GL_GREATER : GL_LEQUAL);
    if (fresh || keepFree != s_current.keepFree) ApplyKeepFree(keepFree);
    s_current = *this;
}

void DrawState::Forget() {
    s_context = 0;
}
