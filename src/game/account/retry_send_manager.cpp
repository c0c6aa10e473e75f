/*
 * Runs requests from a queue in which the front entry is the one under way, and beside it a batch
 * whose actions start together. Whoever sends a request must report back through OnSuccess or
 * OnFailure, because that is what moves the queue on. Both ways share one pending question, which
 * OnUpdate shows again until a button answers it.
 */
#include "game/account/retry_send_manager.h"

#include "game/account/connection_dialogs.h"
#include "game/account/player_data.h"
#include "game/account/server_call.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"

void RetrySendManager::RequestAction(Action action, bool showWaitingNetworkCanvas, bool ignoreBackgroundNoButton) {
    _requests.push_back({std::move(action), showWaitingNetworkCanvas, ignoreBackgroundNoButton});
    if (_requests.size() == 1) Send();
}

void RetrySendManager::Send() {
    // A copy, because an action that reports success before it returns pops the front entry while
    // it is still running.
    const Request request = _requests.front();
    if (request.showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(true);
    request.action();
}

void RetrySendManager::OnSuccess() {
    if (_requests.empty()) return;
    if (_requests.front().showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(false);
    _requests.pop_front();
    if (!_requests.empty()) Send();
}

void RetrySendManager::OnFailure(Action reloadCallback) {
    // The failed request stays at the front, so "Yes" sends it again and later ones keep waiting.
    if (_requests.empty()) return;
    AskToResend(
        _requests.front(), [this] { Send(); }, std::move(reloadCallback));
}

void RetrySendManager::AskToResend(const Request& request, Action yes, Action reloadCallback) {
    if (request.showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(false);
    const Action resend = Bind([this, yes = std::move(yes)] {
        // Emptied before the resend, which may fail at once and put a new question here.
        _question = {};
        yes();
    });
    const Action startOver = Bind([this, reload = std::move(reloadCallback)] {
        _question = {};
        // The callback still finds the player data; the reset comes after it.
        Tell(reload);
        PlayerData::instance().ResetData();
        Scene::Load();
    });
    _question = [=, firmly = request.ignoreBackgroundNoButton] { AskToReconnect(resend, startOver, firmly); };
    OnUpdate();
}

/// Questions take turns. All that is asked for later waits behind this one, so it comes again if another has hidden it.
void RetrySendManager::OnUpdate() {
    if (_question && !YesNoCanvas::IsShown()) _question();
}

void RetrySendManager::RequestActionList(std::vector<Action> listAction, bool showWaitingNetworkCanvas,
                                         bool ignoreBackgroundNoButton) {
    _listRequestAction = std::move(listAction);
    _listSettings = {{}, showWaitingNetworkCanvas, ignoreBackgroundNoButton};
    _listFailureIndex.clear();
    if (showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(true);
    // Walks a copy, since an action that succeeds at once empties its slot, and the last one
    // clears the whole list.
    for (const Action& action : std::vector(_listRequestAction)) action();
}

void RetrySendManager::OnSuccessForList(int index) {
    // Emptied and not erased, so the indices of the others stay valid.
    if (index >= 0 && index < int(_listRequestAction.size())) _listRequestAction[std::size_t(index)] = nullptr;
    for (const Action& action : _listRequestAction)
        if (action) return;
    if (_listSettings.showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(false);
    _listSettings = {};
    _listFailureIndex.clear();
    _listRequestAction.clear();
}

void RetrySendManager::OnFailureForList(int index) {
    if (std::find(_listFailureIndex.begin(), _listFailureIndex.end(), index) != _listFailureIndex.end()) return;
    _listFailureIndex.push_back(index);
    // Only the first failure asks. Later ones join the list, and "Yes" sends whatever has gathered
    // by then.
    if (_listFailureIndex.size() == 1)
        AskToResend(_listSettings, [this] { OnClickRetryForList(); }, {});
    else if (_listSettings.showWaitingNetworkCanvas)
        WaitingNetworkCanvas::Show(false);
}

void RetrySendManager::OnClickRetryForList() {
    if (_listSettings.showWaitingNetworkCanvas) WaitingNetworkCanvas::Show(true);
    // Taken out first, so an action that fails again during the loop is listed anew and can ask
    // again.
    const std::vector<int> failed = std::exchange(_listFailureIndex, {});
    for (const int index : failed)
        if (index >= 0 && index < int(_listRequestAction.size())) Tell(Action(_listRequestAction[std::size_t(index)]));
}
