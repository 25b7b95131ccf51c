import type { TestProject } from "vitest/node";
import { ensureContent } from "../tools/content/ensureContent";

export default async function setup(project: TestProject) {
  try {
    await ensureContent();
  } catch (error) {
    // Vitest fails to print errors from a setup file.
    console.error((error as Error).message);
    process.exit(1);
  }
  project.onTestsRerun(() => ensureContent());
}
