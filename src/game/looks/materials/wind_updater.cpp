/*
 * Sets one global shader vector each frame, the wind's direction scaled by a cosine of the time.
 */
#include "game/looks/materials/wind_updater.h"

#include <cmath>

#include "engine/core/game_time.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"

void WindUpdater::Describe(Fields& fields) {
    fields.Add<&WindUpdater::windParameter>();
}

void WindUpdater::OnUpdate() {
    static const int s_wind = ShaderPropertyId("_WindParameterUpdater");
    // Runs between 1 and -1, so the wind also turns round; at 1.75 radians a second a full swing
    // takes about 3.6 seconds.
    const auto swing = float(std::cos(Time::now() * windParameter.w));
    Shader::SetGlobalVector(s_wind, {Vec3(windParameter) * swing, 1});
}
