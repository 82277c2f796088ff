#pragma once
// Gives objects that are no components a call every frame or every fixed step, and hosts routines that outlive screens.

#include "engine/base/delegate.h"
#include "kernel/tools/persistent.h"

#include <map>

namespace GameFrame {

class UpdateManager : public Component {
public:
    SHARED_TYPE(UpdateManager, Component)
    using UpdateHandle = Delegate<>;

    static Ref<UpdateManager> Instance();

    // Each answers an id above 0. What is added in a step is first called in the next frame; what is removed in a step
    // runs to its end.
    static int AddHandle(UpdateHandle handle);
    static int AddForceHandle(UpdateHandle handle); // before the ordinary ones
    static int AddFixedHandle(UpdateHandle handle);
    static void RemoveHandleById(int id);                 // that registration only
    static void RemoveHandle(const UpdateHandle& handle); // the first equal one
    static void AddUpdateData(int id, const std::string& actionName, const std::string& handle);

    bool isPause = false;
    int TimePreFrame = 16;

    void OnUpdate() override;
    void OnFixedUpdate() override;

private:
    struct Entry {
        int id;
        UpdateHandle handle;
    };
    struct UpdateData {
        std::string actionName, handle;
    };
    using List = std::vector<Entry>;
    int Add(List& list, UpdateHandle handle);
    void WorkOffRemovals();
    static void Run(const List& list);

    List HandleList, ForceHandleList, FixedUpdateHandle;
    std::vector<int> idsToRemove;
    std::vector<UpdateHandle> handlesToRemove;
    std::map<int, UpdateData> updateData;
    int lastId = 0;
};

} // namespace GameFrame
