import { vi } from "vitest";
import { ConfigManager } from "#core";

/** Tables that aren't given are missing. */
export function useTables(tables: Record<string, object>) {
  vi.spyOn(ConfigManager, "get").mockImplementation((name: string) => tables[name]);
}
