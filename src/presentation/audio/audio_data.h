#pragma once
// The words of the game's sounds and the rows of the table "AudioConfig".

#include "kernel/tools/config_read.h"

namespace GameFrame {

enum class VoiceType { Music = 1, Sound = 2 }; // each has a volume of its own in the settings
enum class AudioMode { A2D = 1, A3D = 2 };
enum class AudioActionType { Once = 1, Loop = 2, Fade = 3, LoopFade = 4 };
enum class AudioCompositeType { Parallel = 1, Sequence = 2, Single = 3 };

struct AudioData : BaseConfig {
    int id = 0;
    GameFrame::VoiceType VoiceType = GameFrame::VoiceType::Sound;
    int Atype = 0, Ptype = 0;       // an AudioMode and an AudioActionType
    int StartTime = 0, EndTime = 0; // seconds; without an end it is the clip's
    float Vol = 0;                  // 0 and less: 1
    std::string ResPath;
    RECORD(AudioData, id, VoiceType, Atype, Ptype, StartTime, EndTime, Vol, ResPath)
    int UniqueID() const { return id; }
    float Factor() const { return Vol > 0 ? Vol : 1; }
};

} // namespace GameFrame
