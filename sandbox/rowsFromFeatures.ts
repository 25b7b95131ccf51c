import { loadFeatureModules } from "./loadFeatureModules";

/** What the features add to a table that many of them share: the lists in their files `rows/<table>.ts`. */
export async function rowsFromFeatures<R>(table: string): Promise<R[]> {
  const modules = await loadFeatureModules<{ default: R[] }>(`rows/${table}.ts`);
  return Object.values(modules).flatMap((module) => module.default);
}
