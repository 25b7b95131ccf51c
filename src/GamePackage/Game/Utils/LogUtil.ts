import { ModelManager } from "../FMVC/Core/ModelManager";

/** For patch scripts that write logs. */
export class LogUtil {
  static userInfos = {};

  /** Called when the home screen is built. */
  static fillUserInfos() {
    const { LoginModel, PlayerModel } = ModelManager;
    const { username: roleName, level, exp } = PlayerModel;
    const [userName, serverId] = [LoginModel.getUserName(), LoginModel.getUnitServerId()];
    LogUtil.userInfos = { userName, roleName, level, exp, power: 0, serverId };
  }
}
