import { BaseModel } from "#core";
import { LoginUtil } from "./LoginUtil";

/** How many of each kind of thing are to be loaded, or have been. */
export type LoadUnits = Record<string, number>;

const sum = (units: LoadUnits) => Object.values(units).reduce((total, count) => total + count, 0);

/** Counts what the game needs before it can be entered. */
export class TransitionModel extends BaseModel {
  loadTable: LoadUnits = {};
  resTotal = 0;
  resNum = 0;

  /** The progress screen has come to its end. */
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
