/*
 * Plays web and mail servers for tests, with or without TLS, over real sockets on the loopback
 * address. A Server accepts links on its own thread and hands each to a talk function, which web()
 * and mail() supply; that function reads and writes through Link and records what it heard under a
 * lock, for the test's thread to read. LinkEnded is the way out of a conversation at any depth:
 * the accept loop catches it and goes on to the next link.
 */
#include "support/Loopback.h"

#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

#include "base/Text.h"
#include "base/Value.h"
#include "engine/io/Digest.h"

namespace vuro::loopback {

namespace {

// Built once for the process, so that certificate() returns the very certificate the servers show.
// It is valid from an hour before its making to an hour after, by the machine's real clock.
SSL_CTX* tlsContext() {
    static SSL_CTX* const context = [] {
        EVP_PKEY* const key = EVP_EC_gen("P-256");
        X509* const own = X509_new();
        X509_set_version(own, X509_VERSION_3);
        X509_gmtime_adj(X509_getm_notBefore(own), -3600);
        X509_gmtime_adj(X509_getm_notAfter(own), 3600);
        X509_set_pubkey(own, key);
        X509_NAME_add_entry_by_txt(X509_get_subject_name(own), "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        X509_set_issuer_name(own, X509_get_subject_name(own));
        // A client that connects by IP address compares it with this entry rather than with the
        // common name.
        X509_EXTENSION* const host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(own, host, -1);
        X509_EXTENSION_free(host);
        X509_sign(own, key, EVP_sha256());
        SSL_CTX* const made = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate(made, own);
        SSL_CTX_use_PrivateKey(made, key);
        // The context holds references of its own to both, so these can be given up here.
        X509_free(own);
        EVP_PKEY_free(key);
        return made;
    }();
    return context;
}

// Gives "" when `before` isn't there. Without `after` the count comes out huge, and substr cuts it
// to the rest of the text.
std::string between(const std::string& text, const std::string& before, const std::string& after) {
    const size_t start = text.find(before);
    if (start == std::string::npos) return "";
    return text.substr(start + before.size(), text.find(after, start + before.size()) - start - before.size());
}

}  // namespace

// A link that ends throws LinkEnded.
class Link {
public:
    explicit Link(int descriptor) : descriptor_(descriptor) {}
    ~Link() {
        SSL_free(tls_);
        close(descriptor_);
    }

    void startTls() {
        tls_ = SSL_new(tlsContext());
        SSL_set_fd(tls_, descriptor_);
        if (SSL_accept(tls_) != 1) throw LinkEnded{};
    }

    std::string read(size_t count) {
        std::string bytes(count, '\0');
        // One byte at a time, so that nothing past the wanted end is taken: after STARTTLS the
        // handshake's bytes must still be in the socket for SSL_accept. A closed link and a
        // timeout both end in the throw.
        for (char& byte : bytes) {
            if ((tls_ ? SSL_read(tls_, &byte, 1) : recv(descriptor_, &byte, 1, 0)) != 1) throw LinkEnded{};
        }
        return bytes;
    }

    std::string readThrough(std::string_view end) {
        std::string text;
        while (!text.ends_with(end)) text += read(1);
        return text;
    }

