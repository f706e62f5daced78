/*
 * Opens a plain TCP connection through libcurl and reads it byte by byte. The constructor drives
 * the connect to its end and notes the socket. ReadByte then tries to read and, when nothing is
 * there yet, waits once on that socket. Both wait in Handle::Wait, where a stop request ends them
 * with an exception.
 */
#include "engine/net/tcp.h"

#include "engine/net/curl_handles.h"

struct TcpConnection::Handle {
  std::stop_token stop;
  CurlMulti multi = MakeCurlMulti();
  CurlEasy easy = MakeCurl();
  curl_socket_t socket = CURL_SOCKET_BAD;  // once it is connected

  ~Handle() { curl_multi_remove_handle(multi.get(), easy.get()); }

  CURLcode Connect(int limit) {
    curl_multi_add_handle(multi.get(), easy.get());
    // What Wait answers doesn't matter here: the connect timeout set on the easy handle ends the
    // loop, as a failed result from the library.
    for (int running = 0, left = 0;; Wait(limit)) {
      curl_multi_perform(multi.get(), &running);
      if (const CURLMsg* message = curl_multi_info_read(multi.get(), &left)) return message->data.result;
    }
  }

  // False: nothing has happened on the connection for so long.
  bool Wait(int limit) {
    const std::stop_callback wake(stop, [this] { curl_multi_wakeup(multi.get()); });
    curl_waitfd incoming{socket, CURL_WAIT_POLLIN, 0};
    int happened = 0;
    // While connecting, the library watches its own sockets, so there is none to add yet.
    curl_multi_poll(multi.get(), &incoming, socket == CURL_SOCKET_BAD ? 0 : 1, limit, &happened);
    if (stop.stop_requested()) throw InputOutputError("Nobody waits for it any more");
    return happened > 0;
  }
};

namespace {

void Check(CURLcode result) {
  if (result != CURLE_OK) throw InputOutputError(curl_easy_strerror(result));
}

}  // namespace

TcpConnection::TcpConnection(const std::string& host, int port, int connectLimit, std::stop_token stop)
    : handle(std::make_unique<Handle>(std::move(stop))) {
  // A numeric IPv6 address needs brackets in a URL: ::1 becomes [::1].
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
  Check(handle->Connect(connectLimit));
  Check(curl_easy_getinfo(easy, CURLINFO_ACTIVESOCKET, &handle->socket));
}

TcpConnection::~TcpConnection() = default;

int TcpConnection::ReadByte(int limit) {
  unsigned char byte = 0;
  size_t count = 0;
  // Bytes may have arrived already, so reading comes before waiting.
  CURLcode result = curl_easy_recv(handle->easy.get(), &byte, 1, &count);
  if (result == CURLE_AGAIN) {
    if (!handle->Wait(limit)) throw InputOutputError("Nothing came in time");
    result = curl_easy_recv(handle->easy.get(), &byte, 1, &count);
  }
  Check(result);
  // Success without a byte means that the connection is closed. The byte is unsigned, so 255 stays
  // 255 and can't be taken for -1.
  return count == 1 ? byte : -1;
}
