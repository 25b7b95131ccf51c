import { BaseModel, FileCacheManager } from "#core";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { ServerTimeModel } from "../../Utils/ServerTimeModel";

declare global {
  interface Models {
    PlayerModel: PlayerModel;
  }
}

/** Who the player is, as told at login. */
export class PlayerModel extends BaseModel {
  userid = 0;
  username = "";
  level = 1;
  /** 1 male, 2 female. */
  sex = 0;
  /** Milliseconds since 1970; -1 before the login. */
  createMS = -1;
  /** The server's seconds when the player came. */
  loginTime = 0;
  private moneys: Record<number, string> = {};
  private stats: Record<number, number> = {};
  private onlineBefore = { total: 0, today: 0 };

  handleLoginData({ baseData, todayOnlineTime }: Pushes["Login_PlayerData"]) {
    const { playerId, name, serverId, createMS, totalOnlineTime } = baseData;
    this.userid = playerId ?? 0;
    this.username = name ?? "";
    this.createMS = createMS ?? -1;
    this.onlineBefore = { total: totalOnlineTime ?? 0, today: todayOnlineTime ?? 0 };
    FileCacheManager.userid = this.userid;
    ModelManager.LoginModel.unit_serverIdFromServer = serverId ?? 0;
  }

  /** In seconds. */
  getTotalOnlineTime() {
    return this.onlineBefore.total + this.onlineNow();
  }

  getTodayOnlineTime() {
    return this.onlineBefore.today + this.onlineNow();
  }

  private onlineNow() {
    return this.loginTime ? ServerTimeModel.current.getServerTime() - this.loginTime : 0;
  }

  /** A big number in decimal digits. */
  getMoneyByType(type: number) {
    return this.moneys[type] ?? "0";
  }

  getStatByType(type: number) {
    return this.stats[type] ?? 0;
  }
}
