#pragma once
// The platform around the game: ads, shop, account, device. The game calls it by method names and hears from it by
// messages. Nothing of the game may depend on an answer: a host may answer nothing at all.

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace Host {

using Texts = std::vector<std::string>;
// Nothing: a method without an answer, an unknown one, or an absent argument.
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, std::vector<int32_t>, Texts>;
using Values = std::vector<Value>;
std::optional<double> Number(const Value& value); // also of a text that is one

class NativeHost {
public:
    virtual ~NativeHost() = default;
    // Answers at once, on the main thread. What takes longer is posted as a message.
    virtual Value Call(const std::string& method, const Values& arguments) = 0;
    // From now on the host's crash agent reports errors that nobody caught. A host without one has the log.
    virtual void EnableExceptionHandler() {}
};

NativeHost& Current(); // at first a silent one
void Install(std::unique_ptr<NativeHost> host);

// From any thread. It arrives in a later frame than the call that caused it, behind all that were posted before.
void Post(std::string name, std::string text = "");
// Takes the messages from now on. Those that come while nobody takes them are lost.
using Receiver = std::function<void(const std::string& name, const std::string& text)>;
void SetReceiver(Receiver receiver);

} // namespace Host
