import { vi } from "vitest";
import { ConfigManager } from "#core";

export function useTables(tables: Record<string, object>) {
  vi.spyOn(ConfigManager, "get").mockImplementation((name: string) => tables[name]);
}
