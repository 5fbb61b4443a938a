#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vaylorn {

/// The answer of an operation that can be refused: success, or the reason why not.
class OutcomeValue {
public:
    static constexpr int32_t Success = 0;
    static constexpr int32_t Refused = 4;

    static OutcomeValue Empty() { return {}; }
    static OutcomeValue FromObject(std::string reason) { return OutcomeValue(Refused, std::move(reason)); }
    static bool IsEmpty(const OutcomeValue& outcome) { return outcome.IsSuccess(); }

    OutcomeValue() = default;
    bool IsSuccess() const { return Kind == Success; }

    /// Why it was refused.
    std::optional<std::string> Payload;
    int32_t Kind = Success;
    bool ChallengePassed = false;

protected:
    OutcomeValue(int32_t kind, std::optional<std::string> payload)
        : Payload(std::move(payload)), Kind(kind) {}
};

/// An outcome that also hands something back.
template <class T>
class OutcomeWith : public OutcomeValue {
public:
    static OutcomeWith Empty() { return {}; }
    static OutcomeWith FromValue(T value) { return OutcomeWith(Success, std::nullopt, std::move(value)); }
    static OutcomeWith FromObject(std::string reason) { return OutcomeWith(Refused, std::move(reason), T()); }
    static OutcomeWith FromObjectWithValue(T value, std::string reason) {
        return OutcomeWith(Refused, std::move(reason), std::move(value));
    }

    OutcomeWith() = default;

    T Value{};

private:
    OutcomeWith(int32_t kind, std::optional<std::string> payload, T value)
        : OutcomeValue(kind, std::move(payload)), Value(std::move(value)) {}
};

}  // namespace vaylorn
