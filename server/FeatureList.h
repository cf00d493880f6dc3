/*
 * Offers the one call that registers the features on a server.
 */
#pragma once

namespace vuro::server {

class Server;

void registerFeatures(Server& server);

}  // namespace vuro::server
