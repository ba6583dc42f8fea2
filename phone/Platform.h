// Which phone this is; chosen once, when the client starts.
#pragma once
enum class Platform { Windows, Android, iOS };
