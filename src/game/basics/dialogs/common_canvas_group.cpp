/*
 * Describes the fields for shared canvases, badge templates and sprite lists; AlarmObject::Show
 * takes its sprites from here.
 */
#include "game/basics/dialogs/common_canvas_group.h"

#include "engine/ui/draw/sprite.h"

void CommonCanvasGroup::Describe(Fields& fields) {
    using C = CommonCanvasGroup;
    fields.Add<&C::canvases, &C::alarmObjectPrefab, &C::tutorialPlusAlarmObjectPrefab, &C::powerSourceIconSpriteList,
               &C::alarmObjectSpriteList>();
}
