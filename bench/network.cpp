// What the server costs the frames of a player with a late save, whatever it does: the longest frame of each
// run, with all that is hashed, packed, written and read for it. A frame may take 2 ms for it at most.

#include "../tests/core/save/save_folder.h"
#include "engine/data/gzip.h"
#include "engine/scene/world.h"
#include "late_game.h"
#include "services/cloud/cloud_save.h"
#include "services/cloud/server_backend.h"

#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <ctime>
#include <stdexcept>
#include <thread>
#include <vector>

namespace {

enum class Manner { Good, Slow, Silent, Hostile, Gone };

/// Knows just enough to keep a save going.
class FakeServer {
public:
    explicit FakeServer(Manner itsManner) : manner(itsManner), listener(::socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof(address);
        if (::bind(listener, plain, size) != 0) {
            throw std::runtime_error("there is no port for the server");
        }
        ::getsockname(listener, plain, &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        if (manner != Manner::Gone) {
            ::listen(listener, 64);
            threads.emplace_back([this] { Listen(); });
        }
    }
    ~FakeServer()
    {
        closing = true;
        ::shutdown(listener, SHUT_RDWR);
        for (std::size_t i = 0; i < threads.size(); ++i) {
            threads[i].join();
        }
        ::close(listener);
    }

    std::string url;
    std::atomic<int> calls = 0;

private:
    void Listen()
    {
        threads.reserve(10000);
        for (int client; (client = ::accept(listener, nullptr, nullptr)) >= 0;) {
            threads.emplace_back([this, client] {
                Serve(client);
                ::close(client);
            });
        }
    }

    void Serve(int client)
    {
        const timeval patience{0, 50000};
        ::setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        std::string request;
        std::size_t whole = std::string::npos;
        while (!closing && request.size() < whole) {
            char part[65536];
            const auto got = ::read(client, part, sizeof(part));
            if (got == 0) {
                return;
            }
            request.append(part, got > 0 ? static_cast<std::size_t>(got) : 0);
            if (const auto head = request.find("\r\n\r\n"); head != std::string::npos) {
                const auto length = request.find("Content-Length: ");
                whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
            }
        }
        ++calls;
        while (manner == Manner::Silent && !closing) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        Send(client, AnswerTo(request));
    }

    std::string AnswerTo(const std::string& request) const
    {
        const std::string about = R"({"name":"CloudSave_anna.json.gzip","created":1,"updated":9,"keys":[]})";
        if (request.starts_with("POST /services/users ")) {
            return Answer(200, R"({"objectId":"anna","sessionToken":"r:1"})");
        }
        if (manner != Manner::Hostile || request.find("/Backup_") < request.find('\n')) {
            return request.starts_with("PUT ") ? Answer(200, about) : Answer(404, "");
        }
        if (request.starts_with("PUT ")) {
            return Answer(200, std::string(32 << 20, '['));
        }
        return Answer(200, request.find("Accept: application/json") != std::string::npos ? about : bomb);
    }

    static std::string Answer(int status, const std::string& body)
    {
        return fmt::format(
            "HTTP/1.1 {} .\r\nConnection: close\r\nX-Object: {}\r\nContent-Length: {}\r\n\r\n{}", status,
            "eyJuYW1lIjoiQ2xvdWRTYXZlIiwidXBkYXRlZCI6OX0=", body.size(), body);
    }

    void Send(int client, const std::string& answer) const
    {
        const std::size_t step = manner == Manner::Slow ? 3 : answer.size();
        for (std::size_t i = 0; i < answer.size() && !closing; i += step) {
            if (::send(client, &answer[i], std::min(step, answer.size() - i), MSG_NOSIGNAL) < 0) {
                return;
            }
            if (manner == Manner::Slow) {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
            }
        }
    }

    Manner manner;
    const std::string bomb = manner == Manner::Hostile ? engine::Gzip(std::string(80 << 20, '[')) : "";
    int listener;
    std::atomic<bool> closing = false;
    std::vector<std::thread> threads;
};

double ProcessorTime()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void LongestFrame(benchmark::State& state, Manner manner)
{
    using std::chrono::steady_clock;
    double longest = 0;
    double longestWork = 0;
    int calls = 0;
    for (auto _ : state) {
        const SaveFolder folder;
        core::Persistence::Overwrite(std::make_shared<core::GameSaveFile>(LateGame()));
        FakeServer server(manner);
        engine::World world;
        services::ServerBackend backend(server.url);
        services::Account account(backend, folder.path / "account.key");
        services::CloudSave cloud(backend, account, {.isReady = [] { return true; }, .play = {}});
        world.Routines().Start(nullptr, cloud.Run());
        const auto end = steady_clock::now() + std::chrono::seconds(3);
        for (int frame = 0; steady_clock::now() < end; ++frame) {
            if (frame % 200 == 0) {
                core::Persistence::Flush(); // costs what it costs without a server
            }
            const auto begun = steady_clock::now();
            const double begunWork = ProcessorTime();
            if (frame % 200 == 0) {
                cloud.Upload(true);
            }
            if (frame % 1000 == 0) {
                cloud.Backup("Test");
            }
            world.Step(1.0 / 60);
            longestWork = std::max(longestWork, ProcessorTime() - begunWork);
            longest = std::max(
                longest, std::chrono::duration<double, std::milli>(steady_clock::now() - begun).count());
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        calls += server.calls;
    }
    state.counters["longest_ms"] = longest;
    state.counters["of_it_work_ms"] = longestWork; // the rest is what other programs took
    state.counters["calls"] = calls;
}
BENCHMARK_CAPTURE(LongestFrame, good_server, Manner::Good)->Iterations(1);
BENCHMARK_CAPTURE(LongestFrame, slow_server, Manner::Slow)->Iterations(1);
BENCHMARK_CAPTURE(LongestFrame, silent_server, Manner::Silent)->Iterations(1);
BENCHMARK_CAPTURE(LongestFrame, hostile_server, Manner::Hostile)->Iterations(1);
BENCHMARK_CAPTURE(LongestFrame, no_server, Manner::Gone)->Iterations(1);

} // namespace
