#pragma once

#include "services/local/Database.h"

namespace ZUB
{

// Opens a database and backs it up to "path.copy". A file that is damaged, empty or missing is replaced by the last
// backup, and kept as "path.damaged"; the log says so. Without a backup, the database starts empty.
Database OpenWithBackup(const std::string& path, const DatabaseSchema& schema);

} // namespace ZUB
