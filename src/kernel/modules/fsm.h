/*
 * A machine holds one state object per class, found by the class's full name, and passes itself to
 * each of their callbacks. States move it on with ChangeState or react to FireEvent through
 * handlers they subscribed. CreateFsm builds a machine and lists it in FsmManager, whose update
 * steps it through FsmBase; until Start is called on it, those steps do nothing. Shutting down
 * leaves the current state, then destroys all of them.
 */
#pragma once
// Finite-state machines whose states are classes, with named data and per-state events. FsmManager names, steps and
// ends them.

#include "engine/base/delegate.h"
#include "engine/base/value.h"
#include "kernel/modules/game_frame_module.h"
#include "kernel/text/text_form.h"
#include "kernel/tools/game_frame_exception.h"

#include <map>

namespace GameFrame {

// What the module sees of a machine.
class FsmBase : public Counted {
public:
    SHARED_TYPE(FsmBase, Counted)

    std::string Name, FullName;
    virtual const Type& OwnerType() const = 0;
    virtual int FsmStateCount() const = 0;
    virtual bool IsRunning() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual std::string CurrentStateName() const = 0; // empty without one
    virtual float CurrentStateTime() const = 0;
    virtual void UpdateFsm(float frameTime, float unscaledFrameTime) = 0;
    virtual void ShutdownFsm() = 0;
};

template <class T> class Fsm;

// One state of a machine for owner type T. Its handlers belong to the state, so FireEvent reaches
// them only while the state is current.
template <class T> class FsmState : public Counted {
public:
    ENGINE_TYPE_INFO(FsmState, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    using FsmEventHandler = Delegate<Fsm<T>&, const Value&, const Value&>; // machine, sender, user data

    virtual void OnInit(Fsm<T>&) {}
    virtual void OnEnter(Fsm<T>&) {}
    virtual void OnUpdate(Fsm<T>&, float frameTime, float unscaledFrameTime) {}
    virtual void OnLeave(Fsm<T>&, bool isShutdown) {}
    // An override should call this one too, or the handlers stay subscribed.
    virtual void OnDestroy(Fsm<T>&) { handlers.clear(); }

    void SubscribeEvent(int id, FsmEventHandler handler) {
        if (!handler) throw GameFrameException("Event handler is invalid.");
        handlers[id].Add(std::move(handler));
    }
    void UnsubscribeEvent(int id, const FsmEventHandler& handler) {
        if (!handler) throw GameFrameException("Event handler is invalid.");
        handlers[id].Remove(handler);
    }
    void OnEvent(Fsm<T>& fsm, const Value& sender, int id, const Value& userData) {
        // A copy, because a handler may subscribe, unsubscribe or end the machine during the call.
        // Such changes count from the next event on.
        const auto handler = handlers[id];
        handler(fsm, sender, userData);
    }

protected:
    // At once, inside the call: the rest of the caller runs as a state that was left.
    template <class S> void ChangeState(Fsm<T>& fsm) { ChangeState(fsm, S::TypeInfo()); }
    void ChangeState(Fsm<T>& fsm, const Type& type) { fsm.ChangeState(type); }

private:
    std::map<int, Listeners<Fsm<T>&, const Value&, const Value&>> handlers;
};

// Has a current state only between Start and the end of ShutdownFsm. It can't be started again
// after that, as its states are gone.
template <class T> class Fsm : public FsmBase {
public:
    using State = Ptr<FsmState<T>>;

    Fsm(std::string name, Ref<T> owner, const std::vector<State>& list) : owner(owner) {
        Name = std::move(name);
        if (!owner) throw GameFrameException("FSM owner is invalid.");
        if (list.empty()) throw GameFrameException("FSM states is invalid.");
        for (auto& state : list) {
            if (!state) throw GameFrameException("FSM states is invalid.");
            // The key is the class, so two states of the same class can't share a machine.
            const auto& key = state->GetType().fullName;
            if (states.contains(key)) {
                throw GameFrameException(Format("FSM '{0}' state '{1}' is already exist.",
                                                Utility::Text::GetFullName(T::TypeInfo(), Name), key));
            }
            states[key] = state;
            // Runs in list order while the machine is still being built: GetState finds this state
            // and earlier ones but not later ones, and FullName is still empty.
            state->OnInit(*this);
        }
    }

    Ref<T> Owner() const { return owner; }
    const Type& OwnerType() const override { return T::TypeInfo(); }
    int FsmStateCount() const override { return int(states.size()); }
    bool IsRunning() const override { return bool(current); }
    bool IsDestroyed() const override { return isDestroyed; }
    State CurrentState() const { return current; }
    std::string CurrentStateName() const override { return current ? current->GetType().fullName : ""; }
    float CurrentStateTime() const override { return time; }

    bool HasState(const Type& type) const { return states.contains(type.fullName); }
    template <class S> bool HasState() const { return HasState(S::TypeInfo()); }
    // Matches the exact class: asking for a base class doesn't find a state derived from it.
    State GetState(const Type& type) const {
        auto found = states.find(type.fullName);
        return found == states.end() ? State() : found->second;
    }
    template <class S> Ptr<S> GetState() const { return GetState(S::TypeInfo()).template As<S>(); }

    template <class S> void Start() { Start(S::TypeInfo()); }
    void Start(const Type& type) {
        if (current) throw GameFrameException("FSM is running, can not start again.");
        Enter(type, "FSM '{0}' can not start state '{1}' which is not exist.");
    }
    void ChangeState(const Type& type) {
        // The second test refuses a change from the OnLeave that ShutdownFsm calls, when there
        // still is a current state. Changing to the state that is already current is allowed: it
        // is left, entered again and its time restarts.
        if (!current || isEnding) throw GameFrameException("Current state is invalid.");
        Enter(type, "FSM '{0}' can not change state to '{1}' which is not exist.");
    }

    void FireEvent(const Value& sender, int id, const Value& userData = nullptr) {
        if (!current) throw GameFrameException("Current state is invalid.");
        // Held here because a handler may change the state or shut the machine down while the
        // event is being delivered.
        const State state = current;
        state->OnEvent(*this, sender, id, userData);
    }

    bool HasData(const std::string& name) const { return data.contains(Checked(name)); }
    // A name that was never set gives an empty value; HasData tells that from an empty value that
    // was stored.
    Value GetData(const std::string& name) const {
        auto found = data.find(Checked(name));
        return found == data.end() ? Value() : found->second;
    }
    void SetData(const std::string& name, Value value) { data[Checked(name)] = std::move(value); }
    bool RemoveData(const std::string& name) { return data.erase(Checked(name)); }

    void UpdateFsm(float frameTime, float unscaledFrameTime) override {
        if (!current) return;
        const Ptr<Fsm> self(this); // a state may destroy its own machine
        const State state = current;
        // Counted before the step, so the state sees the current frame included: entered at 0 and
        // stepped by 0.02, it reads 0.02. A state entered during OnUpdate starts at 0 and gets its
        // first step in a later update.
        time += frameTime;
        state->OnUpdate(*this, frameTime, unscaledFrameTime);
    }
    void ShutdownFsm() override {
        // Makes a second call do nothing, including one that a state makes from its own OnLeave or
        // OnDestroy.
        if (std::exchange(isEnding, true)) return;
        // The flag true tells the state that the machine is ending rather than changing.
        // CurrentState still returns it during this call, but no longer in OnDestroy.
        if (const State last = current) last->OnLeave(*this, true);
        current = nullptr;
        time = 0;
        const auto all = states;
        for (auto& [name, state] : all) state->OnDestroy(*this);
        // Cleared only after each state's OnDestroy, so those calls can still reach the other
        // states and the named data.
        states.clear();
        data.clear();
        isDestroyed = true;
    }

private:
    void Enter(const Type& type, std::string_view missing) {
        // Looked up before anything changes: an unknown state throws and leaves the current one
        // running.
        const State next = GetState(type);
        if (!next) {
            throw GameFrameException(Format(missing, Utility::Text::GetFullName(T::TypeInfo(), Name), type.fullName));
        }
        // The old state is still the current one here, and CurrentStateTime still gives its full
        // time.
        if (const State last = current) last->OnLeave(*this, false);
        time = 0;
        // Set before OnEnter, which may therefore change state itself. If A changes to B and B's
        // OnEnter changes to C, B is left, C is entered, and only then does the rest of B's
        // OnEnter run.
        current = next;
        next->OnEnter(*this);
    }
    static const std::string& Checked(const std::string& name) {
        if (name.empty()) throw GameFrameException("Data name is invalid.");
        return name;
    }

    Ref<T> owner;
    OrderedMap<std::string, State> states;
    OrderedMap<std::string, Value> data;
    State current;
    float time = 0;
    bool isEnding = false, isDestroyed = false;
};

class FsmManager : public GameFrameModule {
public:
    SHARED_TYPE(FsmManager, GameFrameModule)
    int Priority() const override { return ModulePriority::FsmPriority; }
    // There is nothing to wait for, so the module reports itself ready at once.
    void OnModuleInit(const Args&) override { CompleteInit(); }
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    int Count() const { return int(machines.size()); }
    // Returns a copy of the list, so a caller can destroy machines while walking through it.
    std::vector<Ptr<FsmBase>> GetAllFsms() const { return machines; }

    template <class T> bool HasFsm(const std::string& name = "") const {
        return bool(Find(Utility::Text::GetFullName(T::TypeInfo(), name)));
    }
    template <class T> Ptr<Fsm<T>> GetFsm(const std::string& name = "") const {
        return Find(Utility::Text::GetFullName(T::TypeInfo(), name)).template As<Fsm<T>>();
    }
    template <class T>
    Ptr<Fsm<T>> CreateFsm(const std::string& name, Ref<T> owner, const std::vector<Ptr<FsmState<T>>>& states) {
        const auto fullName = Utility::Text::GetFullName(T::TypeInfo(), name);
        // Tested before the machine is built, so no state's OnInit runs for a refused one. Several
        // machines with the same owner type need different names; the empty name counts as one of
        // them.
        if (Find(fullName)) throw GameFrameException(Format("Already exist FSM '{0}'.", fullName));
        auto machine = New<Fsm<T>>(name, owner, states);
        machine->FullName = fullName;
        // Joins at the end of the stepping order, not yet started: the caller still has to call
        // Start.
        machines.push_back(machine);
        return machine;
    }
    template <class T> Ptr<Fsm<T>> CreateFsm(Ref<T> owner, const std::vector<Ptr<FsmState<T>>>& states) {
        return CreateFsm<T>("", owner, states);
    }
    template <class T> bool DestroyFsm(const std::string& name = "") {
        return Destroy(Utility::Text::GetFullName(T::TypeInfo(), name));
    }
    bool DestroyFsm(const Ptr<FsmBase>& machine) {
        if (!machine) throw GameFrameException("FSM is invalid.");
        // Found again by owner type and name, not by pointer, so Name must not change after
        // CreateFsm.
        return Destroy(Utility::Text::GetFullName(machine->OwnerType(), machine->Name));
    }

private:
    Ptr<FsmBase> Find(const std::string& fullName) const;
    bool Destroy(const std::string& fullName);
    std::vector<Ptr<FsmBase>> machines; // in the order in which they are stepped
};

} // namespace GameFrame
