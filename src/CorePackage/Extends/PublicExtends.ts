/*
 * Publishes a set of helper functions for scripts that expect them to be global. The logging
 * functions do nothing, except `printWarning`.
 */
import { publish } from "#engine";
import { deepCopy } from "../Utils/deepCopy";

/** For patch scripts. */
const globalFunctions = {
  print() {},
  printTable() {},
  dump() {},
  Log() {},
  LuaLog() {},
  LuaLogE() {},
  /** @published */
  printWarning(_tag: unknown, ...values: unknown[]) {
    for (const value of values) console.warn(value);
  },
  tostring: String,
  tonumber: Number,
  millisecondNow: Date.now,
  // Gives the first key as text, even for an array, and undefined for an empty table or a value
  // that isn't an object.
  next: (table: unknown) => (isTable(table) ? Object.keys(table)[0] : undefined),
  clone: deepCopy,
};

export class PublicExtends {
  static addExtend() {
    publish(globalFunctions);
  }
}

function isTable(value: unknown): value is object {
  return typeof value === "object" && value !== null;
}
