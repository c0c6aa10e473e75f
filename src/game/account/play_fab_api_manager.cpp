/*
 * Turns the game's requests into back-end calls and sorts their answers. Call completes a request,
 * Send hands it to the transport, and OnAnswer tells failure, refusal and acceptance apart before
 * the callbacks run. Retried calls start through RetrySendManager, which hears how they ended;
 * waiting ones raise a canvas that an accepted answer takes down. The session number ties an
 * answer to the sign-in it was asked under. A transport has to be set before the first call.
 */
#include "game/account/play_fab_api_manager.h"

#include "data/integrity.h"
#include "data/utc_time.h"
#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "game/account/connection_dialogs.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/account/retry_send_manager.h"
#include "game/account/server_call.h"
#include "game/account/server_time.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/dialogs/messages.h"

namespace {

constexpr float kBeforeNextTry = 30;  // seconds

std::unique_ptr<Transport>& CurrentTransport() {
    static std::unique_ptr<Transport> s_transport;
    return s_transport;
}

// Loaded at the first check sum and kept from then on. Problems with the file are logged here, not
// thrown.
const IntegritySum& Sums() {
    static const IntegritySum s_sums = [] {
        IntegritySum sums;
        std::vector<std::string> problems;
        sums.Load((Content::FindInstalled() / "integrity.json").string(), problems);
        for (const std::string& problem : problems) Log::Error("{}", problem);
        return sums;
    }();
    return s_sums;
}

/// Answers are a text, or an object that says in `retErr` whether it is a refusal.
bool IsRefusal(const Json& result) {
    // An answer that is no object is itself the sign. The text and the number 1 both count.
    const Json& sign = result.IsObject() ? result["retErr"] : result;
    return sign == Json("1") || sign == Json(1);
}

/// The back end may have refused it because its clock shows another day.
bool HasDayTurned(const ServerCall& call) {
    // Looks ten seconds to either side of now. A request for day 5 at 23:59:55 counts as turned,
    // because ten seconds later it is day 6; at noon both sides still give 5.
    constexpr std::int64_t kClocksDiffer = 10 * kSecond;
    const int asked = call.arguments["FunctionParameter"]["Day"].ToInt();
    const std::int64_t now = ServerTime::UtcNow();
    return UtcDateOf(now - kClocksDiffer).day != asked || UtcDateOf(now + kClocksDiffer).day != asked;
}

/// Touches that arrive in the same frame buy nothing any more.
void Restart() {
    WaitingNetworkCanvas::Show(true);
    // This also forgets replies, so answers still under way cannot reach the account that is
    // loaded next.
    PlayerData::instance().ResetData();
    Scene::Load();
}

}  // namespace

void PlayFabApiManager::SetTransport(std::unique_ptr<Transport> transport) {
    // The delivery step is added once, however often the transport is replaced. It looks up the
    // current transport at each run and does nothing while there is none.
    static const bool s_delivering = [] {
        MainLoop::Add(eFrameWork::Deliver, [] {
            if (CurrentTransport()) CurrentTransport()->Deliver();
        });
        return true;
    }();
    static_cast<void>(s_delivering);
    CurrentTransport() = std::move(transport);
}

void PlayFabApiManager::Send(const std::string& path, const Json& request, Transport::Reply reply) {
    if (!CurrentTransport()) throw Missing("there is no way to a back end");
    CurrentTransport()->Send(path, request,
                             Bind([this, session = _session, reply = std::move(reply)](const BackendAnswer& answer) {
                                 if (session != _session) return;
                                 // Both store errors end here without calling reply, so OnAnswer
                                 // does not run for them.
                                 if (answer.errorCode == kStoreReplaced)
                                     return RestartWithMessage("SystemUI_StoreReplaced");
                                 if (answer.errorCode == kStoreRefused)
                                     return RestartWithMessage("SystemUI_StoreRefused");
                                 if (reply) reply(answer);
                             }));
}

void PlayFabApiManager::Call(ServerCall call, Accepted accepted) {
    // With a function name the call becomes a cloud script, its arguments wrapped as the
    // parameter. Without one, path and arguments go out as they are.
    if (!call.function.empty()) {
        if (call.ofToday) {
            // What is booked now would be taken for yesterday's when the new day begins.
            if (PlayerData::instance().IsWaitingRefreshDailyInfo()) return ShowToast("ShopUI_CannotBuyCalculating");
            // Set before the arguments are wrapped, because HasDayTurned later reads this day back
            // out of the finished request.
            call.arguments["Day"] = UtcDateOf(ServerTime::UtcNow()).day;
        }
        Json request = Json::Object({{"FunctionName", call.function}});
        if (!call.arguments.IsNull()) request["FunctionParameter"] = std::move(call.arguments);
        request["GeneratePlayStreamEvent"] = call.playStreamEvent;
        call.path = "ExecuteCloudScript";
        call.arguments = std::move(request);
    }
    // The request is complete now: sending it again sends the very same.
    const auto sent = std::make_shared<const ServerCall>(std::move(call));
    const Action send = Bind([=, this] {
        Send(sent->path, sent->arguments,
             [=, this](const BackendAnswer& answer) { OnAnswer(*sent, accepted, answer); });
    });
    // The retry manager gets the action instead of it being run here. Its last argument is true
    // only for RetryFirmly.
    if (sent->IsRetried())
        return RetrySendManager::instance().RequestAction(send, true, sent->kind == ServerCall::RetryFirmly);
    if (sent->kind == ServerCall::Waiting) WaitingNetworkCanvas::Show(true);
    send();
}

