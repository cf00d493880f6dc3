#pragma once

#include <functional>
#include <string>
#include <vector>

namespace vuro::Smtp {

struct Account {
    std::string
        server;  // "host" or "host:port". Port 465 speaks TLS at once; any other (587 by default) must offer it.
    std::string address;  // user name and sender
    std::string password;
    std::string trustedCertificates;  // a PEM file in place of the system's authorities; may be empty
};

struct Mail {
    std::string to;
    std::string subject;
    std::string htmlBody;
    std::vector<std::string> files;  // places on disk; a missing one fails the whole mail
};

// Never waits; `done` comes once, in a later frame. Without TLS and a good certificate nothing is sent.
void send(Account account, Mail mail, std::function<void(bool ok, const std::string& error)> done);

}  // namespace vuro::Smtp
