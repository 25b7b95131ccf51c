import { vi } from "vitest";
import { ConfigManager } from "#core";

/** For tests: replaces the client's tables with these, given by name. */
export function useTables(tables: Record<string, object>) {
  vi.spyOn(ConfigManager, "get").mockImplementation((name: string) => tables[name]);
}
