#include "game/run/chaos/chaos_purifier.h"

#include "engine/core/scene_object.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/player_side.h"

void ChaosPurifier::Describe(Fields& fields) {
    using C = ChaosPurifier;
    fields.Add<&C::worldCanvas, &C::alarmRootTransform, &C::OnClickSign>();
}

int ChaosPurifier::Price() {
    const PlayerData& player = PlayerData::instance();
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(player.selectedChapter);
    return player.todayFreePurifyApplied && row ? row->purifyGold : 0;
}

/// Who has walked in the fog since waits for it to lift. Beside the callout a sign would say the same once more.
bool ChaosPurifier::IsCalledFor() const {
    if (_indicator.spawned()) return false;
    const int price = Price();
    return price == 0 || (PlayerData::instance().purifyCount == 0 && CurrencyData::instance().gold >= price);
}

void ChaosPurifier::OnEnabled() {
    SetInstance(this);
    RefreshAlarmObject();
}

void ChaosPurifier::RefreshAlarmObject() {
    _isCalling = IsCalledFor();
    worldCanvas->SetActive(_isCalling);
    AlarmObject::Hide(alarmRootTransform);
    const PlayerData& player = PlayerData::instance();
    if (_isCalling && player.LevelToGrowTo(player.selectedChapter) == 0) AlarmObject::Show(alarmRootTransform);
}

void ChaosPurifier::OnClickSign() {
    if (!HoldsPlayer::IsAny()) UIInstanceManager::instance().ShowCanvasAsync("ChaosPurifierConfirmCanvas");
}

void ChaosPurifier::OnUpdate() {
    if (_isCalling != IsCalledFor()) RefreshAlarmObject();
    constexpr float kNear = 1.7f;
    if (_indicator.IsAway(transform().position(), kNear)) _indicator.Hide();
}

void ChaosPurifier::OnDisabled() {
    _indicator.Forget();
}

void ChaosPurifier::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && FindPlayerSideActor(other)) _indicator.Show(*this, "ChaosPurifierIndicator");
}

// ---- Its callout

void ChaosPurifierIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&ChaosPurifierIndicatorCanvas::OnClickPurifyButton>();
}

void ChaosPurifierIndicatorCanvas::OnClickPurifyButton() {
    UIInstanceManager::instance().ShowCanvasAsync("ChaosPurifierConfirmCanvas");
}
