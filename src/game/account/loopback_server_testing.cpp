/*
 * Answers HTTP requests from a Backend on a thread of its own, for tests that need a real
 * connection. Start() opens the listener and the thread, Serve() takes one connection after
 * another, and ServeConnection() cuts requests out of the byte stream and has Answer() turn each
 * into a response. Stop() ends the thread, after which Start() may follow; port and session
 * outlast that, so address and cookie stay good.
 */
#include "game/account/loopback_server_testing.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <strings.h>
#include <sys/socket.h>
#include <unistd.h>

#include "backend/backend.h"

namespace {

/// Reads until there is so much; false when the other side has gone.
bool ReadMore(int connection, std::string& text) {
    char part[4096];
    const ssize_t count = recv(connection, part, sizeof part, 0);
    if (count > 0) text.append(part, std::size_t(count));
    // 0 is an orderly end and -1 an error; callers treat both as the end of the connection.
    return count > 0;
}

std::size_t LengthOf(const std::string& head) {
    const char* field = strcasestr(head.c_str(), "content-length:");
    // 15 is the length of "content-length:", and atoi skips the blank after it. Without the field
    // the length is 0, so the request ends with its head.
    return field ? std::size_t(std::atoi(field + 15)) : 0;
}

// `more` holds whole header lines, each with its own line end, because the blank line that closes
// the head follows it directly.
std::string Response(int status, const std::string& body, const std::string& more = "") {
    return fmt::format("HTTP/1.1 {} -\r\nContent-Type: application/json\r\nContent-Length: {}\r\n{}\r\n{}", status,
                       body.size(), more, body);
}

}  // namespace

LoopbackServer::LoopbackServer(Backend& backend) : _backend(backend) {
    Start();
}

// The first time _port is 0 and the system picks a free one; later calls bind that same port
// again, for which SO_REUSEADDR is set. Stop() has to come before another call, as assigning to a
// thread that is still joinable ends the program.
void LoopbackServer::Start() {
    _listener = socket(AF_INET, SOCK_STREAM, 0);
    const int again = 1;
    setsockopt(_listener, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    place.sin_port = htons(std::uint16_t(_port));
    socklen_t size = sizeof place;
    bind(_listener, reinterpret_cast<sockaddr*>(&place), size);
    getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size);
    _port = ntohs(place.sin_port);
    listen(_listener, 4);
    _thread = std::thread([this] { Serve(); });
}

// Both shutdowns wake the thread from accept() or recv(), as join() would otherwise wait for a
// client that keeps its connection open. The listener is closed only once the thread no longer
// uses it. A second call, such as the destructor's, does nothing.
void LoopbackServer::Stop() {
    if (!_thread.joinable()) return;
    shutdown(_listener, SHUT_RDWR);
    if (const int connection = _connection; connection >= 0) shutdown(connection, SHUT_RDWR);
    _thread.join();
    close(_listener);
}

void LoopbackServer::Serve() {
    for (;;) {
        const int connection = accept(_listener, nullptr, nullptr);
        if (connection < 0) return;
        _connection = connection;
        ServeConnection(connection);
        // Forgotten before it is closed, since the number may be given out again afterwards.
        _connection = -1;
        close(connection);
    }
}

void LoopbackServer::ServeConnection(int connection) {
    std::string text;
    for (;;) {
        std::size_t head = 0;
        while ((head = text.find("\r\n\r\n")) == std::string::npos)
            if (!ReadMore(connection, text)) return;
        // With a head of 120 bytes and a length of 30 the request ends at 120 + 4 + 30 = 154, and
        // its body starts at 124.
        const std::size_t end = head + 4 + LengthOf(text.substr(0, head));
        while (text.size() < end)
            if (!ReadMore(connection, text)) return;
        const std::size_t path = text.find('/') + 1;
        const std::string response = Answer(text.substr(path, text.find(' ', path) - path), text.substr(0, head),
                                            text.substr(head + 4, end - head - 4));
        // Whatever was read beyond this request is the start of the next one and stays.
        text.erase(0, end);
        // Without MSG_NOSIGNAL a client that has hung up would end the whole process by SIGPIPE.
        send(connection, response.data(), response.size(), MSG_NOSIGNAL);
    }
}

std::string LoopbackServer::Answer(const std::string& path, const std::string& head, const std::string& body) {
    const bool login = path.starts_with("Login");
    // Before the first login _session is empty, and the bare "session=" would be found in any such
    // cookie.
    const bool known = !_session.empty() && head.find("session=" + _session) != std::string::npos;
    if (!login && !known) return Response(401, R"({"errorCode":1074,"errorReport":"nobody is signed in"})");
    const BackendAnswer answer = _backend.Execute(path, Json::ParseOrNull(body));
    if (!answer.Succeeded())
        return Response(answer.responseCode,
                        Json::Object({{"errorCode", answer.errorCode}, {"errorReport", answer.errorReport}}).Dump());
    // JSON allows blanks before a value, so padding makes the body longer without changing what it
    // says. Logins and errors go without it.
    if (!login) return Response(200, std::string(std::size_t(padding), ' ') + answer.result.Dump());
    // A later login replaces the session, so the cookie of another player before it gets 401 from
    // then on.
    _session = fmt::format("s{}", answer.result["PlayFabId"].ToText());
    return Response(200, answer.result.Dump(), "Set-Cookie: session=" + _session + "\r\n");
}
