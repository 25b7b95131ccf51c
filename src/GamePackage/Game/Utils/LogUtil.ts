import { ModelManager } from "../FMVC/Core/ModelManager";

/** Information about the current player, for patch scripts that write logs. */
export class LogUtil {
  static userInfos = {};

  /** Stores the player's data, which patch scripts write to logs. Called when the player reaches the home screen. */
  static fillUserInfos() {
    const { LoginModel, PlayerModel } = ModelManager;
    const { username: roleName, level, exp } = PlayerModel;
    const [userName, serverId] = [LoginModel.getUserName(), LoginModel.getUnitServerId()];
    LogUtil.userInfos = { userName, roleName, level, exp, power: 0, serverId };
  }
}
