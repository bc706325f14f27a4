#include "engine/net/web_request.h"

#include <curl/curl.h>

#include <algorithm>
#include <cctype>
#include <charconv>

namespace engine {

namespace {

std::string ToLower(std::string_view text)
{
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
    return lower;
}

} // namespace

struct WebRequest::State {
    CURLM* multi = nullptr;
    CURL* easy = nullptr;
    curl_slist* sentHeaders = nullptr;
    std::uint64_t bytesAtMost = 0;
    std::map<std::string, std::string> headers;
    std::string body;
    std::string error;
    int code = 0;
    bool done = false;
    bool isFile = false;

    ~State()
    {
        curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_multi_cleanup(multi);
        curl_slist_free_all(sentHeaders);
    }

    static std::size_t TakeBody(const char* data, std::size_t size, std::size_t count, void* state)
    {
        auto* receiver = static_cast<State*>(state);
        if (receiver->bytesAtMost != 0 && receiver->body.size() + size * count > receiver->bytesAtMost) {
            return 0; // ends the call
        }
        receiver->body.append(data, size * count);
        return size * count;
    }

    static std::size_t TakeHeader(const char* data, std::size_t size, std::size_t count, void* state)
    {
        const std::string_view line(data, size * count);
        auto& headers = static_cast<State*>(state)->headers;
        if (line.starts_with("HTTP/")) {
            headers.clear(); // a redirection has headers of its own
        }
        if (const auto colon = line.find(':'); colon != std::string_view::npos) {
            const auto first = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
            const auto last = line.find_last_not_of(" \t\r\n");
            headers[ToLower(line.substr(0, colon))] =
                line.substr(first, last + 1 - std::min(first, last + 1));
        }
        return size * count;
    }

    void Finish(CURLcode result)
    {
        done = true;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        code = static_cast<int>(status);
        if (isFile) {
            code = result == CURLE_OK ? 200 : 404;
        }
        if (result != CURLE_OK) {
            error = curl_easy_strerror(result);
        } else if (code >= 400) {
            error = "HTTP " + std::to_string(code);
        }
    }
};

WebRequest::WebRequest(const WebCall& call) : state(std::make_unique<State>())
{
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    state->multi = curl_multi_init();
    state->easy = curl_easy_init();
    state->isFile = call.url.starts_with("file://");
    if (ready != CURLE_OK || !state->multi || !state->easy) {
        state->error = "The network library can't start";
        state->done = true;
        return;
    }
    CURL* easy = state->easy;
    curl_easy_setopt(easy, CURLOPT_URL, call.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https,file");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, call.headers.empty() ? 1L : 0L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 20L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &State::TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, state.get());
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &State::TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, state.get());
    state->bytesAtMost = call.bytesAtMost;
    if (call.secondsAtMost > 0) {
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(call.secondsAtMost * 1000));
    }
    if (call.method != "GET") {
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.body.size()));
        curl_easy_setopt(easy, CURLOPT_COPYPOSTFIELDS, call.body.c_str());
        curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, call.method.c_str());
    }
    for (const auto& [name, value] : call.headers) {
        state->sentHeaders = curl_slist_append(state->sentHeaders, (name + ": " + value).c_str());
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, state->sentHeaders);
    curl_multi_add_handle(state->multi, easy);
}

WebRequest::~WebRequest() = default;
WebRequest::WebRequest(WebRequest&&) noexcept = default;
WebRequest& WebRequest::operator=(WebRequest&&) noexcept = default;

bool WebRequest::IsDone()
{
    if (state->done) {
        return true;
    }
    int running = 0;
    curl_multi_perform(state->multi, &running);
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(state->multi, &left)) {
        if (message->msg == CURLMSG_DONE) {
            state->Finish(message->data.result);
            break;
        }
    }
    return state->done;
}

bool WebRequest::Succeeded() const
{
    return state->done && state->error.empty();
}

bool WebRequest::HasConnectionError() const
{
    return state->done && !state->error.empty() && state->code < 400;
}

int WebRequest::ResponseCode() const
{
    return state->code;
}

const std::string& WebRequest::Error() const
{
    return state->error;
}

std::string WebRequest::Header(std::string_view name) const
{
    const auto found = state->headers.find(ToLower(name));
    return found == state->headers.end() ? "" : found->second;
}

const std::string& WebRequest::Body() const
{
    return state->body;
}

std::uint64_t GetIncomingBytesLength(const WebRequest& request)
{
    const std::string text = request.Header("Content-Length");
    std::uint64_t length = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), length);
    return error == std::errc() && end == text.data() + text.size() ? length : 0;
}

} // namespace engine
