#pragma once
#include <atomic>
#include <string>
#include <thread>

class Backend;

/// Serves a back end over HTTP on this machine, the way a hosted service does. Only whoever has signed in gets answers
/// to anything else.
class LoopbackServer {
public:
    explicit LoopbackServer(Backend& backend);
    ~LoopbackServer() { Stop(); }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }
    void Stop();
    void Start();

    std::atomic<int> padding = 0;  ///< so many spaces stand before each answer

private:
    void Serve();
    void ServeConnection(int connection);
    std::string Answer(const std::string& path, const std::string& head, const std::string& body);

    Backend& _backend;
    int _port = 0;
    int _listener = -1;
    std::atomic<int> _connection = -1;
    std::string _session;
    std::thread _thread;
};
