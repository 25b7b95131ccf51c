import { FileCacheManager } from "#core";
import type { ServerListReply, ServerRecord } from "./servers";

// An older client or a user may have written the data in local storage in any form, so it is checked.

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields => typeof value === "object" && value !== null;
const isListOf = (value: unknown, isEntry: (entry: unknown) => boolean) =>
  isRecord(value) && Object.values(value).every(isEntry);

export const isAccount = (value: unknown): value is { username: string } =>
  isRecord(value) && typeof value.username === "string";

export const isServer = (value: unknown): value is ServerRecord =>
  isRecord(value) &&
  Number(value.unit_server) > 0 &&
  typeof value.ip === "string" &&
  (!value.merged_info || isListOf(value.merged_info, isRecord));

export const isServerList = (value: unknown): value is ServerListReply =>
  isRecord(value) &&
  isListOf(value.serverList, (servers) => Array.isArray(servers) && servers.every(isServer)) &&
  (!Array.isArray(value.regionData) || value.regionData.every(isRecord));

export function storeJson(key: string, value: object) {
  FileCacheManager.setStringForKey(key, JSON.stringify(value), false, true);
}

export function readStoredJson<Value>(key: string, isValid: (value: unknown) => value is Value) {
  try {
    const value: unknown = JSON.parse(FileCacheManager.getStringForKey(key, "null", false, true));
    return isValid(value) ? value : undefined;
  } catch {
    return undefined;
  }
}
