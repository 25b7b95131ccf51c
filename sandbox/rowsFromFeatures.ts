/*
 * Joins the lists that the features export for one table, in the order of their folder names.
 */
import { loadFeatureModules } from "./loadFeatureModules";

export async function rowsFromFeatures<R>(table: string): Promise<R[]> {
  const modules = await loadFeatureModules<{ default: R[] }>(`rows/${table}.ts`);
  return Object.values(modules).flatMap((module) => module.default);
}
