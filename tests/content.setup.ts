import type { TestProject } from "vitest/node";
import { ensureContent } from "../tools/content/ensureContent";

export default async function setup(project: TestProject) {
  try {
    await ensureContent();
  } catch (error) {
    // Vitest would first claim that there are no test files.
    console.error((error as Error).message);
    process.exit(1);
  }
  project.onTestsRerun(() => ensureContent());
}
