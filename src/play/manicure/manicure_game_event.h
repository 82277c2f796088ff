#pragma once
// What the screens and pieces of the nail game tell each other. A value is read back only as the type it was sent as,
// so both sides go through the event itself:
//
//     ManicureGameEvent::FINISH_MANICURE.Send(ManicureFingerIndex::Middle);
//     void OnFinish(const Args& arguments) { auto finger = ManicureGameEvent::FINISH_MANICURE.Read(arguments); }

#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2 {

enum class ManicureFingerIndex { BigMom, Food, Middle, NoName, Small }; // from the thumb on
enum class ManicureStickersType { None, Stickers, Diamond, Diy };
enum class DrawType { Clear, Full, Brush };
enum class BrushType { Big, Small };

class ManicureFingerCloneControl;
class ManicureRingControl;

template <class First = void, class Second = void> struct ManicureEvent {
    const char* name;
    template <class... A> void Send(const A&... sent) const {
        if constexpr (std::is_void_v<First>)
            static_assert(sizeof...(A) == 0);
        else if constexpr (std::is_void_v<Second>)
            static_assert(std::is_same_v<std::tuple<A...>, std::tuple<First>>);
        else
            static_assert(std::is_same_v<std::tuple<A...>, std::tuple<First, Second>>);
        GameFrame::MsgDispatcher::SendMessage(name, Args(std::vector<Value>{Value(sent)...}));
    }
    static auto Read(const Args& arguments) { return arguments.Get<First>(0); }
    static auto ReadSecond(const Args& arguments) { return arguments.Get<Second>(1); }

    using Handler = GameFrame::MsgDispatcher::EventHandler;
    void Add(const Handler& handler) const { GameFrame::MsgDispatcher::AddEventListener(name, handler); }
    void Remove(const Handler& handler) const { GameFrame::MsgDispatcher::RemoveEventListener(name, handler); }
};

namespace ManicureGameEvent {

#define GF_EVENT(name, ...) inline constexpr ManicureEvent<__VA_ARGS__> name{#name};
GF_EVENT(START_MANICURE) // the finger paints from now on
GF_EVENT(END_MANICURE)
GF_EVENT(CHANGE_STEP, ManicureType)
GF_EVENT(CHANGE_OIL, std::string)       // the texture that is rubbed on
GF_EVENT(CHANGE_WHOLE_OIL, std::string) // the one that covers the whole nail
GF_EVENT(CHANGE_NAIL_FORM, std::string, DrawType)
GF_EVENT(CHANGE_BRUSH_SIZE, BrushType)
GF_EVENT(CREATE_STICKERS, std::string) // texture, as in the next ones
GF_EVENT(CREATE_DIAMOND, std::string)
GF_EVENT(CREATE_DIY, std::string)
GF_EVENT(REFRESH_SICKERS_STATE)                 // the nail has another outline
GF_EVENT(REMOVE_MANICURE_STICKERS, std::string) // the piece's name
GF_EVENT(SELECT_MANICURE_STICKERS, std::string)
GF_EVENT(SHOW_MANICUREDRAWUI_PNLCOLORSCROLL, bool)
GF_EVENT(UPDATE_MANICUREDRAWUI_PNLCOLORSCROLL_SLIDER_VALUE, float, float) // scale, turn
GF_EVENT(SELECT_MANICURE_RING, Ref<ManicureRingControl>)
GF_EVENT(UPDATE_MANICURE_RING, Ref<ManicureRingControl>)
GF_EVENT(CLICK_FINGER_EVENT, Ref<ManicureFingerCloneControl>)
GF_EVENT(CLONE_MANICURE_FINGER, Ref<ManicureFingerCloneControl>)
GF_EVENT(FINISH_MANICURE, ManicureFingerIndex) // show its nail
GF_EVENT(CLEAR_OIL)
GF_EVENT(CHECK_FINISH_MANICURE_AFTER_N_SECOND)
#undef GF_EVENT

} // namespace ManicureGameEvent
} // namespace Velmira2
