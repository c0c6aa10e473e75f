/*
 * Runs each call on the back end at once and queues the answer with its reply. Deliver later hands
 * the answers out in the order they were sent.
 */
#include "game/account/embedded_transport.h"

#include "backend/backend.h"
#include "engine/core/event.h"

EmbeddedTransport::EmbeddedTransport(std::shared_ptr<Backend> backend) : _backend(std::move(backend)) {}

void EmbeddedTransport::Send(const std::string& path, const Json& request, Reply reply) {
    _answered.push_back({_backend->Execute(path, request), std::move(reply)});
}

void EmbeddedTransport::Deliver() {
    // The count is taken first, so what a reply sends from inside this loop waits for a later
    // call.
    for (std::size_t left = _answered.size(); left > 0; --left) {
        // With delayFrames at 2 the front answer goes out on the third call, and holds back those
        // behind it until then.
        if (_answered.front().answer.delayFrames-- > 0) return;
        // Off the queue before the reply runs, since a reply may Send and change the deque.
        const Answered next = std::move(_answered.front());
        _answered.pop_front();
        RunGuarded("reply of the back end", [&] { next.reply(next.answer); });
    }
}
