// Several character boxes in a row: each is bought when the one before has been opened, and what they hold is shown
// together.

#include "data/drops.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/drops/random_box_animator.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

// Moves the reward in lobbyDraws.info into _sum. The first box is added by RevealProcess after it
// was opened, later ones by RequestRepeat as soon as they are bought.
void RandomBoxScreenCanvas::SumReward() {
    const LobbyDropInfo& reward = DropManager::instance().lobbyDraws.info;
    for (const CharacterPpRequest& points : reward.listCharacterPpRequest) {
        // Several boxes can hold points for the same actor; these are merged into one entry by
        // actorId.
        const auto same =
            std::find_if(_sum.listCharacterPpRequest.begin(), _sum.listCharacterPpRequest.end(),
                         [&](const CharacterPpRequest& there) { return there.actorId == points.actorId; });
        if (same == _sum.listCharacterPpRequest.end()) {
            _sum.listCharacterPpRequest.push_back(points);
        } else {
            // pp is replaced by the newer figure while add is accumulated: pp 110 with add 10,
            // followed by pp 130 with add 20, gives pp 130 with add 30.
            same->pp = points.pp;
            same->add += points.add;
        }
    }
    _sum.lobbyBalancePpAmount += reward.lobbyBalancePpAmount;
    // Grants, and the trp requests below, are appended without merging.
    _sum.listGrantCharacterRequest.insert(_sum.listGrantCharacterRequest.end(),
                                          reward.listGrantCharacterRequest.begin(),
                                          reward.listGrantCharacterRequest.end());
    _sum.listCharacterTrpRequest.insert(_sum.listCharacterTrpRequest.end(), reward.listCharacterTrpRequest.begin(),
                                        reward.listCharacterTrpRequest.end());
    // Has to come last, since `reward` refers to this very info.
    DropManager::instance().ClearLobbyDropInfo();
}

// Buys one more box. The count drops before the request, so the callbacks see what remains after
// this box: from 2 it becomes 1 and the button stays, from 1 it becomes 0 and the button goes.
void RandomBoxScreenCanvas::RequestRepeat() {
    --_repeatRemainCount;
    _dropProcessor = DropProcessor::DropReward(DropIds::kCharacterBox);
    // What was opened so far is shown even when this one cannot be bought.
    PlayFabApiManager::instance().RequestCharacterBox(DropManager::instance().lobbyDraws.info, _repeatPrice,
                                                      Bind([this](bool) {
                                                          SumReward();
                                                          repeatButtonGroupObject->SetActive(_repeatRemainCount > 0);
                                                          Scheduler::Run(RepeatProcess(this));
                                                      }),
                                                      Bind([this] {
                                                          // The reward was set up before the request, so a
                                                          // failed purchase has to drop it before the sums are
                                                          // shown.
                                                          DropProcessor::ForgetReward();
                                                          ShowSums();
                                                      }));
}

// Opens one repeated box. It holds a Ref instead of `this`, because the screen can go away during
// a wait; hence the test after each co_await.
Routine RandomBoxScreenCanvas::RepeatProcess(Ref<RandomBoxScreenCanvas> self) {
    HurryButton::Hurry(true);  // the first one has shown how it goes
    self->_randomBoxAnimator->object().SetActive(true);
    co_await Seconds(1);
    if (!self) co_return;
    Routine spill = OpenAndSpill(self);
    co_await spill;
    if (!self) co_return;
    // RequestRepeat starts this routine again on success, so the two form a loop that ends when
    // the count reaches 0 or a purchase fails.
    if (self->_repeatRemainCount > 0)
        self->RequestRepeat();
    else
        self->ShowSums();
}

// The common end of a series, whether it was completed or broken off by a failed purchase.
void RandomBoxScreenCanvas::ShowSums() {
    repeatButtonGroupObject->SetActive(false);
    ResetObject();
    // The callback carries its own copy of _sum and so does not depend on this screen.
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen(_sum.listGrantCharacterRequest, _sum.listCharacterTrpRequest,
                                                         [sum = _sum] { CharacterBoxConfirmCanvas::ShowRest(sum); });
}
