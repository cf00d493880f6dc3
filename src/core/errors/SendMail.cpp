/*
 * Turns a plain-text report into an HTML mail and hands it to the SMTP client with the server,
 * account and certificates from the settings. The outcome comes later through a callback, which
 * logs it and passes it to `done`.
 */
#include "core/errors/SendMail.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/Settings.h"
#include "engine/net/Smtp.h"

namespace vuro {

namespace {

std::string asHtml(std::string_view text) {
    if (text.empty()) return "";
    // The ampersand goes first; otherwise the "&lt;" made from "<" would become "&amp;lt;".
    return "<pre>" + replaceAll(replaceAll(replaceAll(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;") + "</pre>";
}

}  // namespace

bool SendMail(std::string_view to, std::string_view subject, std::string_view body, std::string_view dir,
              const std::vector<std::string>& files, std::function<void(bool)> done) {
    const Settings& all = settings();
    if (to.empty() || all.mailHost.empty()) return false;
    // Masking comes before the escaping, so it sees the text as it was written.
    Smtp::Mail mail{std::string(to), std::string(subject), asHtml(Log::masked(body))};
    for (const std::string& name : files) mail.files.push_back(std::string(dir) + name);
    Smtp::send({all.mailHost, all.mailAccount, all.mailPassword, all.mailCertificates}, std::move(mail),
               [done = std::move(done)](bool sent, const std::string& error) {
                   if (sent) {
                       cclog("send bug ok!");
                   } else {
                       cclogf("send bug error %s", error.c_str());
                   }
                   if (done) done(sent);
               });
    return true;
}

}  // namespace vuro
