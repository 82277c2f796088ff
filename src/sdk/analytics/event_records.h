#pragma once
// The records of the analytics events, one class an event: the class's name is the event's id, its fields are the
// properties that the event may have. Take one from ReportManager, fill in what is known and report it.

#include "engine/base/type.h"
#include "engine/base/value.h"

namespace VexSDK::NewReport::JsonProperties {

class NewReportJsonPropertiesBase : public Counted {
public:
    std::string game_name;

    std::string_view GetEventKey() const { return GetType().Name(); }
    void ClearProperties(); // all but the game's name
    // A flat object of the properties that have a value, the game's name last; an empty text when none has.
    std::string ToJson() const;
    // By its name, with a text or an int. False when the event has no such property of that type.
    bool Set(std::string_view property, const Value& value);
};

// What a record for ReportManager::ReportAttEvent begins with: struct install : AFReportBaseData { … RECORD_OF(…) };
struct AFReportBaseData {
    bool att = true;
    RECORD(AFReportBaseData, att)
};

// The types of the properties, the same in every event
namespace Property {
#define NUMBER(name) using name = std::optional<int>;
#define TEXT(name) using name = std::string;
// clang-format off
    ENGINE_EACH(NUMBER, _current_diamond, _current_gold, _duration, _vr_mode_level, activity_step_new,
                activity_step_new2, activity_step_new3, activity_step_old, activity_step_old2, activity_step_old3,
                collision_cnt, comat_effectiveness, develop_lv, element_usetimes, engine_errorid, game_total,
                item_count, item_id, item_number, item_type1, item_type2, item_type3, item_type4, item_type5, item_uid,
                login_delaytime, login_errorcode, login_interval1, login_interval2, login_isfocusupdate,
                login_isnewdevice, login_isnewplayer, login_nettype, login_receivetime, login_result, login_sendtime,
                login_time, login_type, mode_currentnum, mode_difficulty, mode_level, mode_level_difficulty,
                mode_level_error, mode_level_index, mode_level_maxscore, mode_level_maxstar, mode_level_progress,
                mode_level_rangzi, mode_level_round, mode_level_round_duration, mode_level_score, mode_level_star,
                mode_maxnum, mode_maxscore, mode_progress, mode_startnum, model_level_param1, model_level_param2,
                model_level_param3, model_level_param4, model_level_param5, model_level_param6, player_rank, steps_cnt,
                theme_index)
    ENGINE_EACH(TEXT, _case, action, activity_father_name, activity_mode, activity_mode1, activity_mode2,
                activity_mode3, activity_name, activity_param, activity_param1, activity_param2, activity_param3,
                activity_param4, combat_attribute, develop_name, develop_type, develop_type2, develop_type3,
                develop_type4, economy_type, element_event, element_name, element_type, engine_data_info,
                engine_errormsg, fail_type, game_id, game_lang, game_name_last, game_sort, gameres_name, item_game,
                item_name, item_system, login_errormsg, login_fsmname, login_ip, login_keys, login_lastuid, login_uid,
                login_url, login_usreid, login_verify, mail_id, mode_level_answer, mode_level_name, mode_level_player,
                mode_level_skin, mode_name, res_name, result, sku, steps_num, type_keyboard, ui_last_name, ui_mode,
                ui_mode_last, ui_name, ui_name_last, video_name, video_param, video_param1, video_param2,
                word_index_list)
// clang-format on
#undef NUMBER
#undef TEXT
} // namespace Property

#define PROPERTY(name) Property::name name;
#define EVENT(Class, ...)                                                                                              \
    struct Class : NewReportJsonPropertiesBase {                                                                       \
        ENGINE_EACH(PROPERTY, __VA_ARGS__)                                                                             \
        static const Type& TypeInfo();                                                                                 \
        const Type& GetType() const override { return TypeInfo(); }                                                    \
    };
#include "sdk/analytics/events.inc"
#undef PROPERTY

} // namespace VexSDK::NewReport::JsonProperties
