#pragma once

#include "services/local/Database.h"

namespace ZUB
{

constexpr const char* k_backendUpgrades[] = {
    "ALTER TABLE players ADD chatToken INTEGER NOT NULL DEFAULT 0",
};

// Raise the version with every change of the tables, and add an upgrade for older files.
// Times are in seconds since 1970, UTC.
constexpr DatabaseSchema k_backendSchema{
    .applicationId = 0x5A554231, // "ZUB1"
    .version = 2,
    .tables = R"(
        CREATE TABLE players (
            id INTEGER PRIMARY KEY,
            playerId TEXT NOT NULL UNIQUE,
            created INTEGER NOT NULL,
            isDebug INTEGER NOT NULL DEFAULT 0,
            displayName TEXT NOT NULL,
            avatarUrl TEXT,
            coins INTEGER NOT NULL DEFAULT 0 CHECK (coins >= 0),
            drops INTEGER NOT NULL DEFAULT 0 CHECK (drops >= 0),
            offers INTEGER NOT NULL DEFAULT 0 CHECK (offers >= 0),
            xp INTEGER NOT NULL DEFAULT 0,
            trophies INTEGER NOT NULL DEFAULT 0 CHECK (trophies >= 0),
            wins INTEGER NOT NULL DEFAULT 0,
            draws INTEGER NOT NULL DEFAULT 0,
            losses INTEGER NOT NULL DEFAULT 0,
            battleTokens INTEGER NOT NULL DEFAULT 0,
            battleTrackFull INTEGER,
            lastGift INTEGER,
            lastAd INTEGER,
            adsWatched INTEGER NOT NULL DEFAULT 0,
            campaignClaimed INTEGER,
            tutorialStep TEXT,
            viewData TEXT,
            loadoutData TEXT,
            chatToken INTEGER NOT NULL DEFAULT 0 -- the number of the latest one
        ) STRICT;
        CREATE INDEX playersByTrophies ON players (trophies DESC, id);

        CREATE TABLE cards (
            player INTEGER NOT NULL REFERENCES players,
            itemId TEXT NOT NULL,
            amount INTEGER NOT NULL,
            spent INTEGER NOT NULL DEFAULT 0 CHECK (spent BETWEEN 0 AND amount),
            level INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (player, itemId)
        ) STRICT, WITHOUT ROWID;

        CREATE TABLE trainings (
            id TEXT PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players,
            itemId TEXT NOT NULL,
            slot INTEGER NOT NULL,
            completionTime INTEGER,
            trainerId TEXT,
            trainers INTEGER NOT NULL DEFAULT 0,
            UNIQUE (player, slot)
        ) STRICT;

        CREATE TABLE trainers (
            player INTEGER NOT NULL REFERENCES players,
            itemId TEXT NOT NULL,
            amount INTEGER NOT NULL CHECK (amount > 0),
            PRIMARY KEY (player, itemId)
        ) STRICT, WITHOUT ROWID;

        -- What players sign in with. Device ids and access tokens are secrets, so only their hashes are stored.
        CREATE TABLE identities (
            kind TEXT NOT NULL,
            digest TEXT NOT NULL,
            player INTEGER NOT NULL REFERENCES players,
            PRIMARY KEY (kind, digest)
        ) STRICT, WITHOUT ROWID;

        -- The answers of server functions, for requests that clients repeat.
        CREATE TABLE answers (
            id INTEGER PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players,
            key TEXT NOT NULL,
            function TEXT NOT NULL,
            answer TEXT NOT NULL,
            UNIQUE (player, key)
        ) STRICT;

        CREATE TABLE receipts (
            orderId TEXT PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players
        ) STRICT;

        CREATE TABLE friends (
            player INTEGER NOT NULL REFERENCES players,
            friend INTEGER NOT NULL REFERENCES players,
            PRIMARY KEY (player, friend)
        ) STRICT, WITHOUT ROWID;

        CREATE TABLE files (
            player INTEGER NOT NULL REFERENCES players,
            name TEXT NOT NULL,
            content TEXT NOT NULL,
            PRIMARY KEY (player, name)
        ) STRICT;
    )",
    .upgrades = k_backendUpgrades,
};

} // namespace ZUB
