/*
 * Moves the fill amount a part of the remaining way each update, so it slows down near Fill: a
 * tenth at speed 5 and 0.02 seconds.
 */
#include "game/hero/orb_fill.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"

void OrbFill::Describe(Fields& fields) {
    fields.Add<&OrbFill::AnimationSpeed, &OrbFill::Fill>();
}

void OrbFill::ResetFill() {
    Fill = 0;
    Need<Image>().SetFillAmount(0);
}

void OrbFill::OnUpdate() {
    Image& image = Need<Image>();
    image.SetFillAmount(Lerp(image.fillAmount(), Fill, Time::delta() * AnimationSpeed));
}
