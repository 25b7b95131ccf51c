import { loadFeatureModules } from "./loadFeatureModules";

/** Rows of a table that many features share, from their files `rows/<table>.ts`. */
export async function rowsFromFeatures<R>(table: string): Promise<R[]> {
  const modules = await loadFeatureModules<{ default: R[] }>(`rows/${table}.ts`);
  return Object.values(modules).flatMap((module) => module.default);
}
