/*
 * Shares page names, a JSON reader and a fixed page reply among the login tests.
 */
#pragma once

#include "base/Clock.h"
#include "base/Json.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"

namespace vuro {

inline constexpr char kAccountPage[] = "login_server_all.php";
inline constexpr char kServerPage[] = "/login_game.php";
inline constexpr char kCreatePage[] = "login_create.php";

inline Value json(std::string_view text) { return parseJson(text).value(); }

// The handler keeps the body and copies it into each reply, so the page can answer repeatedly.
inline void answerWith(TestServer& server, const char* page, std::string body) {
    server.replacePage(page, [body = std::move(body)](const server::WebRequest&) { return server::WebReply{body}; });
}

}  // namespace vuro
