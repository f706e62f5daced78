/*
 * Answers one HTTPS request on each connection that the listener hands over: Serve shakes hands,
 * reads the request, passes it to the callback and writes back what that gives. The certificate is
 * made and signed here at construction, so clients have to be told to trust it. The members are
 * built in the order of their declaration, and the listener has to stay last: the context must
 * have its certificate and key before anybody connects.
 */
#include "companions/web_server.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <signal.h>

namespace {

constexpr int day = 24 * 60 * 60;

// The caller frees the result, and keeps the key.
X509* MakeCertificate(EVP_PKEY* key) {
  X509* certificate = X509_new();
  // Versions count from 0, so this is version 3, the one that has extensions.
  X509_set_version(certificate, 2);
  X509_gmtime_adj(X509_getm_notBefore(certificate), -day);
  X509_gmtime_adj(X509_getm_notAfter(certificate), day);
  X509_set_pubkey(certificate, key);
  X509_NAME* name = X509_get_subject_name(certificate);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8, reinterpret_cast<const unsigned char*>("localhost"),
                             -1, -1, 0);
  X509_set_issuer_name(certificate, name);
  X509_EXTENSION* hosts = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
  X509_add_ext(certificate, hosts, -1);
  X509_EXTENSION_free(hosts);
  X509_sign(certificate, key, EVP_sha256());
  return certificate;
}

// Gives the certificate that it uses from now on.
std::string Certify(SSL_CTX* context) {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* made = MakeCertificate(key);
  // The context takes references of its own, so both can be freed below.
  SSL_CTX_use_certificate(context, made);
  SSL_CTX_use_PrivateKey(context, key);
  BIO* memory = BIO_new(BIO_s_mem());
  PEM_write_bio_X509(memory, made);
  char* text = nullptr;
  // This points into the BIO's memory, so it is copied before the BIO is freed.
  const long length = BIO_get_mem_data(memory, &text);
  std::string certificate(text, static_cast<size_t>(length));
  BIO_free(memory);
  X509_free(made);
  EVP_PKEY_free(key);
  return certificate;
}

// With its whole body, as long as the header says.
std::string ReadRequest(SSL* tls) {
  std::string request;
  char bytes[4096];
  for (int count; (count = SSL_read(tls, bytes, sizeof bytes)) > 0;) {
    request.append(bytes, count);
    // A head that ends at 100 with a length of 20 needs 100 + 4 + 20 = 124 bytes. The 16 skips the
    // header's name, colon and space.
    const size_t body = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    if (body != std::string::npos && length != std::string::npos &&
        request.size() >= body + 4 + std::stoul(request.substr(length + 16)))
      break;
  }
  return request;
}

}  // namespace

WebServer::WebServer(std::function<std::string(const std::string&)> answer)
    : answer(std::move(answer)),
      context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free),
      certificate(Certify(context.get())),
      listener([this](int connection) { Serve(connection); }) {
  signal(SIGPIPE, SIG_IGN);  // clients may go away in the middle
}

void WebServer::Serve(int connection) {
  SSL* tls = SSL_new(context.get());
  SSL_set_fd(tls, connection);
  const std::string request = SSL_accept(tls) == 1 ? ReadRequest(tls) : "";
  if (!request.empty()) {  // a client that doesn't trust this server goes without a word
    const std::string reply = answer(request);
    char byte;
    if (!reply.empty())
      SSL_write(tls, reply.data(), static_cast<int>(reply.size()));
    else
      SSL_read(tls, &byte, 1);
    SSL_shutdown(tls);
  }
  SSL_free(tls);
}
