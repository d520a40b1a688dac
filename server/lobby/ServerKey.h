#pragma once

#include <string>

namespace ZUB
{

// Makes the server's key, and a certificate to show it with, unless the file has them. Games know the server by its
// key: whoever has it is the server to them. Throws a std::runtime_error that names the file.
void MakeServerKey(const std::string& path);

} // namespace ZUB
