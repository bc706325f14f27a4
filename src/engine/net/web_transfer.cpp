#include "engine/net/web_transfer.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <cctype>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

struct WebTransfer::State {
    const WebCall call;

    // For both threads.
    std::atomic<bool> isOver = false; // from then on the answer is the caller's
    std::atomic<bool> isGivenUp = false;
    std::atomic<std::uint64_t> received = 0;
    mutable std::mutex mutex;
    std::map<std::string, std::string> headers;

    // For the network's.
    WebAnswer answer;
    CURL* easy = nullptr;
    curl_slist* sentHeaders = nullptr;

    explicit State(WebCall what) : call(std::move(what)) {}

    void Prepare();
    void Finish(CURLcode result);
    void CleanUp();
    static std::size_t TakeBody(const char* data, std::size_t size, std::size_t count, void* state);
    static std::size_t TakeHeader(const char* data, std::size_t size, std::size_t count, void* state);
};

namespace {

/// The thread that carries all calls: what looks up names, makes connections and agrees on secrets, and what
/// it allocates and frees on the way.
class Network {
public:
    using Call = std::shared_ptr<WebTransfer::State>;

    static Network& Get()
    {
        static Network network;
        return network;
    }
    ~Network()
    {
        closing = true;
        Wake();
        thread.join();
        curl_multi_cleanup(multi); // the thread could have ended while it was being woken
    }

    void Send(Call call)
    {
        {
            const std::lock_guard lock(mutex);
            fresh.push_back(std::move(call));
        }
        Wake();
    }
    /// Something has changed for a call.
    void Wake()
    {
        if (CURLM* running = multi) {
            curl_multi_wakeup(running);
        }
    }

private:
    void Run();
    void TakeFresh();
    void DropGivenUp();
    void FinishCalls();

    std::atomic<CURLM*> multi = nullptr;
    std::atomic<bool> closing = false;
    std::mutex mutex;
    std::vector<Call> fresh;
    std::vector<Call> calls; // the thread's
    std::thread thread{[this] { Run(); }};
};

void Network::Run()
{
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    while (!closing) {
        TakeFresh();
        DropGivenUp();
        int running = 0;
        curl_multi_perform(multi, &running);
        FinishCalls();
        constexpr int longestWait = 1000;
        curl_multi_poll(multi, nullptr, 0, longestWait, nullptr);
    }
    for (const Call& call : calls) {
        curl_multi_remove_handle(multi, call->easy);
        call->CleanUp();
    }
}

void Network::TakeFresh()
{
    std::vector<Call> added;
    {
        const std::lock_guard lock(mutex);
        added.swap(fresh);
    }
    for (Call& call : added) {
        call->Prepare();
        curl_multi_add_handle(multi, call->easy);
        calls.push_back(std::move(call));
    }
}

void Network::DropGivenUp()
{
    std::erase_if(calls, [this](const Call& call) {
        if (!call->isGivenUp) {
            return false;
        }
        curl_multi_remove_handle(multi, call->easy);
        call->CleanUp();
        return true;
    });
}

void Network::FinishCalls()
{
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        const auto call =
            std::ranges::find(calls, message->easy_handle, [](const Call& one) { return one->easy; });
        const CURLcode result = message->data.result;
        curl_multi_remove_handle(multi, message->easy_handle);
        (*call)->Finish(result);
        calls.erase(call);
    }
}

} // namespace

std::size_t WebTransfer::State::TakeBody(const char* data, std::size_t size, std::size_t count, void* state)
{
    auto* receiver = static_cast<State*>(state);
    std::string& body = receiver->answer.body;
    const std::uint64_t most = receiver->call.bytesAtMost;
    if (receiver->isGivenUp || (most != 0 && body.size() + size * count > most)) {
        return 0; // ends the call
    }
    body.append(data, size * count);
    receiver->received = body.size();
    return size * count;
}

std::size_t WebTransfer::State::TakeHeader(const char* data, std::size_t size, std::size_t count, void* state)
{
    const std::string_view line(data, size * count);
    auto* receiver = static_cast<State*>(state);
    const std::lock_guard lock(receiver->mutex);
    if (line.starts_with("HTTP/")) {
        receiver->headers.clear(); // a redirection has headers of its own
    }
    if (const auto colon = line.find(':'); colon != std::string_view::npos) {
        std::string name(line.substr(0, colon));
        std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
        const auto first = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
        const auto end = line.find_last_not_of(" \t\r\n") + 1;
        receiver->headers[name] = line.substr(first, end - std::min(first, end));
    }
    return size * count;
}

void WebTransfer::State::Prepare()
{
    easy = curl_easy_init();
    curl_easy_setopt(easy, CURLOPT_URL, call.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, call.headers.empty() ? 1L : 0L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 20L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L); // or a name that nobody can look up holds up all others
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &State::TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &State::TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);
    if (call.secondsAtMost > 0) {
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(call.secondsAtMost * 1000));
    }
    if (call.method != "GET") {
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.body.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, call.body.data());
        curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, call.method.c_str());
    }
    for (const auto& [name, value] : call.headers) {
        sentHeaders = curl_slist_append(sentHeaders, (name + ": " + value).c_str());
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, sentHeaders);
}

void WebTransfer::State::Finish(CURLcode result)
{
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    answer.code = static_cast<int>(status);
    if (result != CURLE_OK) {
        answer.error = curl_easy_strerror(result);
    }
    CleanUp();
    isOver = true;
}

void WebTransfer::State::CleanUp()
{
    curl_easy_cleanup(std::exchange(easy, nullptr));
    curl_slist_free_all(std::exchange(sentHeaders, nullptr));
}

WebTransfer::WebTransfer(WebCall call) : state(std::make_shared<State>(std::move(call)))
{
    Network::Get().Send(state);
}

WebTransfer::~WebTransfer()
{
    if (!state->isOver) {
        state->isGivenUp = true;
        Network::Get().Wake();
    }
}

bool WebTransfer::IsOver() const
{
    return state->isOver;
}

WebAnswer WebTransfer::TakeAnswer()
{
    return std::move(state->answer);
}

std::string WebTransfer::Header(const std::string& name) const
{
    const std::lock_guard lock(state->mutex);
    const auto found = state->headers.find(name);
    return found == state->headers.end() ? "" : found->second;
}

std::uint64_t WebTransfer::ReceivedBytes() const
{
    return state->received;
}

} // namespace engine
