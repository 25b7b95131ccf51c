import type { TestProject } from "vitest/node";
import { ensureContent } from "../tools/content/ensureContent";

/** No test passes on stale content. */
export default async function setup(project: TestProject) {
  try {
    await ensureContent();
  } catch (error) {
    // Vitest stumbles over where an error of a setup comes from, and then doesn't say what it was.
    console.error((error as Error).message);
    process.exit(1);
  }
  project.onTestsRerun(() => ensureContent());
}
