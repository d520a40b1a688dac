#include "services/local/ChatSocket.h"

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <system_error>
#include <unistd.h>

namespace ZUB
{
namespace
{

[[noreturn]] void Fail(const std::string& what) { throw std::system_error(errno, std::generic_category(), what); }

int OpenFolder(const std::string& folder)
{
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all); // other users must not send messages here
    return open(folder.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
}

int OpenSocket() { return socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

// A socket's address holds only 107 bytes, so the folder is addressed through its descriptor. An invalid file name
// gives an empty address.
sockaddr_un AddressOf(int folder, const std::string& name)
{
    const std::string path = "/proc/self/fd/" + std::to_string(folder) + "/" + name;
    sockaddr_un address{.sun_family = AF_UNIX};
    if (!name.empty() && name[0] != '.' && name.find('/') == name.npos && path.size() < sizeof address.sun_path)
        path.copy(address.sun_path, path.size());
    return address;
}

const sockaddr* Plain(const sockaddr_un& address) { return reinterpret_cast<const sockaddr*>(&address); }

} // namespace

ChatSocket::Descriptor::Descriptor(int number) : _number(number)
{
    if (number < 0)
        Fail("The chat can't be opened");
}
ChatSocket::Descriptor::~Descriptor() { close(_number); }

ChatSocket::ChatSocket(const std::string& folder, std::string name)
    : _name(std::move(name)), _folder(OpenFolder(folder)), _socket(OpenSocket()), _probe(OpenSocket())
{
    const auto address = AddressOf(_folder, _name);
    if (address.sun_path[0] == '\0')
        throw std::runtime_error("Nobody can chat as \"" + _name + "\"");
    // Replaces a socket that a killed client left behind, or that an older client still uses.
    unlinkat(_folder, _name.c_str(), 0);
    struct stat status{};
    if (bind(_socket, Plain(address), sizeof address) != 0 || fstatat(_folder, _name.c_str(), &status, 0) != 0)
        Fail("The chat can't be joined in " + folder);
    _file = status.st_ino;
}

ChatSocket::~ChatSocket()
{
    if (IsOwnFile())
        unlinkat(_folder, _name.c_str(), 0);
}

bool ChatSocket::IsOwnFile() const
{
    struct stat status{};
    return fstatat(_folder, _name.c_str(), &status, 0) == 0 && status.st_ino == _file;
}

std::optional<ChatSocket::Datagram> ChatSocket::Receive()
{
    std::array<char, k_longestContent> buffer;
    while (true)
    {
        sockaddr_un sender{};
        socklen_t length = sizeof sender;
        const auto size =
            recvfrom(_socket, buffer.data(), buffer.size(), 0, reinterpret_cast<sockaddr*>(&sender), &length);
        if (size < 0)
            return std::nullopt;

        constexpr std::size_t k_start = offsetof(sockaddr_un, sun_path);
        const std::string_view address(sender.sun_path, length > k_start ? length - k_start : 0);
        const std::string_view path = address.substr(0, address.find('\0'));
        // Senders whose socket has no name are ignored.
        if (const auto slash = path.rfind('/'); slash != path.npos)
            return Datagram{std::string(path.substr(slash + 1)), {buffer.data(), static_cast<std::size_t>(size)}};
    }
}

ChatSocket::Outcome ChatSocket::Send(const std::string& name, const std::string& content)
{
    const auto address = AddressOf(_folder, name);
    if (sendto(_socket, content.data(), content.size(), MSG_NOSIGNAL, Plain(address), sizeof address) >= 0)
        return Outcome::Sent;
    return errno == EAGAIN || errno == ENOBUFS || errno == ENOMEM ? Outcome::Full : Outcome::Nobody;
}

bool ChatSocket::IsThere(const std::string& name) const
{
    const auto address = AddressOf(_folder, name);
    return connect(_probe, Plain(address), sizeof address) == 0;
}

} // namespace ZUB
