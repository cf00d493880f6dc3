/*
 * Builds a mail in memory and sends it through libcurl over SMTP. send() hands the work to
 * Background::run, where the constructor of Delivery checks the input, reads the attachments and
 * composes the message, throwing a Refusal before any network work begins. A finished Delivery
 * goes to Transfers::start, which lets it set up the curl handle; curl then draws the message from
 * it piece by piece. When the transfer ends, its error text stays in the Delivery, and the
 * callback takes an empty text as success.
 */
#include "engine/net/Smtp.h"

#include <curl/curl.h>

#include <algorithm>
#include <ctime>
#include <stdexcept>

#include "base/Clock.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/Background.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/net/Transfers.h"

namespace vuro::Smtp {

namespace {

constexpr long kTimeoutSeconds = 60;
constexpr size_t kBytesPerLine = 57;   // 76 characters of Base64
constexpr size_t kBytesPerWord = 600;  // keeps a header line below the 998 characters that servers must take

// Carries the text that send() passes on as the error of a mail that can't be composed.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Returns the argument itself, so a check can stand inside an expression. Control characters are
// always refused, since a line break in a header value would begin a new header; `forbidden` adds
// the characters that matter in one place only.
const std::string& checked(const std::string& text, std::string_view forbidden, const std::string& what) {
    const auto isBad = [forbidden](char byte) {
        // Without the cast, UTF-8 bytes from 0x80 up would be negative where char is signed, and
        // would count as control characters.
        return static_cast<unsigned char>(byte) < ' ' || forbidden.find(byte) != std::string_view::npos;
    };
    if (std::ranges::any_of(text, isBad)) throw Refusal("bad " + what);
    return text;
}

// Refusing blanks and commas keeps one text from naming several recipients.
std::string bracketed(const std::string& address) {
    if (address.empty()) throw Refusal("no address");
    return '<' + checked(address, "<> ,", "address") + '>';
}

// A piece of 600 bytes becomes 800 characters of Base64, 812 with the marks around it. Further
// words start on a new line with a blank, which makes that line a continuation of the same header.
// An empty text still gives one empty word, because the loop runs at least once.
std::string encodedWords(std::string_view text) {
    std::string words;
    do {
        const std::string_view piece = utf8::firstBytes(text, kBytesPerWord);
        words += (words.empty() ? "=?UTF-8?B?" : "\r\n =?UTF-8?B?") + Digest::base64Encode(piece) + "?=";
        text.remove_prefix(piece.size());
    } while (!text.empty());
    return words;
}

// Also for the body, whose lines may be longer than mail allows.
std::string encodedPart(const std::string& headers, std::string_view bytes) {
    // `headers` must end with a line break, as the empty line added here closes the header block.
    std::string part = headers + "Content-Transfer-Encoding: BASE64\r\n\r\n";
    // 57 is a multiple of 3, so only the last line can carry padding and the lines join to one
    // valid Base64 text. 100 bytes give a line for 57 and one for 43.
    for (size_t at = 0; at < bytes.size(); at += kBytesPerLine) {
        part += Digest::base64Encode(bytes.substr(at, kBytesPerLine)) + "\r\n";
    }
    return part;
}

std::string bodyPart(std::string_view html) {
    // Pairs go first, or each "\r\n" would turn into two breaks. "a\r\nb\rc" becomes "a\nb\nc"
    // here, and every break is then widened to "\r\n".
    const std::string lines = replaceAll(replaceAll(html, "\r\n", "\n"), "\r", "\n");
    return encodedPart("Content-Type: text/html;charset=\"utf-8\"\r\n", replaceAll(lines, "\n", "\r\n"));
}

std::string filePart(const std::string& path) {
    // Without a slash rfind() gives npos, and npos + 1 is 0, so the whole path is the name.
    const std::string name = path.substr(path.rfind('/') + 1);
    // A quote or backslash would end or alter the quoted file name in the header.
    checked(name, "\"\\", "file name");
    const auto bytes = Files::read(path);
    if (!bytes) throw Refusal("cannot open " + path);
    return encodedPart("Content-Type: application/octet-stream\r\nContent-Disposition: attachment; filename=\"" + name +
                           "\"\r\nContent-Description: " + name + "\r\n",
                       *bytes);
}

std::string compose(const Account& account, const Mail& mail) {
    const std::string boundary = Digest::randomText(32);
    std::string message = "From: " + bracketed(account.address) + "\r\n";
    // Goes in without brackets and without a check here: recipient_ is initialised before
    // message_, so bracketed() has already refused a bad address.
    message += "To: " + mail.to + "\r\n";
    message += "Subject: " + encodedWords(utf8::repaired(checked(mail.subject, "", "subject"))) + "\r\n";
    message += "Date: " + Clock::formatLocalTime("%a, %d %b %Y %H:%M:%S %z", Clock::wall()) + "\r\n";
    message += "MIME-Version: 1.0\r\nContent-Type: multipart/mixed; boundary=\"" + boundary + "\"\r\n";
    // The line break in front belongs to the divider, not to the part before it. Base64 has no
    // '-', so no encoded line can pass for a divider; two more dashes after the last one end the
    // mail.
    const std::string divider = "\r\n--" + boundary;
    message += divider + "\r\n" + bodyPart(mail.htmlBody);
    for (const std::string& path : mail.files) message += divider + "\r\n" + filePart(path);
    return message + divider + "--\r\n";
}

std::string urlOf(const std::string& server) {
    if (checked(server, "/@ ?#", "server").empty()) throw Refusal("no server");
    // A colon means a port unless the text ends with a bracket: "[::1]" gets ":587" added, while
    // "[::1]:465" stays as it is and selects smtps.
    const bool hasPort = server.find(':') != std::string::npos && !server.ends_with(']');
    return (server.ends_with(":465") ? "smtps://" : "smtp://") + server + (hasPort ? "" : ":587");
}

// Owns all that curl reads during the transfer, so it must outlive the handle's use of it. The
// members are initialised in the order of their declaration, which the checks in the constructor
// rely on.
class Delivery final : public Transfers::Transfer {
public:
    Delivery(Account account, const Mail& mail)
        : account_(std::move(account)),
          url_(urlOf(account_.server)),
          recipient_(bracketed(mail.to)),
          message_(compose(account_, mail)) {}
    ~Delivery() override { curl_slist_free_all(recipients_); }

