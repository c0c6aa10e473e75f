#pragma once
#include <deque>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Sends requests that must not get lost. When one fails, the player is asked, and "Yes" sends the very same again. One
/// is under way at a time; the next one waits for it.
class RetrySendManager final : public SceneService<RetrySendManager> {
public:
    /// With `ignoreBackgroundNoButton` a tap beside the question does not count as "No".
    void RequestAction(Action action, bool showWaitingNetworkCanvas, bool ignoreBackgroundNoButton = false);
    void OnSuccess();
    void OnFailure(Action reloadCallback = {});

    /// Several at once; the question comes once for all that failed.
    void RequestActionList(std::vector<Action> listAction, bool showWaitingNetworkCanvas,
                           bool ignoreBackgroundNoButton = false);
    void OnSuccessForList(int index);
    void OnFailureForList(int index);
    void OnClickRetryForList();

    void OnUpdate() override;

private:
    struct Request {
        Action action;
        bool showWaitingNetworkCanvas = false;
        bool ignoreBackgroundNoButton = false;
    };
    void Send();
    void AskToResend(const Request& request, Action yes, Action no);

    std::deque<Request> _requests;  // the first one is under way
    Request _listSettings;
    std::vector<Action> _listRequestAction;
    std::vector<int> _listFailureIndex;
    Action _question;  // until it is answered
};