    void endWhenIdle() {
        const timeval patience{0, 100'000};
        setsockopt(descriptor_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    }

    void write(std::string_view bytes) {
        const auto count = static_cast<int>(bytes.size());
        if ((tls_ ? SSL_write(tls_, bytes.data(), count) : send(descriptor_, bytes.data(), count, 0)) != count)
            throw LinkEnded{};
    }

private:
    int descriptor_;
    SSL* tls_ = nullptr;
};

Server::Server(std::function<void(Link&, Server&)> talk) : descriptor_(socket(AF_INET, SOCK_STREAM, 0)) {
    // Otherwise a write to a client that has hung up would kill the test process; now it fails,
    // and write() throws LinkEnded.
    std::signal(SIGPIPE, SIG_IGN);
    // Port 0 lets the system choose a free one, which getsockname then writes back into `address`.
    sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
    auto* const place = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    if (bind(descriptor_, place, length) || listen(descriptor_, SOMAXCONN) ||
        getsockname(descriptor_, place, &length)) {
        throw std::runtime_error("no free port");
    }
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this, talk = std::move(talk)] {
        for (int accepted; (accepted = accept(descriptor_, nullptr, nullptr)) >= 0;) {
            try {
                Link link(accepted);
                talk(link, *this);
            } catch (const LinkEnded&) {
            }
        }
    });
}

Server::~Server() {
    // Shutting down the listening socket makes the waiting accept fail, which ends the loop once
    // the current talk is over. The descriptor is closed after the join, so that the thread can't
    // accept on a number that has been given out anew.
    shutdown(descriptor_, SHUT_RDWR);
    thread_.join();
    close(descriptor_);
}

std::vector<std::string> Server::heard() const {
    const std::scoped_lock locked(lock_);
    return heard_;
}

void Server::record(std::string text) {
    const std::scoped_lock locked(lock_);
    heard_.push_back(std::move(text));
}

std::string httpReply(const std::string& body, int status, const std::string& headers) {
    return valueToString("HTTP/1.1 ", status, " X\r\nConnection: close\r\nContent-Length: ", body.size(), "\r\n",
                         headers, "\r\n", body);
}

Server web(std::function<std::string(const std::string&)> answer, bool tls) {
    // Built straight in the caller's place and not moved, which matters because the thread holds a
    // pointer to it.
    return Server([answer = std::move(answer), tls](Link& link, Server& server) {
        if (tls) link.startTls();
        // `reply` starts empty, so a first request is always awaited. A reply from httpReply()
        // ends the loop; one without that header keeps the link open, but from then on a silence
        // of 0.1 s ends it.
        for (std::string reply; reply.find("Connection: close") == std::string::npos; link.endWhenIdle()) {
            std::string request = link.readThrough("\r\n\r\n");
            request += link.read(Value(between(request, "Content-Length: ", "\r\n")).toInt());
            server.record(request);
            reply = answer(request);
            if (reply.empty()) link.read(1);
            link.write(reply);
        }
    });
}

Server mail(bool offerTls) {
    return Server([offerTls](Link& link, Server& server) {
        std::string session;
        link.write("220 test\r\n");
        while (true) {
            const std::string line = link.readThrough("\r\n");
            session += line;
            if (line.starts_with("EHLO")) {
                link.write(offerTls ? "250-test\r\n250-STARTTLS\r\n250 AUTH PLAIN\r\n"
                                    : "250-test\r\n250 AUTH PLAIN\r\n");
            } else if (line.starts_with("STARTTLS")) {
                link.write("220 go\r\n");
                link.startTls();
            } else if (line.starts_with("AUTH")) {
                link.write("334 \r\n");
                // The credentials go into the session decoded, so that a test can look for them as
                // plain text.
                session += Digest::base64Decode(link.readThrough("\r\n")).value_or("") + "\r\n";
                link.write("235 ok\r\n");
            } else if (line.starts_with("DATA")) {
                link.write("354 go\r\n");
                // Recorded before the 250 goes out, so that heard() already holds the session when
                // the client learns of its success.
                server.record(session + link.readThrough("\r\n.\r\n"));
                link.write("250 ok\r\n");
            } else {
                link.write(line.starts_with("QUIT") ? "221 bye\r\n" : "250 ok\r\n");
            }
        }
    });
}

std::string certificate() {
    const std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_X509(memory.get(), SSL_CTX_get0_certificate(tlsContext()));
    char* text = nullptr;
    // `text` points into the BIO's own memory, and the returned string copies it before the BIO is
    // freed.
    const auto length = static_cast<size_t>(BIO_get_mem_data(memory.get(), &text));
    return {text, length};
}

std::vector<std::string> mailParts(const std::string& session) {
    const auto pieces = split(session, "\r\n--" + between(session, "boundary=\"", "\""));
    std::vector<std::string> parts;
    // The first piece is the headers and the last is what follows the closing boundary, so both
    // are left out: a message with two parts splits into four pieces, of which 1 and 2 are
    // decoded.
    for (size_t index = 1; index + 1 < pieces.size(); ++index) {
        parts.push_back(Digest::base64Decode(pieces[index].substr(pieces[index].find("\r\n\r\n"))).value_or("damaged"));
    }
    return parts;
}

std::string mailSubject(const std::string& session) {
    return Digest::base64Decode(between(session, "Subject: =?UTF-8?B?", "?=")).value_or("damaged");
}

}  // namespace vuro::loopback