    void configure(CURL* handle) override {
        recipients_ = curl_slist_append(nullptr, recipient_.c_str());
        curl_easy_setopt(handle, CURLOPT_URL, url_.c_str());
        // With this setting curl gives up when the server offers no TLS, before the login goes
        // out.
        curl_easy_setopt(handle, CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));
        if (!account_.trustedCertificates.empty()) {
            curl_easy_setopt(handle, CURLOPT_CAINFO, account_.trustedCertificates.c_str());
        }
        curl_easy_setopt(handle, CURLOPT_USERNAME, account_.address.c_str());
        curl_easy_setopt(handle, CURLOPT_PASSWORD, account_.password.c_str());
        // The temporary may go at once, since curl copies string options.
        curl_easy_setopt(handle, CURLOPT_MAIL_FROM, bracketed(account_.address).c_str());
        // Unlike strings, a list isn't copied; it has to stay until the transfer is over and is
        // freed by the destructor.
        curl_easy_setopt(handle, CURLOPT_MAIL_RCPT, recipients_);
        // Limits the whole transfer, attachments included, not just the connecting.
        curl_easy_setopt(handle, CURLOPT_TIMEOUT, kTimeoutSeconds);
        curl_easy_setopt(handle, CURLOPT_FORBID_REUSE, 1L);
        curl_easy_setopt(handle, CURLOPT_UPLOAD, 1L);
        curl_easy_setopt(handle, CURLOPT_READFUNCTION, &Delivery::handOut);
        curl_easy_setopt(handle, CURLOPT_READDATA, this);
    }

    void ended(CURL*, int, std::string text) override { error = std::move(text); }

    std::string error;

private:
    // curl passes 1 as the item size, so the third argument is the room in bytes. Once sent_ has
    // reached the end, copy() returns 0, which tells curl that the message is complete.
    static size_t handOut(char* into, size_t, size_t room, void* delivery) {
        Delivery& self = *static_cast<Delivery*>(delivery);
        const size_t count = self.message_.copy(into, room, self.sent_);
        self.sent_ += count;
        return count;
    }

    Account account_;
    std::string url_, recipient_, message_;
    size_t sent_ = 0;
    curl_slist* recipients_ = nullptr;
};

}  // namespace

void send(Account account, Mail mail, std::function<void(bool, const std::string&)> done) {
    Background::run(
        [account = std::move(account), mail = std::move(mail), done = std::move(done)]() mutable {
            try {
                // If this throws, `done` has not been moved yet, so the handler below can still
                // use it.
                const auto delivery = std::make_shared<Delivery>(std::move(account), mail);
                Transfers::start(
                    delivery, [delivery, done = std::move(done)] { done(delivery->error.empty(), delivery->error); });
            } catch (const Refusal& refusal) {
                // Posted rather than called here, so a refusal reaches the caller later, just as
                // the end of a transfer does.
                Background::post([done = std::move(done), error = std::string(refusal.what())] { done(false, error); });
            }
        },
        nullptr);
}

}  // namespace vuro::Smtp
