#include "engine/net/web_request.h"

#include "engine/data/file.h"
#include "temporary_folder.h"

#include <arpa/inet.h>
#include <chrono>
#include <doctest/doctest.h>
#include <filesystem>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using engine::WebRequest;

namespace {

/// Answers one request on this machine with the given text.
struct Server {
    explicit Server(std::string answer) : socket(::socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof(address);
        REQUIRE(::bind(socket, plain, size) == 0);
        REQUIRE(::listen(socket, 1) == 0);
        ::getsockname(socket, plain, &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        thread = std::thread([this, text = std::move(answer)] {
            const int client = ::accept(socket, nullptr, nullptr);
            char request[2048];
            if (::read(client, request, sizeof(request)) > 0) {
                [[maybe_unused]] const auto sent = ::write(client, text.data(), text.size());
            }
            ::close(client);
        });
    }
    ~Server()
    {
        thread.join();
        ::close(socket);
    }

    int socket;
    std::string url;
    std::thread thread;
};

void Finish(WebRequest& request)
{
    while (!request.IsDone()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

} // namespace

TEST_CASE("a request brings body, headers and status")
{
    const Server server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\nX-Kind:  test \r\n\r\nhello");
    WebRequest request(server.url);
    Finish(request);
    CHECK(request.Succeeded());
    CHECK(request.Body() == "hello");
    CHECK(request.Header("x-kind") == "test");
    CHECK(engine::GetIncomingBytesLength(request) == 5);
}

TEST_CASE("a refusal is told from a missing connection")
{
    const Server server("HTTP/1.1 503 No\r\nContent-Length: 0\r\n\r\n");
    WebRequest refused(server.url);
    Finish(refused);
    CHECK_FALSE(refused.Succeeded());
    CHECK_FALSE(refused.HasConnectionError());
    CHECK(refused.ResponseCode() == 503);
    CHECK(refused.Error() == "HTTP 503");

    WebRequest unreachable("http://127.0.0.1:1/");
    Finish(unreachable);
    CHECK(unreachable.HasConnectionError());
    CHECK(unreachable.ResponseCode() == 0);
}

TEST_CASE("files answer like a server")
{
    const TemporaryFolder folder;
    const auto path = folder.path / "file.txt";
    engine::WriteFile(path, "content");
    WebRequest found("file://" + path.string());
    Finish(found);
    CHECK(found.Body() == "content");
    std::filesystem::remove(path);
    WebRequest missing("file://" + path.string());
    Finish(missing);
    CHECK(missing.ResponseCode() == 404);
    CHECK_FALSE(missing.HasConnectionError());
    WebRequest forbidden("ftp://127.0.0.1/");
    Finish(forbidden);
    CHECK_FALSE(forbidden.Succeeded());
}
