/*
 * Reads the host and port of the server from an ini file, with the caller's pair as the fallback.
 */
#include "Classes/settings/server_address.h"

#include "kxtek/files/ini.h"

ServerAddress ServerAddress::read(const char* defaultHost, int defaultPort) {
    IniSimpleToolA system;
    system.LoadFile("res://system.ini");
    // The address alone decides: defaultPort isn't used when just the port is missing.
    if (!system.GetValue("IP", "address")) {
        system.SetValue("IP", "address", defaultHost);
        system.SetLongValue("IP", "port", defaultPort);
        system.SaveFile("system.ini", /*addSignature=*/true);
    }
    return {system.GetValue("IP", "address"), system.GetLongValue("IP", "port")};
}
