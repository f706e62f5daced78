#include "engine/net/tcp.h"

#include <poll.h>

#include "engine/net/curl_handles.h"

struct TcpConnection::Handle {
  CurlEasy easy = MakeCurl();
  curl_socket_t socket = CURL_SOCKET_BAD;
};

namespace {

void Check(CURLcode result) {
  if (result != CURLE_OK) throw InputOutputError(curl_easy_strerror(result));
}

}  // namespace

TcpConnection::TcpConnection(const std::string& host, int port, int connectLimit)
    : handle(std::make_unique<Handle>()) {
  const bool isNumberWithColons = host.find(':') != std::string::npos;
  const CurlAddress address(curl_url());
  if (curl_url_set(address.get(), CURLUPART_SCHEME, "http", 0) != CURLUE_OK ||
      curl_url_set(address.get(), CURLUPART_HOST, (isNumberWithColons ? "[" + host + "]" : host).c_str(),
                   0) != CURLUE_OK ||
      curl_url_set(address.get(), CURLUPART_PORT, std::to_string(port).c_str(), 0) != CURLUE_OK)
    throw InputOutputError("Not an address");

  CURL* easy = handle->easy.get();
  curl_easy_setopt(easy, CURLOPT_CURLU, address.get());
  curl_easy_setopt(easy, CURLOPT_CONNECT_ONLY, 1L);  // nothing is sent
  curl_easy_setopt(easy, CURLOPT_PROXY, "");         // such as a web proxy, which doesn't speak for games
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(connectLimit));
  Check(curl_easy_perform(easy));
  Check(curl_easy_getinfo(easy, CURLINFO_ACTIVESOCKET, &handle->socket));
}

TcpConnection::~TcpConnection() = default;

int TcpConnection::ReadByte(int limit) {
  unsigned char byte = 0;
  size_t count = 0;
  CURLcode result = curl_easy_recv(handle->easy.get(), &byte, 1, &count);
  if (result == CURLE_AGAIN) {
    pollfd ready{handle->socket, POLLIN, 0};
    if (poll(&ready, 1, limit) == 0) throw InputOutputError("Nothing came in time");
    result = curl_easy_recv(handle->easy.get(), &byte, 1, &count);
  }
  Check(result);
  return count == 1 ? byte : -1;
}
