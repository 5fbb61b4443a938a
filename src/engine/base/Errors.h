#pragma once

#include <stdexcept>
#include <string>

namespace vaylorn {

/// Base of the errors that end one callback: whoever calls into game code logs them and goes on.
struct GameError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Something absent or already freed was used.
struct NullReference : GameError {
    using GameError::GameError;
};

struct IndexOutOfRange : GameError {
    using GameError::GameError;
};

struct KeyNotFound : GameError {
    using GameError::GameError;
};

struct DuplicateKey : GameError {
    using GameError::GameError;
};

struct InvalidArgument : GameError {
    using GameError::GameError;
};

struct InvalidCast : GameError {
    using GameError::GameError;
};

/// A text that should be a number, a date or another value is none.
struct FormatError : GameError {
    using GameError::GameError;
};

/// Data from a file is wrong; the text names the file and the place in it.
struct DataError : GameError {
    using GameError::GameError;
};

}  // namespace vaylorn
