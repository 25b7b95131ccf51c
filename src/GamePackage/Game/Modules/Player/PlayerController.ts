import { Controller, Dispatcher } from "#core";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { ModuleUtil } from "../../Utils/ModuleUtil";

/** Hands the player's data to the models as they arrive at login, and tells when the game may begin. */
export class PlayerController extends Controller {
  /** Push: the first part, with the server's clock. */
  Login_PlayerData(_event: string, data: Pushes["Login_PlayerData"]) {
    const { PlayerModel, ServerTimeModel } = ModelManager;
    ModelManager.loginPlayerDataInit(data);
    PlayerModel.handleLoginData(data);
    ServerTimeModel.setOpenDateTime(data.openDateMs);
    ServerTimeModel.setCreateTime(PlayerModel.createMS);
    ServerTimeModel.setCurTimeZone(data.timeZone);
    ServerTimeModel.startClock(data.serverMs);
    PlayerModel.loginTime = ServerTimeModel.getServerTime();
    ServerTimeModel.setClientOpenCrossTime(data.clientOpenCorssTime);
    Dispatcher.dispatchEvent("user_login_success");
  }

  /** Push: what the features have stored. */
  Login_PlayerDataEx(_event: string, data: Pushes["Login_PlayerDataEx"]) {
    ModelManager.loginPlayerDataFinish(data);
    ModuleUtil.checkModuleOpen(0, 0, true);
    ModelManager.LoginModel.moduleCheckFinished = true;
    Dispatcher.dispatchEvent("ModuleOpen_CheckFinish");
  }

  /** Push: nothing more comes. Also after a lost line was taken up again. */
  Login_PlayerDataFinished() {
    const { LoginModel } = ModelManager;
    if (!LoginModel.hadEnterGame) Dispatcher.dispatchEvent("public_enterGame");
    LoginModel.hadEnterGame = true;
  }

  /** Push: modules that the server keeps closed, all of them. */
  Player_CloseClientModule(_event: string, { idList }: Pushes["Player_CloseClientModule"]) {
    ModuleUtil.setCloseModuleId(idList);
    Dispatcher.dispatchEvent("module_check");
  }
}
