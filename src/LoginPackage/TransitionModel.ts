import { BaseModel } from "#core";
import { LoginUtil } from "./LoginUtil";

/** Steps of loading, by kind: "bin" for tables, "uikit" for screens. */
export type LoadUnits = Record<string, number>;

const sum = (units: LoadUnits) => Object.values(units).reduce((total, count) => total + count, 0);

/** Progress of loading the tables and screens that the game starts with. */
export class TransitionModel extends BaseModel {
  loadTable: LoadUnits = {};
  resTotal = 0;
  resNum = 0;

  /** The progress bar is full, and the player's data have arrived. @published */
  get isCanInGame() {
    return LoginUtil.LoginModel.hasLoadedAll;
  }

  initLoadStateData(units: LoadUnits) {
    this.loadTable = units;
    this.resTotal = sum(units);
    this.resNum = 0;
  }

  updateLoadStateData(units: LoadUnits) {
    this.resNum += sum(units);
  }

  getNum() {
    return this.resNum;
  }

  getTotal() {
    return this.resTotal;
  }

  isComplete() {
    return this.resTotal > 0 && this.resNum >= this.resTotal;
  }
}
