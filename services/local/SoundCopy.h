#pragma once

#include "services/local/Database.h"

namespace ZUB
{

// Opens a database and keeps a copy beside it, as "path.copy", of how it was at the last good start. A file that is
// damaged, emptied or gone is replaced by the copy, and kept as "path.damaged"; the log says so. Without a copy, it
// begins anew.
Database OpenWithSoundCopy(const std::string& path, const DatabaseSchema& schema);

} // namespace ZUB
