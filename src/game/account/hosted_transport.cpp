/*
 * Carries the game's calls to a back end over HTTP with libcurl, without making the game wait.
 * Send gives the worker a job that posts the request, turns the outcome into a BackendAnswer and
 * queues it with its reply; Deliver empties the queue and runs the replies on its caller's thread.
 * The queue is shared under a lock, while the curl handle is used by the worker's jobs alone. A
 * failed transfer becomes an answer too, one that carries an error. The destructor raises a flag
 * that breaks off a running transfer and then stops the worker.
 */
#include "game/account/hosted_transport.h"

#include <curl/curl.h>

#include "engine/core/event.h"

namespace {

constexpr long kSecondsToConnect = 10;
constexpr long kSecondsToAnswer = 30;
constexpr long kOk = 200;
// 8 * 1048576 = 8388608 bytes.
constexpr std::size_t kLongestAnswer = 8 << 20;
constexpr std::size_t kLongestReport = 300;  // it goes to the log

// The colon is part of the prefix, so a longer host name that merely begins with localhost does
// not match. An address without a port counts as elsewhere, too.
bool IsThisMachine(const std::string& address) {
    return address.starts_with("http://127.0.0.1:") || address.starts_with("http://localhost:");
}

/// Taking less than there is ends the call.
std::size_t Receive(char* data, std::size_t size, std::size_t count, void* answer) {
    std::string& text = *static_cast<std::string*>(answer);
    // Checked before anything is appended, so the text never grows beyond the limit; an answer of
    // exactly that length still fits.
    if (text.size() + size * count > kLongestAnswer) return 0;
    text.append(data, size * count);
    return size * count;
}

// Curl asks this again and again during a transfer, and anything but 0 aborts it. Without it the
// destructor could have to wait until the call times out.
int MayGoOn(void* ending, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return *static_cast<std::atomic<bool>*>(ending) ? 1 : 0;
}

// Takes the form of a 503, so that callers treat a dead line like a service that is down.
BackendAnswer NoAnswer(const std::string& why) {
    return {.errorCode = kServiceUnavailable, .responseCode = 503, .errorReport = why.substr(0, kLongestReport)};
}

BackendAnswer Read(long status, const std::string& text) {
    BackendAnswer answer;
    std::string problem;
    // Comes before the look at the status: an error page in HTML is no answer, whatever its status
    // says.
    if (!Json::Parse(text, answer.result, &problem)) return NoAnswer("the service does not answer in JSON: " + problem);
    if (status == kOk) return answer;
    const int error = answer.result["errorCode"].ToInt();
    // An error must not look like a success. Status 500 with an error code of 0 becomes
    // kServiceUnavailable, and responseCode stays 500.
    answer.errorCode = error != 0 ? error : int(kServiceUnavailable);
    answer.responseCode = int(status);
    answer.errorReport = answer.result["errorReport"].ToText().substr(0, kLongestReport);
    return answer;
}

}  // namespace

/// Belongs to the worker's thread.
struct HostedTransport::Connection {
    Connection(const std::string& address, std::atomic<bool>& ending) {
        // Runs once in the process, before the first handle is made, however many connections
        // follow.
        static const CURLcode s_started = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (s_started == CURLE_OK) handle = curl_easy_init();
        if (!handle) return;
        headers = curl_slist_append(nullptr, "Content-Type: application/json");
        // Curl itself refuses every other scheme, so plain http to another machine fails in Post
        // before anything is sent.
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, IsThisMachine(address) ? "http" : "https");
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(handle, CURLOPT_COOKIEFILE, "");  // keeps cookies, in memory
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kSecondsToConnect);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT, kSecondsToAnswer);
        // Curl's timeouts must not use signals when it runs beside other threads.
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
        // Progress calls are off by default, and without them curl would not ask MayGoOn.
        curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &MayGoOn);
        curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &ending);
    }
    // Both calls accept null, which is what they get when no handle could be made.
    ~Connection() {
        curl_slist_free_all(headers);
        curl_easy_cleanup(handle);
    }

    BackendAnswer Post(const std::string& url, const std::string& body) const {
        if (!handle) return NoAnswer("no network");
        std::string text;
        curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, long(body.size()));
        // Curl keeps only the pointer to the body, as it does with the text below, so both have to
        // live until the transfer is over.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.c_str());
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &text);
        if (const CURLcode failed = curl_easy_perform(handle); failed != CURLE_OK)
            return NoAnswer(curl_easy_strerror(failed));
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        return Read(status, text);
    }

    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
};

// The connection only notes where _ending is, because that member is initialised after it. It is
// first read during a transfer.
HostedTransport::HostedTransport(std::string address)
    : _address(std::move(address)), _connection(std::make_unique<Connection>(_address, _ending)) {}

HostedTransport::~HostedTransport() {
    // Has to come before Stop, or a running call would go on to its end. The jobs use this object,
    // so the worker must have stopped before the members go.
    _ending = true;
    _worker.Stop();
}

void HostedTransport::Send(const std::string& path, const Json& request, Reply reply) {
    const std::string body = request.IsNull() ? "{}" : request.Dump();
    // The address and the body go along as copies, since the caller's request may be gone when the
    // job runs.
    _worker.Do([this, url = _address + '/' + path, body, reply = std::move(reply)] {
        BackendAnswer answer = _connection->Post(url, body);
        // Locked only after the transfer, so Deliver does not wait for the network.
        const std::lock_guard guard(_lock);
        _answered.push_back({std::move(answer), reply});
    });
}

void HostedTransport::Deliver() {
    std::deque<Answered> answered;
    {
        const std::lock_guard guard(_lock);
        // The replies run without the lock, and the worker can add answers meanwhile. Those wait
        // for the next Deliver.
        answered.swap(_answered);
    }
    for (const Answered& next : answered) RunGuarded("reply of the back end", [&] { next.reply(next.answer); });
}
