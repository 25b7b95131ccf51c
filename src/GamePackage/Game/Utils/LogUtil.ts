import { ModelManager } from "../FMVC/Core/ModelManager";

/** Who plays, for what patch scripts log. */
export class LogUtil {
  static userInfos = {};

  /** Once the player comes home. */
  static fillUserInfos() {
    const { LoginModel, PlayerModel } = ModelManager;
    const { username: roleName, level, exp } = PlayerModel;
    const [userName, serverId] = [LoginModel.getUserName(), LoginModel.getUnitServerId()];
    LogUtil.userInfos = { userName, roleName, level, exp, power: 0, serverId };
  }
}
