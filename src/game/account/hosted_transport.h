#pragma once
#include <atomic>
#include <deque>
#include <memory>
#include <mutex>

#include "engine/core/worker.h"
#include "game/account/transport.h"

/// A back end that runs as a service elsewhere. It gets the same JSON: `POST address/path`, one call after the other
/// over one connection, beside the game. Who is signed in, the service remembers with a cookie.
///
/// A result comes with status 200; anything else is an error, {"errorCode", "errorReport"}.
class HostedTransport final : public Transport {
public:
    /// "https://…". Unprotected only on this very machine.
    explicit HostedTransport(std::string address);
    ~HostedTransport() override;

    void Send(const std::string& path, const Json& request, Reply reply) override;
    void Deliver() override;

private:
    struct Answered {
        BackendAnswer answer;
        Reply reply;
    };
    struct Connection;

    std::string _address;
    std::unique_ptr<Connection> _connection;
    std::atomic<bool> _ending = false;
    std::mutex _lock;
    std::deque<Answered> _answered;
    Worker _worker;
};