void PlayFabApiManager::OnAnswer(const ServerCall& call, const Accepted& accepted, const BackendAnswer& answer) {
    // Comes before the general failure branch, so a caller with a refused handler gets an empty
    // result there and no common error message.
    if (answer.errorCode == kInvalidRequest && call.refused) return call.refused({});
    if (!answer.Succeeded()) {
        // A retried call reports to its manager and shows no common error. The failed callback is
        // told after each failed attempt, whichever branch was taken.
        if (call.IsRetried())
            RetrySendManager::instance().OnFailure();
        else if (!call.ignoreErrors)
            HandleCommonError(answer);
        return Tell(call.failed);
    }
    const Json& result = call.function.empty() ? answer.result : answer.result["FunctionResult"];
    // Has to precede the general refusal check, which could otherwise end a mere change of day in
    // a lost-connection message. No callback runs in this case.
    if (call.ofToday && IsRefusal(result) && HasDayTurned(call)) {
        WaitingNetworkCanvas::Show(false);
        return ShowToast("GameUI_NewDay");
    }
    // Without canRefuse a refusal passes on as an accepted result, and the accepted callback has
    // to judge it.
    if (call.canRefuse && IsRefusal(result)) return call.refused ? call.refused(result) : HandleCommonError();
    if (call.IsRetried()) RetrySendManager::instance().OnSuccess();
    if (call.kind == ServerCall::Waiting) WaitingNetworkCanvas::Show(false);
    // The state changes first and the caller is told second, so that the caller already sees the
    // new values.
    Tell(accepted, result);
    Tell(call.then);
}

void PlayFabApiManager::RegisterForToday(const ServerCall& call) {
    // Only the copy gets the new failed handler, replacing the caller's. The untouched call is
    // kept for the next attempt, so handlers do not pile up.
    ServerCall sent = call;
    sent.kind = ServerCall::Plain;
    sent.failed = [=, this, day = UtcDateOf(ServerTime::UtcNow()).day] {
        Run(RegisterAgain(this, call, _session, day));
    };
    Call(std::move(sent));
}

Routine PlayFabApiManager::RegisterAgain(Ref<PlayFabApiManager> self, ServerCall call, int session, int day) {
    co_await RealSeconds(kBeforeNextTry);
    // Gives up once the player has signed in anew or the day has changed. After a failure at
    // 23:59:45 it wakes at 00:00:15 and sends nothing, since the draw belonged to yesterday.
    if (session == self->_session && day == UtcDateOf(ServerTime::UtcNow()).day) self->RegisterForToday(call);
}

void PlayFabApiManager::UpdateUserData(const Json& data, ServerCall call, Accepted accepted) {
    // Kind, path and arguments are overwritten here; the caller's other settings and callbacks
    // stay.
    call.kind = ServerCall::Retry;
    call.path = "UpdateUserData";
    call.arguments = Json::Object({{"Data", data}});
    Call(std::move(call), std::move(accepted));
}

void PlayFabApiManager::Purchase(const std::string& itemId, int price, ServerCall call, Action accepted) {
    call.path = "PurchaseItem";
    call.arguments =
        Json::Object({{"ItemId", itemId}, {"Price", price}, {"VirtualCurrency", CurrencyData::DiamondCode()}});
    Call(std::move(call), [=](const Json&) {
        // The diamonds leave the wallet only after acceptance, and before the caller's action,
        // which sees the reduced sum. That action is called unchecked and must not be empty.
        CurrencyData::instance().dia -= price;
        accepted();
    });
}

void PlayFabApiManager::HandleCommonError(const BackendAnswer& error) {
    Log::Error("{}", error.errorReport);
    WaitingNetworkCanvas::Show(false);
    constexpr int kDownstreamServiceUnavailable = 1127;
    constexpr int kTooManyRequests = 1130;
    // A lost sign-in has its own message. Errors that match neither branch are logged and take the
    // canvas down, but do not restart.
    if (error.errorCode == kNotSignedIn)
        ShowLostSession(&Restart);
    else if (error.errorCode == kServiceUnavailable || error.errorCode == kDownstreamServiceUnavailable ||
             error.errorCode == kTooManyRequests || error.responseCode == 400)
        ShowDisconnected(&Restart);
}

void PlayFabApiManager::HandleCommonError() {
    WaitingNetworkCanvas::Show(false);
    ShowDisconnected(&Restart);
}

std::string PlayFabApiManager::CheckSum(std::string_view text) {
    return Sums().Of(text);
}

std::string PlayFabApiManager::CheckSum(std::string_view text, const std::string& request) {
    return Sums().OfRequest(text, request);
}

void PlayFabApiManager::StartTimeRecord(const std::string& recordId) {
    // Starting the same id again overwrites its earlier start. Ending does not remove it, so a
    // second end measures from the same moment; an unknown id logs nothing.
    _dicTimeRecord[recordId] = Time::unscaledNow();
}

void PlayFabApiManager::EndTimeRecord(const std::string& recordId) {
    const auto start = _dicTimeRecord.find(recordId);
    if (start != _dicTimeRecord.end())
        Log::Info("Packet Delay - {} : {:.3f}", recordId, Time::unscaledNow() - start->second);
}

void PlayFabApiManager::OnUpdate() {
    UpdateServerUtc();
}
