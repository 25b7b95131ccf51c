/** Keys in local storage. */
export enum FileDataType {
  /**
   * Saved values are looked up by these strings, not by the member names. Changing a string leaves
   * what a player has already stored under the old one unread, while renaming a member doesn't.
   */
  LOGIN_SERVER_LIST = "login_server_list",
  LOGIN_LAST_LOGIN_ACCOUNT = "login_last_login_user_info",
  LOGIN_LAST_SEL_SERVER = "login_last_sel_server",
  SETTING = "game_setting",
  SERVICECOMMIT = "service_commit",
  DUNHUANG_JUMP_ANIMATION = "dunhuang_jump_animation",
  EQUIP_AUTO_SELL = "equip_auto_sell",
  STOVE_AUTO_SAVE = "stove_auto_save",
  STOVE_RECOMMED_NUM = "stove_recommend_num",
  Auto_Challenge_Boss = "auto_challenge_boss",
  Wive_First = "Wive_First",
  Parking_Msg_Sec = "Parking_Msg_Sec",
  Parking_Mgr_Price = "Parking_Mgr_Price",
  Subscrip_Today = "Subscrip_Today",
}
