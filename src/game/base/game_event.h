#pragma once
// The game's events on the event bus. What travels is the text; the comment names the arguments.

namespace Velmira2::GameEvent {

inline constexpr const char* UI_OPEN_LATER = "UI_OPEN_LATER";
inline constexpr const char* BUY_PRODUCT_SUCCESS = "BUY_PRODUCT_SUCCESS"; // product identifier
inline constexpr const char* RESET_RESTORE_BUY_STATUS = "RESET_RESTORE_BUY_STATUS";
inline constexpr const char* Game_Start = "Game_Start";
inline constexpr const char* Game_End = "Game_End";
inline constexpr const char* Finish_MakeupProcess = "Finish_MakeupProcess";
inline constexpr const char* Finish_MakeupProcessStep = "Finish_MakeupProcessStep";
inline constexpr const char* Finish_Scratch = "Finish_Scratch";
inline constexpr const char* Start_Open_FaceMask = "Start_Open_FaceMask";
inline constexpr const char* Finish_SpriteCard_Drag = "Finish_SpriteCard_Drag";
inline constexpr const char* Change_Brush_Size = "Change_Brush_Size"; // brush size, float
inline constexpr const char* Loading_Finish = "Loading_finish";
inline constexpr const char* OPENPHOTO_DETAILED = "OPENPHOTO_DETAILED"; // photo sprite, photo file name
inline constexpr const char* OPENCAMERA = "OPENCAMERA";
inline constexpr const char* GAME_END = "GAME_END";
inline constexpr const char* FLASHLIGHT = "FLASHLIGHT";
inline constexpr const char* CHANGE_SELECR = "CHANGE_SELECR"; // model index, int
inline constexpr const char* Start_Hair_Cut = "Start_Hair_Cut";
inline constexpr const char* Select_Sticker = "Select_Sticker";               // sticker index, int
inline constexpr const char* Remove_Sticker = "Remove_Sticker";               // sticker index, int
inline constexpr const char* Hair_Cut_Finish_Check = "Hair_Cut_Finish_Check"; // the hair-cut trigger
inline constexpr const char* Hair_Cut_Finish = "Hair_Cut_Finish";
inline constexpr const char* Start_Wash_Hair = "Start_Wash_Hair";
inline constexpr const char* MOUDLEMANAGER_EVENT = "MOUDLEMANAGER_EVENT";         // trigger number, int
inline constexpr const char* Scrath_Audio_Start_Play = "Scrath_Audio_Start_Play"; // audio id, int
inline constexpr const char* Scrath_Audio_Stop_Play = "Scrath_Audio_Stop_Play";
inline constexpr const char* ParticalSystem_Emit_Custom_Num = "ParticalSystem_Emit_Custom_Num"; // particle count, int
inline constexpr const char* Recommend_Lock_Start = "Recommend_Lock_Start";
inline constexpr const char* Recommend_Open = "Recommend_Open";
inline constexpr const char* BackGround_Change = "BackGround_Change";
inline constexpr const char* BackGroundItem_Change = "BackGroundItem_Change"; // background index, int
inline constexpr const char* BuyPackage_Success = "BuyPackage_Success";
inline constexpr const char* MakeupItem_VideoBtn_Unlock = "MakeupItem_VideoBtn_Unlock"; // material id, int
inline constexpr const char* WashFaceBubble_Start = "WashFaceBubble_Start";
inline constexpr const char* UpdateCharacter_Scroll = "UpdateCharacter_Scroll";
inline constexpr const char* UpdateCharacter_Click_Scroll = "UpdateCharacter_Click_Scroll"; // index, int
inline constexpr const char* UpdateCharacter_Name = "UpdateCharacter_Name";
inline constexpr const char* CheckModelLockEffect = "CheckModelLockEffect";
inline constexpr const char* Diamond_Change = "Diamond_Change";

} // namespace Velmira2::GameEvent
