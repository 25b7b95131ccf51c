import { vi } from "vitest";
import { ConfigManager } from "#core";

/** For tests: the tables that the client finds from now on, by name. */
export function useTables(tables: Record<string, object>) {
  vi.spyOn(ConfigManager, "get").mockImplementation((name: string) => tables[name]);
}
