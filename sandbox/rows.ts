import { ofFeatures } from "./ofFeatures";

/** What the features add to a table that many of them share: the lists in their files `rows/<table>.ts`. */
export async function rowsOf<R>(table: string): Promise<R[]> {
  const modules = await ofFeatures<{ default: R[] }>(`rows/${table}.ts`);
  return Object.values(modules).flatMap((module) => module.default);
}
