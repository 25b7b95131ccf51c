import { vi } from "vitest";
import { tableStore } from "./tableStore";

/** For tests: the tables that the client finds from now on, by name. */
export function useTables(tables: Record<string, object>) {
  vi.spyOn(tableStore, "get").mockImplementation((name: string) => tables[name]);
}
