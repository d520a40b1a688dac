#pragma once

#include <string>

namespace ZUB
{

// Creates the server's private key and a certificate for it, unless the file exists. Clients pin this key, so whoever
// has it can impersonate the server. Throws a std::runtime_error that names the file.
void MakeServerKey(const std::string& path);

} // namespace ZUB
